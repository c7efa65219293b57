/*
 * Checks a player's source state that comes as unknown data, and gives a copy with nothing but the
 * listed fields. The checks run from the plain fields to those that depend on them, and each group
 * fails with its own code, so that the first disagreement names the error. Nothing is repaired or
 * filled in: a state is taken whole or refused.
 */
import { isInteger, isRecord, requireValue, type Fields } from '../primitives';
import type { UnitText } from '../records/authority';
import { pick } from '../projection/pick';
import { isUnits } from './units';

/** The catalogue's record that turns the authority's bonus games on. */
export const MIRROR7011_RULES_SCHEMA = 'm7011-runtime-rules-v1';
/** Rules under which bowls, magazines and jackpots are the players' own and are paid by the authority. */
export const MIRROR7011_OWNED_RULES = 'm7011-owned-runtime-v2';
/**
 * The one mode in which jackpots may hold anything but '0', and it needs the owned rules.
 */
export const MIRROR7011_JACKPOT_MODE = 'funded-progressive-v1';
/**
 * Gives the type its keys, and is also the list by which the amounts are checked and copied.
 */
export const MIRROR7011_JACKPOT_TIERS = ['mini', 'major', 'grand'] as const;

export type Mirror7011ClaimRoute = 'fa' | 'cai' | 'dual';

/** A player's two treasure bowls, his jackpots and his free shots. */
export interface Mirror7011SourceState {
  schema: 'm7011-source-state-v1';
  ruleVersion: string;
  /**
   * From 0 to 2.
   */
  ownerSeat: number;
  revision: number;
  /** How full each bowl is, up to `threshold`. */
  faProgress: number;
  caiProgress: number;
  /**
   * At least 1; a bowl's progress may reach it but not pass it.
   */
  threshold: number;
  /** What each bowl pays when it is collected. */
  faBudgetUnits: UnitText;
  caiBudgetUnits: UnitText;
  /**
   * Taken as the sender states it: it must be a boolean, and isn't compared with the progress.
   */
  dualReady: boolean;
  jackpotUnits: Record<(typeof MIRROR7011_JACKPOT_TIERS)[number], UnitText>;
  /**
   * Without it each jackpot must be '0'.
   */
  jackpotMode?: typeof MIRROR7011_JACKPOT_MODE;
  /** What both bowls pay together. */
  ownedBowlUnits?: UnitText;
  /** Lets the owner collect: all three fields or none. */
  claimId?: string;
  claimRevision?: number;
  claimRoute?: Mirror7011ClaimRoute;
  magazines?: Mirror7011SourceMagazine[];
}

export interface Mirror7011SourceMagazine {
  id: string;
  ownerSeat: number;
  nativeType: 5;
  lockedPower: number;
  /** `availableShots` and `inFlight` together. */
  remaining: number;
  remainingUnits: UnitText;
  availableShots: number;
  /**
   * 0 or 1.
   */
  rangeTokens: number;
  inFlight: number;
  closing: boolean;
  revision: number;
  ruleVersion: typeof MIRROR7011_OWNED_RULES;
  countUnit: 'shots';
}

/**
 * A field that is missing here is dropped from the result without an error, so a new one must be
 * added to the interface and to this list.
 */
const STATE_FIELDS = [
  'schema',
  'ruleVersion',
  'ownerSeat',
  'revision',
  'faProgress',
  'caiProgress',
  'threshold',
  'faBudgetUnits',
  'caiBudgetUnits',
  'dualReady',
  'jackpotUnits',
  'jackpotMode',
  'ownedBowlUnits',
] as const;
/**
 * Copied together, and just when there is a `claimId`.
 */
const CLAIM_FIELDS = ['claimId', 'claimRevision', 'claimRoute'] as const;
const MAGAZINE_FIELDS = [
  'id',
  'ownerSeat',
  'nativeType',
  'lockedPower',
  'remaining',
  'remainingUnits',
  'availableShots',
  'rangeTokens',
  'inFlight',
  'closing',
  'revision',
  'ruleVersion',
  'countUnit',
] as const;

const MOST_MAGAZINES = 32;
const LONGEST_CLAIM = 200;
/**
 * Typed as unknown so that `includes` takes a value that hasn't been checked yet.
 */
const ROUTES: readonly unknown[] = ['fa', 'cai', 'dual'];

/** Gives the known fields of an owner's state, once they agree with each other. */
export function projectMirror7011SourceState(row: unknown): Mirror7011SourceState {
  // `isRecord` must come first, as `isOwned` takes the fields out of the row.
  requireValue(isRecord(row) && isOwned(row), 'MIRROR7011_SOURCE_STATE');
  requireValue(hasProgress(row), 'MIRROR7011_SOURCE_PROGRESS');
  requireValue(hasBudgets(row), 'MIRROR7011_SOURCE_BUDGET');
  // From here on the row is typed as a state, though claim and magazines are checked further down.
  // The budgets had to be checked before: `BigInt` in `addsUp` would throw an error of its own on
  // text that is no number.
  const state = row as unknown as Mirror7011SourceState;
  checkJackpots(state);
  requireValue(addsUp(state), 'MIRROR7011_SOURCE_BOWL_TOTAL');
  requireValue(hasClaimOrNone(row), 'MIRROR7011_SOURCE_CLAIM');
  requireValue(hasMagazinesOrNone(row), 'MIRROR7011_SOURCE_MAGAZINES');
  const { jackpotUnits, claimId, magazines } = state;
  // The jackpots are picked again after the state's fields, so that the copy doesn't share the
  // sender's object or carry unknown tiers.
  return {
    ...pick(state, STATE_FIELDS),
    jackpotUnits: pick(jackpotUnits, MIRROR7011_JACKPOT_TIERS),
    ...(claimId !== undefined && pick(state, CLAIM_FIELDS)),
    ...(magazines && { magazines: magazines.map((magazine) => pick(magazine, MAGAZINE_FIELDS)) }),
  };
}

