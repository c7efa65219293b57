import type { Fields } from '../../v2/src/primitives';
import type { CatalogPresentation } from '../../v2/src/records/hall';
import type { GameRules } from '../rooms/room';

/** What a family contributes of one game: how its rooms play, and what the catalogue says about them. */
export interface FamilyGame {
  readonly rules: GameRules;
  readonly presentation: CatalogPresentation;
  /** Published beside the rest: they turn the client's features on. */
  readonly ruleRecords?: Fields;
}

export const RETURN_SHARE = 0.96;
