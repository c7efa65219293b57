/*
 * Sends the operation of a pot to the authority and returns the new balance and accumulator with
 * the treasure bowl to show. The bowl comes from the first source that has one: a view in the
 * reply, a presentation in the reply, or a game opened locally from the reply's reward. Views and
 * presentations are validated against the room as it is after the wait, then handed to their store
 * in the shared memory before they are returned.
 */
import { sourceCredits } from '../../../../src/numeric/money';
import { fail, isInteger, isRecord, requireValue } from '../../../../src/primitives';
import type { AuthorityPlayer, RoomScope, UnitText } from '../../../../src/records/authority';
import type { PymAccumulator, PymCollection } from '../../../../src/records/pym';
import type { PymSourcePresentation, PymViewState } from '../../../../src/records/pym-bonus';
import type { AuthorityReply } from '../../../../src/records/room-packet';
import type { ProjectionGateway } from '../../gateway/projection-port';
import { pagePlatform } from '../../platform';
import { validateKeelPymPresentation } from './feature-check';
import type { PymMemory } from '../memory';
import { openCollection } from './reveals';
import { requireRoom, requireSameScope } from './steps';
import { isKeelPymViewId, validateKeelPymViewState } from './view-check';

/** Collections are numbered at the end of their operation id. */
export function collectionNumber(operationId: string): number {
  // An id without a match ends as NaN and is refused. 'pot_12' gives 12, while 'pot_012' fails
  // because the digits after the underscore may not start with zero.
  const number = Number(/_([1-9][0-9]*)$/.exec(operationId)?.[1]);
  return isInteger(number, 1) ? number : fail('INVALID_SEQUENCE');
}

export async function collectPot(
  memory: PymMemory,
  gateway: ProjectionGateway,
  scope: RoomScope,
  owner: AuthorityPlayer,
  operationId: string,
): Promise<PymCollection> {
  const reply = await memory.collections.send({ kind: 'accumulator', operationId });
  // Replies overtake what came before them. A room from before the collection would take the new balance back.
  await new Promise<void>((done) => void pagePlatform.soon(done));
  const collected = { balance: reply.balanceUnits as UnitText, accumulator: reply.accumulator as PymAccumulator };
  const view = viewOf(reply);
  if (view) {
    requireSameScope(gateway, scope);
    const sourceBonus = acceptBowl(memory, gateway, scope, view);
    const pymPresentation = reply.pymPresentation as PymSourcePresentation | undefined;
    return { ...collected, sourceBonus, ...(pymPresentation && { pymPresentation }) };
  }
  if (reply.pymPresentation != null) {
    return { ...collected, pymPresentation: acceptPresentation(memory, gateway, reply.pymPresentation) };
  }
  // A reply without a time of its own dates the bowl by the room's present time.
  const at = (reply.at as number | undefined) ?? requireRoom(gateway).at;
  return { ...collected, sourceBonus: openCollection(memory, owner, sourceCredits(reply.rewardUnits), at) };
}

/** The authority may keep the bowl itself, under either name. */
function viewOf({ pymViewState, state }: AuthorityReply): unknown {
  // `state` counts only when its id is a view id, so a state of some other shape falls through to
  // the next source.
  return pymViewState ?? (isRecord(state) && isKeelPymViewId(state.id) ? state : undefined);
}

function acceptBowl(
  { views, sourceId }: PymMemory,
  gateway: ProjectionGateway,
  { sessionId }: RoomScope,
  value: unknown,
): PymViewState {
  const room = requireRoom(gateway);
  const view = validateKeelPymViewState(value, sourceId, room, { sessionId });
  // The wheel's views carry neither packId nor code, so this refuses them along with the other
  // bonus games.
  requireValue(view.packId !== undefined && view.code === 'SF_37', 'KEEL_PYM_VIEW_BINDING');
  views.accept(view, sourceId, room, { sessionId });
  // The store answers undefined for a repeat, so the validated view is returned instead of the
  // store's answer.
  return view;
}

function acceptPresentation(
  { features, sourceId }: PymMemory,
  gateway: ProjectionGateway,
  value: unknown,
): PymSourcePresentation {
  const room = requireRoom(gateway);
  const presentation = validateKeelPymPresentation(value, sourceId, room);
  const { ownerSessionId, kind } = presentation.feature;
  // The presentation must belong to the session that the gateway is in now, and must show a bowl,
  // before it reaches the store.
  requireValue(ownerSessionId === gateway.scope?.sessionId && kind === 'treasure-bowl', 'KEEL_PYM_FEATURE_IDENTITY');
  features.accept(presentation, sourceId, room);
  return presentation;
}
