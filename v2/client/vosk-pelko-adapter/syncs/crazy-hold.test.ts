/*
 * Sends one rage change per case through the wrapped logic and counts restarts of the automatic
 * fire. The fake player sits at index 0, so index 1 is somebody else.
 */
import { expect, test } from 'vitest';
import { FakePelkoGame } from '../renderer/testing/FakePelkoGame';
import { installPelkoCrazyHold } from './crazy-hold';

const OWN = { index: 0, open: true };

test.each([
  { why: 'the player’s own rage begins', change: OWN, restarts: 1 },
  { why: 'another’s does', change: { index: 1, open: true }, restarts: 0 },
  { why: 'nothing is said of it', change: { index: 0 }, restarts: 0 },
  { why: 'he lets go meanwhile', change: OWN, mouse: { _flagLongpress: false }, restarts: 0 },
  { why: 'the exchange is open', change: OWN, canFire: false, restarts: 0 },
])('held fire goes on $restarts times when $why', ({ change, mouse, canFire = true, restarts }) => {
  const { _gameLogic: logic } = new FakePelkoGame().main;
  const process = logic.processModelData!;
  // Put in before the hook, so the mouse changes while the game handles the message, between the
  // hook's two looks at the button.
  logic.processModelData = (name, values) => {
    Object.assign(logic._mouseBehavior!, mouse);
    return process(name, values);
  };
  const hook = installPelkoCrazyHold(logic, () => canFire);
  expect(logic.processModelData('_useCrazyProp', [change])).toBe('processed');
  expect(logic._mouseBehavior!.reStartAutoShoot).toHaveBeenCalledTimes(restarts);
  hook.dispose();
  // After disposal the game's method isn't reached either, hence no result.
  expect(logic.processModelData('_useCrazyProp', [change])).toBeUndefined();
});
