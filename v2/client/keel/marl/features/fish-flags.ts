/*
 * Checks what a fish's family record says against the game and the fish's symbol, and gives back
 * the fields to show. A record that doesn't fit throws instead of being ignored.
 */
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { GROWING_FISH, GROWTH_MULTIPLES, WHEEL_FACTORS, WHEEL_FISH } from '../../../../src/mirror-marl/specials';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { isInteger, isRecord, requireValue } from '../../../../src/primitives';
import type { AuthorityFish } from '../../../../src/records/authority';
import { readStamp } from './checks';

export const isWheelFactor = (value: unknown): value is number => (WHEEL_FACTORS as readonly unknown[]).includes(value);

/** Some games have a fish that grows in four levels. */
export function readGrowthLevel(sourceId: MarlSourceId, symbol: unknown, level: unknown): number {
  const grows = MARL_TRAITS[sourceId].growth && symbol === GROWING_FISH;
  // Levels count from 1 up to the number of growth multiples.
  requireValue(grows && isInteger(level, 1, GROWTH_MULTIPLES.length), 'MARL_GROWTH_LEVEL');
  return level;
}

/** What a fish's family record adds to its row; a record that doesn't suit the fish is refused. */
export function originalMarlFishFlags(
  sourceId: MarlSourceId,
  symbol: number,
  { marl }: AuthorityFish,
): { level?: number } {
  // No record is normal and adds nothing, even for the growing fish; once there is one, that fish
  // must have a valid level.
  if (marl === undefined) return {};
  requireValue(isRecord(marl), 'MARL_FISH_STATE');
  readStamp(marl);
  if (symbol === GROWING_FISH) return { level: readGrowthLevel(sourceId, symbol, marl.level) };
  if (marl.circleMultiplier !== undefined) {
    // The factor is checked but not returned, so the wheel fish's row gains no field from it.
    const isWheel = MARL_TRAITS[sourceId].secondStage && symbol === WHEEL_FISH && isWheelFactor(marl.circleMultiplier);
    requireValue(isWheel, 'MARL_CIRCLE_RESULT');
  }
  return {};
}
