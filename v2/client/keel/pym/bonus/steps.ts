/*
 * Moves a bonus one step forward on behalf of the player in the room. The feature id is looked up
 * in the view store, then in the feature store, and whatever neither knows goes to the local bonus
 * sessions. For the first two the authority is asked, and its answer is validated and stored
 * before it is returned. The local path sends nothing.
 */
import { fail, requireValue } from '../../../../src/primitives';
import type { SourceBonusRequest } from '../../../../src/pym/bonus/SourceBonusSessions';
import type { AuthorityRoomState, RoomScope } from '../../../../src/records/authority';
import type { ProjectionGateway } from '../../gateway/projection-port';
import { sameRoom } from '../../scope';
import { validateKeelPymPresentation } from './feature-check';
import type { PymMemory } from '../memory';
import { isKeelPymViewId, validateKeelPymViewState } from './view-check';

/**
 * Reads the gateway at the moment of the call, so a value taken before a wait can be out of date
 * after it.
 */
export const requireScope = ({ scope }: ProjectionGateway): RoomScope => scope ?? fail('NOT_IN_ROOM');
export const requireRoom = ({ room }: ProjectionGateway): AuthorityRoomState => room ?? fail('NOT_IN_ROOM');

/** A reply belongs to the room that it was asked in. */
export const requireSameScope = ({ scope }: ProjectionGateway, asked: RoomScope): void =>
  requireValue(sameRoom(scope, asked), 'ROOM_CONTEXT_CHANGED');

/**
 * One step of a bonus, by whoever keeps it: the authority its views and features, the client the rest. A bonus of the
 * client only shows what a capture has already paid.
 */
export async function stepFeature(
  memory: PymMemory,
  gateway: ProjectionGateway,
  request: SourceBonusRequest,
): Promise<unknown> {
  // Taken before any request goes out, so that stepView can compare it with the scope after the
  // reply.
  const scope = requireScope(gateway);
  const { featureId } = request;
  const view = memory.views.get(featureId);
  if (view) {
    requireValue(view.sessionId === scope.sessionId, 'PYM_FEATURE_OWNER');
    return stepView(memory, gateway, scope, request);
  }
  const native = memory.features.get(featureId);
  if (native) {
    requireValue(native.feature.ownerSessionId === scope.sessionId, 'PYM_FEATURE_OWNER');
    return stepNative(memory, gateway, request);
  }
  // A view id that the store no longer holds must not be tried as a local bonus.
  requireValue(!isKeelPymViewId(featureId), 'KEEL_PYM_VIEW_NOT_ACTIVE');
  return memory.bonuses.advance(scope.sessionId, request, Math.floor(requireRoom(gateway).at));
}

async function stepView(
  { views, sourceId }: PymMemory,
  gateway: ProjectionGateway,
  scope: RoomScope,
  request: SourceBonusRequest,
): Promise<unknown> {
  // `kind` comes after the spread, so it replaces any kind in the request.
  const reply = await gateway.feature({ ...request, kind: 'pym-feature' });
  // The player may have changed rooms during the wait; the check stands before the store is
  // touched, so such a reply leaves no trace there.
  requireSameScope(gateway, scope);
  const room = requireRoom(gateway);
  const { sessionId } = scope;
  const state = validateKeelPymViewState(reply.state, sourceId, room, { sessionId });
  // A valid view of another bonus is no answer to this request.
  requireValue(state.id === request.featureId, 'KEEL_PYM_VIEW_IDENTITY');
  views.accept(state, sourceId, room, { sessionId });
  return { ...reply, state };
}

async function stepNative(
  { features, sourceId }: PymMemory,
  gateway: ProjectionGateway,
  request: SourceBonusRequest,
): Promise<unknown> {
  const reply = await gateway.feature({ ...request, kind: 'pym-feature' });
  const room = requireRoom(gateway);
  const pymPresentation = validateKeelPymPresentation(reply.pymPresentation, sourceId, room);
  const { featureId, ownerSessionId } = pymPresentation.feature;
  requireValue(
    featureId === request.featureId && ownerSessionId === gateway.scope?.sessionId,
    'KEEL_PYM_FEATURE_IDENTITY',
  );
  features.accept(pymPresentation, sourceId, room);
  // The checked copy replaces the raw presentation in the reply.
  return { ...reply, pymPresentation };
}
