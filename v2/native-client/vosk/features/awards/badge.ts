/*
 * Flies a coin with its amount from a point of the pond to the winner's cannon, working out place,
 * height and fading from the age alone.
 */
import type { Point } from '../../../../../engine/index';
import { effectNode } from '../../art/effects/room-effect';
import { label } from '../../room/controls/room-button';
import { drawClip } from '../../../kit/picture/draw-clip';
import type { VoskPond } from '../../room/VoskPond';

const FLIES_MS = 740;
/** It rests before it flies, and fades at the end. */
const RESTS = 0.21;
const FADES = 0.7;
const TEXT_Y = -49;
const TEXT_RISES = 22;

/** A coin with an amount that flies to its winner's cannon. */
export function flyBadge({ art, effects, view, play }: VoskPond, from: Point, amount: string, seat: number): void {
  // For a seat without a cannon the badge stays where it began.
  const to = view.cannonAt(seat) ?? from;
  play(art.coinSound);
  const node = effectNode(effects.layer, 'win');
  const coin = effectNode(node);
  const text = label(node, `+${amount}`, 0, TEXT_Y, 42, '#ffda48');
  const place = { x: 0, y: 0 };
  effects.animateRoomEffect({
    node,
    duration: FLIES_MS,
    draw(age) {
      const fraction = age / FLIES_MS;
      // Stays 0 for the first 155 ms or so, then grows to 1: at 370 ms it is (0.5 - 0.21) / 0.79,
      // about 0.37.
      const way = Math.max(0, (fraction - RESTS) / (1 - RESTS));
      place.x = from.x + (to.x - from.x) * way;
      place.y = from.y + (to.y - from.y) * way;
      view.placeFx(node, place);
      // Full until 518 ms, then down to 0 at 740 ms.
      node.alpha = 1 - Math.max(0, (fraction - FADES) / (1 - FADES));
      text.y = TEXT_Y - TEXT_RISES * fraction;
      if (art.coin) drawClip(coin, art.coin, age, true);
    },
  });
}
