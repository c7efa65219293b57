import type { PymDragonBonus } from '../../records/pym-capture';

/** The bosses whose prize is rolled before the player's eyes, by species. */
export const ROLLING_BOSSES: ReadonlyMap<string, Pick<PymDragonBonus, 'id' | 'code' | 'name'>> = new Map([
  ['dragon7001_100', { id: 1, code: 'SF_07', name: '龍珠' }],
  ['dragon7001_101', { id: 2, code: 'SF_08', name: '寶船' }],
  ['dragon7001_102', { id: 3, code: 'SF_09', name: '深淵霸主' }],
]);
