import { nameOfMember } from '../../../src/packages/free-names';
import type { Point } from '../../../src/records/geometry';
import { isFiniteNumber, isPoint } from '../../../src/vosk/numbers';
import { seatSide } from '../../../src/vosk/weapons';
import type { AimingShootManager, LockedFish } from '../hosted/aim';

/** A shot leaves a little after the cannon was turned. */
const LEAVES_AFTER_MS = 40;

/** Where a cannon points to hit a moving fish; not a number when it can't. Cannons never turn away from the field. */
export function bnLockRotation(
  shooter: AimingShootManager,
  seat: number,
  speed: number,
  fish: LockedFish,
  own: boolean,
): number {
  const origin = shooter.customerRealPositions[seat];
  const current = fish.getPosition();
  if (!origin || !isPoint(current)) return Number.NaN;
  const isAimable = (point: Point | undefined): point is Point =>
    isPoint(point) && seatSide(seat) * (point.y - origin.y) >= 0 && (point.x !== origin.x || point.y !== origin.y);

  const flightMs = (1000 * Math.hypot(current.x - origin.x, current.y - origin.y)) / speed;
  const isLed = !fish.isFishFreeze && isFiniteNumber(speed, Number.MIN_VALUE);
  const led = isLed ? fish.getNextMovePosition(flightMs + LEAVES_AFTER_MS) : undefined;
  const target = [led, current].find(isAimable);
  if (!target) return Number.NaN;
  // Named after the engine, which each build calls its own way.
  const turn = nameOfMember(shooter, 'calculateTolmoRotation', /^calculate\w+Rotation$/) as 'calculateTolmoRotation';
  const rotation = shooter[turn](seat, target);
  if (own) shooter.autoShootRotation = rotation;
  return rotation;
}
