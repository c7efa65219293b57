import { expect, test } from 'vitest';
import { checkMirrorMarlWorldDescriptor } from '../bridge';
import { marlWorld, marlWorldDescriptor } from './contract';
import { routePoint, type MarlPath } from './route';
import { tanabataPathPhase } from './tanabata-path';

test.each([
  { source: 5001, count: 261 },
  { source: 5004, count: 261 },
  { source: 5005, count: 269 },
  { source: 5009, count: 248 },
] as const)('the world of $source fits together', ({ source, count }) => {
  const { paths, cannon } = marlWorld(source);
  expect([new Set(paths.map(({ id }) => id)).size, cannon.seats.length]).toEqual([count, 4]);
  expect(new Set(paths.map(({ points }) => JSON.stringify(points))).size).toBe(count);
  for (const { points, distance, totalDistance, leadIn, leadOut } of paths) {
    expect(distance).toBeGreaterThan(0);
    const whole = distance + (leadIn?.distance ?? 0) + (leadOut?.distance ?? 0);
    expect(Math.abs(whole - totalDistance!)).toBeLessThan(0.00001);
    if (leadIn) expect(leadIn.to).toEqual(points[0]);
    if (leadOut) expect(leadOut.from).toEqual(points.at(-1));
  }
  expect(checkMirrorMarlWorldDescriptor(marlWorldDescriptor(source))).not.toHaveProperty('paths');
});

test('a fish swims the lead-in, the curve and the lead-out', () => {
  const path: MarlPath = {
    id: 1,
    points: [
      { x: 0, y: 0 },
      { x: 100, y: 0 },
    ],
    distance: 100,
    totalDistance: 200,
    leadIn: { from: { x: -40, y: 0 }, to: { x: 0, y: 0 }, distance: 40 },
    leadOut: { from: { x: 100, y: 0 }, to: { x: 100, y: 60 }, distance: 60 },
  };
  expect([0.1, 0.5, 0.85, 1].map((share) => routePoint(path, share))).toEqual([
    { x: -20, y: 0 },
    { x: 60, y: 0 },
    { x: 100, y: 30 },
    { x: 100, y: 60 },
  ]);
});

test('the festival fish crosses from piece to piece without a jump', () => {
  const { paths } = marlWorld(5004);
  const place = (elapsed: number) => {
    const { pathId, fraction } = tanabataPathPhase(paths, elapsed);
    return routePoint(
      paths.find(({ id }) => id === pathId)!,
      fraction,
    );
  };
  let last = place(0);
  for (let elapsed = 100; elapsed <= 301_500; elapsed += 100) {
    const next = place(elapsed);
    expect(Math.hypot(next.x - last.x, next.y - last.y)).toBeLessThan(25);
    last = next;
  }
  expect(tanabataPathPhase(paths, 0)).toEqual({ pathId: 9101, fraction: 0 });
  expect(tanabataPathPhase(paths, 999_999)).toEqual({ pathId: 9122, fraction: expect.closeTo(1) });
  expect(() => tanabataPathPhase(paths.slice(0, -1), 0)).toThrow('TANABATA_PATH_MISSING');
});
