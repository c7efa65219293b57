import type { MarlSourceId } from '../sources';

/** Songs, by the rank of the tier. Only game 5009 has more than one. */
export const SONGS: Readonly<Record<MarlSourceId, readonly string[]>> = {
  5001: ['BGSound1'],
  5004: ['BGSound1'],
  5005: ['BGSound1'],
  5009: ['BGSound1', 'BGSound2', 'BGSound3'],
};

export const shotSound = (sourceId: number): string => (sourceId === 5009 ? 'fire1' : 'fire');

/** A game is silent where it lacks one. Fish name their own cries in the game's table. */
export const SOUND_NAMES = {
  coins: 'CoinFly',
  critical: 'criticle',
  frozen: 'CatchTheFrostSound',
  weapons: { 51: 'Weapon51', 52: 'Weapon52', 53: 'Weapon53' },
  bombLands: 'Weapon52_1',
  wheel: ['wheelShow', 'wheelNqStop', 'wheelWqStop', 'wheelHit', 'wheelFinal'],
  classicWheel: ['turnTable1', 'turnTable2'],
  pearl: ['bubbleSpawn', 'bubbleOpen', 'bubbleSettle'],
  luckyCoin: ['midLuckCoin', 'bigLuckCoin'],
} as const;
