/*
 * Splits the amount paid for a boss into its catch and its welfare share, for display only: no
 * amount is added to what was paid. An input without a split passes through with its total as the
 * catch. With a split, the capture is checked first, then the split's identity, its sums and its
 * points, and the first rule that fails throws with its own code. Sums are compared in units; only
 * what is shown is scaled to coins.
 */
import { AMOUNT_SCALE, coins, sourceCredits } from '../../numeric/money';
import { isInteger, isRecord, isText, requireValue, type Fields } from '../../primitives';
import type { UnitText } from '../../records/authority';
import { isFiniteNumber } from '../numbers';

/** A captured boss of 38002 pays its catch and a welfare share on top, which the game shows by an animation of its own. */
export interface VoskBossDisplayInput {
  sourceId: number;
  sourceSymbolId: number;
  captured: boolean;
  free: boolean;
  /** What the boss itself paid. */
  rootUnits: UnitText;
  /** What the shot cost. */
  costUnits: UnitText;
  /** The session that sits where the shot came from. */
  ownerSessionId: string | undefined;
  eventSessionId: string | undefined;
  fishId: string;
  /** The authority's split of the amount, when it sent one. */
  split?: unknown;
}

export interface VoskBossPoint {
  x: number;
  y: number;
  /** In coins. */
  p: number;
}

export interface VoskBossContract {
  schema: 1;
  ruleVersion: string;
  sourceSymbolId: 22;
  provenance: 'native-explicit';
  accounting: 'already-paid-total-split';
  baseUnits: UnitText;
  welfareUnits: UnitText;
  totalUnits: UnitText;
  rewardDelta: '0';
}

export interface VoskBossDisplay {
  applied: boolean;
  captureUnits: UnitText;
  welfareUnits: UnitText;
  totalUnits: UnitText;
  rate: number;
  source?: { bp: number; bps?: VoskBossPoint[] };
  /** Coin text. */
  welfareReward?: string;
  contract?: VoskBossContract;
}

const BOSS_SYMBOL = 22;
const MOST_POINTS = 64;
const FAR = 20_000;

/** What the game shows of a boss capture. The authority has paid all of it already. */
export function projectKeelVoskBossDisplay(input: VoskBossDisplayInput): VoskBossDisplay {
  const total = sourceCredits(input.rootUnits);
  const cost = sourceCredits(input.costUnits);
  requireValue(cost > 0, 'KEEL_VOSK_BOSS_DISPLAY_COST');
  const totalUnits = String(total);
  // A missing split, null included, is no error. This returns before the checks on source and
  // owner, so captures of other sources get their plain total here too.
  if (input.split == null) {
    return { applied: false, captureUnits: totalUnits, welfareUnits: '0', totalUnits, rate: total / cost };
  }
  requireBossCapture(input, total);
  // Must come before the fields are read: it refuses whatever is not a record, which the cast
  // below takes for granted.
  const ruleVersion = versionOf(input.split);
  const { baseUnits, welfareUnits, totalUnits: splitUnits, bps } = input.split as Fields;
  const capture = sourceCredits(baseUnits);
  const welfare = sourceCredits(welfareUnits);
  // Both the split's own total and the sum of its shares must equal what was paid. The welfare
  // share may be 0, the catch may not.
  const addsUp = sourceCredits(splitUnits) === total && capture + welfare === total && capture > 0;
  requireValue(addsUp, 'KEEL_VOSK_BOSS_DISPLAY_TOTAL');
  // Leaving out the points is allowed, and then only the share's sum is shown. A null is not left
  // out: it fails as no list.
  const points = bps === undefined ? undefined : pointsOf(bps, welfare);
  const units = { welfareUnits: String(welfare), totalUnits };
  // The rate counts the catch alone: 75000 units at a cost of 10000 give 7.5, whatever the welfare
  // share. When that share is 0, `source` and `welfareReward` are absent, but the contract is
  // still there.
  return {
    applied: true,
    captureUnits: String(capture),
    ...units,
    rate: capture / cost,
    ...(welfare > 0 && {
      source: { bp: welfare / AMOUNT_SCALE, ...(points && { bps: points }) },
      welfareReward: coins(String(welfare)),
    }),
    contract: {
      schema: 1,
      ruleVersion,
      sourceSymbolId: BOSS_SYMBOL,
      provenance: 'native-explicit',
      accounting: 'already-paid-total-split',
      baseUnits: String(capture),
      ...units,
      rewardDelta: '0',
    },
  };
}

function requireBossCapture(input: VoskBossDisplayInput, total: number): void {
  const { sourceId, sourceSymbolId, captured, free, ownerSessionId, eventSessionId, fishId } = input;
  const isBoss = sourceId === 38002 && sourceSymbolId === BOSS_SYMBOL;
  requireValue(isBoss && captured && !free && total > 0, 'KEEL_VOSK_BOSS_DISPLAY_SCOPE');
  // Comparing the sessions is not enough, as two undefined ones would be equal; the owner must be
  // a text as well.
  const isOwn = isText(ownerSessionId) && ownerSessionId === eventSessionId && isText(fishId);
  requireValue(isOwn, 'KEEL_VOSK_BOSS_DISPLAY_OWNER');
}

function versionOf(split: unknown): string {
  const isSplit = isRecord(split) && split.schema === 1 && split.sourceSymbolId === BOSS_SYMBOL;
  // A split of another schema or symbol is read as empty, so it has no name and fails with the
  // same code as a missing one. Either field may name the rules; if both do, they must agree.
  const { ruleVersion, version } = (isSplit ? split : {}) as Fields;
  const named = ruleVersion ?? version;
  requireValue(isText(named, 128) && (version ?? named) === named, 'KEEL_VOSK_BOSS_DISPLAY_IDENTITY');
  return named;
}

/** Where the welfare share falls. Its amounts are the whole share. */
function pointsOf(bps: unknown, welfare: number): VoskBossPoint[] {
  // An empty list fits only a welfare share of 0. Otherwise the share would have nowhere to fall.
  const areFew = Array.isArray(bps) && bps.length <= MOST_POINTS && (bps.length > 0 || welfare === 0);
  requireValue(areFew, 'KEEL_VOSK_BOSS_DISPLAY_POINTS');
  let sum = 0;
  const points = (bps as Fields[]).map(({ x, y, p }) => {
    const isNear = isFiniteNumber(x, -FAR, FAR) && isFiniteNumber(y, -FAR, FAR);
    requireValue(isNear, 'KEEL_VOSK_BOSS_DISPLAY_POSITION');
    const units = sourceCredits(p);
    // A point worth nothing is refused as long as there is a share to hand out.
    requireValue(units > 0 || welfare === 0, 'KEEL_VOSK_BOSS_DISPLAY_POINTS');
    sum += units;
    return { x, y, p: units / AMOUNT_SCALE };
  });
  // The sum is taken in units, before the division into coins, so it must match exactly: 24999 of
  // 25000 fails.
  requireValue(isInteger(sum) && sum === welfare, 'KEEL_VOSK_BOSS_DISPLAY_POINTS');
  return points;
}
