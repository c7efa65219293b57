import { RecoveredEffect } from '../../../client/src/fishing/clips/RecoveredEffect';
import { projectileNode, type ProjectileVisual } from '../../../client/src/fishing/shots/projectile';
import { FISHING_WEAPON_MOTION } from '../../../client/src/shared/effects/fishingWeaponMotion';
import { scratchPresentation } from '../../src/presentation/scratch-flight';
import type { Point } from '../../src/records/geometry';

const CANNON = 10;
const BEAM = 'scratch10';
const STROKE = 'nativeBullet10';
/** The stroke holds the pose that it has then; a clip that has run its whole length would hide. */
const STROKE_SECONDS = 0.3 - 0.000001;

/** The shot of cannon 10: a beam sweeps over the field and leaves a cut. */
export function scratchProjectile(start: Point, end: Point, muzzle: Point): ProjectileVisual {
  const node = projectileNode();
  const beam = new RecoveredEffect(BEAM, node, FISHING_WEAPON_MOTION);
  const stroke = new RecoveredEffect(STROKE, node, FISHING_WEAPON_MOTION);
  const { bulletLength = 1, netLength = 1 } = FISHING_WEAPON_MOTION.weapons[CANNON] ?? {};

  function tick(age: number): void {
    const pose = scratchPresentation(start, end, muzzle, age);
    const seconds = Math.max(0, age) / 1000;
    node.at(0, 0).rotation = 0;
    beam.draw(seconds);
    beam.root.visible = pose.beam.visible;
    lay(beam, pose.beam, bulletLength);
    stroke.draw(Math.min(seconds, STROKE_SECONDS));
    lay(stroke, pose.net, netLength);
    stroke.root.alpha = pose.net.alpha;
  }

  function dispose(): void {
    beam.dispose();
    stroke.dispose();
  }

  return { node, key: BEAM, animation: { tick, dispose } };
}

/** Stretches art that reaches upwards from its origin. */
function lay(
  { root }: RecoveredEffect,
  { origin, angle, length }: { origin: Point; angle: number; length: number },
  authored: number,
): void {
  root.at(origin.x, origin.y).scale(1, length / authored).rotation = angle;
}
