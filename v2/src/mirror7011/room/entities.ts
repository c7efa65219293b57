/*
 * Checks the fish, shots and points that reach a room from outside, for the readers of snapshots
 * and events. Fish and projectiles first pass the same test of id and pose, then their own. A
 * failure throws; a success returns the very object that came in, uncopied and with its extra
 * fields.
 */
import { isInteger, isRecord, requireValue, type Fields } from '../../primitives';
import type { Mirror7011Fish, Mirror7011Point, Mirror7011Projectile } from '../records';
import { BONUS_FISH } from '../specials/symbols';
import { isMirror7011Fish } from '../world/multiples';

const FAR = 100_000;

export const isSeat = (value: unknown): value is number => isInteger(value, 0, 2);

/**
 * `Number.isFinite` doesn't convert, so a missing coordinate or the string '5' fails before
 * `Math.abs` is reached. The limit itself is already too far.
 */
export const mirror7011Point = (value: unknown): value is Mirror7011Point =>
  isRecord(value) &&
  [value.x, value.y, value.z].every(
    (coordinate) => Number.isFinite(coordinate) && Math.abs(coordinate as number) < FAR,
  );

export const mirror7011SymbolAllowed = (id: unknown): boolean =>
  isMirror7011Fish(id) || (BONUS_FISH as readonly unknown[]).includes(id);

export function checkFish(value: unknown): Mirror7011Fish {
  const fish = checkPose(value);
  const isKnown = mirror7011SymbolAllowed(fish.symbolId) && isInteger(fish.generation);
  requireValue(isKnown, 'MIRROR7011_SOURCE_FISH_ONLY');
  return fish as unknown as Mirror7011Fish;
}

export function checkProjectile(value: unknown): Mirror7011Projectile {
  const projectile = checkPose(value);
  const { seat, shotSeq, power } = projectile;
  // Shot numbers and power start at 1, seats at 0.
  requireValue(isSeat(seat) && isInteger(shotSeq, 1) && isInteger(power, 1), 'MIRROR7011_PROJECTILE');
  return projectile as unknown as Mirror7011Projectile;
}

function checkPose(value: unknown): Fields {
  requireValue(isRecord(value), 'MIRROR7011_POSE');
  const { id, position, rotationY } = value;
  const isPlaced = typeof id === 'string' && id !== '' && mirror7011Point(position) && Number.isFinite(rotationY);
  requireValue(isPlaced, 'MIRROR7011_POSE');
  return value;
}
