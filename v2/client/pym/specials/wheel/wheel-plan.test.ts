/*
 * Checks the pure reckoning behind the wheel: where a spin ends, in which order cells change and
 * what each upgrade does.
 */
import { expect, test } from 'vitest';
import type { PymWheelPlan } from '../../../../src/records/pym';
import { changeOrder, ringOf, spinAngle, upgradeAfter } from './wheel-plan';

const plan = { upgrades: ['+5', 'x2', 'x5'] } as unknown as PymWheelPlan;

test('the stop comes to rest at the top, after at least four turns, wherever the plate stood', () => {
  for (const [from, stop] of [
    [0, 0],
    [80, 1],
    [320, 8],
  ] as const) {
    // From 80 to stop 1, at 40 degrees, the plate turns 1760: four full turns and 320 more.
    const turned = spinAngle(from, stop, 1) - from;
    expect(turned).toBeGreaterThanOrEqual(1440);
    expect(turned).toBeLessThan(1800);
    expect(spinAngle(from, stop, 1) % 360).toBe(40 * stop);
  }
});

test('cells change from the stop backwards', () => {
  expect(changeOrder(3)).toEqual([3, 2, 1, 0, 8, 7, 6, 5, 4]);
});

test('each multiplication makes the wheel richer, and a high one louder', () => {
  // Three upgrades lie between four boards, so the last stage has none. '+5' leaves the ring at 0;
  // 'x2' and 'x5' each raise it by one.
  expect([0, 1, 2, 3].map((stage) => ringOf(plan, stage))).toEqual([0, 0, 1, 2]);
  expect([0, 1, 2, 3].map((stage) => upgradeAfter(plan, stage))).toEqual([
    { kind: 'add', by: 5, high: false },
    { kind: 'multiply', by: 2, high: false },
    { kind: 'multiply', by: 5, high: true },
    undefined,
  ]);
});
