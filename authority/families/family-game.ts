import type { Fields } from '../../v2/src/primitives';
import type { CatalogPresentation } from '../../v2/src/records/hall';
import type { GameRules } from '../rooms/room';

/** What a family contributes of one game: how its rooms play, and what the catalogue says about them. */
export interface FamilyGame {
  readonly rules: GameRules;
  readonly presentation: CatalogPresentation;
  /** Published beside the rest: they turn the client's features on. */
  readonly ruleRecords?: Fields;
  /** The tiers as the game's own lobby calls them, where it has names for them. */
  readonly tierNames?: readonly [beginner: string, intermediate: string, advanced: string];
  /** By tier, in coins; rising. */
  readonly bets: readonly [beginner: readonly number[], intermediate: readonly number[], advanced: readonly number[]];
}

export const FIVE_BETS: FamilyGame['bets'] = [
  [0.1, 0.5, 1, 2, 5],
  [1, 5, 10, 20, 50],
  [10, 50, 100, 200, 500],
];

export const NINE_BETS: FamilyGame['bets'] = [
  [0.1, 0.2, 0.5, 1, 2, 3, 5, 8, 10],
  [1, 2, 5, 10, 20, 30, 50, 80, 100],
  [10, 20, 50, 100, 200, 300, 500, 800, 1000],
];

export const RETURN_SHARE = 0.96;
