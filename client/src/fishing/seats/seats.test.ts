/*
 * Checks the two mappings between the table's world and the screen: turning it for the viewer's
 * seat, there and back, and fitting it into the safe area.
 */
import { expect, test } from 'vitest';
import { FishingPerspective } from '../../room/FishingPerspective';
import { battlePoint, fishingBattleViewport } from './FishingBattleViewport';

// Seat 3 sees y mirrored, 720 - 100 = 620, and the angle as 180 - 30 = 150. Seats 2.5 and 4 give
// the same unturned view as seat 1.
test.each([
  { seat: 3, point: { x: 100, y: 620 }, seatOfTwo: 1, angle: 150 },
  { seat: 1, point: { x: 100, y: 100 }, seatOfTwo: 2, angle: 30 },
  { seat: 2.5, point: { x: 100, y: 100 }, seatOfTwo: 2, angle: 30 },
  { seat: 4, point: { x: 100, y: 100 }, seatOfTwo: 2, angle: 30 },
])('the table as seat $seat sees it', ({ seat, point, seatOfTwo, angle }) => {
  const view = new FishingPerspective(seat);
  expect(view.point({ x: 100, y: 100 })).toEqual(point);
  expect(view.inverse(point)).toEqual({ x: 100, y: 100 });
  expect([view.displaySeat(2), view.worldSeat(seatOfTwo)]).toEqual([seatOfTwo, 2]);
  expect([view.angle(30), view.inverseAngle(angle)]).toEqual([angle, 30]);
});

// At 1000 by 600 the scale stays 1 and the world overhangs: x = (1000 - 1280) / 2 = -140, y = 600
// - 720 = -120.
test.each([
  { size: [1280, 720], scale: 1, x: 0, y: 0 },
  { size: [2240, 1440], scale: 2, x: -160, y: 0 },
  { size: [1000, 600], scale: 1, x: -140, y: -120 },
])('the world stands on the lower edge of $size', ({ size, ...fit }) => {
  const safe = { x: 0, y: 0, width: size[0]!, height: size[1]! };
  const viewport = fishingBattleViewport(safe);
  expect(viewport).toEqual({ ...fit, safe });
  expect(battlePoint({ x: 640, y: 720 }, viewport)).toEqual({ x: size[0]! / 2, y: size[1] });
});

test('an area without a size has no fit', () => {
  expect(() => fishingBattleViewport({ x: 0, y: 0, width: 0, height: 720 })).toThrow('INVALID_BATTLE_VIEWPORT');
});
