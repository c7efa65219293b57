/*
 * Gathers the art and sounds of game 38003 into one PelkoArt object. Needed parts and optional
 * extras are read at the same time, but they fail differently: a failure in readNeeded rejects the
 * whole read, while extras go through source.optional and may come back undefined. Effects come
 * from the rows for this game, with the lock mark added as a one-picture clip. Sound addresses are
 * looked up without waiting, once the pictures are there.
 */
import type { Texture } from '../../../../../engine/index';
import { PELKO_FOLDERS, PELKO_GUI, PELKO_MARKS } from '../../../../src/vosk/pelko-art/frames';
import { prepareVoskPelkoAutoSettings, type VoskPelkoAutoArt } from '../../hud/auto/pelko-auto-art';
import { prepareVoskPelkoHud, type VoskPelkoHudArt } from '../../hud/pelko/hud-art';
import { preparePelkoCoins } from '../effects/coins/pelko-coins';
import type { PrizeCoins } from '../effects/coins/prize-coins';
import { prepareVoskPelkoAwards, type VoskPelkoAwardArt } from '../effects/pelko/awards';
import { preparePelkoCoinRain } from '../effects/pelko/coin-rain';
import {
  preparePelkoDragonSpray,
  preparePelkoFishParticles,
  type PelkoSprayArt,
  type PelkoStarArt,
} from '../effects/pelko/emitters';
import { preparePelkoLightningFish } from '../effects/pelko/lightning-light';
import { prepareVoskPelkoSpecialFx, type VoskPelkoSpecialFx } from '../effects/pelko/special-fx';
import type { FishArt } from '../fish/fish-art';
import { readPelkoFish } from '../fish/pelko-fish';
import { readBurst, readStill, type BurstArt, type BurstPlan } from '../models/burst';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { ClipArt } from '../../../kit/picture/clip-art';
import type { FrameArt } from '../../../kit/picture/frame-art';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';
import { EFFECT_ROWS } from './effect-rows';
import { readPelkoScene, type SceneArt } from './scene-art';
import { pelkoAudio, roomSounds, type PelkoAudio, type RoomSounds } from './sounds';
import { readVisuals } from './visual-rows';
import { readWeapons, type VoskWeaponArt } from './weapon-art';

/** What lies over the sea as it changes, and when it is frozen. */
export interface VoskPelkoPresentationArt {
  /**
   * Both fields are required, so a failure of either picture costs the room the whole
   * presentation.
   */
  readonly wave: ClipArt;
  readonly frozen: FrameArt;
}

/** What game 38003 has. */
export interface PelkoArt extends SceneArt, FishArt, RoomSounds {
  /**
   * By weapon level, 0 to 4 in this game.
   */
  readonly weapons: ReadonlyMap<number, VoskWeaponArt>;
  readonly coin?: ClipArt;
  /**
   * Holds the keys of this game's effect rows and 'lock-target'. A key is missing when its art
   * could not be read, so look it up with care.
   */
  readonly effects: ReadonlyMap<string, ClipArt>;
  readonly prizeCoins?: PrizeCoins;
  readonly pelkoPresentation?: VoskPelkoPresentationArt;
  readonly pelkoHud: VoskPelkoHudArt;
  readonly pelkoAutoSettings?: VoskPelkoAutoArt;
  readonly pelkoAwards?: VoskPelkoAwardArt;
  readonly pelkoAudio: PelkoAudio;
  readonly pelkoSpecialFx?: VoskPelkoSpecialFx;
  readonly pelkoCoinRain?: Texture;
  /** By kind of fish. */
  readonly pelkoFishParticles?: ReadonlyMap<number, PelkoStarArt>;
  readonly pelkoLightningFish?: Texture;
  readonly pelkoDragonSpray?: PelkoSprayArt;
  readonly pelkoDragonOpening?: BurstArt;
  readonly pelkoDragonExplosion?: BurstArt;
  /**
   * Comes from readBurst, or from readStill when the burst can't be read.
   */
  readonly pelkoBomb?: BurstArt;
}

/**
 * The only plan here with later motions: it starts with 'in' and also names 'idle' and 'out'.
 */
const OPENING: BurstPlan = {
  prefab: 'prefab/aniEffect/fish_24_opening',
  root: 'goldDragonOpening',
  motion: 'in',
  colors: 'fishFx24Opening',
  later: { idle: 'idle', out: 'out' },
  count: 11,
  code: 'VOSK_PELKO_DRAGON_MESH',
};
const EXPLOSION: BurstPlan = {
  prefab: 'prefab/aniEffect/nuclearBombDragon',
  root: 'nuclearBombDragon',
  motion: 'animations',
  colors: 'nuclearBombDragonOpacity',
  count: 9,
  code: 'VOSK_PELKO_DRAGON_MESH',
};
/** Our own package moves and fades it; others only say how it looks. */
const BOMB: BurstPlan = {
  prefab: 'prefab/aniEffect/giftbomb',
  root: 'giftbomb',
  motion: 'animations',
  colors: 'giftbombOpacity',
  code: 'VOSK_NATIVE_EFFECT_MESH',
};
/**
 * Passed to readStill when the bomb's burst can't be read, as a still has no motion to take a
 * length from.
 */
