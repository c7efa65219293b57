/*
 * Holds the fish tables of the four games as constant data. Each table is written as short tuples
 * in groups, and a helper turns these into full records and stamps the group's kind on them. The
 * finished tables are then looked up by game number; 14003 and 38001 share one array, so an edit
 * to it changes both games.
 */
import type { VoskSourceId } from './products';

/** One kind of fish. */
export interface VoskSpecies {
  /**
   * Unique only within a table: 22 is a shark in REEF, the boss in DEEP and a bonus fish in PELKO.
   * PELKO counts from 0, the others from 1.
   */
  readonly symbolId: number;
  /**
   * No key between games, since the same name can stand at different symbols: 海龟 is 14, 12 and 11
   * in the three tables.
   */
  readonly name: string;
  /** A fish is born with one of these; later ones are rarer. */
  readonly multiples: readonly number[];
  /** Half its length, roughly, in pond units. */
  readonly radius: number;
  readonly kind: 'fish' | 'bonus' | 'boss';
}

/**
 * A lone number is short for a list of one.
 */
type Row = readonly [symbolId: number, name: string, multiples: number | readonly number[], radius: number];

/**
 * Keeps the order of its list, so groups must be spread in the order of their symbols. That is why
 * the boss, 21, stands before the bonus fish in PELKO but after them, as 22, in DEEP. A multiple
 * of 2 becomes [2], while [18, 36] is passed on as it is.
 */
const rows = (kind: VoskSpecies['kind'], list: readonly Row[]): VoskSpecies[] =>
  list.map(([symbolId, name, multiples, radius]) => ({
    symbolId,
    name,
    multiples: typeof multiples === 'number' ? [multiples] : multiples,
    radius,
    kind,
  }));

// prettier-ignore
const REEF: readonly VoskSpecies[] = [
  ...rows('fish', [
    [1, '小黄鱼', 2, 34],    [2, '霓虹鱼', 2, 36],    [3, '小丑鱼', 3, 40],    [4, '蓝倒吊', 4, 42],
    [5, '金鱼', 5, 44],      [6, '小河豚', 6, 42],    [7, '蝴蝶鱼', 7, 46],    [8, '神仙鱼', 8, 48],
    [9, '红鲷鱼', 9, 50],    [10, '飞鱼', 10, 52],    [11, '狮子鱼', 12, 56],  [12, '水母', 15, 56],
    [13, '金龙鱼', [18, 36], 66],  [14, '海龟', 20, 70],    [15, '锦鲤', [25, 50], 72],    [16, '黄金龟', [30, 60], 76],
    [17, '灯笼鱼', 35, 78],  [18, '石斑鱼', 40, 82],  [19, '魔鬼鱼', 45, 96],  [20, '剑鱼', 50, 104],
    [21, '锤头鲨', 60, 116], [22, '大白鲨', 80, 124], [23, '虎鲸', 100, 130],  [24, '独角鲸', 120, 136],
    [25, '招财金蟾', 150, 140], [26, '金龙', 200, 150],
  ]),
  ...rows('bonus', [
    [27, '福袋', [10, 20, 30, 60, 120], 90],
    [28, '激光水晶', [15, 30, 60], 96],
    [29, '炸弹', [10, 15], 84],
    [30, '闪电', [8, 12], 80],
    [31, '刺豚', 8, 90],
  ]),
];

// prettier-ignore
const DEEP: readonly VoskSpecies[] = [
  ...rows('fish', [
    [1, '小黄鱼', 2, 34],   [2, '蓝灯鱼', 2, 36],   [3, '小丑鱼', 3, 40],   [4, '粉雀鲷', 4, 40],
    [5, '蓝倒吊', 5, 44],   [6, '小河豚', 6, 42],   [7, '蝴蝶鱼', 8, 46],   [8, '神仙鱼', 10, 48],
    [9, '飞鱼', 12, 54],    [10, '狮子鱼', 15, 58], [11, '灯笼水母', 20, 62], [12, '海龟', 25, 74],
    [13, '石斑鱼', 30, 82], [14, '魔鬼鱼', 40, 96], [15, '锤头鲨', 60, 116], [16, '虎鲸', 80, 130],
    [17, '黄金鲨', 100, 140],
  ]),
  ...rows('bonus', [
    [18, '红包鱼', [10, 20, 40], 80],
    [19, '大三元', [12, 18, 30], 100],
    [20, '大四喜', [16, 24, 40], 112],
    [21, '转盘鱼', [10, 20, 40], 100],
  ]),
  ...rows('boss', [[22, '深渊巨兽', [60, 90, 120], 260]]),
];

// prettier-ignore
const PELKO: readonly VoskSpecies[] = [
  ...rows('fish', [
    [0, '小黄鱼', 2, 34],   [1, '海星', 3, 36],     [2, '霓虹鱼', 4, 42],   [3, '小丑鱼', 5, 42],
    [4, '小河豚', 6, 52],   [5, '蓝倒吊', 7, 44],   [6, '水母', 8, 48],     [7, '飞鱼', 9, 70],
    [8, '神仙鱼', 15, 50],  [9, '剑鱼', 20, 76],    [10, '狮子鱼', 30, 58], [11, '海龟', 40, 76],
    [12, '石斑鱼', 50, 84], [13, '魔鬼鱼', 60, 96], [14, '锤头鲨', 80, 116], [15, '大白鲨', 90, 124],
    [16, '虎鲸', 100, 130], [17, '独角鲸', 120, 136], [18, '黄金龟', 150, 130], [19, '黄金鲨', 180, 144],
    [20, '黄金鲸', 200, 156],
  ]),
  ...rows('boss', [[21, '金龙', 500, 420]]),
  ...rows('bonus', [
    [22, '闪电鱼', [20, 30, 50], 80],
    [23, '鞭炮鱼', [80, 90, 100], 84],
  ]),
];

/** Every kind of fish of each game, in the order of their symbols. */
export const VOSK_SPECIES: Readonly<Record<VoskSourceId, readonly VoskSpecies[]>> = {
  14003: REEF,
  38001: REEF,
  38002: DEEP,
  38003: PELKO,
};
