import type { ArtKey } from '../art';

/** How a kind of fish is drawn: by a prefab with clips, or by clips alone. */
export interface FishLook {
  readonly prefab?: ArtKey;
  readonly number?: number;
  /** Names of its clips. The games have different ones for some kinds. */
  readonly swim: readonly string[];
  readonly hurt: readonly string[];
  /** Doesn't turn to where it swims. */
  readonly isUpright?: boolean;
  /** The fish that its slots show. */
  readonly member?: number;
}

const PUFFER = 31;
/** What decides how a fish looks, besides its type. */
export interface FishForm {
  readonly level: number;
  readonly setFishID?: number | undefined;
}

export const named = (stem: string, more: Omit<FishLook, 'swim' | 'hurt'>): FishLook => ({
  swim: [`${stem}_swim`],
  hurt: [`${stem}_hurt`],
  ...more,
});

const bonus = (number: number, ...stems: readonly string[]): FishLook => ({
  prefab: 'fishBonus',
  number,
  isUpright: true,
  swim: stems.map((stem) => `${stem}_swim`),
  hurt: ['Fish_hurt', 'Fish_29_hurt', 'FishBonus_hurt'],
});

const PREFABS: Readonly<Record<number, FishLook>> = {
  24: named('Fish_24', { prefab: 'fish24' }),
  25: named('Fish_25', { prefab: 'fish25', isUpright: true }),
  26: named('Fish_26', { prefab: 'fish26' }),
  27: bonus(27, 'Fish', 'bonus_27'),
  28: bonus(28, 'Fish', 'bonusBomb'),
  29: bonus(29, 'Fish', 'bonus_29'),
  30: bonus(30, 'Fish_29'),
};

export function lookOf(fishType: number, { level }: FishForm): FishLook {
  if (fishType === PUFFER) return named(`Fish_31_${level}`, { prefab: 'fishPuffer' });
  return PREFABS[fishType] ?? named(`Fish_${fishType}`, { number: fishType });
}

/** By fish type from 0 on: how high it swims above the others. */
// prettier-ignore
const DEPTHS = [
  0, 1, 7, 8, 9, 10, 11, 1, 12, 13, 14, 15, 16, 17, 18, 19, 22, 2, 3, 4, 5, 6, 20, 21, 23, 24, 25, 26, 27, 28, 29, 31,
];
export const depthOf = (fishType: number): number => DEPTHS[fishType] ?? 0;

/** How large the circle under a money fish is, by fish type from 1 on. */
// prettier-ignore
const CIRCLES = [
  0.5, 0.5, 0.5, 0.5, 0.5, 0.6, 0.6, 0.6, 0.6, 0.7, 0.7, 0.8, 0.9, 0.9, 1, 1.1, 0.5, 0.5, 0.5, 0.5, 0.5, 1.2,
  1.3, 1.3, 1.3, 1.3, 1, 1, 1, 1,
];
export const circleOf = (fishType: number): number => CIRCLES[fishType - 1] ?? 1;
