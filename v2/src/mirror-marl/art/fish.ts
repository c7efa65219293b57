import { idRange } from '../../numeric/id-range';
import type { MarlSourceId } from '../sources';

/** Kinds that game 5009 draws as skeletons, which their prefabs show. */
export const FISH_SKELETONS_5009: Readonly<Record<number, { readonly prefab: string; readonly animation: string }>> = {
  46: { prefab: '73Mv/IXSxMVJnYsbhmZccP', animation: 'idle' },
  1001: { prefab: 'b78txcvudEQoaB+6Ab0haR', animation: 'idle' },
  1002: { prefab: '37VSikxohDu5/RTM9Rn5/f', animation: 'animation' },
};

/** What three or five fish swim on that are caught as one. */
export const GROUP_PREFABS = {
  three: { prefab: '44FiV/3UlA6I70NQh2mneh', node: 'FishBigThreeNode' },
  four: { prefab: '66m0mK+DBECIgeK9daz4Tu', node: 'FishBigFourNode' },
} as const;

/** Lies under the fish of game 5009 that pay more. */
export const AWARD_CLIP_5009 = '19RKWWtm1Ot4TLzhNQr+hm';
/** Turns around a king of game 5009, and the word below him. */
export const KING_RING_5009 = 'c360sXAyRLj4SsZ7ZgsMyZ';
export const KING_WORD_5009 = 'abD1rt0UxEbrGaFiam3x0O';

/** Game 5009's bomb fish goes off as this prefab's skeleton, with the clip "animation". */
export const BOMB_BLAST_5009 = '43hkzRNMZMW4EdW7EgziaY';

/** Where the clip "bulletNet1" is missing. */
export const HIT_NETS: Readonly<Record<MarlSourceId, string | undefined>> = {
  5001: undefined,
  5004: '2ffoPtTENFSq3FCu3x96mx',
  5005: '15jloYLtFKi4cuYLMeowHX',
  5009: undefined,
};
/** Its node "Bullet" flies where the clip "bullet1" is missing. */
export const BULLET_PREFAB = '87Wj8QIVhIi7pnfQlx0RN4';

type DeathPrefab = readonly [types: readonly number[], prefab: string];

/** What sprays when a fish of each type dies. */
const DEATHS: readonly DeathPrefab[] = [
  [[18], 'ecjhe+P6xEcowuprhKsdmL'],
  [[19], '7eH0W2eHxI1IFa8yl7ujoU'],
  [[20], '83QlpY3DtMo6+nze23bd0F'],
  [[21], '9dc5vqyVdFN4BVy3bODqru'],
  [[22], 'd0eVdbMIhK9JcFXui2BBJM'],
  [[23], '18doA7elpKwrYoehNu+15p'],
  [[24], 'c4mu65ZhVJh425Z5+H+OLz'],
  [[25], '24BmlnZjpGdYoIpJTi4+eB'],
  [idRange(27, 31), '2ee79ziTdPq447j+i8cc2z'],
  [idRange(32, 36), '7eF5qVhIdDqppWbf8x0lYr'],
];
/** In game 5009 the kings of all fish share one, whose numbers lie in a file of their own. */
export const KING_DEATH_5009: DeathPrefab = [idRange(37, 45), 'caLIKY8pNP/ptliyHoR2Xc'];
export const KING_PARTICLES_5009 = '3fgXVcrMpHFYdW+PQo80/z';

export const deathPrefabs = (sourceId: number): readonly DeathPrefab[] => [
  ...DEATHS,
  sourceId === 5009 ? KING_DEATH_5009 : [[46], '43hkzRNMZMW4EdW7EgziaY'],
];

interface FrozenSea {
  readonly atlas: string;
  readonly word: string;
  readonly skeleton?: string;
}

/** What lies over the sea while its fish are frozen. */
export const FROZEN_ART: Readonly<Record<MarlSourceId, FrozenSea | undefined>> = {
  5001: { atlas: 'Lang_zh/Self/multiGameUi.plist', word: 'full1' },
  5004: undefined,
  5005: { atlas: 'Lang_zh/Self/multiGameUi.plist', word: 'full-screen-frozen' },
  5009: { atlas: 'Lang_zh/Self/ravik/frozen.plist', word: 'qpbd_room', skeleton: '40vfPjyVpCorC+CYoYKyKf' },
};

/** Over the large fish of game 5004: the bar, and its green, yellow and red fills. */
export const HEALTH_BAR_5004 = '2aSB6x6ZFA/oJz+ZsoX86F';
export const HEALTH_FILLS_5004 = [
  '1613NYuvNDRbTGS1Y/Dw/Q',
  'a7mAm/VEpItIEqVmWvpk5L',
  'bfXYfF2QVHIaNTvAOK0mrc',
] as const;
