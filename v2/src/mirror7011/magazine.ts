import { isInteger, isRecord, requireValue, type Fields } from '../primitives';
import type { UnitText } from '../records/authority';
import { pick } from '../projection/pick';
import { isUnits } from './units';

/** A player's free shots. */
export interface Mirror7011Magazine {
  id: string;
  ownerSeat: number;
  bulletType: 5;
  /** Credits staked by each shot. */
  power: number;
  /** Shots left, those in flight included. */
  remaining: number;
  countUnit: 'shots';
  expectedRemainingReward: UnitText;
  /** How many shots are under way, or only whether any are. */
  inFlight?: number | boolean;
  closing?: boolean;
  availableShots?: number;
  /** Whether a range shot may be fired from it. */
  rangeTokens?: number;
}

const FIELDS = [
  'id',
  'ownerSeat',
  'bulletType',
  'power',
  'remaining',
  'countUnit',
  'expectedRemainingReward',
  'inFlight',
  'closing',
  'availableShots',
  'rangeTokens',
] as const;

/** Gives a magazine with only the fields that presentations may see. */
export function publicMirror7011Magazine(magazine: unknown): Mirror7011Magazine {
  requireValue(isMagazine(magazine), 'MIRROR7011_MAGAZINES');
  return pick(magazine, FIELDS);
}

function isMagazine(value: unknown): value is Mirror7011Magazine {
  return isRecord(value) && isLoaded(value) && isCounted(value);
}

const isLoaded = ({ id, ownerSeat, bulletType, power, remaining, countUnit, expectedRemainingReward }: Fields) =>
  typeof id === 'string' &&
  id !== '' &&
  isInteger(ownerSeat, 0, 2) &&
  bulletType === 5 &&
  isInteger(power, 1) &&
  isInteger(remaining) &&
  countUnit === 'shots' &&
  isUnits(expectedRemainingReward);

/** The fields that only some magazines have. */
function isCounted({ remaining, inFlight, closing, availableShots, rangeTokens }: Fields): boolean {
  const flies = inFlight === undefined || typeof inFlight === 'boolean' || isInteger(inFlight);
  const adds =
    availableShots === undefined ||
    (isInteger(availableShots) && typeof inFlight === 'number' && availableShots + inFlight === remaining);
  const closes = closing === undefined || typeof closing === 'boolean';
  return flies && adds && closes && (rangeTokens === undefined || isInteger(rangeTokens, 0, 1));
}
