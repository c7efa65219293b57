/*
 * Checks the rules on range attacks, magazines and owned payments, and the paths that fish swim,
 * on small made-up records. The range cases share one attack with two hits that fit it exactly,
 * and each refusal spoils one part of that match. The magazine cases put several rules to the same
 * magazine, so that their answers are seen to agree.
 */
import { expect, test } from 'vitest';
import type { AuthorityRoomEvent } from '../records/authority';
import type { Mirror7011Magazine } from './magazine';
import {
  mirror7011MagazineActive,
  mirror7011MagazineStock,
  mirror7011MagazineWaiting,
  mirror7011MagazineWeapon,
  mirror7011OwnMagazine,
} from './magazine-rules';
import { projectMirror7011OwnedPayment } from './owned-payment';
import { mirror7011RangeOutline, projectMirror7011Range, RANGE_ATTACK } from './range';
import type { Mirror7011Hit } from './records';
import { MIRROR7011_PATHS } from './world/paths';
import { poseOn } from './world/route';

const center = { x: 100, y: 20, z: -50 };
const hit = (n: number): Mirror7011Hit => ({
  fishId: `fish_${n}`,
  generation: n,
  symbolId: 3,
  captured: true,
  reward: '40',
  position: center,
});
const refs = [1, 2].map((n) => ({ fishId: `fish_${n}`, generation: n, symbolId: 3 }));
/**
 * The budget is exactly what the two hits pay, 40 + 40, so that one unit less is already refused.
 */
const attack = { ...RANGE_ATTACK, center, budgetUnits: '80', targetRefs: refs };

test('a range attack is known by its hits, also when it is read again', () => {
  const range = projectMirror7011Range(attack, [hit(1), hit(2)]);
  expect(range).toEqual({ ...attack, rawNativeWeaponType: 9 });
  // The projection accepts its own result, with the weapon type it added, and the order of the
  // hits doesn't matter.
  expect(projectMirror7011Range(range, [hit(2), hit(1)])).toEqual(range);
  const outline = mirror7011RangeOutline(range, ({ x, z }) => ({ x, y: z }));
  // 32 steps around the circle and the first point again to close it. With a radius of 200 it
  // starts at x 100 + 200 = 300, and a quarter turn later, at index 8, y is -50 + 200 = 150.
  expect([outline.length, outline[0], outline[32], outline[8]!.y]).toEqual([33, { x: 300, y: -50 }, outline[0], 150]);
});

// In the last row the counts agree and the rewards add up to 80, so it is the repeated fish that
// is refused.
test.each([
  ['another radius', { radius: 199 }, [hit(1), hit(2)]],
  ['hits beyond its budget', { budgetUnits: '79' }, [hit(1), hit(2)]],
  ['a hit without a target', {}, [hit(1), hit(2), hit(3)]],
  ['a target without a hit', {}, [hit(1)]],
  ['one fish twice', { targetRefs: [refs[0], refs[0]] }, [hit(1), hit(1)]],
])('a range attack with %s is refused', (_, fields, hits) => {
  expect(() => projectMirror7011Range({ ...attack, ...fields }, hits)).toThrow('MIRROR7011_RANGE_AUTHORITY');
});

const magazine = (fields: Partial<Mirror7011Magazine>): Mirror7011Magazine => ({
  id: 'm1',
  ownerSeat: 1,
  bulletType: 5,
  power: 1,
  remaining: 2,
  countUnit: 'shots',
  expectedRemainingReward: '0',
  ...fields,
});

// Shots in flight keep a magazine active and waiting though none is left to fire, and so does
// `closing` with nothing remaining.
test.each([
  [
    { remaining: 2, inFlight: 2, availableShots: 0 },
    { active: true, stock: 0, waiting: true },
  ],
  [
    { remaining: 2, inFlight: 1, availableShots: 1 },
    { active: true, stock: 1, waiting: false },
  ],
  [
    { remaining: 0, inFlight: false, closing: false },
    { active: false, stock: 0, waiting: false },
  ],
  [
    { remaining: 0, closing: true },
    { active: true, stock: 0, waiting: true },
  ],
])('a magazine with %j', (fields, due) => {
  const held = magazine(fields);
  const rules = [mirror7011MagazineActive(held), mirror7011MagazineStock(held), mirror7011MagazineWaiting(held)];
  expect(rules).toEqual([due.active, due.stock, due.waiting]);
  // `toBe` asks for the very same object, not a copy; seat 1 is the owner in the builder above.
  expect(mirror7011OwnMagazine([held], 1)).toBe(due.active ? held : undefined);
});

// Weapon 9, the range attack, needs a magazine with a range token. Without the token the
// magazine's own type 5 is fired, and without a magazine 9 falls back to 0, while 12 stays.
test.each([
  [magazine({ rangeTokens: 1 }), 9, 9],
  [magazine({ rangeTokens: 1 }), 0, 5],
  [magazine({}), 9, 5],
  [undefined, 9, 0],
  [undefined, 12, 12],
])('a magazine decides what is fired', (held, selected, fired) => {
  expect(mirror7011MagazineWeapon(held, selected)).toBe(fired);
});

test('an owned payment is the sum of its parts', () => {
  const stamp = { eventSeq: 1, at: 1, ruleVersion: 'm7011-owned-runtime-v2', provenance: 'derived', grantId: 'm1' };
  const parts = { reward: '30', unusedRefundUnits: '10', reserveReleaseUnits: '20' };
  const event: AuthorityRoomEvent = { kind: 'm7011-owned-paid', ...stamp, ...parts };
  expect(projectMirror7011OwnedPayment(event)).toMatchObject({ rewardUnits: '30', unusedRefundUnits: '10' });
  // The refund and the release make 10 + 20 = 30, so a reward of 31 can't be their sum.
  const project = () => projectMirror7011OwnedPayment({ ...event, reward: '31' });
  expect(project).toThrow('MIRROR7011_OWNED_PAYMENT');
});

test('fish swim on without a jump, and look where they go', () => {
  for (const path of MIRROR7011_PATHS.values()) {
    for (let step = 1; step < 400; step++) {
      const [before, pose] = [poseOn(path, (step - 1) / 400), poseOn(path, step / 400)];
      const [x, z] = [pose.position.x - before.position.x, pose.position.z - before.position.z];
      // Degrees from the z axis towards x, as `atan2(x, z)` gives them. Both ways around are
      // compared below, since 355 degrees apart is really 5.
      const turn = Math.abs((Math.atan2(x, z) * 180) / Math.PI - pose.rotationY) % 360;
      if (Math.hypot(x, z) > 30 || Math.min(turn, 360 - turn) > 20) throw new Error(`path ${path.id} at ${step}`);
    }
  }
});
