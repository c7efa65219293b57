/*
 * Builds the rules, presentation and bets of one game from its row in a table. The species are
 * made once and serve both the rules and the list of allowed paths, so the two agree.
 */
import { idRange } from '../../v2/src/numeric/id-range';
import { FISHING_CANNON_POSITIONS } from '../../v2/src/combat/fishingGeometry';
import { type FamilyGame, FIVE_BETS } from './family-game';
import { plainRules, plainSpecies, plainStamp } from './plain';

interface VoskGame {
  symbols: readonly number[];
  /** Symbols from here on open the game's own features. */
  special: number;
  /**
   * Each level becomes one weapon entry of the settings; all have the same speed and catch number.
   */
  levels: readonly number[];
  /**
   * It goes into both the species and the rules, which have to be given the same number.
   */
  firstPath: number;
  /**
   * Where it is absent, the settings leave the key out altogether.
   */
  sourceSpeeds?: readonly number[];
}

const GAMES: Record<number, VoskGame> = {
  14003: { symbols: idRange(1, 31), special: 27, levels: idRange(-1, 4), firstPath: 100_000 },
  38001: { symbols: idRange(1, 31), special: 27, levels: idRange(-1, 4), firstPath: 100_000 },
  38002: { symbols: idRange(1, 22), special: 18, levels: idRange(1, 8), firstPath: 300_000 },
  38003: {
    symbols: idRange(0, 23),
    special: 20,
    levels: idRange(0, 4),
    firstPath: 401_000,
    sourceSpeeds: Array.from({ length: 24 }, () => 1),
  },
};

export function voskGame(sourceId: number): FamilyGame {
  // A `sourceId` without a row throws here.
  const { symbols, special, levels, firstPath, sourceSpeeds } = GAMES[sourceId]!;
  const species = plainSpecies(symbols, special, firstPath);
  return {
    rules: plainRules({
      sourceId,
      seats: 4,
      shotIntervalMs: 200,
      species,
      firstPath,
      targetGone: 'VOSK_LOCK_UNAVAILABLE',
    }),
    presentation: {
      family: 'vosk',
      amountScale: 10000,
      world: plainStamp('vosk-source-geometry-v1'),
      specialVisuals: {},
      settings: {
        weapons: levels.map((level) => ({ level, speed: 1000, catchNum: 1 })),
        allowedPathIds: species[0]!.paths,
        cannonPositions: FISHING_CANNON_POSITIONS,
        ...(sourceSpeeds && { sourceSpeeds }),
      },
    },
    bets: FIVE_BETS,
  };
}
