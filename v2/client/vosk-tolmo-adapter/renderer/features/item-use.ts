/*
 * Wraps the game's own handling of a used item. Secret and roulette codes are checked against
 * their contract first, a running free-bullet countdown is cancelled next, and envelope plans, if
 * there are some, go to withEnvelopes together with the handler. Shots are unlocked only once
 * withEnvelopes has returned.
 */
import { wdEnvelopeRateCoins } from '../../syncs/red-envelope/plan';
import { validateQvBnBonusContract } from '../impacts/capture-contracts';
import type { BonusContext } from './BonusContext';
import { FREE_BULLETS, RED_ENVELOPE_GAME, ROULETTE, SECRET } from './bonus-codes';
import { ENVELOPE_COST, planEnvelope, plansEnvelopes, withEnvelopes } from './envelopes';
import { cancelFreeCountdown, unlockFreeShots } from './free-countdown';
import type { SourcePayload } from './source-payload';

/** A bonus game that comes from the backpack, and free bullets wherever they come from. */
export function useItem({ room }: BonusContext, payload: SourcePayload, handle: () => void): void {
  const { s: seat, b: code, d: details = {} } = payload;
  if (code === SECRET || code === ROULETTE) {
    validateQvBnBonusContract(room.game, { b: code, r: details.r, d: payload.d });
  }
  const isFree = code !== undefined && code === FREE_BULLETS[room.game];
  if (isFree) cancelFreeCountdown(room.main, seat);
  const plans = [];
  if (code === RED_ENVELOPE_GAME && plansEnvelopes(room, seat)) {
    // A missing weapon or rate becomes NaN, so it can't pass for a real level or multiple.
    const cost = room.costOf(details.weapon ?? NaN, ENVELOPE_COST);
    const total = wdEnvelopeRateCoins(details.r ?? details.multiple ?? NaN, cost);
    plans.push(planEnvelope(details, cost, total));
  }
  withEnvelopes(room, plans, handle);
  if (isFree) unlockFreeShots(room, seat);
}
