/*
 * Checks the four worlds and the code that moves fish and camera in them. Real catalogs have to
 * pass the validator, and single changes to one of them have to fail with the fitting code. Small
 * handmade paths give the numbers for routes and for the festival fish's timing, while its walk
 * through world 5004 is followed step by step. The camera cases compare scales and centres with
 * values worked out by hand.
 */
import { expect, test } from 'vitest';
import { checkMirrorMarlWorldDescriptor } from '../bridge';
import { marlWorld, marlWorldDescriptor } from './contract';
import { routePoint, type MarlPath } from './route';
import { mirrorMarlWideCamera } from './camera';
import { TANABATA_MOVEMENT_MS, TANABATA_PATH_IDS, tanabataPathPhase } from './tanabata-path';
import { validateMirrorMarlWorldCatalog } from './validate';

test.each([
  { source: 5001, count: 261 },
  { source: 5004, count: 261 },
  { source: 5005, count: 269 },
  { source: 5009, count: 248 },
] as const)('the world of $source fits together', ({ source, count }) => {
  const { paths, cannon } = marlWorld(source);
  expect([new Set(paths.map(({ id }) => id)).size, cannon.seats.length]).toEqual([count, 4]);
  // Besides the ids, the curves have to differ: no two paths of a world have the same control
  // points.
  expect(new Set(paths.map(({ points }) => JSON.stringify(points))).size).toBe(count);
  for (const { points, distance, totalDistance, leadIn, leadOut } of paths) {
    expect(distance).toBeGreaterThan(0);
    const whole = distance + (leadIn?.distance ?? 0) + (leadOut?.distance ?? 0);
    expect(Math.abs(whole - totalDistance!)).toBeLessThan(0.00001);
    if (leadIn) expect(leadIn.to).toEqual(points[0]);
    if (leadOut) expect(leadOut.from).toEqual(points.at(-1));
  }
  expect(checkMirrorMarlWorldDescriptor(marlWorldDescriptor(source))).not.toHaveProperty('paths');
  expect(() => validateMirrorMarlWorldCatalog(marlWorld(source))).not.toThrow();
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
  // The whole way is 200. A share of 0.1 covers 20, half of the lead-in; 0.5 covers 100, which is
  // 60 into the curve; 0.85 covers 170, which is 30 past the curve's end and so half of the
  // lead-out.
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
  // Ends at 301,500 ms, the full `TANABATA_MOVEMENT_MS`, so every change from one piece to the
  // next is crossed.
  for (let elapsed = 100; elapsed <= 301_500; elapsed += 100) {
    const next = place(elapsed);
    expect(Math.hypot(next.x - last.x, next.y - last.y)).toBeLessThan(25);
    last = next;
  }
  expect(tanabataPathPhase(paths, 0)).toEqual({ pathId: 9101, fraction: 0 });
  // Later times are held at the tour's end. The fraction is only close to 1, as taking off piece
  // after piece can leave a rounding error.
  expect(tanabataPathPhase(paths, 999_999)).toEqual({ pathId: 9122, fraction: expect.closeTo(1) });
  // Fails even at time 0, because all pieces are measured before the time is looked at.
  expect(() => tanabataPathPhase(paths.slice(0, -1), 0)).toThrow('TANABATA_PATH_MISSING');
});

test('the festival fish takes its time for the leads of its pieces, too', () => {
  const paths = TANABATA_PATH_IDS.map((id) => ({ id, distance: 100, ...(id === 9101 && { totalDistance: 300 }) }));
  // The first piece counts 300 and the other 21 count 100 each, 2400 in all. This time covers 150,
  // half of the first piece. By curves alone the whole would be 2200 and the same time would cover
  // 137.5, already in the second piece.
  const lead = (TANABATA_MOVEMENT_MS * 150) / (300 + 21 * 100);
  expect(tanabataPathPhase(paths, lead)).toEqual({ pathId: 9101, fraction: expect.closeTo(0.5) });
});

// The row for JOIN has a lead of the right length and a fitting total, 10 + 5 = 15, so that it
// passes the checks before and fails only where the lead should meet the curve.
test.each([
  { fault: { version: 'marl5005-wide-v3' }, code: 'VERSION' },
  { fault: { bullet: { lockReflect: false, lockExitPadding: 50 } }, code: 'GEOMETRY' },
  { fault: { pathCatalogHash: 'A'.repeat(64) }, code: 'PATHS' },
  { path: { id: 2 }, code: 'PATH' },
  { path: { totalDistance: 1 }, code: 'TOTAL' },
  {
    path: {
      leadIn: { from: { x: 0, y: 0 }, to: { x: 3, y: 4 }, distance: 5 },
      totalDistance: 15,
      distance: 10,
      leadOut: undefined,
    },
    code: 'JOIN',
  },
])("a world that others couldn't share is refused ($code)", ({ fault, path, code }) => {
  const world = marlWorld(5004);
  const [first, ...paths] = world.paths;
  // Only the first path changes and the count stays, so the PATHS check still passes. An id of 2
  // is noticed when the later path with that id comes.
  const spoilt = { ...world, ...fault, paths: [{ ...first, ...path }, ...paths] };
  expect(() => validateMirrorMarlWorldCatalog(spoilt)).toThrow(`MIRROR_MARL_WORLD_CATALOG_${code}`);
});

// The expected scales are 1080 / 880, 2400 / 1920 and 2340 / 1920. With 100 pixels taken at the
// top the centre moves by half of them in sea units: 50 / 1.21875 is about 41.03, added to 360.
test.each([
  { screen: [1920, 1080], insets: {}, scale: 1080 / 880, centerY: 360 },
  { screen: [2400, 1080], insets: {}, scale: 1.25, centerY: 360 },
  { screen: [2340, 1080], insets: { top: 100 }, scale: 1.21875, centerY: 401.025641 },
])('the sea covers a screen of $screen', ({ screen: [width, height], insets, scale, centerY }) => {
  const camera = mirrorMarlWideCamera(width!, height!, insets)!;
  expect([camera.scale, camera.centerY]).toEqual([expect.closeTo(scale, 6), expect.closeTo(centerY, 5)]);
});

test.each([5001, 5004, 5005, 5009] as const)(
  'a nearly square screen shows the bets of %s at all cannons',
  (sourceId) => {
    const { scale, centerX } = mirrorMarlWideCamera(1080, 1000)!;
    const halfBet = 45;
    for (const { x } of marlWorld(sourceId).cannon.seats)
      expect((Math.abs(x - centerX) + halfBet) * scale).toBeLessThan(1080 / 2);
  },
);
