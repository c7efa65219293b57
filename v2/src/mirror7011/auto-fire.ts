import { MIRROR7011_MULTIPLES } from './world/multiples';

const FIRST_GOLDEN = 16;
const fish = [...MIRROR7011_MULTIPLES.keys()].reverse();

/** What automatic fire may aim at, the most wanted first. */
export const MIRROR7011_AUTO_GROUPS: readonly { readonly caption: string; readonly symbols: readonly number[] }[] = [
  { caption: 'Ombrel', symbols: [100] },
  { caption: '特殊奖赏', symbols: [200, 104, 103, 102, 101] },
  { caption: '黄金鱼', symbols: fish.filter((symbol) => symbol >= FIRST_GOLDEN) },
  { caption: '一般鱼', symbols: fish.filter((symbol) => symbol < FIRST_GOLDEN) },
];

/** For how many shots. */
export const MIRROR7011_AUTO_COUNTS = [100, 500, 2000, Infinity] as const;

export const MIRROR7011_AUTO_TEXTS = {
  title: '简易挂机',
  groups: '选择类别',
  shots: '子弹数量',
  cancel: '取消',
  start: '启动',
  /** In the place of `groups`, once the player has tried to start without one. */
  missing: '请至少选择一个类别',
} as const;

/** So long nothing is in sight before the player is told: between two fish he needn't be. */
export const MIRROR7011_AUTO_PATIENCE_MS = 800;

/** Tells the player why automatic fire rests: nothing that he has chosen is in sight. */
export function mirror7011AutoWaiting(symbols: readonly number[]): string {
  const wanted = MIRROR7011_AUTO_GROUPS.filter((group) => symbols.includes(group.symbols[0]!));
  return `自动射击：等待 ${wanted.map(({ caption }) => caption).join('、')} 出现`;
}
