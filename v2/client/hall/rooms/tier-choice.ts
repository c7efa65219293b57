/*
 * Lays out a dialog of tier cards and wires each card's button to room entry. openTiers makes one
 * card per tier of the product, and tierCard adds the minimum, the bet range and the seats when
 * the tier has a room. Bets pass through betCoins, shotCosts and rangeOf to become the printed
 * range.
 */
import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { ignoreSecondPress } from '../../../../client/src/ui/secondPress';
import { text } from '../../../../client/src/ui/Theme';
import { SceneNode, type TextStyle } from '../../../../engine/index';
import type { HallRoom } from '../../../src/records/hall';
import { shotCosts } from '../../../src/vosk/weapons';
import type { Hall } from '../hall';
import { roomsForProduct, type HallProduct, type TierRoom } from '../hall-catalogue';
import { DIALOG_INK, originalButton } from '../skin';
import { enterTier } from './entry-checks';
import { betRange, captionOf, ENTER, MINIMUM, NOT_OPEN, seats } from '../texts';

/**
 * Neighbouring cards stand 26 apart (step 338 less width 312), so the first three start at x 146,
 * 484 and 822.
 */
const CARD = { x: 146, y: 164, width: 312, height: 448, step: 338 };

/** The room's bets in coins. */
export const betCoins = ({ powers, currency }: HallRoom): number[] =>
  powers.map((power) => (currency?.kind === 'pym-credit' ? power / currency.goldUnitsPerCoin : power));

/** The plain choice between a game's tiers, each with its terms. */
export function openTiers(hall: Hall, product: HallProduct): void {
  const layer = hall.dialog(product.name);
  const cards = layer.add(new SceneNode('tiers'));
  roomsForProduct(hall.data.rooms, product.id).forEach((tier, index) => {
    const card = cards.add(new SceneNode(tier.id)).at(CARD.x + index * CARD.step, CARD.y);
    // The closure reads layer.destroyed when enterTier asks, so a dialog closed during entry is
    // noticed.
    tierCard(card, tier, () => void enterTier(hall, () => !layer.destroyed, tier.room));
  });
  ignoreSecondPress(cards);
  AccessibleButton.syncAll();
}

function tierCard(card: SceneNode, { name, room }: TierRoom, enter: () => void): void {
  const { width, height } = CARD;
  card.draw.roundRect(0, 0, width, height, 18, { fill: '#ffffffb8', line: '#7fb6d8', lineWidth: 2 });
  const line = (words: string, size: number, y: number, style: TextStyle = {}) =>
    text(card, words, 16, y, size, DIALOG_INK, width - 32).restyle({ align: 'center', ...style });
  line(name, 36, 28, { bold: true });
  if (room) {
    line(MINIMUM, 22, 104);
    line(room.minimumCoins, 40, 134, { bold: true, color: '#b4470b' });
    line(betRange(rangeOf(shotCosts(room.productId, betCoins(room)))), 24, 212);
    line(seats(room.maxPlayers), 24, 256);
  }
  const words = room ? ENTER : NOT_OPEN;
  const button = originalButton(card, words, 36, height - 100, width - 72, enter, 68);
  // Open cards share the same button words, so the caption adds the tier's name to tell them
  // apart.
  button.accessible.setCaption(captionOf(name, words));
  button.setEnabled(room !== undefined);
}

/**
 * Bets may come in any order: 5, 1, 10 gives 1～10, and equal bets give a single number. It needs
 * at least one bet, because Math.min of nothing is Infinity.
 */
function rangeOf(bets: readonly number[]): string {
  const [lowest, highest] = [Math.min(...bets), Math.max(...bets)];
  return lowest === highest ? String(lowest) : `${lowest}～${highest}`;
}
