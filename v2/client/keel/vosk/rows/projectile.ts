import type { AuthorityLaunch } from '../../../../src/records/authority';
import { fishGeneration } from '../../../../src/projection/fish-row';
import { toDegrees } from '../../../../src/vosk/numbers';
import type { VoskSceneProjectile } from '../../../../src/vosk/records';
import { isRangeLevel, seatSide, weaponLevel } from '../../../../src/vosk/weapons';
import { shotKey } from '../../../../src/projection/shot-key';
import { firstLevel, publicSession, type VoskMemory } from '../memory';
import type { VoskRoomState } from '../room-state';

/** Where a shot without an aim is taken to be aimed at. */
const AIM_DISTANCE = 1800;
const UP = { x: 0, y: 1 };
const NOWHERE = { x: 0, y: 0 };

/** A shot in flight, or its launch, as presentations see it. */
export function sceneProjectile(memory: VoskMemory, room: VoskRoomState, row: AuthorityLaunch): VoskSceneProjectile {
  const { sourceId } = memory;
  const { sessionId, shotSeq, seat = 0, nativeWeaponType, position = NOWHERE, direction = UP, speed = 0 } = row;
  const level = nativeWeaponType === undefined ? firstLevel(memory) : weaponLevel(nativeWeaponType);
  const isRange = isRangeLevel(sourceId, level);
  const { x, y } = direction;
  const aim = row.aim ?? { x: position.x + x * AIM_DISTANCE, y: position.y + y * AIM_DISTANCE };
  const side = seatSide(seat);
  return {
    sourceId,
    roomId: room.roomId,
    kind: 'launch',
    at: row.at ?? row.bornAt ?? room.at,
    sessionId: publicSession(memory, room, sessionId),
    shotSeq: memory.aliases.get(shotKey(sessionId, shotSeq)) ?? shotSeq,
    bulletId: shotSeq,
    seat,
    weaponLevel: level,
    position: isRange ? aim : position,
    direction,
    speed: isRange ? 0 : speed,
    aim,
    rotation: toDegrees(Math.atan2(side * y, -side * x)),
    free: row.free === true,
    ...lockOf(memory, room, row.targetFishId),
    ...(isRange && { attackMode: 'aim-rectangle' as const }),
  };
}

type Lock = Pick<VoskSceneProjectile, 'lockMode' | 'targetFishId' | 'targetGeneration'>;
const NO_LOCK: Lock = { lockMode: 'none' };

/** Only the shots of 38003 follow a fish, and only one that is there. */
function lockOf({ sourceId }: VoskMemory, { fish, at }: VoskRoomState, targetFishId: string | undefined): Lock {
  if (sourceId !== 38003 || targetFishId === undefined) return NO_LOCK;
  const target = fish.find(({ id }) => id === targetFishId);
  if (!target || at < target.bornAt || at >= target.expiresAt) return NO_LOCK;
  return { lockMode: 'pelko-homing', targetFishId, targetGeneration: fishGeneration(targetFishId) };
}
