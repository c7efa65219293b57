/*
 * Decides from the pack's tables whether a caught dragon can be presented, and gathers the rows
 * that this needs. cinematicPlan handles captures with a critical and dragonMedalPlan those
 * without; both return undefined as soon as something is lacking or doesn't fit, and
 * TorvaneCinematics then turns the award down. Both share the isDragon test and medalLook, which
 * joins a medal with its figure and font. Nothing is drawn or changed here.
 */
import { isTorvaneScreenFish } from '../../../../src/combat/TorvaneScreenGeometry';
import { isInteger } from '../../../../src/primitives';
import { packRow, type PackTables } from '../../../../src/pym/capture/dispatch';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import type { PymDisplayRecord, PymLabelRecord } from '../../../../src/records/pym-art';
import type { Award } from '../../../battle-base/award';
import { criticalRank } from '../critical';
import type { MedalLook } from '../medals/medal-figure';
import { fitsOdds, planList } from '../plan-cells';
import { captureRow, type MedalRow, type Shared } from '../rows';

/** A row of the table `NewTorvaneConfig`. Lists go by the critical's multiple: 3, 7 and 10. */
export interface CinematicRow extends Shared {
  readonly resID: number;
  /** "{0}" stands for the multiple. */
  readonly animationName: string;
  /**
   * Has to be above zero, or cinematicPlan gives no plan.
   */
  readonly ambientLightFadeTime: number;
  readonly ambientLightImg: number;
  readonly firstMedalID: number;
  readonly secondMedalIDArray: readonly number[];
  readonly passMedalIDArray: readonly number[];
  readonly bitmapLabelID: number;
  readonly scoreSlotName: string;
  readonly totalWinSlotName: string;
  readonly soundID: number;
  readonly lightSoundID: number;
}

export interface DragonMedal extends MedalLook {
  /**
   * Kept beside the look because its componentName decides whether a plain capture may use the
   * medal.
   */
  readonly medal: MedalRow;
}

/** How a critical dragon is shown. */
export interface CinematicPlan {
  readonly config: CinematicRow;
  readonly movie: PymDisplayRecord;
  readonly label: string;
  readonly font: PymLabelRecord;
  /** Milliseconds from the capture to the movie. */
  readonly delay: number;
  readonly first: DragonMedal;
  readonly second: DragonMedal;
  readonly pass: DragonMedal;
  /** Money units. */
  readonly base: number;
}

export interface DragonMedalPlan {
  readonly look: DragonMedal;
  /**
   * Milliseconds, taken from the plan entry's elapsedTime.
   */
  readonly delay: number;
}

const CRITICAL = 'SF_15';
const CINEMATIC = 'NewTorvaneFXCinematicsComponent';
const NORMAL = 'NormalMedalComponent';
/** The column with a plain capture's medals, by bullet type. */
const MESSAGES: Readonly<Partial<Record<number, string>>> = {
  0: 'MN_003',
  8: 'MN_006',
  9: 'MN_006',
  11: 'MN_027',
  12: 'MN_027',
};

/**
 * A capture needs a fish id, since TorvaneCinematics remembers by it what has been shown, and a
 * whole reward of at least 1.
 */
const isDragon = ({ capture: { species, fishId, reward } }: Award): boolean =>
  isTorvaneScreenFish(species) && fishId !== '' && isInteger(reward, 1);

function medalLook(tables: PackTables, id: unknown): DragonMedal | undefined {
  const medal = captureRow(tables, 'Medal', id);
  const figure = captureRow(tables, 'DragonBones', medal?.resID);
  const font = captureRow(tables, 'BitmapLabelData', medal?.bitmapLabelID);
  // Gives undefined when one of the three rows is lacking, so callers have a single thing to test.
  return medal && figure && font && { medal, figure, font };
}

/** Nothing unless the pack has all of the cinematic, and its amounts fit together. */
export function cinematicPlan(tables: PackTables, award: Award): CinematicPlan | undefined {
  const { capture } = award;
  const rank = criticalRank(capture);
  const base = capture.payout.critical?.baseReward;
  // The amounts must agree exactly: a base of 100 with a multiple of 7 needs a reward of 700, and
  // 699 gets no plan.
  if (!isDragon(award) || !rank || !isInteger(base, 1) || base * rank.multiple !== capture.reward) return undefined;
  const entries = planList(packRow(tables, 'CinematicsSet', speciesSymbol(capture.species))?.[CRITICAL]);
  const [entry] = entries;
  // Several entries would leave open which movie is meant, so exactly one is accepted.
  if (entries.length !== 1 || !entry || !isInteger(entry.elapsedTime)) return undefined;
  if (packRow(tables, 'Cinematics', entry.id)?.componentName !== CINEMATIC) return undefined;
  const config = packRow(tables, 'NewTorvaneConfig', entry.id) as unknown as CinematicRow | undefined;
  const movie = captureRow(tables, 'DragonBones', config?.resID);
  const font = captureRow(tables, 'BitmapLabelData', config?.bitmapLabelID);
  const first = medalLook(tables, config?.firstMedalID);
  // The second and the pass medal are read at the same index, so both belong to the critical's
  // multiple.
  const second = medalLook(tables, config?.secondMedalIDArray[rank.index]);
  const pass = medalLook(tables, config?.passMedalIDArray[rank.index]);
  // Written as a negated comparison so that a missing or NaN fade time is refused too; `<= 0`
  // would let both through.
  if (!config || !(config.ambientLightFadeTime > 0) || !movie || !font || !first || !second || !pass) return undefined;
  // "Win_{0}" with a multiple of 7 becomes "Win_7".
  const label = config.animationName.replace('{0}', String(rank.multiple));
  return { config, movie, label, font, delay: entry.elapsedTime, first, second, pass, base };
}

/** The medal of a dragon that was caught without a critical, where the pack has one for the shot. */
export function dragonMedalPlan(tables: PackTables, award: Award): DragonMedalPlan | undefined {
  const { capture, type } = award;
  const column = MESSAGES[type];
  // Bullet types without a column in MESSAGES get no medal from here.
  if (!isDragon(award) || column === undefined) return undefined;
  const cell = packRow(tables, 'MedalSet', speciesSymbol(capture.species))?.[column];
  // The first entry whose odds fit wins, so the order in the cell counts. With a sole entry of
  // "1-20", a multiple of 21 finds nothing.
  const entry = planList(cell).find(({ odds }) => fitsOdds(odds, capture.payout.multiple));
  const look = medalLook(tables, entry?.id);
  const delay = entry?.elapsedTime;
  // A missing look fails the same comparison as a medal of another component, so neither gets a
  // plan.
  return look?.medal.componentName === NORMAL && isInteger(delay) ? { look, delay } : undefined;
}