const BOMB_SECONDS = 0.5;

/**
 * Expects the source of game 38003: the scene, fish and HUD readers are fixed to it, while the
 * effect rows, weapons and room sounds are picked by source.sourceId.
 */
export async function readPelkoArt(source: VoskSourceArt): Promise<PelkoArt> {
  const [needed, effects, extras, lockMark] = await Promise.all([
    readNeeded(source),
    readVisuals(source, EFFECT_ROWS[source.sourceId]),
    readExtras(source),
    readStillFrame(source, PELKO_MARKS.lock),
  ]);
  // The rows of game 38003 have no 'lock-target', so the mark added here is the one source of that
  // key. If the picture is missing, the key is left out rather than set to undefined.
  return {
    ...needed,
    ...extras,
    ...roomSounds(source),
    pelkoAudio: pelkoAudio(source),
    effects: new Map([...effects, ...(lockMark ? [['lock-target', lockMark] as const] : [])]),
  };
}

/**
 * Wraps a single GUI picture as a clip, so that it can stand wherever a ClipArt is expected. The
 * clip lasts 1 and has one track on the 'fish' layer with one frame at 0. A missing picture gives
 * undefined.
 */
async function readStillFrame(source: VoskSourceArt, name: string): Promise<ClipArt | undefined> {
  const art = await source.optional(name, source.frame(PELKO_FOLDERS.gui + name));
  return art && { duration: 1, speed: 1, tracks: [{ layer: 'fish', frames: [{ at: 0, art }] }] };
}

async function readPresentation(source: VoskSourceArt): Promise<VoskPelkoPresentationArt> {
  // Neither read is optional by itself. The caller wraps the whole function in source.optional, so
  // the two are kept or lost together.
  const [wave, frozen] = await Promise.all([
    loadPrefabVisual(source, 'prefab/aniEffect/wave', { centerRoot: true }),
    source.frame('bg/fishPelkoFrozen/spriteFrame'),
  ]);
  return { wave, frozen };
}

/** No room opens without these. */
async function readNeeded(source: VoskSourceArt) {
  // Nothing here is wrapped in source.optional, so the first rejection passes up through
  // readPelkoArt to its caller.
  const [scene, fish, weapons, pelkoHud] = await Promise.all([
    readPelkoScene(source),
    readPelkoFish(source),
    readWeapons(source),
    prepareVoskPelkoHud(source),
  ]);
  return { ...scene, ...fish, weapons, pelkoHud };
}

async function readExtras(source: VoskSourceArt) {
  // The prefab's path doubles as the label under which source.optional knows this read.
  const burst = (plan: BurstPlan) => source.optional(plan.prefab, readBurst(source, plan));
  // Names and reads are matched by position, so a new extra must go in at the same place in both
  // lists. The compiler can't catch a swap between entries of one type, such as the dragon's
  // opening and explosion, or the coin rain and the lightning fish. For the bomb, the fallback
  // sits inside source.optional, so the field is undefined only when the burst and the still both
  // fail.
  const [
    prizeCoins,
    coin,
    pelkoAutoSettings,
    pelkoAwards,
    pelkoPresentation,
    pelkoSpecialFx,
    pelkoCoinRain,
    pelkoFishParticles,
    pelkoLightningFish,
    pelkoDragonSpray,
    pelkoDragonOpening,
    pelkoDragonExplosion,
    pelkoBomb,
  ] = await Promise.all([
    source.optional('capture coins', preparePelkoCoins(source)),
    readStillFrame(source, PELKO_GUI.coin),
    source.optional('fish for automatic fire', prepareVoskPelkoAutoSettings(source)),
    source.optional('pelko awards', prepareVoskPelkoAwards(source)),
    source.optional('pelko wave and ice', readPresentation(source)),
    source.optional('pelko special FX', prepareVoskPelkoSpecialFx(source)),
    source.optional('pelko coin rain', preparePelkoCoinRain(source)),
    source.optional('pelko fish particles', preparePelkoFishParticles(source)),
    source.optional('pelko lightning fish wave', preparePelkoLightningFish(source)),
    source.optional('pelko dragon spray', preparePelkoDragonSpray(source)),
    burst(OPENING),
    burst(EXPLOSION),
    source.optional(
      BOMB.prefab,
      readBurst(source, BOMB).catch(() => readStill(source, BOMB.prefab, BOMB_SECONDS)),
    ),
  ]);
  return {
    prizeCoins,
    coin,
    pelkoAutoSettings,
    pelkoAwards,
    pelkoPresentation,
    pelkoSpecialFx,
    pelkoCoinRain,
    pelkoFishParticles,
    pelkoLightningFish,
    pelkoDragonSpray,
    pelkoDragonOpening,
    pelkoDragonExplosion,
    pelkoBomb,
  };
}
