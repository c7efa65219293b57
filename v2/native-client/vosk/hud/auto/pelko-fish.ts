/** A kind of fish as the panel of game 38003 offers it. */
export interface VoskPelkoAutoFish {
  readonly fishType: number;
  /** A multiple, or the least and the most of one with a "~" between them. */
  readonly odds: string;
  readonly selectable: boolean;
}

interface FishSlot {
  readonly fishType: number;
  /** The number of its picture. */
  readonly icon: number;
  readonly odds: string;
  /** The most wanted fish have the highest. */
  readonly priority: number;
}

const slot = (fishType: number, icon: number, odds: string, priority: number): FishSlot => ({
  fishType,
  icon,
  odds,
  priority,
});

/** Every kind at its place in the grid, row by row. */
export const FISH_SLOTS: readonly FishSlot[] = [
  slot(21, 24, '500', 9),
  slot(20, 23, '200', 8),
  slot(19, 22, '180', 7),
  slot(18, 21, '150', 6),
  slot(17, 20, '120', 5),
  slot(16, 19, '100', 3.5),
  slot(15, 18, '90', 3.5),
  slot(14, 17, '80', 3.5),
  slot(13, 14, '60', 3.5),
  slot(12, 13, '50', 2),
  slot(11, 12, '40', 2),
  slot(10, 11, '30', 2),
  slot(9, 10, '20', 2),
  slot(8, 9, '15', 2),
  slot(7, 8, '9', 2),
  slot(6, 7, '8', 2),
  slot(5, 6, '7', 2),
  slot(4, 5, '6', 2),
  slot(3, 4, '5', 2),
  slot(2, 3, '4', 2),
  slot(1, 2, '3', 2),
  slot(0, 1, '2', 1),
  slot(22, 15, '20~50', 3),
  slot(23, 16, '80~100', 4),
];

export const defaultPelkoAutoFish: readonly VoskPelkoAutoFish[] = FISH_SLOTS.map(({ fishType, odds }) => ({
  fishType,
  odds,
  selectable: true,
}));

/** All kinds, the most wanted first. */
export const BY_PRIORITY: readonly number[] = FISH_SLOTS.slice()
  .sort((one, other) => other.priority - one.priority)
  .map(({ fishType }) => fishType);

export type OddsGroup = 'low' | 'mid' | 'high' | 'boss';

const groupOf = (multiple: number): OddsGroup | undefined => {
  if (multiple <= 10) return 'low';
  if (multiple <= 50) return 'mid';
  if (multiple <= 200) return 'high';
  return multiple >= 500 ? 'boss' : undefined;
};

/** The group of a fish by what it pays at most. */
export const oddsGroup = (odds: string): OddsGroup | undefined =>
  odds
    .split('~')
    .map((part) => groupOf(Number(part)))
    .findLast((group) => group);
