import { requireValue, type Fields } from '../../../../src/primitives';
import { displayBalance, finite, integer } from '../../../../src/vosk/bridge';
import type { HitRow } from '../../renderer/TolmoRenderer';
import type { FishTable } from '../fish/FishTable';
import type { PageRoom } from '../PageRoom';
import { awardUnits } from './units';

export interface ImpactAwards {
  /** The hits as the authority sent them, and as they will be shown. */
  readonly told: readonly Fields[];
  readonly hits: readonly HitRow[];
  /** Of the shot, in coins as all amounts here. */
  readonly cost: number;
  /** What an animation of its own shows, besides welfare. */
  readonly basePoint: unknown;
  readonly total: number;
  readonly isFree: boolean;
}

const BOSS = 22;
const FAR = 20_000;
const MOST_POINTS = 64;

/** Whether what a hit pays is its multiple of the cost, to the last unit that the room knows. */
export const isRatePaid = (amountScale: number, cost: number, { rate, reward }: HitRow): boolean =>
  Math.round(cost * rate * amountScale) === Math.round(reward * amountScale);

/**
 * Refuses an impact of 38002 whose numbers don't add up: the game shows some shares by animations of their own, and would
 * show money that nobody has paid. True when the impact pays welfare, which only the boss does.
 */
export function checkImpactAwards(room: PageRoom, table: FishTable, awards: ImpactAwards): boolean {
  const { told, hits, total, basePoint } = awards;
  const isWelfare = told.some(({ welfareReward }) => welfareReward != null);
  requireValue(!isWelfare || room.gameType === 38002, 'VOSK_WELFARE_GAME');
  if (room.gameType !== 38002) return false;

  const units = (coins: number) => awardUnits(room.amountScale, coins);
  let [animated, welfare, captured, immediate] = [0, 0, 0, 0];
  hits.forEach((hit, index) => {
    requireCapture(hit, told[index]!, awards.isFree);
    const welfareShare = units(hit.welfareReward ?? 0);
    requireValue(!awards.isFree || welfareShare === 0, 'VOSK_WELFARE_PAID_REQUIRED');
    const isPaid = hasBonus(hit) || isRatePaid(room.amountScale, awards.cost, hit);
    requireValue(isPaid, 'VOSK_SOURCE_RATE_REWARD_MISMATCH');
    const share = animatedShare(room, hit, welfareShare);
    const fish = hit.fish ?? table.byLocalId(hit.localId)?.fish;
    requireValue(welfareShare === 0 || fish?.vosk.fishType === BOSS, 'VOSK_WELFARE_BOSS');
    const reward = units(hit.reward);
    animated = integer(animated + share);
    welfare = integer(welfare + welfareShare);
    captured = integer(captured + reward);
    if (!hasBonus(hit)) immediate = integer(immediate + reward);
  });
  const base = units(displayBalance(basePoint));
  requireValue(animated === base + welfare, 'VOSK_WELFARE_BP_SUM');
  // What comes with a bonus game may be paid with it later.
  const paid = units(total);
  requireValue(paid >= integer(immediate + animated) && paid <= integer(captured + animated), 'VOSK_REWARD_SUM');
  return isWelfare;
}

export const hasBonus = ({ source }: HitRow): boolean => Boolean(source?.b);

function requireCapture({ rate, reward }: HitRow, { captured }: Fields, isFree: boolean): void {
  requireValue(typeof captured === 'boolean', 'VOSK_CAPTURE_FLAG');
  const isNothing = rate === 0 && reward === 0;
  requireValue(captured ? rate > 0 || (isFree && isNothing) : isNothing, 'VOSK_CAPTURE_RESULT');
}

/** What an animation of its own shows of a hit, in units; all of it falls somewhere. */
function animatedShare({ amountScale }: PageRoom, { source }: HitRow, welfareShare: number): number {
  const share = source?.bp === undefined ? 0 : awardUnits(amountScale, source.bp, 1);
  requireValue(welfareShare <= share, 'VOSK_WELFARE_BP');
  if (source?.bps === undefined) return share;
  const points: unknown = source.bps;
  const arePoints = share > 0 && Array.isArray(points) && points.length > 0 && points.length <= MOST_POINTS;
  requireValue(arePoints, 'VOSK_WELFARE_BPS');
  let sum = 0;
  for (const point of points as (Fields | null)[]) {
    requireValue(point, 'VOSK_WELFARE_BPS');
    finite(point.x, -FAR, FAR);
    finite(point.y, -FAR, FAR);
    sum = integer(sum + awardUnits(amountScale, point.p as number, 1));
  }
  requireValue(sum === share, 'VOSK_WELFARE_BPS_SUM');
  return share;
}
