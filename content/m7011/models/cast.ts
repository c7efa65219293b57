import type { Colour } from '../../kit';
import { DEEP } from '../look';

/** Who swims here: a creature of the sample sea, in the colours of this one. */
export interface Swimmer {
  /** What the help calls it. */
  readonly name: string;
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

export const CAST: readonly Swimmer[] = [
  { name: '萤火小鱼', creature: '小黄鱼', hue: 150, light },
  { name: '蓝灯鱼', creature: '蓝灯鱼', light },
  { name: '夜光小丑', creature: '小丑鱼', hue: 250, light: ember },
  { name: '紫雀鲷', creature: '粉雀鲷', hue: 300, light },
  { name: '赤鲷', creature: '红鲷鱼', light: ember },
  { name: '幽蝶鱼', creature: '蝴蝶鱼', hue: 190, light },
  { name: '飞翼鱼', creature: '飞鱼', hue: 40, light },
  { name: '刺狮鱼', creature: '狮子鱼', hue: 280, light: ember },
  { name: '冰灯鱼', creature: '冰灯鱼', light },
  { name: '石甲斑', creature: '石斑鱼', hue: 230, light },
  { name: '提灯鱼', creature: '灯笼鱼', light: gold, thickness: 0.2 },
  { name: '刺豚', creature: '刺豚', hue: 200, light, thickness: 0.24, bend: 12 },
  { name: '剑鱼', creature: '剑鱼', hue: 30, light, thickness: 0.09 },
  { name: '深渊电鳗', creature: '电鳗', light, thickness: 0.07, bend: 30 },
  { name: '幽海龟', creature: '海龟', hue: 90, light, thickness: 0.2, bend: 7, stroke: 2.4 },
  { name: '暗翼魟', creature: '魔鬼鱼', hue: 40, light: ember, thickness: 0.08, bend: 9, stroke: 2.2 },
  { name: '黄金鲨', creature: '黄金鲨', light: gold, thickness: 0.12, gilded: true },
  { name: '黄金龟', creature: '黄金龟', light: gold, thickness: 0.2, bend: 7, stroke: 2.4, gilded: true },
  { name: '黄金龙鱼', creature: '金龙鱼', light: gold, thickness: 0.11, gilded: true },
];

/** Radii are those that the authority counts with, in sea units. */
export const radiusOf = (symbol: number): number => 26 + 3 * symbol;

/** Fish with a prize of their own. */
export const SPECIAL_NAMES: Readonly<Record<number, string>> = {
  100: '深渊之主 Ombrel',
  101: '黄金宝螺',
  102: '珍珠贝',
  103: '爆竹桶',
  104: '雷神锤蟹',
  200: '弹药箱',
};
