import { GROWING_FISH, GROWTH_MULTIPLES, WHEEL_FACTORS, WHEEL_FISH } from '../../../../src/mirror-marl/specials';
import { isInteger, isRecord, requireValue } from '../../../../src/primitives';
import type { AuthorityFish } from '../../../../src/records/authority';
import { readStamp } from './checks';

export const isWheelFactor = (value: unknown): value is number => (WHEEL_FACTORS as readonly unknown[]).includes(value);

/** 5001 and 5009 have a fish that grows in four levels. */
export function readGrowthLevel(sourceId: number, symbol: unknown, level: unknown): number {
  const grows = (sourceId === 5001 || sourceId === 5009) && symbol === GROWING_FISH;
  requireValue(grows && isInteger(level, 1, GROWTH_MULTIPLES.length), 'MARL_GROWTH_LEVEL');
  return level;
}

/** What a fish's family record adds to its row; a record that doesn't suit the fish is refused. */
export function originalMarlFishFlags(sourceId: number, symbol: number, { marl }: AuthorityFish): { level?: number } {
  if (marl === undefined) return {};
  requireValue(isRecord(marl), 'MARL_FISH_STATE');
  readStamp(marl);
  if (symbol === GROWING_FISH) return { level: readGrowthLevel(sourceId, symbol, marl.level) };
  if (marl.circleMultiplier !== undefined) {
    const isWheel = sourceId === 5009 && symbol === WHEEL_FISH && isWheelFactor(marl.circleMultiplier);
    requireValue(isWheel, 'MARL_CIRCLE_RESULT');
  }
  return {};
}
