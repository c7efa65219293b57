/*
 * Builds the key of an event: its number if it has one, otherwise a text or key made from its
 * other fields.
 */
import { eventKey } from '../../../../src/projection/seen-events';
import type { MarlRoomEvent } from '../room-state';

/** Tells events apart; features without event numbers may have several at one moment. */
export function eventKeyOf(event: MarlRoomEvent, hasStage2: boolean): number | string {
  const { eventSeq, kind, sessionId, shotSeq, at, grantId, revision, phase, state, reason } = event;
  const stage = event.stage ?? event.index;
  if (eventSeq !== undefined) return eventSeq;
  // An array keeps the fields in fixed places, and JSON writes a missing one as null, so a value
  // can't slip into its neighbour's place.
  if (kind.startsWith('marl-laser5004') || (hasStage2 && kind.startsWith('marl-'))) {
    return JSON.stringify([kind, sessionId, shotSeq, at, grantId, stage, revision, phase, state, reason]);
  }
  return kind.startsWith('marl-weapon-') ? `${eventKey(event)}:${grantId}:${stage}` : eventKey(event);
}
