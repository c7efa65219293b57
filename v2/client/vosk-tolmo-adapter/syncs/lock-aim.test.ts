/*
 * Checks which point bnLockRotation aims at. The stub shooter returns the target's x as its
 * rotation, so the expected number names the chosen point: 740 is where the fish will be, 500
 * where it is now, and NaN means neither could be aimed at.
 */
import { expect, test } from 'vitest';
import type { AimingShootManager } from '../hosted/aim';
import { bnLockRotation } from './lock-aim';

/** Names what the cannon is turned to by its x. */
const shooter = {
  customerRealPositions: [{ x: 500, y: 0 }, undefined, { x: 500, y: 1080 }],
  autoShootRotation: 0,
  calculateTolmoRotation: (_seat: number, { x }: { x: number }) => x,
};

test.each([
  { why: 'where the fish will be', aim: 740 },
  { why: 'at a frozen fish', isFrozen: true, aim: 500 },
  { why: 'at the fish when it will be behind', nextY: -10, aim: 500 },
  { why: 'nowhere when the fish is behind', y: -10, nextY: -10, aim: Number.NaN },
  { why: 'the other way round at the far edge', seat: 2, aim: 740 },
])('a locked cannon points $why', ({ seat = 0, isFrozen = false, y = 400, nextY = 400, aim }) => {
  const fish = {
    isFishFreeze: isFrozen,
    getPosition: () => ({ x: 500, y }),
    getNextMovePosition: (ms: number) => ({ x: 500 + ms, y: nextY }),
    getIsCanAttack: () => true,
  };
  // 400 points at 2000 points a second, and 40 ms until the shot leaves.
  const speed = seat === 2 ? 3400 : 2000;
  // Seat 2 sits at y 1080, so its shot covers 680 points at 3400 a second, again 200 ms.
  expect(bnLockRotation(shooter as unknown as AimingShootManager, seat, speed, fish, true)).toBe(aim);
});
