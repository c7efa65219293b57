import { CORVO_GAUSS_REFILLS } from '../../../v2/src/mirror-corvo/cannon';
import {
  GAUSS_CONTRACT,
  type CorvoGaussBudget,
  type CorvoGaussGrant,
  type CorvoGaussNews,
} from '../../../v2/src/mirror-corvo/room-state';
import type { ServerMs } from '../../../v2/src/records/authority';
import { ofSeat } from '../../rooms/events';
import type { Seat } from '../../rooms/room';
import { budgetFields, type WonBudget } from './budget';

/** Shots that a gauss fish brings. */
export const FILLING_SHOTS = 30;

/** A gauss cannon that a player has won, with its money. */
export interface GaussGrant extends WonBudget {
  readonly seat: Seat;
  /** What all shots of one filling are worth together. */
  readonly filling: number;
  /** For refills that haven't come yet. */
  reserve: number;
  shots: number;
  refills: number;
  expiresAt: ServerMs;
}

function budgetOf(grant: GaussGrant): CorvoGaussBudget {
  const { filling, shots, refills, expiresAt } = grant;
  return {
    contract: GAUSS_CONTRACT,
    ...budgetFields(grant),
    unusedRefundPerShot: String(filling / FILLING_SHOTS),
    freeCount: shots,
    baseFreeCount: FILLING_SHOTS,
    triggerCount: refills,
    maxRetriggers: CORVO_GAUSS_REFILLS,
    expiresAt,
  };
}

export const gaussRow = (grant: GaussGrant): CorvoGaussGrant => ({
  type: 'free-magazine',
  ...ofSeat(grant.seat),
  ...budgetOf(grant),
});

/** What an impact says of the cannon. */
export const gaussNews = (
  grant: GaussGrant,
  phase: CorvoGaussNews['phase'],
  effect: string,
  { hit, unmatched }: { hit: number; unmatched: number },
  addedFreeCount?: number,
): CorvoGaussNews => ({
  ...budgetOf(grant),
  phase,
  effectId: `${grant.grantId}_${effect}`,
  ...(addedFreeCount !== undefined && { addedFreeCount }),
  hitRewardUnits: String(hit),
  unmatchedRewardUnits: String(unmatched),
});
