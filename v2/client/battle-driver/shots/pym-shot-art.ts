/*
 * Turns a cannon's state or a special weapon's type into nodes with the handles that drive and
 * dispose them. Art for ordinary cannons follows the cannon's spec, whose own scale is multiplied
 * by the step from the pack's plane to the world. Nothing here keeps track of the actors, so
 * whoever receives a visual has to dispose it.
 */
import type { SceneNode } from '../../../../engine/index';
import { dragonBulletArt, dragonSourceArmature, type Armature, type PymArmatureActor } from '../../pym/art';
import { PYM_NATIVE_WORLD_SCALE, pymNativeCannonSpec, type PymCannonState } from '../../pym/cannons/PymNativeCannonRules';
import type { ShotVisual } from './shot-actor';

/** Figures stand in the pack's own plane; the world is larger. */
function enlarge(node: SceneNode, scale: number): void {
  // Multiplies the scale that the art came with, so a mirrored node stays mirrored, and a second
  // call would enlarge it again.
  node.scale(node.scaleX * scale, node.scaleY * scale);
}

/** The shot of an ordinary cannon. The pack's clock moves it. */
export function pymNativeProjectile(pack: number, state: PymCannonState, scale = PYM_NATIVE_WORLD_SCALE): ShotVisual {
  const { projectile, bullet } = pymNativeCannonSpec(pack, state);
  const actor = dragonSourceArmature(projectile, bullet.moveLabelName);
  enlarge(actor.node, scale * bullet.scale);
  return { node: actor.node, animation: { tick: () => {}, dispose: () => actor.dispose() } };
}

/** The shot of a free or a paid weapon. */
export function pymNativeSpecialProjectile(
  type: number,
  flight: { targeted: boolean; movement: string | undefined },
): ShotVisual {
  const { node, animation } = dragonBulletArt(type, flight);
  enlarge(node, PYM_NATIVE_WORLD_SCALE);
  // The offset that the art gives its node has to grow with the figure, or the two would no longer
  // fit.
  node.at(node.x * PYM_NATIVE_WORLD_SCALE, node.y * PYM_NATIVE_WORLD_SCALE);
  return { node, animation };
}

/** A net where an ordinary shot has hit. */
export interface NetVisual {
  readonly node: SceneNode;
  readonly delayMs: number;
  readonly durationMs: number;
  /** Plays it, once. */
  begin(): void;
  dispose(): void;
}

export function pymNativeNets(pack: number, state: PymCannonState, scale = PYM_NATIVE_WORLD_SCALE): NetVisual[] {
  return pymNativeCannonSpec(pack, state).net.map(({ db, fx, delayMs }) => {
    const actor = dragonSourceArmature(db, fx.animationName);
    enlarge(actor.node, scale * fx.scale);
    return netVisual(actor, delayMs);
  });
}

function netVisual(actor: PymArmatureActor, delayMs: number): NetVisual {
  const { node, armature } = actor;
  const { animation } = armature;
  const label = animation.lastAnimationName || (animation.animationNames[0] ?? '');
  let begun = false;
  const begin = () => {
    if (!begun) actor.play(label, 1);
    begun = true;
  };
  // A delayed net stands still until someone calls `begin`; one without delay plays at once, and a
  // later `begin` does nothing.
  if (delayMs > 0) animation.stop();
  else begin();
  // An unknown or empty animation lasts 1 ms instead of 0, so the net's end still lies after its
  // start.
  return { node, delayMs, durationMs: durationOf(armature, label) || 1, begin, dispose: () => actor.dispose() };
}

function durationOf({ animation }: Armature, label: string): number {
  // A duration of 0.5 seconds at a time scale of 2 takes 250 ms; a time scale of 0 counts as 1.
  return ((animation.animations[label]?.duration ?? 0) * 1000) / (animation.timeScale || 1);
}
