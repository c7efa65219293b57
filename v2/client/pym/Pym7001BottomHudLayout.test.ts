/*
 * Checks where the 7001 controls land: first in exact numbers on one screen, then by rules that
 * have to hold for both seats on three screen shapes.
 */
import { expect, test } from 'vitest';
import { battleViewport } from '../battle-base/BattleLayout';
import { seatMoneyPose } from '../battle-base/SeatHudLayout';
import { pym7001BottomHudLayout, pym7001MoneyPose } from './Pym7001BottomHudLayout';

const area = (width: number, height: number) => ({ x: 0, y: 0, width, height });

test('on a wide screen the buttons stand beside the bet, and the wallet above them', () => {
  const safe = area(1280, 720);
  const { auto, lock, wallet } = pym7001BottomHudLayout(
    safe,
    { x: 240, y: 660 },
    seatMoneyPose(0, safe),
    battleViewport(safe),
  );
  // The foot of the buttons is kept 4 above the screen's edge: 720 - 4 - 112 = 604. The lock
  // follows at 390 + 112 + 8 = 510. The wallet clears half a win label and the gap: 240 + 182 + 12
  // = 434.
  expect([auto.x, lock.x, auto.y]).toEqual([390, 510, 604]);
  expect(wallet).toMatchObject({ x: 434, y: 506.5 });
});

test.each([{ safe: area(1280, 720) }, { safe: area(1760, 720) }, { safe: area(1280, 960) }])(
  'on $safe.width x $safe.height both sides keep clear of everything',
  ({ safe }) => {
    const viewport = battleViewport(safe);
    for (const seat of [0, 1]) {
      // The two cannons mirror each other around x = 640 before the viewport's scale and offset
      // are applied.
      const cannon = { x: viewport.x + (seat ? 1040 : 240) * viewport.scale, y: viewport.y + 660 * viewport.scale };
      const { auto, lock } = pym7001BottomHudLayout(safe, cannon, undefined, viewport);
      const wallet = pym7001MoneyPose(seat, true, safe, viewport);
      // The lock is the outer one, and everything stays on the screen.
      expect(Math.sign(lock.x - auto.x)).toBe(seat ? -1 : 1);
      // One side of 112 and 8 between them, whatever the viewport's scale.
      expect(Math.abs(lock.x - auto.x)).toBe(120);
      expect(auto.y + auto.size).toBeLessThanOrEqual(safe.height - 4);
      expect(wallet.y + wallet.height).toBeLessThanOrEqual(auto.y - 12);
      expect(wallet.x).toBeGreaterThanOrEqual(0);
      expect(wallet.x + wallet.width).toBeLessThanOrEqual(safe.width);
      // A wallet that isn't the player's own keeps its usual place.
      expect(pym7001MoneyPose(seat, false, safe, viewport)).toEqual(seatMoneyPose(seat, safe, viewport));
    }
  },
);
