/*
 * Gathers what game 38002's room draws and plays from one source package into a single object. The
 * readers run in two batches, the second starting only when the first is complete, and the results
 * are merged at the end. Whoever uses a field that may be undefined has to check for it.
 */
import { prepareVoskWendAutoSettings, type VoskWendAutoArt } from '../../hud/auto/wend-auto';
import { prepareVoskSeatHud, type VoskSeatHudArt } from '../../hud/seats/seat-art';
import { prepareVoskCaptureCoins } from '../effects/coins/capture-coins';
import type { PrizeCoins } from '../effects/coins/prize-coins';
import { prepareVoskWendEnvelope, type VoskWendEnvelopeArt } from '../effects/envelope/envelope-art';
import { prepareVoskWendBigWin, type VoskWendBigWinArt } from '../effects/wend/big-win';
import { prepareVoskWendMissingParticles, type VoskWendBubbles } from '../effects/wend/bubbles';
import { prepareVoskWendBossParticles, type VoskWendBurstSpec } from '../effects/wend/burst';
import { prepareVoskWendWheel, type VoskWendWheelArt } from '../effects/wend/wheel';
import { readWendFish, type FishArt } from '../fish/fish-art';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { ClipArt } from '../../../kit/picture/clip-art';
import { readCoin } from './coin';
import { EFFECT_ROWS } from './effect-rows';
import { readFreeShotBars } from './free-shot-bars';
import { readRangeBlasts, type RangeBlast } from './range-blasts';
import { readWendScene, type SceneArt } from './scene-art';
import { roomSounds, type RoomSounds } from './sounds';
import { readVisuals } from './visual-rows';
import { readWeapons, type VoskWeaponArt } from './weapon-art';

/** What game 38002 has. */
export interface WendArt extends SceneArt, FishArt, RoomSounds {
  readonly weapons: ReadonlyMap<number, VoskWeaponArt>;
  /**
   * Without it flyBadge still flies the amount to the cannon, only with no coin above it.
   */
  readonly coin?: ClipArt;
  readonly effects: ReadonlyMap<string, ClipArt>;
  readonly seatHud?: VoskSeatHudArt;
  readonly prizeCoins?: PrizeCoins;
  readonly freeShotSeats?: ReadonlyMap<number, ClipArt>;
  /**
   * Decides the kind of automatic fire: autoFire makes a WendAutoFire where this is present and a
   * PlainAutoFire where it isn't.
   */
  readonly wendAutoSettings?: VoskWendAutoArt;
  /** Weapon levels 6, 7 and 8. */
  readonly wendRange: readonly (RangeBlast | undefined)[];
  readonly wendMissingParticles?: VoskWendBubbles;
  readonly wendBossParticles?: VoskWendBurstSpec;
  /**
   * Where it is undefined, showBigWin returns at once, so neither the picture nor the voice comes.
   */
  readonly wendBigWin?: VoskWendBigWinArt;
  readonly wendWheel?: VoskWendWheelArt;
  readonly wendEnvelope?: VoskWendEnvelopeArt;
}

/**
 * A rejection that reaches either Promise.all rejects the whole call, so a caller gets complete
 * art or none.
 */
export async function readWendArt(source: VoskSourceArt): Promise<WendArt> {
  const { sourceId } = source;
  // Results are matched to names by position alone, so a new reader needs its name at the same
  // place in this list.
  const [scene, weapons, fish, coin, effects, freeShotSeats, seatHud, prizeCoins, wendAutoSettings] = await Promise.all(
    [
      readWendScene(source),
      readWeapons(source),
      readWendFish(source),
      readCoin(source),
      readVisuals(source, EFFECT_ROWS[sourceId]),
      readFreeShotBars(source),
      prepareVoskSeatHud(source),
      source.optional('capture coins', prepareVoskCaptureCoins(source)),
      source.optional('fish for automatic fire', prepareVoskWendAutoSettings(source)),
    ],
  );
  // These readers take nothing but the source and use no result of the first batch. They wait for
  // it only because of the await above.
  const [wendRange, wendBossParticles, wendBigWin, wendWheel, wendEnvelope, wendMissingParticles] = await Promise.all([
    readRangeBlasts(source),
    source.optional('boss particles', prepareVoskWendBossParticles(source)),
    source.optional('big win', prepareVoskWendBigWin(source)),
    source.optional('wheel', prepareVoskWendWheel(source)),
    source.optional('red envelopes', prepareVoskWendEnvelope(source)),
    source.optional('wend background/wave particles', prepareVoskWendMissingParticles(source)),
  ]);
  // Later keys win: a field named below replaces one of the same name from the three spreads.
  return {
    ...scene,
    ...fish,
    ...roomSounds(source),
    weapons,
    coin,
    effects,
    freeShotSeats,
    seatHud,
    prizeCoins,
    wendAutoSettings,
    wendRange,
    wendBossParticles,
    wendBigWin,
    wendWheel,
    wendEnvelope,
    wendMissingParticles,
  };
}
