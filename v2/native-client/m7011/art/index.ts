/** The art of game 7011: reads it from the game's package, and shows it in the room. */
export { M7011Actor } from './actor/M7011Actor';
export { loadM7011Aim, M7011AimButton, M7011AimReticle } from './aim';
export type { M7011AimArt, M7011ButtonArt } from './aim';
export { moneyText } from './boards/money-text';
export { mountM7011Ui, M7011UiView, writeLabel } from './boards/M7011UiView';
export { mountM7011ScratchMedal } from './boards/scratch-medal';
export type { M7011ScratchMedalView } from './boards/scratch-medal';
export {
  mountM7011OtherScratch,
  mountM7011OtherWinBoard,
  mountM7011OwnerWinBoard,
  mountM7011TableCritical,
  mountM7011TableMagazine,
} from './boards/table-bonus';
export type { M7011ScratchCardArt, M7011TimedBoard } from './boards/table-bonus';
export { lengthOf, readM7011Ui } from './boards/ui-art';
export type { M7011UiArt, M7011UiNode } from './boards/ui-art';
export { prepareM7011Art } from './M7011Art';
export type { M7011Art } from './M7011Art';
export { M7011BowlFx, M7011CoinShadows } from './owned/bowls';
export type { M7011OwnedBowl } from './owned/bowls';
export type { M7011DuelStar, M7011OwnedUiArt } from './owned/owned-ui';
export { drawM7011Number, drawM7011Sprite } from './package/letters';
export type { M7011BitmapFont, M7011Sprite } from './package/letters';
export { M7011Loader } from './package/M7011Loader';
export { M7011Source } from './package/M7011Source';
export { M7011OtherPanel } from './panels/M7011OtherPanel';
export type { M7011PanelOwner } from './panels/M7011OtherPanel';
export { isM7011OtherPanel } from './panels/panel-art';
export type { M7011EmitterArt } from './particles/emitter-art';
export { M7011BattleEmitters } from './particles/M7011BattleEmitters';
export type { M7011Burst } from './particles/M7011BattleEmitters';
export { M7011EmbeddedParticles } from './particles/M7011EmbeddedParticles';
export type { AttachedParticles, EmbeddedSet } from './particles/M7011EmbeddedParticles';
export { M7011ImpactParticles } from './particles/M7011ImpactParticles';
export { M7011OmbrelParticles } from './particles/M7011OmbrelParticles';
export { M7011FeatureReward } from './rewards/M7011FeatureReward';
export type { M7011RewardHooks, M7011RewardRoute } from './rewards/M7011FeatureReward';
