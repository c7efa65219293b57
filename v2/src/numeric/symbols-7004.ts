/*
 * Holds the symbol table of 7004, where every symbol is a skeleton and no row is a movie clip. The
 * presets therefore grow from a single base, and a row's own values follow the spread where they
 * must win. Ids 301 to 305 are more than labels: sourceSymbol sets `isDragon` by that exact range,
 * so a dragon outside it would not be marked.
 */
import type { SymbolRow } from './symbol-row';

/**
 * Both frost values suit skeletons: the pack test refuses a play speed above 1 for them. A symbol
 * at 72 units a second keeps 21.6 while frozen.
 */
const armature = { swim: 'Swim', frost: [0.3, 0.3] } as const;
/**
 * For ids 0 to 6. Row 5 adds a spin of 0.6 degrees a frame, which makes 36 degrees a second at 60
 * frames.
 */
const small = { ...armature, speech: 0 } as const;
/**
 * From id 7 on, directly or through the presets below, symbols have speech 1.
 */
const large = { ...armature, speech: 1 } as const;
/**
 * The dragons build on `large` instead, so they get neither the 'Die' label nor face 2: their
 * death shows 'Swim' and their face is 1.
 */
const boss = { ...large, kind: 'boss', die: 'Die', face: 2, layer: 2 } as const;
const special = { ...boss, kind: 'special' } as const;
/**
 * Unlike the weapon presets of 7001 and 7003, this one names no stone label, so a weapon fish
 * shows 'Swim' in that state too.
 */
const weapon = { ...large, kind: 'weapon', face: 2, layer: 2 } as const;
/**
 * All four season symbols pay 50 to 300, but their capture rows differ: 900 and 901 bring no
 * message for free weapons, while 902 and 903 do.
 */
const season = { ...boss, kind: 'season' } as const;
/** Its armature fills the screen and follows a flight of its own; the body only tells the help how big it is. */
const dragon = { ...large, kind: 'boss', body: [720, 400], speed: 60, layer: 2 } as const;

/**
 * Even the smallest fish share this skeleton, ids 0 to 16; the id picks the armature, so symbol 5
 * shows `Symbol_5`.
 */
const fish = { skeleton: 'Symbol_Fish' };
const crab = { skeleton: 'Symbol_Weapon' };

// prettier-ignore
export const SYMBOLS_7004: readonly SymbolRow[] = [
  { id: 0,  name: '磷虾',     multiple: 2,  body: [44, 20],   speed: 72, art: fish, ...small },
  { id: 1,  name: '银鳕鱼',   multiple: 2,  body: [56, 22],   speed: 72, art: fish, ...small },
  { id: 2,  name: '冰灯鱼',   multiple: 3,  body: [52, 26],   speed: 72, art: fish, ...small },
  { id: 3,  name: '蓝倒吊',   multiple: 4,  body: [58, 34],   speed: 72, art: fish, ...small },
  { id: 4,  name: '刺豚',     multiple: 5,  body: [50, 42],   speed: 66, art: fish, ...small },
  { id: 5,  name: '海星',     multiple: 6,  body: [52, 52],   speed: 60, art: fish, ...small, face: 5, spin: 0.6 },
  { id: 6,  name: '海马',     multiple: 7,  body: [40, 62],   speed: 60, art: fish, ...small, face: 2 },
  { id: 7,  name: '狮子鱼',   multiple: 8,  body: [70, 46],   speed: 66, art: fish, ...large },
  { id: 8,  name: '水母',     multiple: 9,  body: [56, 76],   speed: 54, art: fish, ...large, face: 2 },
  { id: 9,  name: '海龟',     multiple: 10, body: [88, 62],   speed: 54, art: fish, ...large },
  { id: 10, name: '章鱼',     multiple: 12, body: [74, 90],   speed: 54, art: fish, ...large, face: 2 },
  { id: 11, name: '独角鲸',   multiple: 15, body: [156, 46],  speed: 60, art: fish, ...large },
  { id: 12, name: '海狮',     multiple: 18, body: [128, 58],  speed: 60, art: fish, ...large },
  { id: 13, name: '电鳗',     multiple: 20, body: [170, 40],  speed: 60, art: fish, ...large },
  { id: 14, name: '北极熊',   multiple: 25, body: [140, 84],  speed: 48, art: fish, ...large, face: 2, layer: 2 },
  { id: 15, name: '虎鲸',     multiple: 30, body: [186, 78],  speed: 51, art: fish, ...large, layer: 2 },
  { id: 16, name: '黄金鲸',   multiple: 40, body: [210, 92],  speed: 45, art: fish, ...large, layer: 2 },

  { id: 100, name: '冰晶巨蟹', multiple: [40, 120], body: [180, 130], speed: 39, ...boss },
  { id: 101, name: '雪山猛犸', multiple: [60, 200], body: [230, 180], speed: 33, ...boss },
  { id: 102, name: '寒冰凤凰', multiple: [80, 300], body: [240, 170], speed: 42, ...boss },
  { id: 103, name: '宝石神龟', multiple: [50, 300], body: [190, 140], speed: 36, ...special },
  { id: 104, name: '灯笼水母', multiple: [40, 200], body: [130, 160], speed: 36, ...special },

  { id: 200, name: '火炮蟹',   multiple: 15, body: [90, 70], speed: 48, art: crab, ...weapon },
  { id: 201, name: '连珠炮蟹', multiple: 15, body: [96, 74], speed: 48, art: crab, ...weapon },

  { id: 301, name: '青龙', multiple: [100, 200], ...dragon },
  { id: 302, name: '赤龙', multiple: [120, 300], ...dragon },
  { id: 303, name: '冰龙', multiple: [150, 400], ...dragon },
  { id: 304, name: '黑龙', multiple: [180, 500], ...dragon },
  { id: 305, name: '金龙', multiple: [200, 800], ...dragon },

  { id: 900, name: '年兽',     multiple: [50, 300], body: [210, 160], speed: 33, ...season },
  { id: 901, name: '月兔',     multiple: [50, 300], body: [150, 160], speed: 36, ...season },
  { id: 902, name: '南瓜怪',   multiple: [50, 300], body: [170, 160], speed: 33, ...season },
  { id: 903, name: '圣诞麋鹿', multiple: [50, 300], body: [200, 170], speed: 36, ...season },
];
