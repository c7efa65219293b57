/*
 * Gathers all art and sound for games 14003 and 38001 into a TwinArt. Each game has its own entry
 * function, which runs readShared beside the reads that only this game needs and then merges the
 * results. The scene, weapons, fish and the game's own HUD are required, so a failure there
 * rejects the whole read. Most of the rest goes through source.optional, directly or inside its
 * reader, and leaves a field undefined or a map entry out.
 */
import { prepareVoskBrannAutoSettings, type VoskBrannAutoArt } from '../../hud/auto/brann-auto';
import { prepareVoskBrannHud, type VoskBrannHudArt } from '../../hud/brann/hud-art';
import { prepareVoskSeatHud, type VoskSeatHudArt } from '../../hud/seats/seat-art';
import { prepareVoskLuckyTreasure, type VoskLuckyTreasureArt } from '../../hud/treasure/lucky-treasure';
import { prepareVoskBrannCoins } from '../effects/coins/brann-coins';
import { prepareVoskCaptureCoins } from '../effects/coins/capture-coins';
import type { PrizeCoins } from '../effects/coins/prize-coins';
import { prepareVoskFreeSpinArt, type VoskFreeSpinArt } from '../effects/free-spin';
import { prepareVoskSeatPrize, type VoskSeatPrizeArt } from '../effects/seat-prize';
import { prepareVoskSecretPack, type VoskSecretPackArt } from '../effects/secret-pack';
import { readTwinFish, type FishArt } from '../fish/fish-art';
import { BRANN_FISH, QUILL_FISH, type SpecialFishSet } from '../fish/special-fish';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { ClipArt } from '../../../kit/picture/clip-art';
import { prepareVoskBrannPaths, type BrannPaths } from './brann-paths';
import { readCoin } from './coin';
import { EFFECT_ROWS, PANEL_ROWS } from './effect-rows';
import { readFreeShotBars } from './free-shot-bars';
import { readLaser } from './laser';
import { readRoulette, type RouletteArt } from './roulette';
import { readTwinScene, type SceneArt } from './scene-art';
import { brannAudio, featureSounds, roomSounds, type BrannAudio, type RoomSounds } from './sounds';
import { readVisuals } from './visual-rows';
import { readWeapons, type VoskWeaponArt } from './weapon-art';

/** What games 14003 and 38001 have; they play alike. */
export interface TwinArt extends SceneArt, FishArt, RoomSounds {
  /** By weapon level. */
  readonly weapons: ReadonlyMap<number, VoskWeaponArt>;
  /**
   * Read by the two entry functions, since the games use different coin readers; readShared leaves
   * it out of its return type.
   */
  readonly prizeCoins?: PrizeCoins;
  /** For what is won without a capture. */
  readonly coin?: ClipArt;
  /**
   * Holds the game's effect rows and also the laser's clips, under 'laser' and 'laser-spark'.
   */
  readonly effects: ReadonlyMap<string, ClipArt>;
  /** The bonus games' panels: "Secret" and "Roulette". */
  readonly featureArt: ReadonlyMap<string, ClipArt>;
  /**
   * By cue, holding only the sounds that were found.
   */
  readonly featureAudio: ReadonlyMap<string, string>;
  readonly roulette?: RouletteArt;
  readonly secretPack?: VoskSecretPackArt;
  readonly freeSpin?: VoskFreeSpinArt;
  readonly seatPrize?: VoskSeatPrizeArt;
  readonly luckyTreasure?: VoskLuckyTreasureArt;
  // Game 14003 alone.
  readonly seatHud?: VoskSeatHudArt;
  // Game 38001 alone.
  readonly brannHud?: VoskBrannHudArt;
  /**
   * Undefined when it can't be read; the room still opens.
   */
  readonly brannAutoSettings?: VoskBrannAutoArt;
  /** Where a fish is going to be. */
  readonly brannPath?: BrannPaths;
  readonly brannAudio?: BrannAudio;
  /** The bar at a cannon that has free shots, by grade. */
  readonly freeShotSeats?: ReadonlyMap<number, ClipArt>;
}

/**
 * For game 14003. The coin is read from loose pictures, apart from the prize coins, so one can be
 * missing without the other.
 */
export async function readQuillArt(source: VoskSourceArt): Promise<TwinArt> {
  const [shared, seatHud, prizeCoins, coin] = await Promise.all([
    readShared(source, QUILL_FISH),
    prepareVoskSeatHud(source),
    source.optional('capture coins', prepareVoskCaptureCoins(source)),
    readCoin(source),
  ]);
  // The second argument asks for this sound under 'common'. The names for 14003 in roomSounds
  // don't include it, so without this line the field would stay unset.
  const switchWeaponSound = source.audio('audio/sound/FishGame/SwitchWeapon', 'common');
  // The shared part goes first, so that the fields named after it win.
  return { ...shared, seatHud, prizeCoins, coin, switchWeaponSound };
}

/**
 * For game 38001. The HUD is not wrapped in source.optional and is therefore required, while the
 * free-shot bars leave out single grades that fail.
 */
export async function readBrannArt(source: VoskSourceArt): Promise<TwinArt> {
  const [shared, brannHud, prizeCoins, brannAutoSettings, brannPath, freeShotSeats] = await Promise.all([
    readShared(source, BRANN_FISH),
    prepareVoskBrannHud(source),
    source.optional('capture coins', prepareVoskBrannCoins(source)),
    source.optional('Brannock AutoSelectUI', prepareVoskBrannAutoSettings(source)),
    source.optional('Brannock aim path', prepareVoskBrannPaths()),
    readFreeShotBars(source),
  ]);
  // Here the plain coin is taken from the prize coins, so when those fail both fields are
  // undefined.
  return {
    ...shared,
    brannHud,
    prizeCoins,
    brannAutoSettings,
    brannPath,
    freeShotSeats,
    coin: prizeCoins?.coin,
    brannAudio: brannAudio(source),
  };
}

/**
 * Reads what the two games have in common; the fish set is passed in because it is one of the
 * things that differ.
 */
async function readShared(source: VoskSourceArt, special: SpecialFishSet): Promise<Omit<TwinArt, 'prizeCoins'>> {
  // Must be 14003 or 38001. PANEL_ROWS has no entry for other ids, and the "!" below only silences
  // the compiler.
  const { sourceId } = source;
  // Results are matched to names by position, so both lists must change together. All reads start
  // at once, and none may rely on another having finished.
  const [scene, weapons, fish, freeSpin, effects, laser, featureArt, roulette, secretPack, seatPrize, luckyTreasure] =
    await Promise.all([
      readTwinScene(source),
      readWeapons(source),
      readTwinFish(source, special),
      source.optional('free spins', prepareVoskFreeSpinArt(source)),
      readVisuals(source, EFFECT_ROWS[sourceId]),
      readLaser(source),
      readVisuals(source, PANEL_ROWS[sourceId]!),
      readRoulette(source),
      source.optional('secret pack', prepareVoskSecretPack(source)),
      source.optional('big coin', prepareVoskSeatPrize(source)),
      source.optional('lucky treasure', prepareVoskLuckyTreasure(source)),
    ]);
  // The laser's clips are spread after the effects and would win over a row of the same key. The
  // two sets share no key now, so keep new effect rows clear of 'laser' and 'laser-spark'.
  return {
    ...scene,
    ...fish,
    ...roomSounds(source),
    weapons,
    freeSpin,
    effects: new Map([...effects, ...laser]),
    featureArt,
    featureAudio: featureSounds(source),
    roulette,
    secretPack,
    seatPrize,
    luckyTreasure,
  };
}
