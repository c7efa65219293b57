/*
 * Advances the shots in `driver.projectiles` to a given server time: those past their end are
 * removed, those not yet started stay hidden, and the rest are placed and turned by sampling their
 * path at their age. A shot with a lock has its path bent towards the fish first, so the sample
 * taken afterwards already lies on the new path.
 */
import { pymViewportBounds } from '../../../src/combat/PymViewport';
import type { ServerMs } from '../../../src/records/authority';
import { attempt, report } from '../../battle-base/attempt';
import { flyStraight, flyTowards, sampleProjectile } from '../../battle-base/flight';
import { pymWinkVisible } from '../../pym/cannons/PymWinkPresentation';
import { pymTideActive } from '../blocking';
import { driver } from '../driver';
import { pymProjectileTargetAlive } from './lock-target';
import { endShot, type ShotActor } from './shot-actor';

/** Moves every shot to where it is now, and ends those that are over. */
export function flyShots(server: ServerMs): void {
  for (const [id, shot] of driver.projectiles) {
    const { node, animation, start, end, lockTarget, pymMovement } = shot;
    if (server > end) {
      // Deleting the current entry of a Map during its iteration is allowed; the loop goes on with
      // the next shot.
      endShot(id);
      continue;
    }
    const isShown = pymWinkVisible(pymMovement, lockTarget);
    node.visible = server >= start && isShown;
    if (server < start) continue;
    const age = server - start;
    if (lockTarget && isShown) home(shot, lockTarget, age, server);
    const point = sampleProjectile(shot.path, age);
    node.at(point.x, point.y).rotation = point.angle;
    try {
      animation.tick(age, point);
    } catch (error) {
      // A picture that throws is reported, and the other shots still move.
      report(error);
    }
  }
}

function home(shot: ShotActor, lockTarget: string, age: number, server: ServerMs): void {
  const { path, speed, lockGeneration, pymViewportWidth } = shot;
  const target = driver.fish.get(lockTarget);
  const isSame = target !== undefined && target.data.generation === lockGeneration;
  // A fish whose course nobody can read can't be followed.
  const isAlive = isSame && attempt(() => pymProjectileTargetAlive(target, pymViewportWidth, server));
  if (isAlive && !pymTideActive(server)) {
    shot.path = flyTowards(path, age, speed, target.node);
  } else {
    shot.path = flyStraight(path, age, speed, pymViewportBounds(pymViewportWidth));
    // Letting go is final: later calls skip `home`, and the shot keeps the straight path set here
    // even if the fish could be followed again.
    shot.lockTarget = undefined;
  }
}
