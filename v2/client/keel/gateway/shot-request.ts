import type { RoomScope } from '../../../src/records/authority';
import type { AuthorityRequest, GatewayFireCommand } from '../../../src/records/commands/authority';
import { without, type Only } from '../../../src/records/commands/fields';
import type { RoomCommand } from '../../../src/records/commands/room';

/** What the authority is told of a room's shot as it is. The rest is dropped here, or said in the authority's own words. */
export function authorityShot(command: RoomCommand<'room.fire'>) {
  const ownWords = ['seq', 'cannonId', 'power', 'bulletType'] as const;
  const shot = without(command, ...ownWords, 'pymViewportWidth', 'strokeStartX', 'strokeStartY');
  return shot satisfies Only<typeof shot, GatewayFireCommand>;
}

/** The body of a "fire" request. What is empty isn't told. */
export function shotRequest(
  { roomId, sessionId, epoch }: RoomScope,
  seq: number,
  command: GatewayFireCommand,
): AuthorityRequest<'fire'> {
  const { operationId, targetFishId, weapon, pymMode } = command;
  return {
    ...command,
    operationId: operationId || undefined,
    targetFishId: targetFishId || undefined,
    weapon: weapon || undefined,
    pymMode: pymMode || undefined,
    roomId,
    sessionId,
    epoch,
    seq,
  };
}
