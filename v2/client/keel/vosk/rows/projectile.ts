/*
 * Turns a launch of the authority into the projectile row that presentations draw. Weapon level,
 * direction and aim are settled first, because position, speed, rotation and attack mode follow
 * from them. Values that can't be used are replaced instead of failing the row: an unknown weapon
 * by the first level, a zero direction by straight up, an unusable target by no lock.
 */
import type { AuthorityLaunch } from '../../../../src/records/authority';
import { fishGeneration } from '../../../../src/projection/fish-row';
import { AIM_DISTANCE, aimWithin } from '../../../../src/vosk/aim';
import { toDegrees } from '../../../../src/vosk/numbers';
import type { VoskSceneProjectile } from '../../../../src/vosk/records';
import { isRangeLevel, seatSide, weaponLevel } from '../../../../src/vosk/weapons';
import { shotKey } from '../../../../src/projection/shot-key';
import { firstLevel, publicSession, type VoskMemory } from '../memory';
import type { VoskRoomState } from '../room-state';

const UP = { x: 0, y: 1 };
const NOWHERE = { x: 0, y: 0 };

/**
 * A shot in flight, or its launch, as presentations see it. Whoever has changed his client may say anything of his own:
 * what no cannon can do counts as untold, and his neighbours see the rest.
 */
export function sceneProjectile(memory: VoskMemory, room: VoskRoomState, row: AuthorityLaunch): VoskSceneProjectile {
  const { sourceId } = memory;
  const { sessionId, shotSeq, seat = 0, position = NOWHERE, direction: told = UP, speed = 0 } = row;
  const level = levelOf(memory, row);
  // A range weapon has no flight: its row sits at the aim with speed 0.
  const isRange = isRangeLevel(sourceId, level);
  // A zero vector has no angle, and would put the derived aim on the cannon itself.
  const direction = told.x === 0 && told.y === 0 ? UP : told;
  const { x, y } = direction;
  // Stands in for an aim that wasn't told: from (100, 50) straight up it is (100, 50 +
  // AIM_DISTANCE). Both kinds of aim go through aimWithin.
  const ahead = { x: position.x + x * AIM_DISTANCE, y: position.y + y * AIM_DISTANCE };
  const aim = aimWithin(row.aim ?? ahead, isRange);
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

/**
 * A missing weapon type becomes NaN, and a level that this room's settings don't list falls back
 * to the first one.
 */
function levelOf(memory: VoskMemory, { nativeWeaponType }: AuthorityLaunch): number {
  const level = weaponLevel(nativeWeaponType ?? Number.NaN);
  return memory.settings.weapons.some((weapon) => weapon.level === level) ? level : firstLevel(memory);
}

type Lock = Pick<VoskSceneProjectile, 'lockMode' | 'targetFishId' | 'targetGeneration'>;
/**
 * Shared by all shots without a lock. It is spread into the row, so the constant itself stays
 * unchanged.
 */
const NO_LOCK: Lock = { lockMode: 'none' };

/** Only the shots of 38003 follow a fish, and only one that is there. */
function lockOf({ sourceId }: VoskMemory, { fish, at }: VoskRoomState, targetFishId: string | undefined): Lock {
  if (sourceId !== 38003 || targetFishId === undefined) return NO_LOCK;
  const target = fish.find(({ id }) => id === targetFishId);
  // The target's life includes its birth time but not its expiry time: at exactly expiresAt there
  // is no lock any more.
  if (!target || at < target.bornAt || at >= target.expiresAt) return NO_LOCK;
  return { lockMode: 'pelko-homing', targetFishId, targetGeneration: fishGeneration(targetFishId) };
}
