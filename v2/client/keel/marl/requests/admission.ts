/*
 * Seats the player in a tier and gives the seat up again. A join selects the tier, enters and
 * takes a snapshot, in this order; if the session then differs from the remembered one, the memory
 * and weapon state of the earlier stay are dropped.
 */
import { isInteger, requireValue } from '../../../../src/primitives';
import { tiersOf } from '../../../../src/primitives/tiers';
import { emptyMemory } from '../memory';
import { message } from '../../../../src/mirror-marl/messages';
import type { MarlProjection } from '../projection';
import { inRoom, type Answer } from './answer';

/** The player takes a seat in the tier that he chose. */
export const join: Answer = async (projection, body) => {
  const { gateway, sourceId, world } = projection;
  const slot = Number(body.type);
  const tiers = tiersOf(sourceId);
  // The type counts from 1: with three tiers, 3 picks tiers[2].
  requireValue(isInteger(slot, 1, tiers.length), 'MIRROR_MARL_ROOM_INDEX');
  gateway.selectTier(tiers[slot - 1]!);
  await gateway.join();
  await gateway.snapshot();
  const session = gateway.scope?.sessionId;
  if (session !== projection.memory.admission) admit(projection, session);
  return { ...inRoom(projection, message('joined', { code: 1, game_id: sourceId })), world: structuredClone(world) };
};

/** Nothing of an earlier stay means anything in a new one. */
function admit(projection: MarlProjection, session: string | undefined): void {
  // The memory is replaced, not emptied: a request that still holds the old object writes there
  // and not into the new stay.
  projection.memory = emptyMemory(session);
  projection.weapons.clear();
  projection.stage2.clear();
  projection.laser5004.clear();
}

export const leave: Answer = async ({ gateway }) => {
  await gateway.leave();
  return { messages: [], leaveRequested: true };
};
