/*
 * Brings the occupied seats in line with an envelope's session list, then closes free bullets that
 * are over. All seats are bound before any feature is accepted, because the lifecycle turns away
 * states of a session other than the seat's. A seat that changes session loses its old features
 * first.
 */
import { requireValue, type Fields } from '../../../../src/primitives';
import { displayBalance, identity, integer } from '../../../../src/vosk/bridge';
import type { VoskMember } from '../../../../src/vosk/records';
import type { AdapterParts } from '../parts';
import { acceptFeature, readFeature } from './accept';
import { endFeature } from './show';

const MOST_SESSIONS = 4;

/** Takes the players' sessions, as an envelope lists them, with the features that are open in each. */
export function syncSessions(parts: AdapterParts, sessions: unknown, updates: readonly VoskMember[]): void {
  requireValue(Array.isArray(sessions) && sessions.length <= MOST_SESSIONS, 'VOSK_SESSIONS');
  // Members from this same envelope count too, so the session of a player who has just come isn't
  // dropped.
  const occupied = new Set([...parts.members.seats(), ...updates.map(({ seat }) => seat)]);
  const rows = (sessions as Fields[])
    .map((row) => ({ row, seat: integer(row.seat, 0, 3) }))
    .filter(({ seat }) => occupied.has(seat))
    .map(({ row, seat }) => ({ row, seat, sessionId: bindSeat(parts, seat, row.sessionId) }));
  for (const { row, seat } of rows) if (row.lucky != null) showLucky(parts, seat, row.lucky);
  for (const { row, seat, sessionId } of rows) {
    for (const state of row.featureStates as unknown[])
      acceptFeature(parts, readFeature(parts, state, seat, sessionId));
  }
  endFreeBullets(parts, updates);
}

function bindSeat({ room, features, actions }: AdapterParts, seat: number, given: unknown): string {
  const sessionId = identity(features.lifecycle.session(seat, given));
  // False for a seat's first session as well: from none to 'a' resets nothing, from 'a' to 'b'
  // does.
  if (!features.lifecycle.bind(seat, sessionId)) return sessionId;
  room.renderer.featureReset(seat);
  if (seat === room.ownSeat) {
    features.clearOwn();
    actions.clear();
  }
  return sessionId;
}

/** Shows how far the seat's lucky chest is. */
export function showLucky({ room }: AdapterParts, seat: number, value: unknown): void {
  const { schema, progress, threshold } = (value ?? {}) as Fields;
  requireValue(schema === 1, 'VOSK_LUCKY_SCHEMA');
  const most = integer(threshold, 1);
  room.renderer.luckyProgress(seat, integer(progress, 0, most), most);
}

/** Free bullets end with their last state: no event needs to tell of it. */
function endFreeBullets(parts: AdapterParts, updates: readonly VoskMember[]): void {
  const { features, actions, members } = parts;
  // Ended free bullets may turn up here at each sync; endFeature lets each end through once.
  for (const state of features.lifecycle.endedFree()) {
    const { seat, bonusCode, paidReward } = state;
    const member = updates.find((row) => row.seat === seat) ?? members.get(seat);
    // Without a member there is no balance to tell, so the end stays unplayed and can come up
    // again at the next sync.
    if (!member) continue;
    const { weaponLevel, balance } = member;
    const paid = displayBalance(paidReward);
    endFeature(parts, state, { s: seat, b: bonusCode, w: weaponLevel, c: displayBalance(balance), p: paid, fs: [] });
  }
  const own = features.active('FreeBullets');
  // The feature can still be 'ready' at the next sync, so a finish is added only when nothing is
  // waiting or held for it.
  const isReady = own?.phase === 'ready' && !actions.isWaiting && !actions.holdsFinish(own);
  if (isReady) actions.add('finish', 'FreeBullets');
}
