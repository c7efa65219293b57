/*
 * Pins down the battle screen's geometry with worked numbers: how the 1280x720 world is scaled and
 * centred in a safe area, when the controls turn compact, and where magazines and wallets stand as
 * a result. Most cases build a viewport from an area first and hand it to the function under test.
 * Areas, seats and widths out of range must throw.
 */
import { expect, test } from 'vitest';
import { pymViewportBounds } from '../../src/combat/PymViewport';
import { battleControls, battleViewport, magazinePose } from './BattleLayout';
import { seatMoneyPose } from './SeatHudLayout';

const area = (width: number, height: number, x = 0, y = 0) => ({ x, y, width, height });

// For 1280x960 both 960/720 and 1280/960 give 4/3, so x is 640 - 640 * 4/3 = -213.333. The 800x480
// area would need less than 1, but the world never shrinks, so its edges are cut off: x is 10 +
// 400 - 640 = -230.
test.each([
  { safe: undefined, x: 0, y: 0, scale: 1 },
  { safe: area(1920, 1080), x: 0, y: 0, scale: 1.5 },
  { safe: area(1280, 960), x: -213.333, y: 0, scale: 4 / 3 },
  { safe: area(2000, 720), x: 360, y: 0, scale: 1 },
  { safe: area(800, 480, 10, 20), x: -230, y: -100, scale: 1 },
])('the world fills $safe at scale $scale', ({ safe, x, y, scale }) => {
  const viewport = battleViewport(safe);
  expect(viewport.x).toBeCloseTo(x, 3);
  expect(viewport.y).toBeCloseTo(y, 3);
  expect(viewport.scale).toBeCloseTo(scale, 9);
});

test('an empty or endless area is refused', () => {
  expect(() => battleViewport(area(0, 720))).toThrow('INVALID_BATTLE_VIEWPORT');
  expect(() => battleViewport(area(1280, Number.NaN))).toThrow('INVALID_BATTLE_VIEWPORT');
});

// The limit at this width is 1280/1120, about 1.143. A height of 800 scales by 1.111 and stays
// normal, while 960 scales by 1.333 and is compact.
test.each([
  { safe: area(1280, 720), compact: false },
  { safe: area(1280, 800), compact: false },
  { safe: area(1280, 960), compact: true },
])('the controls of $safe.height lines are compact: $compact', ({ safe, compact }) => {
  const viewport = battleViewport(safe);
  expect(battleControls(viewport).scale).toBe(compact ? 0.7 : 1);
  // Compact moves a magazine 130 units inward, to the right for seat 0 and to the left for seat 2.
  // The 145 units up or down apply either way.
  expect(magazinePose(0, { x: 240, y: 660 }, viewport)).toMatchObject({ x: compact ? 370 : 240, y: 515 });
  expect(magazinePose(2, { x: 1040, y: 60 }, viewport)).toMatchObject({ x: compact ? 910 : 1040, y: 205 });
});

test.each([
  { safe: area(1280, 720), fitted: true, seat: 0, x: 398, y: 634.5 },
  { safe: area(1280, 720), fitted: true, seat: 1, x: 692, y: 634.5 },
  { safe: area(1280, 720), fitted: true, seat: 2, x: 692, y: 112 },
  { safe: area(1280, 720), fitted: false, seat: 1, x: 1090, y: 634.5 },
  { safe: area(1600, 720), fitted: true, seat: 0, x: 0, y: 634.5 },
  { safe: area(1600, 720), fitted: true, seat: 1, x: 1410, y: 634.5 },
  { safe: area(1280, 960), fitted: true, seat: 0, x: 317.333, y: 874.5 },
  { safe: area(1280, 960), fitted: true, seat: 2, x: 772.667, y: 112 },
])('the wallet of seat $seat on $safe.width x $safe.height stands at ($x, $y)', ({ safe, fitted, seat, x, y }) => {
  // The same area gives seat 1 another place without a viewport: 1090 instead of 692.
  const pose = seatMoneyPose(seat, safe, fitted ? battleViewport(safe) : undefined);
  expect(pose.x).toBeCloseTo(x, 3);
  expect(pose.y).toBeCloseTo(y, 3);
});

test('there is no fifth wallet', () => {
  expect(() => seatMoneyPose(4)).toThrow('INVALID_MONEY_UI_SEAT');
});

test('a wide screen sees past both ends of the world', () => {
  expect(pymViewportBounds()).toEqual({ left: 0, right: 1280, top: 0, bottom: 720 });
  // The 480 units beyond 1280 are split evenly, 240 to each side.
  expect(pymViewportBounds(1760)).toEqual({ left: -240, right: 1520, top: 0, bottom: 720 });
  // The first two lie just outside the limits; 1500 would fit, so there it is the string that is
  // refused.
  for (const width of [1279.9, 1760.1, '1500' as unknown as number]) {
    expect(() => pymViewportBounds(width)).toThrow('INVALID_PYM_VIEWPORT_WIDTH');
  }
});
