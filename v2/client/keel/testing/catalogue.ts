/*
 * Builds the smallest catalogue that the tests need, with three open tiers for each game. Its
 * default amounts are units of 0.0001 coin.
 */
import { familyOf, SOURCES } from '../../../src/primitives/sources';
import type { Catalog, CatalogGame } from '../../../src/records/hall';

const NAMES = { beginner: '初级场', intermediate: '中级场', advanced: '高级场' };

export function catalogGame(gameId: string, fields: Partial<CatalogGame> = {}): CatalogGame {
  const sourceId = SOURCES[gameId]!;
  // `fields` comes last and replaces whole entries: a test that passes `tiers` or `presentation`
  // must give all of it.
  return {
    gameId,
    sourceId,
    name: gameId,
    icon: `icons/${gameId}.png`,
    maxPlayers: 4,
    shotIntervalMs: 200,
    revision: 3,
    contentVersion: 'ab'.repeat(32),
    targetRtpBps: 9650,
    tiers: Object.entries(NAMES).map(([id, name]) => ({
      id,
      name,
      enabled: true,
      betUnits: ['2500', '5000', '10000'],
      minimumUnits: '1000000',
    })),
    fish: [],
    presentation: { family: familyOf(sourceId)!, amountScale: 10000 },
    ...fields,
  };
}

export function catalogue(...games: (string | CatalogGame)[]): Catalog {
  // A name becomes a default game, while a given game goes in as the same object.
  const rows = games.map((game) => (typeof game === 'string' ? catalogGame(game) : game));
  return { schema: 3, amountScale: 10000, games: rows };
}
