import { torvaneCounts, type TorvanePlan } from '../../../../src/pym/bonus/torvane';
import { EVERY_DRAGON } from './table';

/** How a stone opens. */
interface Opening {
  /** Milliseconds until its ball is ready. */
  readonly delay: number;
  readonly clip: string;
  readonly movie: number;
  readonly sound: number;
}

const PLAIN: Opening = { delay: 800, clip: 'Click', movie: 803, sound: 3003 };
/** Once much is at stake. */
const TENSE: Opening = { delay: 2500, clip: 'Click_L1', movie: 804, sound: 3004 };
const FOR_ALL: Opening = { delay: 3800, clip: 'Click_Torvane_Ball', movie: 804, sound: 3005 };

const UPGRADE_MS = 3800;
export const FLIGHT_MS = 500;

export interface PickTiming extends Opening {
  /** The ball grows golden before it flies. */
  readonly upgrade: boolean;
  readonly flyAt: number;
  readonly arrivalAt: number;
}

/** What the dragons hold, and the multiplier, after some of the balls. */
export const torvaneProgress = (order: readonly number[], count: number) => torvaneCounts(order.slice(0, count));

const enoughForTension = (plan: TorvanePlan): number => (plan.code === 'SF_18' ? 20 : 4);

/** The course of a pick, in milliseconds of its stage. */
export function torvanePickTiming(plan: TorvanePlan, pick: number): PickTiming {
  const { awardOrder, awardOrderBegin = awardOrder } = plan;
  const begin = awardOrderBegin[pick]!;
  const { multiplier } = torvaneProgress(awardOrder, pick);
  const opening = begin === EVERY_DRAGON ? FOR_ALL : multiplier < enoughForTension(plan) ? PLAIN : TENSE;
  const upgrade = begin !== awardOrder[pick];
  const flyAt = opening.delay + (upgrade ? UPGRADE_MS : 0);
  return { ...opening, upgrade, flyAt, arrivalAt: flyAt + FLIGHT_MS };
}
