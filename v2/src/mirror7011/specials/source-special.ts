/*
 * Checks a bonus game that the authority has settled and turns it into the special that
 * presentations play. readSource tests the untyped input first, then makeMirror7011Special builds
 * a base with an even spread of the total, and showStages puts the authority's own rewards and
 * stops over it. The outcome passes validateMirror7011Special before it is returned. Each failed
 * check throws under its own code, and nothing is corrected silently.
 */
import { isInteger, isRecord, requireValue, type Fields } from '../../primitives';
import type { UnitText } from '../../records/authority';
import type { Mirror7011Special } from '../records';
import { isUnits } from '../units';
import { isMirror7011Fish } from '../world/multiples';
import { isLongBoard, isLongDraw, isSpecialKind, SPECIAL_KINDS, type Mirror7011SpecialKind } from './kinds';
import { makeMirror7011Special, SPECIAL_CHOICE_MS, type SpecialOpening } from './make-special';
import { showStages } from './stage-result';
import { sumOf } from './stages';
import { KINDS_OF_SYMBOL } from './symbols';
import { isSpecialId, validateMirror7011Special } from './validate-special';

export const SOURCE_SPECIAL_CONTRACT = 'm7011-source-special-v1';

/** A bonus game as the authority settles it together with a capture. */
export interface AuthoritySourceSpecial {
  schema: typeof SOURCE_SPECIAL_CONTRACT;
  provenance: 'derived';
  ruleVersion: string;
  id: string;
  kind: Mirror7011SpecialKind;
  /**
   * Has to be the very text of the capture's appliedReward.
   */
  totalReward: UnitText;
  /**
   * One of CRITICALS; 1 stands for a capture without a critical hit.
   */
  criticalMultiplier: number;
  /**
   * One to ten amounts that add up to totalReward.
   */
  stageRewards: UnitText[];
  /** One for each stage: its default choice, and where its pointer is shown. */
  choiceStops?: number[];
  /** Free shots that the capture granted. */
  grantedCount?: number;
  /**
   * For scratch only, from 1 to 3. It is passed on only when the source has it.
   */
  cardType?: number;
}

/** The capture that brought the special. */
export type SourceSpecialContext = Omit<SpecialOpening, 'id' | 'total' | 'kind' | 'critical'> & {
  /** What the capture has paid. */
  appliedReward: UnitText;
};

const RULE_VERSION = /^[a-z0-9._-]{1,96}$/;
const CRITICALS: readonly unknown[] = [1, 3, 7, 10, 15];
/**
 * As many as the hammer has after a critical hit, the longest game in SPECIAL_KINDS.
 */
const MOST_STAGES = 10;

/**
 * The wider type lets any number be looked up; allows treats a symbol without an entry as one
 * without bonus games.
 */
const kindsOf: Readonly<Record<number, readonly Mirror7011SpecialKind[]>> = KINDS_OF_SYMBOL;

/**
 * A fish can bring nothing but a critical game, whatever the table says.
 */
const allows = (symbolId: number, kind: Mirror7011SpecialKind): boolean =>
  isMirror7011Fish(symbolId) ? kind === 'critical' : (kindsOf[symbolId] ?? []).includes(kind);

/** Turns the authority's special into the one that presentations play, once it pays exactly what the capture paid. */
export function projectMirror7011SourceSpecial(source: unknown, context: SourceSpecialContext): Mirror7011Special {
  const { roomId, epoch } = context;
  const special = readSource(source, context);
  const { id, kind, totalReward, criticalMultiplier: critical, stageRewards: rewards } = special;
  const stages = { rewards, stops: stopsOf(special), power: context.power };
  // The checked values come after the context, so they win over fields of the same name that a
  // caller's object may carry along.
  const base = makeMirror7011Special(
    { ...context, id, kind, critical, total: BigInt(totalReward) },
    { choiceTimeoutMs: SPECIAL_CHOICE_MS },
  );
  // The base has built its hammer targets from the even spread, so other stage rewards would
  // contradict them. A total of 11 over six stages has to be 2, 2, 2, 2, 2, 1.
  if (kind === 'hammer') requireValue(hasStages(base, rewards), 'MIRROR7011_SOURCE_HAMMER_PARTITION');
  const projected = showStages(base, stages, {
    ruleVersion: special.ruleVersion,
    provenance: special.provenance,
    ...(kind === 'free-grant' && { grantedCount: special.grantedCount }),
    ...(kind === 'scratch' && special.cardType !== undefined && { cardType: special.cardType }),
  });
  return validateMirror7011Special(projected, roomId, epoch);
}

