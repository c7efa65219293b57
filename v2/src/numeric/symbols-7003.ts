/*
 * Holds the symbol table of 7003, in which ids 0 to 10 are movie clips and the rest are skeletons.
 * Rows spread a preset for their group and may override it afterwards. There is no row 104: the
 * hit check borrows the states of 103 for it. Each id here needs a capture row too, or its
 * dispatch stays 'NULL'.
 */
import type { SymbolRow } from './symbol-row';

/**
 * A frost share of 1 means these clips keep their full speed while frozen, unlike the small fish
 * of 7001, which drop to 0.4. Rows 9 and 10 put 48 after the spread, giving 0.8 units a frame
 * instead of 1.
 */
const swims = { swim: 'Swim', speed: 60, frost: [1, 1] } as const;
/**
 * 0 is also what sourceSymbol fills in, so this preset gives the same record as `swims` would.
 */
const small = { ...swims, speech: 0 } as const;
/**
 * The one speech number goes into both sound fields of the record, for normal and for special
 * bullets.
 */
const middle = { ...swims, speech: 1 } as const;
/**
 * For symbols 7, 8 and 10; the other clips name no face and get 1.
 */
const upright = { ...middle, face: 2 } as const;
/**
 * Doesn't build on `swims`, whose speed of 60 would hide a row that forgot its own. Here the
 * compiler asks for one. Frozen, symbol 14 drops from 60 to 18 units a second.
 */
const armature = { swim: 'Swim', frost: [0.3, 0.3], speech: 1 } as const;
/**
 * Death has its own label, but stone has none and falls back to 'Swim'.
 */
const boss = { ...armature, kind: 'boss', die: 'Die', face: 2, layer: 2 } as const;
/**
 * Differs from a boss in kind alone; the kind must follow the spread to replace 'boss'.
 */
const special = { ...boss, kind: 'special' } as const;
/**
 * Built on `armature` and not on `boss`, so it brings a stone label and no death label.
 */
const weapon = { ...armature, kind: 'weapon', stone: 'Stone', face: 2, layer: 2 } as const;
const season = { ...boss, kind: 'season' } as const;

/**
 * Sizes aren't taken from the clip: rows give a sprite larger than the body, such as 60 by 60
 * around a body of 31 by 30, and only the body becomes the collider.
 */
const clip = (id: number, x: number, y: number, scale = 1) =>
  ({ movie: 'SS_Symbol_Atlas_01', clip: `SS_Symbol_${id}`, frameRate: 30, offset: [x, y], scale }) as const;
/**
 * Shared by ids 11 to 19, each with an armature named by its id. Rows without art, such as 100,
 * get a skeleton of their own, `Symbol_100`.
 */
const fish = { skeleton: 'Symbol_Fish' };
const crab = { skeleton: 'Symbol_Weapon' };

// prettier-ignore
export const SYMBOLS_7003: readonly SymbolRow[] = [
  { id: 0,  name: '小河豚',   multiple: 2,  body: [31, 30], sprite: [60, 60], art: clip(0, 22, 23, 1.2), ...small },
  { id: 1,  name: '金鱼',     multiple: 2,  body: [51, 34], sprite: [80, 80], art: clip(1, 27, 20, 1.2), ...small },
  { id: 2,  name: '霓虹鱼',   multiple: 3,  body: [51, 24], sprite: [80, 80], art: clip(2, 31, 16, 1.1), ...small },
  { id: 3,  name: '小丑鱼',   multiple: 4,  body: [50, 28], sprite: [80, 80], art: clip(3, 34, 26), ...small },
  { id: 4,  name: '红鲷鱼',   multiple: 5,  body: [49, 26], sprite: [80, 80], art: clip(4, 30, 22), ...small },
  { id: 5,  name: '神仙鱼',   multiple: 6,  body: [50, 36], sprite: [80, 80], art: clip(5, 40, 37), ...small },
  { id: 6,  name: '飞鱼',     multiple: 7,  body: [74, 28], sprite: [100, 100], art: clip(6, 44, 24), ...small },
  { id: 7,  name: '海马',     multiple: 8,  body: [41, 50], sprite: [100, 100], art: clip(7, 40, 32), ...upright },
  { id: 8,  name: '水母',     multiple: 9,  body: [41, 45], sprite: [100, 100], art: clip(8, 34, 31), ...upright },
  { id: 9,  name: '海龟',     multiple: 10, body: [69, 53], sprite: [100, 100], art: clip(9, 47, 39), ...middle, speed: 48 },
  { id: 10, name: '章鱼',     multiple: 12, body: [52, 72], sprite: [100, 100], art: clip(10, 42, 47), ...upright, speed: 48, layer: 2 },

  { id: 11, name: '灯笼鱼',   multiple: 15, body: [92, 64],   speed: 54, art: fish, ...armature },
  { id: 12, name: '魔鬼鱼',   multiple: 18, body: [116, 82],  speed: 54, art: fish, ...armature },
  { id: 13, name: '锦鲤',     multiple: 20, body: [124, 54],  speed: 54, art: fish, ...armature },
  { id: 14, name: '剑鱼',     multiple: 25, body: [168, 50],  speed: 60, art: fish, ...armature },
  { id: 15, name: '大白鲨',   multiple: 30, body: [178, 66],  speed: 51, art: fish, ...armature },
  { id: 16, name: '虎鲸',     multiple: 35, body: [186, 78],  speed: 48, art: fish, ...armature, layer: 2 },
  { id: 17, name: '黄金龟',   multiple: 40, body: [140, 104], speed: 42, art: fish, ...armature, layer: 2 },
  { id: 18, name: '黄金鲨',   multiple: 50, body: [192, 72],  speed: 48, art: fish, ...armature, layer: 2 },
  { id: 19, name: '金龙鱼',   multiple: 60, body: [200, 70],  speed: 45, art: fish, ...armature, layer: 2 },

  { id: 100, name: '聚宝盆',   multiple: [50, 300],  body: [150, 130], speed: 36, ...special },
  { id: 101, name: '八仙仙舟', multiple: [80, 400],  body: [240, 180], speed: 33, ...boss },
  { id: 102, name: '幸运轮盘', multiple: [50, 300],  body: [140, 140], speed: 39, ...special },
  { id: 103, name: '红包鱼',   multiple: [40, 200],  body: [130, 90],  speed: 42, ...special },
  { id: 105, name: '鞭炮鱼',   multiple: [30, 150],  body: [130, 80],  speed: 45, ...special },
  { id: 106, name: '闪电鱼',   multiple: [20, 150],  body: [120, 76],  speed: 48, ...special },
  { id: 107, name: '泡泡鱼',   multiple: [15, 100],  body: [110, 90],  speed: 48, ...special },
  { id: 108, name: '招财猫',   multiple: [60, 300],  body: [150, 150], speed: 36, ...boss },

  { id: 200, name: '火炮蟹',   multiple: 15, body: [90, 70], speed: 48, art: crab, ...weapon },
  { id: 201, name: '钻头蟹',   multiple: 20, body: [96, 74], speed: 48, art: crab, ...weapon },

  { id: 300, name: '财神',     multiple: [100, 500], body: [200, 220], speed: 30, ...boss },

  { id: 900, name: '年兽',     multiple: [50, 300],  body: [210, 160], speed: 33, ...season },
  { id: 901, name: '月兔',     multiple: [50, 300],  body: [150, 160], speed: 36, ...season },
  { id: 902, name: '南瓜怪',   multiple: [50, 300],  body: [170, 160], speed: 33, ...season },
];
