import { isInteger, isRecord, requireValue } from '../primitives';
import { assertMirror7011Public } from './public-data';

/** One of the game's three halls, as its own screen shows it. */
export interface Mirror7011HallCard {
  roomTypeId: string;
  name: string;
  /** Rising. */
  betCredits: number[];
  /** Credits in a coin. */
  amountScale?: number;
  /** A hall that is shown but can't be chosen says false. */
  enabled?: boolean;
}

const SCALES: readonly unknown[] = [undefined, 1000, 10000];

/** Gives copies of the cards, one for each hall. */
export function validateMirror7011Cards(cards: unknown): Mirror7011HallCard[] {
  assertMirror7011Public(cards);
  requireValue(Array.isArray(cards) && cards.length === 3, 'MIRROR7011_THREE_HALLS_REQUIRED');
  const taken = new Set<string>();
  return cards.map((card: unknown) => {
    requireValue(isCard(card) && !taken.has(card.roomTypeId), 'MIRROR7011_HALL_CARD');
    requireValue(SCALES.includes(card.amountScale), 'MIRROR7011_HALL_SCALE');
    taken.add(card.roomTypeId);
    return { ...card, betCredits: [...card.betCredits] };
  });
}

function isCard(card: unknown): card is Mirror7011HallCard {
  if (!isRecord(card)) return false;
  const { roomTypeId, name, betCredits } = card;
  if (typeof roomTypeId !== 'string' || roomTypeId === '' || typeof name !== 'string') return false;
  const isRising = (bet: unknown, index: number, bets: number[]) => isInteger(bet, (bets[index - 1] ?? 0) + 1);
  return Array.isArray(betCredits) && betCredits.length > 0 && betCredits.every(isRising);
}
