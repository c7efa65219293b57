/*
 * Builds a whole game, with its rules, presentation and bets, from a source number. One species
 * list feeds both the rules and the published symbols, so the two can't name different fish.
 */
import { idRange } from '../../v2/src/numeric/id-range';
import { type FamilyGame, NINE_BETS } from './family-game';
import { plainRules, plainSpecies, plainStamp } from './plain';

export function marlGame(sourceId: number): FamilyGame {
  const species = plainSpecies(idRange(1, 20), 21, 1);
  const { version, sha256 } = plainStamp(`marl${sourceId}-wide-v3`);
  // The bounds and the four cannons share the centre (640, 360): the cannons stand 400 to either
  // side of it and 300 above or below. As y points up, the first two are at the bottom.
  return {
    rules: plainRules({
      sourceId,
      seats: 4,
      shotIntervalMs: 200,
      species,
      firstPath: 1,
      targetGone: 'MIRROR_MARL_LOCK_TARGET_UNAVAILABLE',
    }),
    presentation: {
      family: 'marl',
      amountScale: 10000,
      symbols: species.map(({ symbolId }) => ({ id: symbolId, speed: 1 })),
      specialVisuals: {},
      world: {
        schema: 'mirror-marl-world-v1',
        sourceId,
        version,
        pathCatalogHash: sha256,
        sourceSha256: sha256,
        coordinate: 'x-right-y-up',
        bounds: { minX: -320, maxX: 1600, minY: -180, maxY: 900 },
        cannon: {
          seats: [
            { x: 240, y: 60 },
            { x: 1040, y: 60 },
            { x: 1040, y: 660 },
            { x: 240, y: 660 },
          ],
        },
      },
    },
    bets: NINE_BETS,
  };
}
