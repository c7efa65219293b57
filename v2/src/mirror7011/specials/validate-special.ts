/*
 * Narrows an unknown value to a special through checks that each throw their own code, and hands
 * the same object back unchanged. The field checks come first because the later ones build on
 * them: totals are summed and waiting stages looked up without testing the types again. Rules for
 * one kind of special run last, on a value whose general shape already holds.
 */
import { isInteger, isRecord, requireValue, type Fields } from '../../primitives';
import { assertMirror7011Public } from '../public-data';
import type { Mirror7011Special, Mirror7011Stage } from '../records';
import { MIRROR7011_OWNED_RULES } from '../source-state';
import { isUnits } from '../units';
import { mirror7011HammerTargets } from './hammer';
import { validateMirror7011JackpotAward } from './jackpot';
import { isLongDraw, isRoulette, isSpecialKind, SPECIAL_KINDS } from './kinds';
import { sumOf } from './stages';

const LONGEST_ID = 200;
const MOST_STAGES = 32;
const MOST_OPTIONS = 20;
/**
 * Typed as unknown so that a value can be looked up before its type is known.
 */
const FEATURE_IDS: ReadonlySet<unknown> = new Set(Object.values(SPECIAL_KINDS).map(({ featureId }) => featureId));

/** Refuses a special that contradicts itself or belongs to another room. Everybody who holds one checks it so. */
export function validateMirror7011Special(value: unknown, roomId: string, epoch: number): Mirror7011Special {
  assertMirror7011Public(value);
  requireValue(isRecord(value) && isOfRoom(value, roomId, epoch), 'MIRROR7011_SPECIAL_SCOPE');
  requireValue(isNamed(value), 'MIRROR7011_SPECIAL_ID');
  requireValue(hasPhase(value), 'MIRROR7011_SPECIAL_PHASE');
  requireValue(isPaid(value), 'MIRROR7011_SPECIAL_REWARD');
  const { stages, stage } = value;
  const counted = Array.isArray(stages) && stages.length >= 1 && stages.length <= MOST_STAGES;
  // The stage may equal the number of stages: takeStage leaves it there once the last one is
  // taken.
  requireValue(counted && (stage as number) <= stages.length, 'MIRROR7011_SPECIAL_STAGES');
  // Passes each row's position along, so rows out of order or with a repeated index are refused.
  requireValue(stages.every(isStage), 'MIRROR7011_SPECIAL_STAGE');
  const special = value as unknown as Mirror7011Special;
  // Has to follow the stage check, since BigInt would throw its own error on a reward that isn't
  // whole-number text.
  checkTotal(special);
  requireValue(isRecord(special.sourceResult), 'MIRROR7011_SPECIAL_SOURCE_RESULT');
  validateMirror7011JackpotAward(special);
  if (special.sourceResult.ruleVersion === MIRROR7011_OWNED_RULES) checkOwnedRules(special);
  if (special.kind === 'hammer') mirror7011HammerTargets(special);
  return special;
}

const isOfRoom = (value: Fields, roomId: string, epoch: number) =>
  value.schema === 'mirror7011-special-v1' &&
  value.adaptation === 'migration-preserve-total-v1' &&
  value.sourceId === 7011 &&
  value.roomId === roomId &&
  value.epoch === epoch;

export const isSpecialId = (id: unknown): id is string =>
  typeof id === 'string' && id !== '' && id.length <= LONGEST_ID;

const isNamed = ({ id, ownerSeat, featureId, kind }: Fields) =>
  isSpecialId(id) && isInteger(ownerSeat, 0, 2) && FEATURE_IDS.has(featureId) && isSpecialKind(kind);

/**
 * Tests the start first because it then serves as the lower bound for the expiry.
 */
const hasPhase = ({ at, expiresAt, revision, stage, phase }: Fields) =>
  isInteger(at) &&
  isInteger(expiresAt, at) &&
  isInteger(revision) &&
  isInteger(stage) &&
  (phase === 'choice' || phase === 'ended');

const isPaid = ({ totalReward, rewardTiming, criticalMultiplier }: Fields) =>
  isUnits(totalReward) &&
  rewardTiming === 'included' &&
  Number.isFinite(criticalMultiplier) &&
  (criticalMultiplier as number) >= 1;

function isStage(stage: unknown, position: number): stage is Mirror7011Stage {
  if (!isRecord(stage) || stage.index !== position || !isUnits(stage.reward)) return false;
  const { options, defaultChoice, choice } = stage;
  if (!isInteger(options, 0, MOST_OPTIONS)) return false;
  // A stage without options offers nothing to choose, so its default must be 0 and no choice may
  // be recorded. With 5 options, both lie between 0 and 4.
  if (options === 0) return defaultChoice === 0 && choice === undefined;
  return isInteger(defaultChoice, 0, options - 1) && (choice === undefined || isInteger(choice, 0, options - 1));
}

function checkTotal({ stages, stage, phase, totalReward }: Mirror7011Special): void {
  // Summed as bigint because several rewards, each exact as a number, can together exceed what a
  // number holds exactly.
  const total = sumOf(stages.map(({ reward }) => reward));
  requireValue(total === BigInt(totalReward), 'MIRROR7011_SPECIAL_TOTAL');
  // While a choice is awaited, a stage past the last row counts as 0 options and is refused. The
  // check for distinct cards relies on this when it reads the waiting row.
  const canChoose = phase === 'ended' || (stages[stage]?.options ?? 0) > 0;
  requireValue(canChoose, 'MIRROR7011_SPECIAL_CHOICE_STAGE');
}

function checkOwnedRules(special: Mirror7011Special): void {
  const { kind } = special;
  if (isLongDraw(kind)) requireValue(opensDistinctCards(special), 'MIRROR7011_GOLD_DISTINCT');
  if (isRoulette(kind)) requireValue(stopsOnPrizes(special), 'MIRROR7011_CASH_WHEEL');
}

/** Each stage opens another of the same five cards. */
function opensDistinctCards({ stages, stage, phase }: Mirror7011Special): boolean {
  // Leaves out stages not taken yet but keeps card 0, which a test for truthiness would drop.
  const opened = stages.flatMap(({ choice }) => choice ?? []);
  const isDistinct = new Set(opened).size === opened.length;
  const canDefault = phase === 'ended' || !opened.includes(stages[stage]!.defaultChoice);
  return stages.length >= 2 && stages.length <= 5 && isDistinct && canDefault;
}

function stopsOnPrizes({ stages, sourceResult }: Mirror7011Special): boolean {
  const { wheelList: wheels, pointerStopIndices: stops } = sourceResult;
  if (!Array.isArray(wheels) || !Array.isArray(stops)) return false;
  // Pairs each wheel with the stop at its index: a stop of 2 needs odds above 0 in the third of
  // ten places.
  const isWheel = (wheel: unknown, index: number) =>
    Array.isArray(wheel) &&
    wheel.length === 10 &&
    wheel.every((odds) => Number.isFinite(odds) && odds >= 0) &&
    isInteger(stops[index], 0, 9) &&
    wheel[stops[index]] > 0;
  return wheels.length === stages.length && stops.length === stages.length && wheels.every(isWheel);
}
