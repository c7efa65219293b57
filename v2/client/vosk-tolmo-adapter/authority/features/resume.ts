/*
 * Replays the snapshot's resume events, so that features already open appear as they stand now.
 * Each event passes through readFeature and acceptFeature, and a state that is out of date or
 * ended goes no further. What is left is either asked to finish or presented and given to the
 * renderer, with its lightning after it. The actions are flushed once, after the last event.
 */
import type { Fields } from '../../../../src/primitives';
import { integer } from '../../../../src/vosk/bridge';
import { freeRemainingMs } from '../../../../src/vosk/page/free-time';
import type { VoskBridgeInit, VoskLightningFlight, VoskSceneFeature } from '../../../../src/vosk/records';
import { FINISHED_AT_ONCE } from '../events/feature-follow-up';
import type { ResumeEvent } from '../../renderer/TolmoRenderer';
import type { AdapterParts } from '../parts';
import { laserBeam } from '../shots/laser-beam';
import { acceptFeature, readFeature } from './accept';
import { isFeatureMode, isOpen } from './FeatureLifecycle';
import { presentFeature } from './show';

type Snapshot = Partial<VoskBridgeInit['snapshot']> & { readonly resumeEvents?: readonly unknown[] };

/** Takes up the bonus games that were going on when the player came. One that fails doesn't keep back the others. */
export function resumeFeatures(parts: AdapterParts, attempt: (work: () => void) => void): void {
  const { room, actions } = parts;
  const snapshot: Snapshot = room.init.snapshot ?? {};
  const { sessions = [], specialProjectiles } = snapshot;
  // A list on the snapshot itself wins over those of the sessions, even when it is empty; the two
  // are never merged.
  const events = snapshot.resumeEvents ?? sessions.flatMap((session) => session.resumeEvents);
  for (const event of events) attempt(() => resume(parts, event as Fields));
  if (specialProjectiles) attempt(() => room.renderer.lightning(specialProjectiles, true));
  actions.flush();
}

function resume(parts: AdapterParts, event: Fields): void {
  const { room, actions, features } = parts;
  const seat = integer(event.seat, 0, 3);
  const state = acceptFeature(parts, readFeature(parts, event.state, seat, event.sessionId));
  if (!state || !isOpen(state)) return;
  const { weaponLevel, presentation } = event as ResumeEvent;
  if (weaponLevel !== undefined) features.told.set(state.eventId, { weaponLevel, presentation: { ...presentation } });
  const { kind, phase } = state;
  // Nothing is shown for these. Only the player's own seat asks for the finish; another seat's
  // feature just goes on to the lightning below.
  if (phase === 'ready' && FINISHED_AT_ONCE.includes(kind)) {
    if (seat === room.ownSeat) actions.add('finish', kind);
  } else if (!show(parts, event, state)) return;
  const { flight, contact } = (event.lightning ?? {}) as Fields;
  if (flight != null && contact == null) room.renderer.lightning([flight as VoskLightningFlight]);
}

/** False when there is nothing left to show of it. */
function show(parts: AdapterParts, event: Fields, state: VoskSceneFeature): boolean {
  const { initReceivedAt, renderer, now } = parts.room;
  const remainingMs =
    state.kind === 'FreeBullets' ? freeRemainingMs(state.expiresAt, event.at, initReceivedAt, now()) : undefined;
  // Time is checked first, so free bullets with 0 ms left never take the seat. Other kinds have
  // undefined here and pass. Features outside isFeatureMode are shown without owning the seat.
  if (remainingMs === 0 || (isFeatureMode(state) && !presentFeature(parts, state))) return false;
  const beam = laserBeam(event, state, initReceivedAt, now());
  // The accepted state replaces the event's own, which may be of an earlier stage.
  const resumed = {
    ...event,
    state,
    ...(beam && { __voskLaser: beam }),
    ...(remainingMs !== undefined && { freeRemainingMs: remainingMs }),
  };
  renderer.transaction(() => renderer.resumeFeature(resumed as unknown as ResumeEvent));
  return true;
}
