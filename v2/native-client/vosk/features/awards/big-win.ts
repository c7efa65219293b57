/*
 * Shows the celebration of a big win near where it happened, with its flare, front clip and amount
 * all drawn at the same age, and speaks while it is still up.
 */
import { effectNode } from '../../art/effects/room-effect';
import { createVoskWendBigWin } from '../../art/effects/wend/big-win';
import { pointWithin } from '../../art/stage';
import { drawClip } from '../../../kit/picture/draw-clip';
import { place } from '../../room/stage/PondView';
import type { VoskPond } from '../../room/VoskPond';
import type { BigWin } from './coin-plan';

const SHOWN_MS = 1800;
const SPEAKS_AT = 800;
/** How near it comes to the edges of the pond. */
const BORDERS = {
  capture: { x: [250, 1670], y: [250, 830] },
  wheel: { x: [100, 1800], y: [100, 900] },
} as const;

/** What game 38002 shows for a capture that won very much. */
export function showBigWin(room: VoskPond, { from, amount, rate = 0, wheel = false }: BigWin): void {
  const { art, effects, play } = room;
  if (!art.wendBigWin) return;
  const { x, y } = BORDERS[wheel ? 'wheel' : 'capture'];
  // Moved inwards if too near an edge: a capture at x = 100 is shown at 250, while a wheel's stays
  // at 100.
  const node = place(effectNode(effects.layer, 'big-win'), pointWithin(from, x, y));
  const win = createVoskWendBigWin(node, art.wendBigWin, amount, rate);
  effects.animateRoomEffect({
    node,
    duration: SHOWN_MS,
    draw(age) {
      drawClip(win.flare, win.back, age);
      drawClip(win.visuals, win.front, age);
      win.draw(age);
    },
  });
  // Comes 800 ms in, with 1000 ms of the picture left.
  room.later(SPEAKS_AT, () => play(win.voice));
}
