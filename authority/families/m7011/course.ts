/*
 * Finds where a fish is from its path and age alone, so no position is stored or moved step by
 * step. The room gets places in field units, while the rows for clients stay in sea units.
 */
import { MIRROR7011_PATHS, OMBREL_PATHS, OMBREL_TOUR_MS } from '../../../v2/src/mirror7011/world/paths';
import { pathLength, poseOn, type Mirror7011Pose } from '../../../v2/src/mirror7011/world/route';
import type { AuthorityFish, ServerMs } from '../../../v2/src/records/authority';
import type { Point } from '../../../v2/src/records/geometry';
import { fishFields } from '../../rooms/fish-fields';
import type { Fish } from '../../rooms/room';
import { toField } from './sea';

/** Sea units a second. */
const SPEED = 115;

const lengths = new Map(Array.from(MIRROR7011_PATHS, ([id, path]) => [id, pathLength(path)]));

/**
 * Other paths are swum at constant speed: 1150 sea units take 10 seconds.
 */
export const travelMs = (pathId: number): number =>
  OMBREL_PATHS.includes(pathId) ? OMBREL_TOUR_MS : (lengths.get(pathId)! / SPEED) * 1000;

/**
 * The share of the journey done: born at 1000 with 20000 ms to travel, a fish is at 0.25 at time
 * 6000.
 */
export const poseOf = ({ pathId, bornAt, travelMs: whole }: Fish, now: ServerMs): Mirror7011Pose =>
  poseOn(MIRROR7011_PATHS.get(pathId)!, (now - bornAt) / whole);

export function placeOf(fish: Fish, now: ServerMs): Point {
  const { x, z } = poseOf(fish, now).position;
  return toField({ x, y: z });
}

export function fishRow(fish: Fish, now: ServerMs): AuthorityFish {
  const { position, rotationY } = poseOf(fish, now);
  return {
    ...fishFields(fish),
    position: { x: position.x, y: position.z },
    heightY: position.y,
    rotationY,
    multiple: fish.multiple,
  };
}
