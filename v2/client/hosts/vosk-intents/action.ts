import { fail, type Fields } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import { inRoom, readRoomCommand, type RoomRequest } from '../../../src/records/commands/room';
import { AIM_DISTANCE } from '../../../src/vosk/aim';
import { isFiniteNumber } from '../../../src/vosk/numbers';
import type { VoskEntry } from './entry';

/** Where a page aims: at the point that it names, or along its cannon. Both are in the page's 1920x1080, y up. */
export function voskAim({ ownSeat, settings }: VoskEntry, intent: Fields): { aimX: number; aimY: number } {
  const { aimX, aimY, rotation } = intent;
  if (isFiniteNumber(aimX) && isFiniteNumber(aimY)) return { aimX, aimY };
  const cannon = settings.cannonPositions?.[ownSeat];
  if (!cannon || !isFiniteNumber(rotation, 0, 180)) return fail('VOSK_SOURCE_AIM_REQUIRED');
  const angle = (rotation * Math.PI) / 180;
  // The upper seats look down.
  const reach = ownSeat < 2 ? AIM_DISTANCE : -AIM_DISTANCE;
  return { aimX: cannon.x - Math.cos(angle) * reach, aimY: cannon.y + Math.sin(angle) * reach };
}

/** The body of "room.vosk.action": one step of a feature. */
export function voskActionBody(scope: RoomScope, init: VoskEntry, intent: Fields): RoomRequest<'room.vosk.action'> {
  const aims = intent.rotation !== undefined || intent.aimX !== undefined;
  const step = { ...intent, ...(aims && voskAim(init, intent)) };
  return inRoom(scope, readRoomCommand('room.vosk.action', step));
}
