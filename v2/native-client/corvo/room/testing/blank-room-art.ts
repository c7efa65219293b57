/*
 * Builds a complete set of room art for tests out of blank pictures and skeletons without
 * attachments. Paths, symbol ids and clip names are the game's real ones, so room code finds what
 * it looks up by them, while sizes and durations are small fixed values.
 */
import type { Texture } from '../../../../../engine/index';
import { CORVO_CLIPS, CORVO_SKELETONS, type CorvoSkeletonName } from '../../../../src/mirror-corvo/art';
import { corvoSymbols } from '../../../../src/mirror-corvo/source';
import { mirrorCorvoWorld } from '../../../../src/mirror-corvo/world/contract';
import { blankArt, blankFont } from '../../../kit/testing/blank-art';
import { decodeVexaSpine38 } from '../../../kit/skeleton';
import type { CorvoRoomArt } from '../../art/CorvoRoomArt';
import { loadHud, loadScopeArt } from '../../art/hud-art';
import type { CorvoModel } from '../../model/CorvoOriginalModels';
import type { CorvoSourceAssets } from '../../package/CorvoSourceAssets';
import { corvoCoinAnimations } from '../../particles/coin-burst';

const CLIP_SECONDS = 0.5;

/** A skeleton that shows nothing and has these clips. */
function blankSkeleton(clips: readonly string[]) {
  // The angle stays 0; the second key is there for its time, since a clip lasts until its last
  // key. Code that waits for a clip thus waits half a second.
  const rest = { bones: { root: { rotate: [{ angle: 0 }, { time: CLIP_SECONDS, angle: 0 }] } } };
  const data = { bones: [{ name: 'root' }], animations: Object.fromEntries(clips.map((clip) => [clip, rest])) };
  return decodeVexaSpine38(data, '', new Map());
}

/**
 * Every symbol shares this one model, and likewise the one `symbol` below, so a test that changes
 * either changes it for all fish.
 */
const still: CorvoModel = { variants: new Map(), durations: new Map(), fireMounts: new Map() };
const coins = {
  count: 3,
  scope: 10,
  firstMoveTiming: 0.1,
  secondMoveTiming: 0.1,
  collectMoveTiming: 0.1,
  fadeOut: false,
};

/** Art that can't be seen, of a game in which every fish is a box of 60 units. */
export async function blankRoomArt(): Promise<CorvoRoomArt> {
  // Just these three loaders answer. The cast hides that from the compiler, so a HUD loader that
  // calls another member fails when it runs.
  const source = {
    frame: async () => blankArt(),
    image: async () => blankArt().atlas,
    font: async () => blankFont(),
  } as unknown as CorvoSourceAssets;
  const names = Object.keys(CORVO_SKELETONS) as CorvoSkeletonName[];
  // Each skeleton gets the clips that CORVO_CLIPS lists for its name; a clip missing there is
  // missing here too.
  const spines = Object.fromEntries(names.map((name) => [name, blankSkeleton(CORVO_CLIPS[name])]));
  const box = {
    colliderCenterX: 0,
    colliderCenterY: 0,
    colliderCenterZ: 0,
    colliderW: 60,
    colliderH: 60,
    colliderD: 60,
  };
  const symbol = { speed: 1, scale: 1, coinLevel: 1, ...box };
  return {
    backgrounds: [1, 2, 3, 4].map(() => blankArt(960, 540)),
    paths: new Map(mirrorCorvoWorld().paths.map((path) => [path.id, path])),
    symbols: new Map(corvoSymbols.map((id) => [id, symbol])),
    models: new Map(corvoSymbols.map((id) => [id, still])),
    spines: spines as CorvoRoomArt['spines'],
    guide: undefined,
    sounds: new Map(),
    music: [],
    bossHit: [] as Texture[],
    mouths: new Map(),
    attachedParticles: [],
    hud: await loadHud(source),
    scope: await loadScopeArt(source),
    coins: { levels: new Map([[1, coins]]), tracks: corvoCoinAnimations(blankSkeleton(CORVO_CLIPS.coin)) },
  };
}
