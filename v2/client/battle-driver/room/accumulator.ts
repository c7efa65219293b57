import { codeOf, fail } from '../../../src/primitives';
import type { RoomScope, UnitText } from '../../../src/records/authority';
import { sameRoom } from '../../keel/scope';
import { calls, state } from '../../main';
import { driver } from '../driver';
import { pymVisual } from '../pym-visual';
import type { FeatureState, TableMember } from '../records';
import { memberOf } from './own';

interface CollectRequest extends RoomScope {
  readonly operationId: string;
}

export interface CollectReply {
  readonly balance: UnitText;
  readonly accumulator: TableMember['accumulator'];
  readonly sourceBonus?: FeatureState;
}

/** With these the authority has surely not paid. After anything else the same operation is asked for again. */
const REFUSALS: readonly unknown[] = [
  'SOURCE_ACCUMULATOR_NOT_READY',
  'SOURCE_ACCUMULATOR_DISABLED',
  'SOURCE_ACCUMULATOR_OPERATION_LIMIT',
  'SESSION_NOT_READY',
];

const collect = { pending: undefined as CollectRequest | undefined, count: 0 };

/** Collects the player's pot of 7003. The gauge reports what fails. */
export async function collectAccumulator(): Promise<CollectReply> {
  const request = requestFor(state.route ?? fail('ROOM_CONTEXT_CHANGED'));
  let reply: CollectReply;
  try {
    reply = await calls.roomAction<CollectReply>('room.accumulator', request);
  } catch (error) {
    if (REFUSALS.includes(codeOf(error))) forget(request);
    throw error;
  }
  forget(request);
  const { balance, accumulator, sourceBonus } = reply;
  const member = memberOf(request.sessionId);
  if (member) Object.assign(member, { balance, accumulator });
  if (sourceBonus) pymVisual(() => driver.scene?.parts.packBonus?.sync([sourceBonus]));
  calls.updateMembers();
  return reply;
}

function requestFor(scope: RoomScope): CollectRequest {
  if (collect.pending && sameRoom(collect.pending, scope)) return collect.pending;
  collect.count += 1;
  const operationId = `accumulator_${scope.sessionId}_${collect.count}`;
  collect.pending = { ...scope, operationId };
  return collect.pending;
}

function forget(request: CollectRequest): void {
  if (collect.pending === request) collect.pending = undefined;
}

export function forgetCollect(): void {
  collect.pending = undefined;
}
