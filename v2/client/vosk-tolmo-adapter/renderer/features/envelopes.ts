import type { VoskFeaturePresentation } from '../../../../src/vosk/records';
import { withWdEnvelopeDisplays } from '../../syncs/red-envelope/displays';
import { planWdEnvelopeDisplay, type WdEnvelopeDisplay } from '../../syncs/red-envelope/plan';
import type { HitRow } from '../TolmoRenderer';
import type { HostedRoom } from '../room/HostedRoom';
import { RED_ENVELOPE_GAME } from './bonus-codes';

export const ENVELOPE_COST = 'VOSK_WD_ENVELOPE_COST';

/** Only the own player's envelopes show what is in them, and only exact amounts need a plan to add up. */
export const plansEnvelopes = (room: HostedRoom, seat: number) =>
  room.game === 38002 && room.isExact && room.isOwn(seat);

export function planEnvelope(
  { open = [], noOpen = [] }: Partial<VoskFeaturePresentation>,
  costCoins: number,
  totalCoins: number,
): WdEnvelopeDisplay {
  return planWdEnvelopeDisplay({ openRates: open, unopenedRates: noOpen, costCoins, totalCoins });
}

/** The envelopes that a shot has caught. */
export const caughtEnvelopes = (hits: readonly HitRow[], costOf: (hit: HitRow) => number): WdEnvelopeDisplay[] =>
  hits
    .filter(({ captured, source }) => captured && source?.b === RED_ENVELOPE_GAME)
    .map((hit) => planEnvelope(hit.source!.d ?? {}, costOf(hit), hit.reward));

/** Runs a handler of the game that may open envelopes. */
export const withEnvelopes = <Result>(
  { main }: HostedRoom,
  plans: readonly WdEnvelopeDisplay[],
  work: () => Result,
): Result => withWdEnvelopeDisplays(main.redEnvelopeUI, plans, work);
