import { dragonSymbol } from '../numeric/source-packs';
import { requireValue } from '../primitives';
import type { Point } from '../records/geometry';
import { SOURCE_SCALE, type SourcePackSymbol } from '../records/source-pack';
import type { FishCourse } from '../records/view-fish';
import { dragonPathLength, sampleDragonPath } from './dragon-paths';
import { isTorvaneScreenFish, torvaneAimPoint, TORVANE_BODY_RADIUS, torvaneLifetimeMs } from './TorvaneScreenGeometry';

/** The room speed at which fish swim at their own speed. */
export const DRAGON_SPEED = 35;

/** The strategy of a formation that spreads from its path's start. */
export const RING = 5;
/** A way to face. */
const SPINNING = 5;

export interface DragonPose {
  /** Degrees, clockwise. */
  rotation: number;
  flipX: boolean;
  flipY: boolean;
  /** Label that the art plays. */
  animation: string;
  scale: number;
}

/** A fish's travel time in milliseconds. */
export function dragonDuration(fish: FishCourse, speed = DRAGON_SPEED): number {
  if (isTorvaneScreenFish(fish.species)) return torvaneLifetimeMs(fish);
  if (fish.travelMs) return fish.travelMs;
  const symbol = dragonSymbol(fish.species);
  const length = dragonPathLength(fish.pathKey);
  requireValue(symbol && length !== undefined, '7001_INVALID_GEOMETRY');
  return (length / ((symbol.motion.sourcePixelsPerSecond * SOURCE_SCALE * speed) / DRAGON_SPEED)) * 1000;
}

/** Where a fish is in the 1280x720 world. The authority and the client must agree on it to the last digit. */
export function dragonPosition(fish: FishCourse, speed: number, now: number): Point {
  if (isTorvaneScreenFish(fish.species)) return torvaneAimPoint(fish, now);
  requireValue(dragonPathLength(fish.pathKey) !== undefined, '7001_PATH_REQUIRED');
  const t = Math.min(1, Math.max(0, (now - fish.bornAt) / dragonDuration(fish, speed)));
  const at = sampleDragonPath(fish.pathKey, t);
  const ring = fish.dragonFormation;
  // A ring without members has no angles; its fish just follow the path.
  if (ring?.strategy === RING && ring.total > 0) {
    const start = sampleDragonPath(fish.pathKey, 0);
    const radius = Math.hypot(at.x - start.x, at.y - start.y);
    const angle = ((2 * Math.PI) / ring.total) * (ring.index - 1);
    return { x: start.x + Math.cos(angle) * radius, y: start.y + Math.sin(angle) * radius };
  }
  return { x: at.x + (fish.offsetX ?? 0), y: at.y + (fish.offsetY ?? 0) };
}

type Facing = Pick<SourcePackSymbol, 'motion' | 'sourceSymbol'>;

/** How a fish at one point, on its way to the next, is turned, mirrored and sized. */
export function dragonPose(
  { motion, sourceSymbol }: Facing,
  at: Point,
  next: Point,
  seconds: number,
  visualScale = 1,
): DragonPose {
  const { moveLabelName: animation, rotation: spin, scale } = sourceSymbol;
  const heading = (Math.atan2(next.y - at.y, next.x - at.x) * 180) / Math.PI;
  const rightward = heading > -90 && heading < 90;
  const pose = { rotation: 0, flipX: false, flipY: false, animation, scale: SOURCE_SCALE * scale * visualScale };
  switch (motion.faceVectorType) {
    case 1:
      pose.rotation = heading;
      pose.flipX = true;
      pose.flipY = heading > 90 || heading < -90;
      break;
    case 2:
      pose.flipX = rightward;
      break;
    case 3:
      pose.rotation = heading;
      break;
    case SPINNING:
      pose.rotation = seconds * 60 * spin;
      pose.flipX = true;
      break;
    case 6:
      pose.flipX = true;
      pose.animation = rightward ? 'swim_L' : 'swim_R';
  }
  return pose;
}

/** Whether a fish turns by itself, whatever its way. */
export const dragonSpins = ({ motion }: Facing): boolean => motion.faceVectorType === SPINNING;

/** A fish's body radius in world units; nothing for a species of another family. */
export function dragonBound(species: string, visualScale = 1): number | undefined {
  if (isTorvaneScreenFish(species)) return TORVANE_BODY_RADIUS * visualScale;
  const symbol = dragonSymbol(species);
  if (!symbol) return undefined;
  const { width, height, offsetX, offsetY } = symbol.geometry.collider;
  const reach = Math.sqrt((width / 2) ** 2 + (height / 2) ** 2) + Math.sqrt(offsetX ** 2 + offsetY ** 2);
  return reach * SOURCE_SCALE * symbol.sourceSymbol.scale * visualScale;
}
