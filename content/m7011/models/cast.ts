import type { ForEachFish } from '../../../v2/src/mirror7011/world/multiples';
import type { Colour } from '../../kit';
import { DEEP } from '../look';
import type { Texts } from '../ui/parts';

/** Who swims here: a creature of the sample sea, in the colours of this one. */
export interface Swimmer {
  /** What the help calls it. */
  readonly name: Texts;
  readonly creature: string;
  /** Degrees by which its colours are turned. */
  readonly hue?: number;
  readonly light: Colour;
  /** Half its thickness, as a share of its length. */
  readonly thickness?: number;
  /** How far it bends with each stroke, in degrees. */
  readonly bend?: number;
  /** Seconds of a stroke. */
  readonly stroke?: number;
  /** Light runs over its scales. */
  readonly gilded?: boolean;
}

const { light, gold, ember } = DEEP;

export const CAST: ForEachFish<Swimmer> = [
  { name: { cn: '萤火小鱼', en: 'Firefly fry' }, creature: '小黄鱼', hue: 150, light },
  { name: { cn: '蓝灯鱼', en: 'Blue tetra' }, creature: '蓝灯鱼', light },
  { name: { cn: '夜光小丑', en: 'Night clown' }, creature: '小丑鱼', hue: 250, light: ember },
  { name: { cn: '紫雀鲷', en: 'Violet damsel' }, creature: '粉雀鲷', hue: 300, light },
  { name: { cn: '赤鲷', en: 'Red snapper' }, creature: '红鲷鱼', light: ember },
  { name: { cn: '幽蝶鱼', en: 'Ghost butterfly' }, creature: '蝴蝶鱼', hue: 190, light },
  { name: { cn: '飞翼鱼', en: 'Flying fish' }, creature: '飞鱼', hue: 40, light },
  { name: { cn: '刺狮鱼', en: 'Lionfish' }, creature: '狮子鱼', hue: 280, light: ember },
  { name: { cn: '冰灯鱼', en: 'Ice lantern' }, creature: '冰灯鱼', light },
  { name: { cn: '石甲斑', en: 'Stone grouper' }, creature: '石斑鱼', hue: 230, light },
  { name: { cn: '提灯鱼', en: 'Anglerfish' }, creature: '灯笼鱼', light: gold, thickness: 0.2 },
  { name: { cn: '刺豚', en: 'Pufferfish' }, creature: '刺豚', hue: 200, light, thickness: 0.24, bend: 12 },
  { name: { cn: '剑鱼', en: 'Swordfish' }, creature: '剑鱼', hue: 30, light, thickness: 0.09 },
  { name: { cn: '深渊电鳗', en: 'Abyss eel' }, creature: '电鳗', light, thickness: 0.07, bend: 30 },
  {
    name: { cn: '幽海龟', en: 'Ghost turtle' },
    creature: '海龟',
    hue: 90,
    light,
    thickness: 0.2,
    bend: 7,
    stroke: 2.4,
  },
  {
    name: { cn: '暗翼魟', en: 'Dark manta' },
    creature: '魔鬼鱼',
    hue: 40,
    light: ember,
    thickness: 0.08,
    bend: 9,
    stroke: 2.2,
  },
  { name: { cn: '黄金鲨', en: 'Golden shark' }, creature: '黄金鲨', light: gold, thickness: 0.12, gilded: true },
  {
    name: { cn: '黄金龟', en: 'Golden turtle' },
    creature: '黄金龟',
    light: gold,
    thickness: 0.2,
    bend: 7,
    stroke: 2.4,
    gilded: true,
  },
  { name: { cn: '黄金龙鱼', en: 'Golden arowana' }, creature: '金龙鱼', light: gold, thickness: 0.11, gilded: true },
];

/** Radii are those that the authority counts with, in sea units. */
export const radiusOf = (symbol: number): number => 26 + 3 * symbol;

/** Fish with a prize of their own. */
export const SPECIAL_NAMES: Readonly<Record<number, Texts>> = {
  100: { cn: '深渊之主 Ombrel', en: 'Ombrel' },
  101: { cn: '黄金宝螺', en: 'Golden conch' },
  102: { cn: '珍珠贝', en: 'Pearl shell' },
  103: { cn: '爆竹桶', en: 'Firecrackers' },
  104: { cn: '雷神锤蟹', en: 'Hammer crab' },
  200: { cn: '弹药箱', en: 'Ammunition' },
};
