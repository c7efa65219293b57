import rows from '../../../v2/config/combat-fish.json';
import { FISHING_PATHS } from '../../../v2/src/combat/fishing-paths';
import type { FishFrames } from './records/catalogue';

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

/** A still has no numbers. */
function swimFrames(pictures: string, numbers: readonly number[]): string[] {
  if (numbers.length === 0) return [`${GAME}/${pictures}.png`];
  return numbers.map((number) => `${GAME}/${pictures}_${String(number).padStart(2, '0')}.png`);
}

const fish = rows.map(({ pictures, numbers, sourceFishId: _, ...row }): CombatFishRecord => {
  const frames = swimFrames(pictures, numbers);
  return { ...row, frames, scale: 1, displayType: row.bodyType, birthSkills: [] };
});

/** The special fish of the first generation. Their rows go before those that other catalogues have for the same fish. */
export const FISHING_COMBAT_CATALOG = { fish, paths: FISHING_PATHS };
