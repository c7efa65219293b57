/*
 * Writes, reads back and checks the jackpot part of a special's sourceResult. jackpotFields
 * spreads one award over several fields, and mirror7011JackpotAward takes tier and units from them
 * again without checking either. The validator rebuilds the expected fields from that award and
 * compares them with what the special holds, so a contradiction between the fields is refused.
 */
import { requireValue, type Fields } from '../../primitives';
import type { UnitText } from '../../records/authority';
import type { Mirror7011Special } from '../records';
import { MIRROR7011_JACKPOT_MODE, MIRROR7011_JACKPOT_TIERS, MIRROR7011_OWNED_RULES } from '../source-state';
import { isUnits } from '../units';
import { SPECIAL_KINDS } from './kinds';
import { BOWL_GAMES } from './symbols';

export interface Mirror7011JackpotAward {
  tier: (typeof MIRROR7011_JACKPOT_TIERS)[number];
  units: UnitText;
}

/**
 * An amount that is left out and an amount of zero both mean that nothing was won.
 */
const NO_AWARD: readonly unknown[] = [undefined, '0'];

/** The result fields of a special, by whether it won a jackpot. */
export function jackpotFields(award: Mirror7011JackpotAward): Fields {
  const { tier, units } = award;
  const isGrand = tier === 'grand';
  return {
    jackpotMode: MIRROR7011_JACKPOT_MODE,
    jackpotTier: tier,
    jackpotWin: units,
    grandFlag: isGrand,
    grandWin: isGrand ? units : '0',
    jackpotFieldNum: MIRROR7011_JACKPOT_TIERS.map((name) => (name === tier ? units : '0')),
  };
}

/** The jackpot that a special's total includes. */
export function mirror7011JackpotAward({
  sourceResult,
}: Pick<Mirror7011Special, 'sourceResult'>): Mirror7011JackpotAward | undefined {
  const { jackpotMode, jackpotTier: tier, jackpotWin: units } = sourceResult;
  return jackpotMode === MIRROR7011_JACKPOT_MODE ? ({ tier, units } as Mirror7011JackpotAward) : undefined;
}

export function sameMirror7011JackpotAward(left: Mirror7011Special, right: Mirror7011Special): boolean {
  const [a, b] = [mirror7011JackpotAward(left), mirror7011JackpotAward(right)];
  // Two specials without a jackpot are equal here, as both sides are then undefined.
  return a?.tier === b?.tier && a?.units === b?.units;
}

/** Refuses jackpot fields that no funded pool stands behind. */
export function validateMirror7011JackpotAward(special: Mirror7011Special): void {
  const { sourceResult: result } = special;
  // Only a missing mode takes the lenient branch. An unknown mode goes to isFunded, which finds no
  // award and refuses it.
  if (result.jackpotMode === undefined) requireValue(isWithoutAward(result), 'MIRROR7011_UNFUNDED_JACKPOT');
  else requireValue(isFunded(special), 'MIRROR7011_FUNDED_JACKPOT');
}

const isWithoutAward = ({ jackpotTier, jackpotWin, grandFlag, grandWin, jackpotFieldNum }: Fields) =>
  jackpotTier === undefined &&
  NO_AWARD.includes(jackpotWin) &&
  (grandFlag === undefined || grandFlag === false) &&
  NO_AWARD.includes(grandWin) &&
  (jackpotFieldNum === undefined || isList(jackpotFieldNum, ['0', '0', '0']));

function isFunded(special: Mirror7011Special): boolean {
  const { sourceResult: result, kind, featureId, stages, totalReward } = special;
  const award = mirror7011JackpotAward(special);
  // The cast in mirror7011JackpotAward proves nothing, so tier and units are checked here, before
  // BigInt parses the units and jackpotFields builds on them.
  if (!award || !MIRROR7011_JACKPOT_TIERS.includes(award.tier) || !isUnits(award.units)) return false;
  // For a grand award of 500 this expects grandFlag true, grandWin '500' and '500' in the grand
  // place of the list alone. The award may not exceed the last stage: 500 fits a stage of 900, but
  // not one of 10.
  const due = jackpotFields(award);
  return (
    result.ruleVersion === MIRROR7011_OWNED_RULES &&
    isBowlGame(special) &&
    SPECIAL_KINDS[kind].featureId === featureId &&
    award.units !== '0' &&
    BigInt(award.units) <= BigInt(stages.at(-1)!.reward) &&
    result.totalWin === totalReward &&
    result.grandFlag === due.grandFlag &&
    result.grandWin === due.grandWin &&
    isList(result.jackpotFieldNum, due.jackpotFieldNum as UnitText[])
  );
}

/** Only the bowls' bonus games can win a jackpot. */
const isBowlGame = ({ symbolId, kind }: Mirror7011Special) =>
  BOWL_GAMES.some((bowl) => bowl.symbolId === symbolId && (bowl.kind === kind || bowl.dualKind === kind));

/**
 * Compares length and order too, so the same amounts under other tiers don't match.
 */
const isList = (value: unknown, due: readonly UnitText[]) =>
  Array.isArray(value) && value.length === due.length && due.every((units, index) => value[index] === units);
