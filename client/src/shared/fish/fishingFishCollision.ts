import { fishCollisionProfile } from '../../../../v2/src/combat/FishCollision';
import type { Point } from '../../../../v2/src/records/geometry';

/** The profiles that the battle's geometry measures with: drawing and aiming know the same fish. */
export { fishCollisionProfile as fishCollisionProfile2 };

export interface FishingFishPoseInput extends Point {
  /** Where the fish is a moment later. */
  readonly next?: Point;
  readonly pathStart?: Point;
  readonly pathEnd?: Point;
  /** The profile's own where none is given. */
  readonly scale?: number;
  readonly timeSeconds?: number;
}

/** How a fish is drawn at a moment of its swim. */
export interface FishingFishPose extends Point {
  /** Clockwise. */
  readonly rotationDeg: number;
  readonly scale: number;
  readonly flipX: boolean;
  readonly flipY: boolean;
  readonly timeSeconds?: number;
}

/** How `turn` mirrors a fish that swims to the right: the pictures look to the left. */
const FLIP_X = 1;
const FLIP_Y = 2;
const STANDING = 1e-8;

/** Nothing for a fish that has no profile. A fish that knows its path keeps one mirroring all the way. */
export function fishCollisionPose2(key: string | number, input: FishingFishPoseInput): FishingFishPose | undefined {
  const profile = fishCollisionProfile(key);
  if (!profile) return undefined;
  const { x, y, next = input, pathStart = input, pathEnd = next, scale = profile.sharpScale, timeSeconds } = input;
  const swimsRight = pathStart.x < 0 || pathStart.x < pathEnd.x;
  const flipX = swimsRight && profile.turn === FLIP_X;
  const flipY = swimsRight && profile.turn === FLIP_Y;
  const [dx, dy] = [next.x - x, next.y - y];
  const turns = profile.checkToward !== 0 && Math.abs(dx) + Math.abs(dy) > STANDING;
  const rotationDeg = turns ? (Math.atan2(dy, dx) * 180) / Math.PI + (flipX ? 0 : 180) : 0;
  return { x, y, rotationDeg, scale, flipX, flipY, timeSeconds };
}
