export type { CorvoAssetName } from './asset';
export {
  CORVO_HELP_FISH,
  CORVO_HELP_LAYOUT,
  CORVO_HELP_PAGES,
  CORVO_HELP_PARTS,
  CORVO_HELP_ROW,
  corvoHelpPage,
  corvoHelpPart,
  corvoHelpSurroundings,
  corvoHelpTab,
} from './help';
export { CORVO_LOBBY, corvoCardClip } from './lobby';
export {
  CORVO_BANNED_MATERIAL,
  CORVO_FIRE_JOINT,
  CORVO_MODEL_ROLES,
  CORVO_PARTICLE_EFFECT,
  CORVO_PARTICLES,
  CORVO_TABLES,
  corvoModelPath,
} from './models';
export type { CorvoModelRole } from './models';
export { CORVO_ASSETS, CORVO_BUNDLES, CORVO_CONTRACT, CORVO_HELP_HOME, CORVO_HOME } from './package';
export type { CorvoBundle } from './package';
export { CORVO_BACKGROUNDS, CORVO_HUD_FONTS, CORVO_HUD_FRAMES, CORVO_SCOPE_ART } from './pictures';
export { CORVO_CLIPS, CORVO_EBB, CORVO_GUIDE, CORVO_LATE, CORVO_SKELETONS } from './skeletons';
export type { CorvoSkeletonName } from './skeletons';
export { CORVO_LOBBY_SOUNDS, CORVO_MUSIC, CORVO_SOUNDS, corvoSoundPath } from './sounds';