const isOwned = ({ schema, ruleVersion, ownerSeat, revision }: Fields): boolean =>
  schema === 'm7011-source-state-v1' &&
  typeof ruleVersion === 'string' &&
  isInteger(ownerSeat, 0, 2) &&
  isInteger(revision);

/**
 * The threshold is checked first because it is then the upper limit of both bowls: with 100, a
 * progress of 100 passes and 101 doesn't.
 */
const hasProgress = ({ threshold, faProgress, caiProgress }: Fields): boolean =>
  isInteger(threshold, 1) && isInteger(faProgress, 0, threshold) && isInteger(caiProgress, 0, threshold);

const hasBudgets = ({ faBudgetUnits, caiBudgetUnits, dualReady, jackpotUnits }: Fields): boolean =>
  isUnits(faBudgetUnits) &&
  isUnits(caiBudgetUnits) &&
  typeof dualReady === 'boolean' &&
  isRecord(jackpotUnits) &&
  MIRROR7011_JACKPOT_TIERS.every((tier) => isUnits(jackpotUnits[tier]));

function checkJackpots({ jackpotMode, jackpotUnits, ruleVersion }: Mirror7011SourceState): void {
  if (jackpotMode === undefined) {
    // Compared as text, so nothing but exactly '0' counts as empty.
    const isEmpty = MIRROR7011_JACKPOT_TIERS.every((tier) => jackpotUnits[tier] === '0');
    return requireValue(isEmpty, 'MIRROR7011_UNFUNDED_JACKPOT');
  }
  const isFunded = ruleVersion === MIRROR7011_OWNED_RULES && jackpotMode === MIRROR7011_JACKPOT_MODE;
  requireValue(isFunded, 'MIRROR7011_JACKPOT_MODE');
}

/**
 * A missing total passes. A given one must be exact, as '30' for '10' and '20'; `BigInt` keeps the
 * sum exact where large amounts would be rounded as numbers.
 */
const addsUp = ({ ownedBowlUnits: total, faBudgetUnits, caiBudgetUnits }: Mirror7011SourceState): boolean =>
  total === undefined || (isUnits(total) && BigInt(total) === BigInt(faBudgetUnits) + BigInt(caiBudgetUnits));

function hasClaimOrNone({ claimId, claimRevision, claimRoute }: Fields): boolean {
  // The route isn't asked about here: alone it doesn't make a claim, and the copy leaves it out
  // for want of a `claimId`.
  if (claimId === undefined && claimRevision === undefined) return true;
  const isId = typeof claimId === 'string' && claimId !== '' && claimId.length <= LONGEST_CLAIM;
  return isId && isInteger(claimRevision) && ROUTES.includes(claimRoute);
}

function hasMagazinesOrNone({ magazines, ownerSeat }: Fields): boolean {
  if (magazines === undefined) return true;
  // An empty list is fine and stays in the copy.
  if (!Array.isArray(magazines) || magazines.length > MOST_MAGAZINES) return false;
  // Each magazine must belong to the seat of the state that carries it; `isMagazine` leaves that
  // to this line.
  const isOwn = magazines.every((magazine) => isMagazine(magazine) && magazine.ownerSeat === ownerSeat);
  // Ids must differ: two magazines called m1 make a set of 1 against a length of 2. `isOwn` stands
  // first because the ids can be read only from rows known to be records.
  return isOwn && new Set(magazines.map(({ id }: Fields) => id)).size === magazines.length;
}

function isMagazine(value: unknown): value is Mirror7011SourceMagazine {
  if (!isRecord(value)) return false;
  // Both counts must prove to be integers before they are added, or two texts could be joined
  // instead. With 3 available and 2 in flight, `remaining` must be the number 5.
  const { id, availableShots, inFlight } = value;
  return (
    typeof id === 'string' &&
    id !== '' &&
    value.nativeType === 5 &&
    isInteger(value.lockedPower, 1) &&
    isUnits(value.remainingUnits) &&
    isInteger(availableShots) &&
    isInteger(inFlight) &&
    availableShots + inFlight === value.remaining &&
    isInteger(value.rangeTokens, 0, 1) &&
    typeof value.closing === 'boolean' &&
    isInteger(value.revision) &&
    value.ruleVersion === MIRROR7011_OWNED_RULES &&
    value.countUnit === 'shots'
  );
}
