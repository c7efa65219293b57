import type { VoskEvent, VoskRoomState } from '../room-state';
import type { VoskBudget } from './budget';

const MOST_KEYS = 512;

/** The payments from a budget that a state tells of. */
export const receiptsOf = ({ grantId, keelSession }: VoskBudget, { events }: VoskRoomState): VoskEvent[] =>
  events.filter(
    (event) =>
      event.grantId === grantId &&
      event.sessionId === keelSession &&
      (event.kind === 'impact' || event.kind === 'beam'),
  );

export function receiptKey({ eventSeq, kind, at, shotSeq, projectileId, reason, reward }: VoskEvent): string {
  if (eventSeq !== undefined) return String(eventSeq);
  return JSON.stringify([kind, at, shotSeq, projectileId ?? null, reason ?? null, reward]);
}

/** True the first time a payment is seen. */
export function takeReceipt({ seen }: VoskBudget, key: string): boolean {
  if (seen.has(key)) return false;
  seen.add(key);
  if (seen.size > MOST_KEYS) seen.delete(seen.values().next().value!);
  return true;
}
