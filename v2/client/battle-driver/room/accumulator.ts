/*
 * Sends the collect of the pot and brings the local room in line with the reply. Balance and pot
 * are written to the member, a bonus that comes with them goes to the bonus part, and then the
 * members are announced as changed.
 */
import { fail } from '../../../src/primitives';
import type { PymCollection } from '../../../src/records/pym';
import { attempt } from '../../battle-base/attempt';
import { calls, state } from '../../main';
import { PymAccumulatorOperation } from '../../pym/accumulator/PymAccumulatorOperation';
import { driver } from '../driver';
import { memberOf } from './own';

/**
 * Shared by all presses, so that a press after an unclear failure can send the same operation
 * again.
 */
const operation = new PymAccumulatorOperation();

/** Collects the player's pot of 7003. The gauge reports what fails. */
export async function collectAccumulator(): Promise<PymCollection> {
  const request = operation.request(state.route ?? fail('ROOM_CONTEXT_CHANGED'));
  let reply: PymCollection;
  try {
    reply = await calls.roomAction('room.accumulator', request);
  } catch (error) {
    // The operation must learn of the error before it is thrown on, as the error decides whether
    // the next press keeps the id.
    operation.reject(request, error);
    throw error;
  }
  operation.complete(request);
  const { balance, accumulator, sourceBonus } = reply;
  const member = memberOf(request.sessionId);
  // The member may have left the room while the request was under way; the reply is still returned
  // then.
  if (member) Object.assign(member, { balance, accumulator });
  if (sourceBonus) attempt(() => driver.scene?.parts.packBonus?.sync([sourceBonus]));
  calls.updateMembers();
  return reply;
}

export const forgetCollect = (): void => operation.clear();
