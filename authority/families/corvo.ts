/*
 * Describes one game of the corvo family by its source id: plain rules for four seats, the
 * presentation and the bets, with symbols gathered from three separate id ranges.
 */
import { idRange } from '../../v2/src/numeric/id-range';
import { type FamilyGame, NINE_BETS } from './family-game';
import { plainRules, plainSpecies } from './plain';

export function corvoGame(sourceId: number): FamilyGame {
  const symbols = [...idRange(1, 17), ...idRange(100, 105), ...idRange(200, 203)];
  return {
    rules: plainRules({
      sourceId,
      seats: 4,
      shotIntervalMs: 166,
      species: plainSpecies(symbols, 100, 1),
      firstPath: 1,
      targetGone: 'MIRROR_CORVO_LOCK_TARGET_UNAVAILABLE',
    }),
    presentation: { family: 'corvo', amountScale: 10000 },
    bets: NINE_BETS,
  };
}
