/*
 * Lays out the plain choice of rooms: a title, a row of buttons with the terms below each, and a
 * line for a notice. It keeps no state; a press hands the room to the caller's `select`.
 */
import { ActionButton, text, Theme } from '../../../client/src/ui/Theme';
import type { SceneNode } from '../../../engine/index';
import { coins } from '../../src/numeric/money';
import type { HallRoom } from '../../src/records/hall';
import { shotCosts } from '../../src/vosk/weapons';
import { CHOOSE_TIER } from '../../client/hall/texts';
import { termsOf } from './texts';

/**
 * A step of 330 leaves 20 units between cards 310 wide.
 */
const CARD = { width: 310, height: 110, y: 247, step: 330, termsY: 379 };

/** The game's rooms as plain buttons, each with its terms. */
export function tierList(
  parent: SceneNode,
  rooms: readonly HallRoom[],
  select: (room: HallRoom) => void,
  notice = '',
): void {
  const line = (words: string, x: number, y: number, size: number, width: number) =>
    text(parent, words, x, y, size, undefined, width).restyle({ align: 'center' });
  // An empty product name gives way to the general title too, as does a list without rooms.
  line(rooms[0]?.productName || CHOOSE_TIER, 290, 120, 38, 700).restyle({ bold: true });
  rooms.forEach((room, index) => {
    // Three rooms start at 640 - 495 = 145 and stand at 145, 475 and 805.
    const x = 640 - (rooms.length * CARD.step) / 2 + index * CARD.step;
    new ActionButton(parent, room.name, x, CARD.y, CARD.width, () => select(room), false, CARD.height);
    line(terms(room), x, CARD.termsY, 20, CARD.width).restyle({ color: Theme.muted });
  });
  line(notice, 260, 530, 24, 760);
}

/**
 * Takes the first cost as the lowest and the last as the highest, so it relies on the order that
 * `shotCosts` gives. With a single cost both ends are the same.
 */
function terms({ productId, powers, minimumCoins }: HallRoom): string {
  const costs = shotCosts(productId, powers);
  const inCoins = (units: number | undefined) => coins(String(units));
  return termsOf(inCoins(costs[0]), inCoins(costs.at(-1)), minimumCoins);
}
