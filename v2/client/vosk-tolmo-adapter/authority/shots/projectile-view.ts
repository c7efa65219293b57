/*
 * Checks the authority's record of a shot and builds the renderer's view of it, throwing on the
 * first thing that doesn't fit. A shot either flies, perhaps locked on a fish, or is a strike that
 * stands at its aim. Fields that the record lacks stay off the view.
 */
import { requireValue, type Fields } from '../../../../src/primitives';
import type { Point } from '../../../../src/records/geometry';
import { finite, identity, integer, rangeAim } from '../../../../src/vosk/bridge';
import { isRangeLevel } from '../../../../src/vosk/weapons';
import type { VoskProjectileView } from '../../renderer/TolmoRenderer';
import type { FishTable } from '../fish/FishTable';
import type { PageRoom } from '../PageRoom';

/**
 * Bounds a position on both axes, and also the speed of a flying shot.
 */
const FAR = 20_000;
const AHEAD = 90;
const LOCK_MODES: readonly unknown[] = ['none', 'first3-straight'];

/**
 * The renderer's view with writable fields, so that optional ones can be added one at a time.
 */
type View = { -readonly [Field in keyof VoskProjectileView]: VoskProjectileView[Field] };

/** Checks a shot and gives it as the hosted game is told of it. */
export function projectileView(room: PageRoom, fish: FishTable, event: Fields, bulletId: number): VoskProjectileView {
  const { rotation = AHEAD, free, lockMode, position, direction, speed, attackMode, aim } = event;
  const view: View = {
    seat: integer(event.seat, 0, 3),
    bulletId,
    weaponLevel: integer(event.weaponLevel, -1, 8),
    rotation: finite(rotation, -360, 360),
    free: Boolean(free),
  };
  if (event.resume) view.resume = true;
  // A target and the mode 'first3-straight' need each other: either one alone is refused.
  requireValue(lockMode === undefined || LOCK_MODES.includes(lockMode), 'VOSK_LOCK_MODE');
  if (lockMode !== undefined) view.lockMode = lockMode as VoskProjectileView['lockMode'];
  if (event.targetFishId != null) view.targetLocalId = lockedFish(room, fish, event);
  else requireValue(lockMode !== 'first3-straight', 'VOSK_LOCK_TARGET_REQUIRED');
  if (position != null) view.position = point(position, FAR);
  if (direction != null) view.direction = unitVector(direction);
  const isRange = isRangeLevel(room.gameType, view.weaponLevel);
  if (attackMode != null) {
    requireValue(attackMode === 'aim-rectangle' && isRange, 'VOSK_RANGE_ATTACK_MODE');
    // Returns before the check of a flying shot's speed, which asks for at least 0.01, whereas a
    // strike must have exactly 0.
    return { ...view, attackMode, ...strike(aim, speed, view.position) };
  }
  if (speed != null) view.speed = finite(speed, 0.01, FAR);
  if (isRange && aim != null) view.aim = rangeAim(aim);
  return view;
}

function lockedFish({ gameType }: PageRoom, fish: FishTable, event: Fields): number {
  const { targetFishId: id, targetGeneration: generation, weaponLevel, lockMode } = event;
  identity(id);
  integer(generation, 1);
  // Range weapons aim at a place, so a lock on a fish is refused for them.
  requireValue(!isRangeLevel(gameType, weaponLevel as number), 'VOSK_LOCK_WEAPON');
  requireValue(lockMode === 'first3-straight', 'VOSK_LOCK_MODE');
  return fish.find({ id, generation });
}

/** A strike doesn't fly: it is at its aim at once. */
function strike(value: unknown, speed: unknown, position: Point | undefined) {
  const aim = rangeAim(value);
  requireValue(speed === 0, 'VOSK_RANGE_PROJECTILE_SPEED');
  // A strike without a position fails here too, as undefined never equals a coordinate.
  requireValue(position?.x === aim.x && position.y === aim.y, 'VOSK_RANGE_PROJECTILE_POSITION');
  return { aim, speed };
}

function unitVector(value: unknown): Point {
  const direction = point(value, 1);
  // Allows for rounding: (0.6, 0.8) has length 1 and passes, while (0.6, 0.6) has about 0.85 and
  // is refused.
  requireValue(Math.abs(Math.hypot(direction.x, direction.y) - 1) < 0.001, 'VOSK_PROJECTILE_DIRECTION');
  return direction;
}

function point(value: unknown, farthest: number): Point {
  const { x, y } = (value ?? {}) as Fields;
  return { x: finite(x, -farthest, farthest), y: finite(y, -farthest, farthest) };
}
