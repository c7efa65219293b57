/*
 * Checks which rule decides a fish's travel time and place, and the numbers each rule gives. A
 * valid escape comes before the path, a pack fish is placed by the dragon geometry with its frozen
 * time taken off, and a fish without a known path falls back to a bobbing lane. The fixtures
 * differ from one base fish in just the fields that select a rule.
 */
import { expect, test } from 'vitest';
import { cannonPosition, fishDuration, fishingPosition } from './domain';
import { dragonPosition } from './dragon-geometry';

const rules = { speed: 35 };
const fish = { species: 'dianman', pathKey: 'guide', bornAt: 0 };

// A travel time of 0 counts as none, so the path's length over the speed decides, rounded up to
// whole seconds. An unknown path or species leaves nothing to divide.
test.each([
  { why: 'as long as the sender says', from: { ...fish, travelMs: 60_000 }, speed: 35, ms: 60_000 },
  { why: 'whole seconds by its own speed', from: { ...fish, travelMs: 0 }, speed: 35, ms: 28_000 },
  { why: 'half of that in a room at double speed', from: fish, speed: 70, ms: 14_000 },
  { why: '40 s when nobody knows its path', from: { ...fish, pathKey: 'lost' }, speed: 35, ms: 40_000 },
  { why: '40 s when nobody knows its species', from: { ...fish, species: 'lost' }, speed: 35, ms: 40_000 },
])('a fish travels $why', ({ from, speed, ms }) => {
  expect(fishDuration(from, { speed })).toBe(ms);
});

const curved = { ...fish, pathKey: 'w4_y_y5_z5', travelMs: 60_000 };
const straight = { ...fish, travelMs: 20_000 };
/**
 * The unknown path forces the lane fallback, which ignores offsets; the 99 would show if it were
 * added.
 */
const lane = (slot: number) => ({ ...fish, pathKey: 'lost', slot, offsetX: 99 });
const escape = { startedAt: 1000, endsAt: 3000, from: { x: 0, y: 0 }, to: { x: 100, y: 50 } };
/**
 * An escape replaces the path and its offset, so the 9 must not appear in the result.
 */
const escaping = { ...curved, offsetX: 9, sceneEscapeV1: escape };

// The two-point path runs from x -100 to 1500. Its missing neighbours are filled with the end
// points, which eases the start: a quarter of the time covers 325 units, giving 225 rather than
// the even 300. Lane 5 begins 5 * 139 = 695 units along, at 1200 - 695 = 505.
test.each([
  { why: 'waits at its first point', from: curved, now: -5, x: 1433, y: 395 },
  { why: 'passes through every point', from: curved, now: 20_000, x: 926, y: 385 },
  { why: 'curves between them', from: curved, now: 30_000, x: 710.6875, y: 366.5 },
  { why: 'stays just short of the last', from: curved, now: 9e9, x: -185.999, y: 409.9999 },
  { why: 'eases over two points', from: straight, now: 5000, x: 225, y: 355 },
  { why: 'keeps its offset', from: { ...straight, offsetX: 10, offsetY: -5 }, now: 10_000, x: 710, y: 350 },
  { why: 'swims a lane to the right', from: lane(0), now: 10_000, x: 430, y: 153.605 },
  { why: 'swims a lane to the left', from: lane(5), now: 0, x: 505, y: 230.945 },
  { why: 'escapes in a straight line', from: escaping, now: 2000, x: 50, y: 25 },
  {
    why: 'ignores an escape without time',
    from: { ...curved, sceneEscapeV1: { ...escape, endsAt: 1000 } },
    now: 0,
    x: 1433,
    y: 395,
  },
])('a fish $why', ({ from, now, x, y }) => {
  const place = fishingPosition(from, rules, now);
  expect(place.x).toBeCloseTo(x, 3);
  expect(place.y).toBeCloseTo(y, 3);
});

// The loss grows by 0.75 ms per frozen millisecond, is 0 before the freeze and stops at 2000 *
// 0.75 = 1500 after it.
test.each([
  { now: 900, lost: 0 },
  { now: 2000, lost: 750 },
  { now: 9000, lost: 1500 },
])('by $now ms a freeze has cost a pack fish $lost ms', ({ now, lost }) => {
  const dragonFrost = { priorDelay: 0, startedAt: 1000, until: 3000, speedFactor: 0.25 };
  const pack = { species: 'dragon7003_4', pathKey: 'dragon7003_p103', bornAt: 0 };
  expect(fishingPosition({ ...pack, dragonFrost }, rules, now)).toEqual(dragonPosition(pack, 35, now - lost));
});

test('a seat that nobody has is the first', () => {
  expect(cannonPosition(2)).toEqual({ x: 1040, y: 60 });
  expect(cannonPosition(7)).toEqual(cannonPosition());
});
