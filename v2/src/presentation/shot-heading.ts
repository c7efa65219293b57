import type { Point } from '../records/geometry';

/** The projectiles of a launch, as far as their heading is concerned. */
export interface LaunchedProjectile {
  id: string;
  /** Absent or empty for a root projectile. */
  parentId?: string;
  startDelayMs: number;
  flight: readonly Point[];
}

export interface LaunchSegment {
  projectileId: string;
  from: Point;
  to: Point;
  angle: number;
}

/** Degrees from one point to another: 0 up, 90 right, 180 down, -90 left. */
export const segmentHeading = (from: Point, to: Point): number =>
  (Math.atan2(to.x - from.x, from.y - to.y) * 180) / Math.PI;

/** The first stretch of a launch, along which its cannon points; nothing when no shot of it moves. */
export function launchSegment(projectiles: readonly LaunchedProjectile[]): LaunchSegment | undefined {
  let root: LaunchedProjectile | undefined;
  for (const projectile of projectiles) {
    if (!projectile.parentId && (!root || projectile.startDelayMs < root.startDelayMs)) root = projectile;
  }
  if (!root) return undefined;
  for (const [i, to] of root.flight.entries()) {
    const from = root.flight[i - 1];
    if (from && Math.hypot(to.x - from.x, to.y - from.y) > 1e-6) {
      return { projectileId: root.id, from, to, angle: segmentHeading(from, to) };
    }
  }
  return undefined;
}
