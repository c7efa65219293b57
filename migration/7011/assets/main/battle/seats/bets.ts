import { requireValue } from '../../../../../../v2/src/primitives';

/** From the room's lowest bet to its highest, each a step of its own power of ten above the last. */
export function getBetCentArray(min: number, max: number): number[] {
  requireValue(min > 0, 'BET_MINIMUM');
  const steps = [min];
  let step = 10 ** Math.floor(Math.log10(min));
  for (let bet = min; bet < max; step *= 10)
    while (bet < 10 * step && bet < max) {
      bet += step;
      if (bet <= max) steps.push(bet);
    }
  return steps.includes(max) ? steps : [...steps, max];
}

/** The last bet of each level but the highest. */
export function getBetCentLevelArray(divide: number, steps: readonly number[]): number[] {
  const size = Math.floor(steps.length / divide);
  return Array.from({ length: divide - 1 }, (_, level) => steps[(level + 1) * size]!);
}

/** The better the bet, the better the cannon. */
export function getBarrelLevel(bet: number, steps: readonly number[], divide: number): number {
  const level = getBetCentLevelArray(divide, steps).findIndex((last) => last >= bet);
  return level < 0 ? divide - 1 : level;
}

/** Without what binary fractions add: 0.1 times 3 is 0.3. */
export const multiply = (bet: number, ratio: number): number => Number((bet * ratio).toPrecision(15));

export const SeatUtil = { getBetCentArray, getBetCentLevelArray, getBarrelLevel };