/**
 * The order matters: kind, total and rewards are proven before later checks use them to look up a
 * game, parse amounts or count stages.
 */
function readSource(source: unknown, { symbolId, appliedReward }: SourceSpecialContext): AuthoritySourceSpecial {
  requireValue(isRecord(source) && hasContract(source), 'MIRROR7011_SOURCE_CONTRACT');
  const { id, kind, totalReward, criticalMultiplier, stageRewards, grantedCount, cardType } = source;
  requireValue(isSpecialId(id), 'MIRROR7011_SOURCE_ID');
  requireValue(isSpecialKind(kind) && allows(symbolId, kind), 'MIRROR7011_SOURCE_KIND');
  requireValue(isUnits(totalReward) && totalReward === appliedReward, 'MIRROR7011_SOURCE_APPLIED_TOTAL');
  requireValue(CRITICALS.includes(criticalMultiplier), 'MIRROR7011_SOURCE_CRITICAL');
  requireValue(isRewardList(stageRewards, totalReward), 'MIRROR7011_SOURCE_STAGE_TOTAL');
  // A long draw opens another card in each stage and has five cards, so more than five stages
  // couldn't be shown.
  requireValue(!isLongBoard(kind) || isInteger(stageRewards.length, 2, 5), 'MIRROR7011_SOURCE_GOLD_COUNT');
  requireValue(kind !== 'free-grant' || isInteger(grantedCount, 1, 999), 'MIRROR7011_SOURCE_FREE_COUNT');
  const special = source as unknown as AuthoritySourceSpecial;
  // The default stops are tested in the same way as given ones.
  requireValue(areStops(stopsOf(special), special), 'MIRROR7011_SOURCE_STOPS');
  const isCard = kind !== 'scratch' || cardType === undefined || isInteger(cardType, 1, 3);
  requireValue(isCard, 'MIRROR7011_SOURCE_SCRATCH');
  return special;
}

const hasContract = ({ schema, provenance, ruleVersion }: Fields) =>
  schema === SOURCE_SPECIAL_CONTRACT &&
  provenance === 'derived' &&
  typeof ruleVersion === 'string' &&
  RULE_VERSION.test(ruleVersion);

const isRewardList = (rewards: unknown, total: UnitText): rewards is UnitText[] =>
  Array.isArray(rewards) &&
  isInteger(rewards.length, 1, MOST_STAGES) &&
  rewards.every(isUnits) &&
  sumOf(rewards) === BigInt(total);

/**
 * Without stops of its own, a long draw of three stages gets 0, 1, 2, while a golden wheel of two
 * gets its default field twice: 1, 1.
 */
function stopsOf({ choiceStops, stageRewards, kind }: AuthoritySourceSpecial): number[] {
  const stopOf = (stage: number) => (isLongDraw(kind) ? stage : SPECIAL_KINDS[kind].defaultChoice);
  return choiceStops ?? stageRewards.map((_, stage) => stopOf(stage));
}

function areStops(stops: unknown, { stageRewards, kind }: AuthoritySourceSpecial): boolean {
  // A wheel of ten fields allows 0 to 9. A game without options would come to -1, so it is held at
  // 0 and only that stop passes.
  const highest = Math.max(0, SPECIAL_KINDS[kind].options - 1);
  return (
    Array.isArray(stops) && stops.length === stageRewards.length && stops.every((stop) => isInteger(stop, 0, highest))
  );
}

const hasStages = ({ stages }: Mirror7011Special, rewards: readonly UnitText[]) =>
  stages.length === rewards.length && stages.every(({ reward }, index) => reward === rewards[index]);
