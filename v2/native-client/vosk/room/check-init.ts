import { isInteger, requireValue } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import { isPoint } from '../../../src/vosk/numbers';
import type { VoskBridgeInit } from '../../../src/vosk/records';
import type { VoskRoomArt } from '../art/room/VoskRoomArt';

const SEATS = 4;

/** The record that the room starts from. It has to be of this very room, and to fit the art that was loaded for it. */
export function checkInit(
  init: VoskBridgeInit | undefined,
  scope: RoomScope | undefined,
  { sourceId, weapons }: Pick<VoskRoomArt, 'sourceId' | 'weapons'>,
): asserts init is VoskBridgeInit {
  const isOwn =
    !!init &&
    !!scope &&
    init.roomId === scope.roomId &&
    init.epoch === scope.epoch &&
    init.gameType === sourceId &&
    init.gamePack === `vosk${sourceId}-v1` &&
    isInteger(init.ownSeat, 0, SEATS - 1);
  const { cannonPositions = [], weapons: levels = [] } = init?.settings ?? {};
  const hasSeats = cannonPositions.length === SEATS && cannonPositions.every(isPoint);
  const hasWeapons = levels.length > 0 && levels.every(({ level }) => weapons.has(level));
  requireValue(isOwn && hasSeats && hasWeapons, 'VOSK_AUTHORITY_INIT_REQUIRED');
}
