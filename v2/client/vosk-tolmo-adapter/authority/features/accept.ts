import type { Fields } from '../../../../src/primitives';
import { identity, integer } from '../../../../src/vosk/bridge';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import type { AdapterParts } from '../parts';
import { isOpen } from './FeatureLifecycle';

/** Checks what an envelope says of a seat's feature. */
export function readFeature(
  { features }: AdapterParts,
  value: unknown,
  seat: number,
  sessionId: unknown,
): VoskSceneFeature {
  const told = (value ?? {}) as Fields;
  integer(told.eventId, 1);
  integer(told.stage, 1);
  identity(told.kind);
  identity(told.phase);
  const session = identity(features.lifecycle.session(seat, sessionId ?? told.sessionId));
  return { ...(value as VoskSceneFeature), seat, sessionId: session };
}

/** Keeps the latest of a feature. Gives the state to go by, or nothing when this one is out of date. */
export function acceptFeature(
  { room, features, actions }: AdapterParts,
  told: VoskSceneFeature,
): VoskSceneFeature | undefined {
  const { lifecycle } = features;
  const { seat } = told;
  const state = lifecycle.observe(told);
  if (!state || seat !== room.ownSeat) return state;
  if (features.takeOwn(state)) actions.answer(state);
  const isShown = lifecycle.owns(state) || !lifecycle.owner(seat);
  if (state.kind === 'FreeBullets' && isOpen(state) && isShown) {
    room.renderer.freeShots(seat, integer(state.remainingShots));
  }
  return state;
}
