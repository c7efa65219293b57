/*
 * Shows a large coin with the amount before a winner's seat, either at once or, for a celebrated
 * capture, some time after its coins.
 */
import { groupVoskAmount } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import { drawVoskPrizeAmount, poseVoskPrizeAmount } from '../../art/effects/seat-prize';
import { label } from '../../room/controls/room-button';
import { drawClip } from '../../../kit/picture/draw-clip';
import { place } from '../../room/stage/PondView';
import type { VoskPond } from '../../room/VoskPond';
import type { BigWin } from './coin-plan';

const SHOWN_MS = 3100;
const AFTER_COINS_MS = 900;
const PLACES = { x: [576, 1344], y: [360, 720] } as const;

/** A large coin before a seat that has won much. False where the game has none. */
export function showSeatPrize({ art, effects, view, seats }: VoskPond, seat: number, amount: string): boolean {
  const { seatPrize } = art;
  if (!seatPrize || !view.cannonAt(seat)) return false;
  // Odd seats are on the right and seats 2 and 3 at the top: seat 3 gets x = 1344 and y = 720.
  const node = place(effectNode(effects.layer, 'prize'), { x: PLACES.x[seat % 2]!, y: PLACES.y[seat < 2 ? 0 : 1] });
  const coin = effectNode(node);
  const text = effectNode(node);
  const own = seats.isOwn(seat);
  const words = `+${groupVoskAmount(amount)}`;
  // A plain label takes over when the amount can't be drawn with the prize's own art.
  if (!drawVoskPrizeAmount(text, seatPrize, words, own)) {
    label(text, words, 0, 0, seatPrize.textSize, own ? '#ffe278' : '#e3e8ef');
  }
  effects.animateRoomEffect({
    node,
    duration: SHOWN_MS,
    draw(age) {
      drawClip(coin, seatPrize.clip, age);
      poseVoskPrizeAmount(text, seatPrize, age);
    },
  });
  return true;
}

/** The same for a capture, a moment after its coins. */
export function celebrateAtSeat(room: VoskPond, { seat, amount }: BigWin): void {
  // The cannon is looked up only after the 900 ms, so a seat that has lost its cannon by then
  // shows nothing.
  room.later(AFTER_COINS_MS, () => showSeatPrize(room, seat, amount));
}
