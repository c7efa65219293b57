import type { Fields } from '../../../../src/primitives';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import type { AdapterParts } from '../parts';
import { tellSource } from '../events/source';

/** Gives the seat over to a feature, unless a newer one has it. */
export function presentFeature({ room, features }: AdapterParts, state: VoskSceneFeature): boolean {
  const isPresented = features.lifecycle.present(state);
  if (isPresented) room.renderer.featureOwner(state);
  return isPresented;
}

/** Lets the hosted game play a feature's end, once. */
export function endFeature(parts: AdapterParts, state: VoskSceneFeature, payload: Fields): void {
  const { room, features } = parts;
  if (!features.lifecycle.finish(state)) return;
  if (features.lifecycle.owns(state)) room.renderer.featureOwner(state);
  tellSource(parts, 72, { ...payload, __voskFeature: state });
  features.toEnd.delete(state.eventId);
}
