import rows from '../../../../v2/config/combat-fish.json';
import { FISHING_PATHS } from '../../../../v2/src/combat/fishing-paths';
import type { FishFrames } from '../records/catalogue';
import { swimFrames } from './swim-frames';

export interface CombatFishRecord extends FishFrames {
  readonly name: string;
  readonly speed: number;
  readonly scale: number;
  readonly reward: number;
  readonly rewardMax: number;
  readonly pathGroup: number;
  readonly bodyType: number;
  readonly displayType: number;
  readonly fishbasepct: number;
  readonly mapct: number;
  /** "lightning", "bomb" or "boss". */
  readonly kind: string;
  readonly birthSkills: readonly number[];
  readonly deathSkills: readonly number[];
}

const GAME = 'fishing/original/resources/game';

const fish = rows.map(({ pictures, numbers, sourceFishId: _, ...row }): CombatFishRecord => {
  const frames = swimFrames(`${GAME}/${pictures}`, numbers);
  return { ...row, frames, scale: 1, displayType: row.bodyType, birthSkills: [] };
});

/** The special fish of the first generation. Their rows go before those that other catalogues have for the same fish. */
export const FISHING_COMBAT_CATALOG = { fish, paths: FISHING_PATHS };
