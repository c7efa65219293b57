import type { ToadBody } from './toad-body';

/** A fish that is more than a swim clip: its prefab has several pictures that move together. */
export interface SpecialFish {
  readonly key: string;
  readonly prefab: string;
  /** The node to begin with; the prefab's own root if not given. */
  readonly root?: string;
  readonly swim: string;
  readonly hurt: string;
  /** A bonus in a bottle goes on swimming when it is hit, and the hit is short. */
  readonly isBottle?: boolean;
  /** How large the light around it is drawn. */
  readonly auraScale?: number;
}

export interface SpecialFishSet {
  readonly fish: readonly SpecialFish[];
  readonly toad: ToadBody;
  /** Nodes of the prefabs that show something else than the fish. */
  readonly strangers?: RegExp;
  /** The sound of a puffer that grows, before its level. */
  readonly growthSound: string;
  /** Shows what a puffer is worth. */
  readonly growthFont?: { readonly bundle: string; readonly path: string };
}

const motions = (name: string) => ({ swim: `${name}_swim`, hurt: `${name}_hurt` });
const PUFFER_LEVELS = [1, 2, 3];

export const BRANN_FISH: SpecialFishSet = {
  fish: [
    { key: '24', prefab: 'Fish24', root: 'FishNode', ...motions('Fish_24') },
    { key: '25', prefab: 'FishToad', root: 'FishNode', ...motions('Fish_25') },
    { key: '26', prefab: 'FishDragon', root: 'FishNode', ...motions('Fish_26') },
    ...['bonus_27_swim', 'bonusBomb_swim', 'bonus_29_swim'].map((swim, i) => ({
      key: `${27 + i}`,
      prefab: `FishBonus${27 + i}`,
      root: 'FishBonusNode',
      swim,
      hurt: 'FishBonus_hurt',
      isBottle: true,
    })),
    ...PUFFER_LEVELS.map((level) => ({
      key: `31_${level}`,
      prefab: 'FishPuffer',
      root: 'FishNode',
      ...motions(`Fish_31_${level}`),
    })),
  ],
  toad: { layer: 'fish', still: 'texture/fish/FishingBrannFish_25/f_24_swim_1', hasToSwim: false, glows: false },
  growthSound: 'audio/BNPuffer',
  growthFont: { bundle: 'Brannock', path: 'font/30102_num_angry_puffer' },
};

/** The size for which a puffer's light is drawn, and its size at each level. */
const AURA_DRAWN = 488;
const AURA_SIZES = [488, 730, 900];

export const QUILL_FISH: SpecialFishSet = {
  fish: [
    { key: '24', prefab: 'Fish24', ...motions('Fish_24') },
    { key: '25', prefab: 'FishToad', ...motions('Fish_25') },
    { key: '26', prefab: 'FishDragon', ...motions('Fish_26') },
    { key: '27', prefab: 'FishBonus27', ...motions('Fish') },
    { key: '28', prefab: 'FishBonus28', ...motions('Fish') },
    { key: '29', prefab: 'FishBonus29', ...motions('Fish') },
    { key: '30', prefab: 'FishBonus30', ...motions('Fish_29') },
    ...PUFFER_LEVELS.map((level, i) => ({
      key: `31_${level}`,
      prefab: 'FishPuffer',
      ...motions(`Fish_31_${level}`),
      auraScale: AURA_SIZES[i]! / AURA_DRAWN,
    })),
  ],
  toad: { layer: 'FishNode/fish', still: 'texture/fish/QuillvaneFish_25/f_24_swim_1', hasToSwim: true, glows: true },
  strangers: /^(?:lockNode|bigger)\//,
  growthSound: 'audio/sound/Puffer',
};
