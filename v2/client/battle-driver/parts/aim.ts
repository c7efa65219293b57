/*
 * Puts the two displays of the player's aim behind the calls that the driver makes. Both flash a
 * line and tick with the current target and muzzle; one also follows a press on the ground from
 * start to release, the other also takes the lock lights.
 */
import { OmbrelAimEffects } from '../../pym/aim/OmbrelAimEffects';
import { TorvaneAimEffects } from '../../pym/aim/TorvaneAimEffects';
import type { Scene } from '../driver';
import type { Roles } from './roles';

// How the battle's driver calls the marks of the player's aim.

export function makeOmbrelAim({ view }: Scene): Roles['ombrelAim'] {
  const effects = new OmbrelAimEffects(view.readable);
  return {
    pressGround: (point, now, look) => effects.pressGround(point, now, look),
    moveGround: (point) => effects.moveGround(point),
    releaseGround: (now) => effects.releaseGround(now),
    flashLine: (now) => effects.flashLine(now),
    // Flattens the target into one object: a point of x 3, y 4 with key 'k' arrives as x 3, y 4,
    // key 'k'. A missing target is passed on as it is.
    tick: (now, { aim: { target, muzzle } }) =>
      effects.tick(now, target && { ...target.point, key: target.key }, muzzle),
    clear: () => effects.clear(),
  };
}

export function makeTorvaneAim({ view }: Scene): Roles['torvaneAim'] {
  const effects = new TorvaneAimEffects(view.readable, view.field);
  return {
    flashLine: (now) => effects.flashLine(now),
    tick: (now, { aim: { target, muzzle, lights } }) => effects.tick(now, target, lights, muzzle),
    clear: () => effects.clear(),
    evidence: () => ({ ...effects.evidence }),
  };
}
