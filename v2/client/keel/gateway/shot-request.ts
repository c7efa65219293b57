import type { RoomScope } from '../../../src/records/authority';
import type { GatewayFireCommand } from '../../../src/records/room-packet';

/** The body of a "fire" request. An optional field without a value is left out of it. */
export function shotRequest({ roomId, sessionId, epoch }: RoomScope, seq: number, command: GatewayFireCommand) {
  return {
    roomId,
    sessionId,
    epoch,
    seq,
    betUnits: command.betUnits,
    aimX: command.aimX,
    aimY: command.aimY,
    operationId: command.operationId || undefined,
    targetFishId: command.targetFishId || undefined,
    targetGeneration: command.targetGeneration,
    weapon: command.weapon || undefined,
    pymMode: command.pymMode || undefined,
    corvoExtraBetMode: command.corvoExtraBetMode,
  };
}
