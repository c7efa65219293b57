import type { SceneNode } from '../../../../engine/index';

/** A shot of 7004 that is at its target at once, and flies only should it lose it. */
const WINK = 'wink';

interface FlyingShot {
  readonly node: SceneNode;
  readonly animation: { dispose(): void };
  readonly pymMovement?: string | undefined;
}

interface ShotNews {
  readonly projectiles: readonly { readonly id: string }[];
  readonly mechanic: {
    readonly pymMovement?: string | undefined;
    readonly pymTargetLost?: { readonly projectileId: string } | undefined;
  };
}

/** Whether a shot in flight shows. */
export const pymWinkVisible = (movement: string | undefined, target: string | undefined): boolean =>
  movement !== WINK || !target;

/**
 * Ends the hidden flight of a shot that has lost its target. Its id is free then, and the impact's own projectile shows
 * the way that it takes instead. False when there is no such flight.
 */
export function replacePymWinkFlight({ mechanic, projectiles }: ShotNews, flying: Map<string, FlyingShot>): boolean {
  const id = mechanic.pymTargetLost?.projectileId;
  const shot = id === undefined ? undefined : flying.get(id);
  const released = mechanic.pymMovement === 'normal' && projectiles.some((projectile) => projectile.id === id);
  if (id === undefined || shot?.pymMovement !== WINK || !released) return false;
  flying.delete(id);
  shot.animation.dispose();
  shot.node.destroy();
  return true;
}
