/*
 * Builds one game from the shared plain helpers: plainRules supplies the rules and plainStamp the
 * world, and only the push interval is replaced.
 */
import { idRange } from '../../v2/src/numeric/id-range';
import { type FamilyGame, NINE_BETS } from './family-game';
import { plainRules, plainSpecies, plainStamp } from './plain';

export function m7011Game(sourceId: number): FamilyGame {
  const rules = plainRules({
    sourceId,
    seats: 3,
    shotIntervalMs: 200,
    species: plainSpecies([...idRange(0, 18), ...idRange(100, 104), 200], 100, 1),
    firstPath: 1,
    targetGone: 'MIRROR_TARGET_UNAVAILABLE',
  });
  // The spread stands first so that 50 ms wins over what plainRules gives.
  return {
    // Its page follows positions over at most 150 ms.
    rules: { ...rules, pushEveryMs: 50 },
    presentation: {
      family: 'm7011',
      amountScale: 10000,
      world: plainStamp('m7011-source-geometry-v1'),
      specialVisuals: {},
      paidBulletTypes: [],
    },
    bets: NINE_BETS,
  };
}
