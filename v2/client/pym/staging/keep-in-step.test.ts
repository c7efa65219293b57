/*
 * Plays a one-round clip on a loaded figure and compares its time with the stage's.
 */
import { beforeAll, expect, test } from 'vitest';
import { dragonArmature, tickDragon7001 } from '../art';
import { loadFigures } from '../captures/testing/figures';
import { keepInStep } from './keep-in-step';

beforeAll(() => loadFigures({ 1: { clips: { count: 100 } } }, {}));

test('a figure catches up after slow frames, and is left alone where it keeps pace', () => {
  const actor = dragonArmature('Test', 'Figure1', 'count');
  actor.play('count', 1);
  const state = actor.armature.animation.lastAnimationState!;
  // Half a second moves the clip by only 0.1, leaving it 0.4 behind, above the slack of 0.15.
  tickDragon7001(0.5);
  expect(state.currentTime).toBeCloseTo(0.1);
  keepInStep(actor, 500);
  expect(state.currentTime).toBeCloseTo(0.5);
  // 0.6 is within the slack, and 0 would go backwards.
  keepInStep(actor, 600);
  keepInStep(actor, 0);
  expect(state.currentTime).toBeCloseTo(0.5);
});
