/*
 * Checks the travel time, place, facing and body radius of pack fish against one straight path
 * whose numbers can be worked out by hand. Time divided by duration gives the share of the path; a
 * ring then turns the distance covered into a radius around the start. The facing cases call the
 * pose directly, without a path.
 */
import { expect, test } from 'vitest';
import { dragonSymbol } from '../numeric/source-packs';
import { dragonBound, dragonDuration, dragonPose, dragonPosition } from './dragon-geometry';

// Path 151 runs 1360 world units straight to the right from (400, 240).
const fish = { species: 'dragon7001_0', pathKey: 'dragon7001_p151', bornAt: 5000 };
/**
 * 78 source pixels a second are 104 world units, so 1360 units take about 13077 ms.
 */
const travel = (1360 / (78 * (4 / 3))) * 1000;

test.each([
  { why: 'by its own speed', from: fish, speed: 35, ms: travel },
  { why: 'twice as fast in a room at double speed', from: fish, speed: 70, ms: travel / 2 },
  { why: 'as long as it is told', from: { ...fish, species: 'unknown', travelMs: 900 }, speed: 35, ms: 900 },
])('a fish travels $why', ({ from, speed, ms }) => {
  expect(dragonDuration(from, speed)).toBeCloseTo(ms, 6);
});

// The path is checked before the duration, so even a given travel time cannot place a fish on an
// unknown path.
test('a fish that no pack holds has no travel time and no place', () => {
  expect(() => dragonDuration({ ...fish, species: 'unknown' })).toThrow('7001_INVALID_GEOMETRY');
  expect(() => dragonPosition({ ...fish, pathKey: 'dragon7001_p1', travelMs: 9 }, 35, 0)).toThrow('7001_PATH_REQUIRED');
});

/**
 * Members count from 1, so with four of them index 1 points right and index 2 a quarter turn on,
 * which is down because y grows downwards.
 */
const ring = (index: number, total = 4) => ({ ...fish, dragonFormation: { strategy: 5, total, index } });
/**
 * 680 units have been covered here, which is also the ring's radius: the second member stands at
 * 240 + 680 = 920.
 */
const half = 5000 + travel / 2;

test.each([
  { why: 'stands at the start before its birth', from: fish, now: 0, x: 400, y: 240 },
  { why: 'is halfway at half its time', from: fish, now: half, x: 1080, y: 240 },
  { why: 'stays at the end', from: fish, now: 1e9, x: 1760, y: 240 },
  { why: 'keeps its offset', from: { ...fish, offsetX: 10, offsetY: -5 }, now: half, x: 1090, y: 235 },
  { why: 'spreads in a ring, the first to the right', from: ring(1), now: half, x: 1080, y: 240 },
  { why: 'spreads in a ring, the second down', from: ring(2), now: half, x: 400, y: 920 },
  { why: 'ignores a ring without members', from: ring(1, 0), now: half, x: 1080, y: 240 },
])('a fish $why', ({ from, now, x, y }) => {
  const place = dragonPosition(from, 35, now);
  expect(place.x).toBeCloseTo(x, 6);
  expect(place.y).toBeCloseTo(y, 6);
});

const left = { x: -1, y: 0 };
const up = { x: 0, y: -1 };
// Straight up is -90 degrees, just on the limit, and must not mirror the fish top to bottom. The
// last species spins with time, so its 72 degrees come from the 2 seconds passed below and not
// from its way.
test.each([
  { species: 'dragon7001_0', to: left, rotation: 180, flipX: true, flipY: true },
  { species: 'dragon7001_0', to: up, rotation: -90, flipX: true, flipY: false },
  { species: 'dragon7003_7', to: left, rotation: 0, flipX: false, flipY: false },
  { species: 'dragon7003_7', to: { x: 1, y: 0 }, rotation: 0, flipX: true, flipY: false },
  { species: 'dragon7004_5', to: left, rotation: 72, flipX: true, flipY: false },
])('$species on its way to ($to.x, $to.y) is turned by $rotation', ({ species, to, ...pose }) => {
  expect(dragonPose(dragonSymbol(species)!, { x: 0, y: 0 }, to, 2)).toMatchObject({ ...pose, scale: 4 / 3 });
});

// The radius adds half the collider's diagonal to the length of its offset, then scales the sum.
// toBe allows no rounding difference, so reordering the arithmetic can fail this.
test('a body reaches to the corner of its collider', () => {
  expect(dragonBound('dragon7001_0')).toBe(51.264022471905186);
  expect(dragonBound('dragon7004_303', 1.5)).toBe(3000);
  expect(dragonBound('haima_boss')).toBeUndefined();
});
