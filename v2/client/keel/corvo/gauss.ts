/*
 * Checks gauss grants and gauss records against one contract and reshapes them for the game.
 * `ownedGauss` is the common gate: the row of a grant and the split of a reward both pass it
 * before their values are used. Amounts stay decimal text and are compared as BigInt, because as
 * text "9" would come after "10".
 */
import type { GaussRow } from '../../../src/mirror-corvo/messages';
import { GAUSS_CONTRACT, type CorvoRoomEvent, type CorvoRoomState } from '../../../src/mirror-corvo/room-state';
import { isRecord, MAX_COINS, requireValue, type Fields } from '../../../src/primitives';
import type { AuthorityFeatureGrant } from '../../../src/records/authority';

const SETTLEMENT = 'owned-total-budget-v3';
const AMOUNT = /^[0-9]{1,19}$/;
/** What the game may know of a grant, in the order that it gets it. */
const FIELDS = [
  'contract',
  'rulesVersion',
  'grantId',
  'power',
  'basisPower',
  'extraBetMode',
  'totalBudget',
  'budgetRemaining',
  'unusedRefundPerShot',
  'triggerCount',
  'maxRetriggers',
  'baseFreeCount',
  'ownedBudgetSchema',
  'ownedBudgetMultiplier',
  'ownedBudgetTimeoutMs',
  'settlementMode',
  'earnedLiability',
  'maxLiability',
  'maxReward',
  'expectedLiability',
  'exitLiability',
  'earnedLiabilityUnits',
  'exitLiabilityUnits',
  'ownedBudgetUnits',
  'expectedLiabilityUnits',
  'maxLiabilityUnits',
  'maxRewardUnits',
  'grantedAt',
  'expiresAt',
];

/**
 * The pattern has to come before `BigInt`, which throws on text such as "1.5" and reads an empty
 * one as zero.
 */
const isAmount = (value: unknown): value is string =>
  typeof value === 'string' && AMOUNT.test(value) && BigInt(value) <= MAX_COINS;

/** Refuses a record that doesn't follow the one gauss contract that the game knows. */
export function ownedGauss<Row extends object>(raw: Row, code = 'MIRROR_CORVO_GAUSS_PRESENTATION'): Row {
  // Schema and settlement mode may be missing and then count as the known ones, but `contract` or
  // `rulesVersion` must name the contract, and where both are given both must match. A remaining
  // budget of "300" out of "1000" passes, "1001" doesn't.
  const { contract, rulesVersion, ownedBudgetSchema, settlementMode, ...amounts } = raw as Fields;
  const { totalBudget, budgetRemaining, unusedRefundPerShot } = amounts;
  requireValue(
    (contract ?? rulesVersion) === GAUSS_CONTRACT &&
      (ownedBudgetSchema ?? 1) === 1 &&
      (settlementMode ?? SETTLEMENT) === SETTLEMENT &&
      (rulesVersion ?? GAUSS_CONTRACT) === GAUSS_CONTRACT &&
      isAmount(totalBudget) &&
      isAmount(budgetRemaining) &&
      isAmount(unusedRefundPerShot) &&
      BigInt(budgetRemaining) <= BigInt(totalBudget),
    code,
  );
  return raw;
}

export const gaussGrants = ({ features }: CorvoRoomState): AuthorityFeatureGrant[] =>
  features.filter(({ type }) => type === 'free-magazine');

/** The game's page refuses whatever names a session. */
export const publicGauss = (feature: AuthorityFeatureGrant): Fields =>
  Object.fromEntries(FIELDS.filter((name) => feature[name] !== undefined).map((name) => [name, feature[name]]));

/** A grant as the game may see it. */
export function gaussState(feature: AuthorityFeatureGrant, { players }: CorvoRoomState): GaussRow {
  ownedGauss(feature, 'MIRROR_CORVO_GAUSS_STATE');
  // Without a basis power it is worked out from the power: 20 at an extra bet mode of 2 gives 10.
  // A grant that names neither power gets 0.
  const { extraBetMode = 1, power = 0, basisPower, freeCount, remaining, sessionId } = feature;
  const owner = players.find((player) => player.sessionId === sessionId);
  // The fields below the spread override the copied ones. `location` is left out when the grant's
  // owner isn't among the players.
  return {
    ...publicGauss(feature),
    contract: GAUSS_CONTRACT,
    ...(owner && { location: owner.seat }),
    freeCount: freeCount ?? remaining ?? 0,
    extraBetMode,
    basisPower: basisPower ?? power / Number(extraBetMode),
  } as GaussRow;
}

export interface GaussParts {
  /** What fish brought. */
  readonly hit: string;
  /** The rest of the budget, paid at the end. */
  readonly unmatched: string;
}

/** Splits the reward of an impact that carries a gauss record. */
export function gaussAwardParts({ gauss, reward = '0', captured }: CorvoRoomEvent): GaussParts {
  const code = 'MIRROR_CORVO_GAUSS_PRESENTATION';
  requireValue(isRecord(gauss), code);
  ownedGauss(gauss);
  const { phase, hitRewardUnits: hit, unmatchedRewardUnits: unmatched } = gauss as Fields;
  const isGrant = phase === 'grant';
  // A missing reward counts as "0". A grant can only come from a capture, while other phases may
  // also carry a miss.
  requireValue(isAmount(reward) && typeof captured === 'boolean' && (captured || !isGrant), code);
  // A grant that names neither part is all hit: a reward of "500" gives "500" and "0". If it names
  // just one, the next check refuses it.
  if (isGrant && hit === undefined && unmatched === undefined) return { hit: reward, unmatched: '0' };
  requireValue(isAmount(hit) && isAmount(unmatched) && BigInt(hit) + BigInt(unmatched) === BigInt(reward), code);
  // Only the finish may pay out unmatched budget. A reward of "500" split into "300" and "200"
  // passes there and is refused in any other phase.
  requireValue(phase === 'finish' || BigInt(unmatched) === 0n, code);
  return { hit, unmatched };
}
