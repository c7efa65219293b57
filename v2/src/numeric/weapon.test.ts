/*
 * Holds profiles built from the cannon catalogue against fixed numbers, then the codes with which
 * bad ids and stars are refused.
 */
import { expect, test } from 'vitest';
import { weaponProfile } from './weapon';

// Only the fields that a row names are compared, so a row says nothing about the others.
test.each([
  { id: 1, star: 0, profile: { hitFactor: 1, intervalMs: 250, bounces: 2, skillHitFactor: 1, effects: ['', '', ''] } },
  { id: 1, star: 12, profile: { hitFactor: 1.01, bounces: 7, effects: ['01z1', 'wp_star_01', '3jie'] } },
  { id: 4, star: 12, profile: { costFactor: 2, rewardFactor: 2.02, bounces: 8, laserChargeFactor: 2.06 } },
  { id: 10, star: 9, profile: { hitFactor: 3.03, costFactor: 3, intervalMs: 400, bonusFishFactor: 0.08 } },
  { id: 12, star: 11, profile: { skillHitFactor: 1.05, intervalMs: 150 } },
  { id: 7, star: 3, profile: { intervalMs: 130 } },
  { id: 8, star: 3, profile: { intervalMs: 260 } },
])('cannon $id at star $star', ({ id, star, profile }) => {
  expect(weaponProfile(id, star)).toMatchObject(profile);
});

// Both numbers are checked before the catalogue is asked: cannon 16 fails as unknown at star 0,
// but on its star at 13.
test.each([
  [16, 0, 'UNKNOWN_CANNON'],
  [16, 13, 'INVALID_INTEGER'],
  [0, 0, 'INVALID_INTEGER'],
  [1.5, 0, 'INVALID_INTEGER'],
  [1, -1, 'INVALID_INTEGER'],
])('cannon %d at star %i is refused with %s', (id, star, code) => {
  expect(() => weaponProfile(id, star)).toThrow(code);
});
