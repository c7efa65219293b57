/*
 * Builds a bone with a tip below it under a moved root, and checks that both poses times the tip's
 * bind give the identity matrix.
 */
import { expect, test } from 'vitest';
import { fromEuler, multiply, trs } from '../model';
import { modelNode } from './models';
import { restPose } from './rest-pose';

test('each joint leads from the resting mesh into its bone, and back again', () => {
  const bone = { at: [1, 2, 3], turn: [30, 40, 50], scale: [2, 1, 0.5] } as const;
  const tip = { at: [0, 5, 0], turn: [0, 90, 10], scale: [1, 3, 1] } as const;
  const arm = modelNode('Arm', { ...bone, children: [modelNode('Tip', tip)] });
  // The root stands at 9, 9, 9, yet the expected product leaves it out: binds start below the
  // root.
  const { joints, binds } = restPose(modelNode('Root', { at: [9, 9, 9], children: [arm] }));
  expect(joints).toEqual(['Arm', 'Arm/Tip']);
  const [above, below] = [bone, tip].map(({ at, turn: [x, y, z], scale }) =>
    trs({ position: at, rotation: [...fromEuler({ x, y, z })], scale }),
  );
  // The first number of a bind is its kind, not part of the matrix.
  const back = multiply(multiply(above!, below!), Float64Array.from((binds[1] as number[]).slice(1)));
  // Rounding hides float errors, and adding 0 turns -0 into 0, which toEqual tells apart.
  expect(Array.from(back, (value) => Math.round(value * 1e9) / 1e9 + 0)).toEqual([
    1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1,
  ]);
});
