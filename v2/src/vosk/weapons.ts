import { VOSK_PRODUCTS, type VoskSourceId } from './products';

interface WeaponRange {
  readonly firstLevel: number;
  readonly lastLevel: number;
  /** The tier's bet that a shot of the level stakes, counted from 0. */
  betOf(level: number): number;
  /** How many of these bets the shot costs. */
  betsFor(level: number): number;
}

const once = () => 1;

/** The cannon levels of each game. The two oldest have a level below the first bet, which costs as much as that bet. */
export const VOSK_WEAPONS: Readonly<Record<VoskSourceId, WeaponRange>> = {
  14003: { firstLevel: -1, lastLevel: 4, betOf: (level) => Math.max(0, level), betsFor: once },
  38001: { firstLevel: -1, lastLevel: 4, betOf: (level) => Math.max(0, level), betsFor: once },
  38002: { firstLevel: 1, lastLevel: 8, betOf: () => 0, betsFor: (level) => level },
  38003: { firstLevel: 0, lastLevel: 4, betOf: (level) => level, betsFor: once },
};

export const weaponLevels = (sourceId: VoskSourceId): number[] => {
  const { firstLevel, lastLevel } = VOSK_WEAPONS[sourceId];
  return Array.from({ length: lastLevel - firstLevel + 1 }, (_, index) => firstLevel + index);
};

/**
 * What a shot can cost in a room with these bets, from the least to the most: some games' cannons cost several of them. A
 * product of another family sells its bets as they are.
 */
export function shotCosts(productId: string, bets: readonly number[]): number[] {
  const sourceId = Object.entries(VOSK_PRODUCTS).find(([, product]) => product === productId)?.[0];
  const costs = sourceId === undefined ? bets : costsOf(Number(sourceId) as VoskSourceId, bets);
  return [...new Set(costs)].sort((one, other) => one - other);
}

function costsOf(sourceId: VoskSourceId, bets: readonly number[]): number[] {
  const { betOf, betsFor } = VOSK_WEAPONS[sourceId];
  return weaponLevels(sourceId).flatMap((level) => {
    const bet = bets[betOf(level)];
    return bet === undefined ? [] : [bet * betsFor(level)];
  });
}

/** The authority numbers the cannons from 1 on; presentations speak of levels. */
export const weaponNumber = (level: number) => level + 2;
export const weaponLevel = (weapon: number) => weapon - 2;

/** What bonus games lend: shots that cost nothing, and one beam. */
export const FREE_SPIN_WEAPON = 127;
export const LASER_WEAPON = 128;

/** The upper cannons of 38002 strike where they aim instead of shooting a bullet. */
export const isRangeLevel = (sourceId: VoskSourceId, level: number) => sourceId === 38002 && level >= 6;

/** Shots turn around the cannon: the two seats at the far edge see them mirrored. */
export const seatSide = (seat: number) => (seat < 2 ? 1 : -1);
