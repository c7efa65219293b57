/*
 * Checks a feature presentation against a table of field rules and returns a frozen copy of it.
 * The table serves twice: its codes sort the fields into groups that are checked one after the
 * other, and its order sets the key order of the copy. Fields outside the table are dropped, not
 * refused. The first group that fails decides the error, and the comparison between amounts runs
 * only after each amount has passed its own rule.
 */
import { SOURCE_PACKS } from '../../../../src/numeric/source-packs';
import { isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { AuthorityRoomState } from '../../../../src/records/authority';
import {
  PYM_FEATURE_KINDS,
  type PymSourceFeature,
  type PymSourcePresentation,
} from '../../../../src/records/pym-bonus';

/**
 * The rule for one field. The code becomes the end of the error, so a bad amount is refused with
 * KEEL_PYM_FEATURE_AMOUNT.
 */
interface FieldRule {
  /** Of a field that breaks the rule. */
  readonly code: 'INVALID' | 'AMOUNT' | 'SELECTION' | 'BINDING';
  fits(value: unknown): boolean;
}

const basic = (fits: FieldRule['fits']): FieldRule => ({ code: 'INVALID', fits });
const optional = (fits: FieldRule['fits']): FieldRule => ({
  code: 'BINDING',
  // A missing field passes; one that is present must still fit.
  fits: (value) => value === undefined || fits(value),
});
const shortText = basic((value) => typeof value === 'string' && value.length >= 1 && value.length <= 256);
const flag = basic((value) => typeof value === 'boolean');
const count = basic((value) => isInteger(value));
/**
 * Sixteen digits reach past the largest exact number, 9007199254740991, so the text pattern alone
 * is not enough: '9007199254740992' matches it and is still refused.
 */
const amount: FieldRule = { code: 'AMOUNT', fits: (value) => isUnitText(value) && Number.isSafeInteger(Number(value)) };

const isUnitText = (value: unknown): value is string => typeof value === 'string' && /^[0-9]{1,16}$/.test(value);
const areIntegers = (value: unknown, maximum: number): value is number[] =>
  Array.isArray(value) && value.every((item) => isInteger(item, 0, maximum));

/** The copy holds its fields in this order, so that equal presentations give equal JSON text. */
const FIELDS: Readonly<Record<keyof PymSourceFeature, FieldRule>> = {
  featureId: shortText,
  ownerSessionId: shortText,
  contractVersion: shortText,
  sourceId: basic((value) => SOURCE_PACKS.has(value as number)),
  symbolId: count,
  kind: basic((value) => PYM_FEATURE_KINDS.some((kind) => kind === value)),
  revision: count,
  stage: count,
  done: flag,
  operationId: shortText,
  choice: basic((value) => value === undefined || isInteger(value)),
  revealUnits: amount,
  totalRevealedUnits: amount,
  lockedTotalUnits: amount,
  settlementOperationId: shortText,
  settlementUnits: amount,
  purpleUpgrade: flag,
  wheelInitialMultiple: basic((value) => value === undefined || isInteger(value, 1)),
  automaticDeparture: flag,
  at: optional((value) => isInteger(value)),
  fishId: optional((value) => typeof value === 'string' && /^fish_(?:0|[1-9][0-9]*)$/.test(value)),
  generation: optional((value) => isInteger(value, 1)),
  torvanePearls: { code: 'SELECTION', fits: (value) => areIntegers(value, 2) && value.length === 5 },
  selectedCells: {
    code: 'SELECTION',
    // No cell may be selected twice: [1, 1] gives a set of size 1 against a length of 2.
    fits: (value) => areIntegers(value, 9) && new Set(value).size === value.length,
  },
};
const RULES = Object.entries(FIELDS);

/** An immutable copy of a feature presentation that the authority sent, without fields that nobody knows. */
export function validateKeelPymPresentation(
  value: unknown,
  sourceId: number,
  { players }: Pick<AuthorityRoomState, 'players'>,
): PymSourcePresentation {
  requireValue(
    isRecord(value) && value.contract === 'pym-source-presentation-v1' && isRecord(value.feature),
    'KEEL_PYM_FEATURE_INVALID',
  );
  const { feature } = value;
  // The owner must be in the room, except for a feature that is done and marked as an automatic
  // departure, since its player may have left already.
  const owned =
    players.some(({ sessionId }) => sessionId === feature.ownerSessionId) ||
    (feature.done === true && feature.automaticDeparture === true);
  requireValue(feature.sourceId === sourceId && owned, 'KEEL_PYM_FEATURE_INVALID');
  // The amounts must pass as digit texts before amountsFit turns them into numbers and compares
  // them.
  check(feature, 'INVALID');
  check(feature, 'AMOUNT');
  requireValue(amountsFit(feature as unknown as PymSourceFeature), 'KEEL_PYM_FEATURE_AMOUNT');
  check(feature, 'SELECTION');
  check(feature, 'BINDING');
  return Object.freeze({ contract: value.contract, feature: copyOf(feature) });
}

function check(feature: Fields, code: FieldRule['code']): void {
  const fits = RULES.every(([field, rule]) => rule.code !== code || rule.fits(feature[field]));
  requireValue(fits, `KEEL_PYM_FEATURE_${code}`);
}

/** What is revealed is part of what is locked, and so is what is settled. */
function amountsFit(feature: PymSourceFeature): boolean {
  const locked = Number(feature.lockedTotalUnits);
  const revealed = Number(feature.totalRevealedUnits);
  // With 500 locked and nothing revealed yet, a settlement of 500 fits and one of 501 does not.
  return Number(feature.revealUnits) <= revealed && revealed <= locked && Number(feature.settlementUnits) <= locked;
}

function copyOf(feature: Fields): PymSourceFeature {
  const known = RULES.flatMap(([field]) => {
    const value = feature[field];
    // Absent optional fields stay absent, so the copy has no keys that hold undefined.
    if (value === undefined) return [];
    // Arrays are copied before they are frozen, which leaves the caller's own array as it was.
    return [[field, Array.isArray(value) ? Object.freeze([...value]) : value] as const];
  });
  return Object.freeze(Object.fromEntries(known)) as unknown as PymSourceFeature;
}
