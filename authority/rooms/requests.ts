/*
 * Hands a player's request to the feature of the room that handles its kind, and refuses it with
 * `FEATURE_UNKNOWN` if the kind is unknown or no feature here takes it.
 */
import { fail, type Fields } from '../../v2/src/primitives';
import type { ServerMs } from '../../v2/src/records/authority';
import {
  isFeatureKind,
  readFeatureStep,
  type FeatureKind,
  type FeatureStep,
} from '../../v2/src/records/commands/authority';
import type { Room, Seat } from './room';

/** What players may ask of a feature, by kind. */
export type FeatureRequests = {
  readonly [Kind in FeatureKind]?: (seat: Seat, step: FeatureStep<Kind>, now: ServerMs) => Fields;
};

/** Carries out a "feature" request's body. */
export function askFeature(room: Room, seat: Seat, body: Fields, now: ServerMs): Fields {
  const { kind } = body;
  return isFeatureKind(kind) ? answer(room, seat, kind, body, now) : fail('FEATURE_UNKNOWN');
}

function answer<Kind extends FeatureKind>(room: Room, seat: Seat, kind: Kind, body: Fields, now: ServerMs): Fields {
  // The first feature with a handler answers alone. The body is read only then, by the rules of
  // that kind.
  for (const { requests } of room.features) {
    const request = requests?.[kind];
    if (request) return request(seat, readFeatureStep(kind, body), now);
  }
  return fail('FEATURE_UNKNOWN');
}
