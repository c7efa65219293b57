/*
 * Holds the symbol table of 7001, from which the pack and the weapon states are both built.
 * Presets carry what a group of symbols shares, and each row spreads one of them; whatever stands
 * after the spread wins, so an override must follow it. An id added here also needs a capture row,
 * or its dispatch stays 'NULL' for each bullet.
 */
import type { SymbolRow } from './symbol-row';

/**
 * `as const` keeps the literals and pairs narrow; a plain `frost` array would widen to number[]
 * and no longer fit SymbolRow.
 */
const swims = { swim: 'swim' } as const;
/**
 * 78 units a second become 1.3 a frame in sourceSymbol. Frozen, the share of 0.4 leaves 31.2 a
 * second.
 */
const small = { ...swims, speed: 78, frost: [0.4, 10] } as const;
const middle = { ...swims, speed: 78, frost: [0.35, 10], speech: 1 } as const;
const large = { ...swims, speed: 78, frost: [0.3, 10], speech: 1 } as const;
/**
 * No speed here, so each row must give one. The second frost value stays below 1 because this art
 * is a skeleton, not a movie played at 10.
 */
const armature = { ...swims, frost: [0.3, 0.3], speech: 1 } as const;
/**
 * Row 103 sets its kind after this spread; before it, 'boss' would win.
 */
const boss = { ...armature, kind: 'boss', die: 'die', face: 2, layer: 2 } as const;
/**
 * Names a stone label for when the symbol is frozen for a weapon, but no death label, so death
 * shows 'swim'.
 */
const weapon = { ...armature, kind: 'weapon', stone: 'stone', face: 2, layer: 2 } as const;

/**
 * The scale changes the drawn clip alone: symbol 10 is drawn at 0.8 while its body stays 100 by
 * 40.
 */
const clip = (id: number, x: number, y: number, scale = 1) =>
  ({ movie: 'SymbolMC_1_mc', clip: `Battle_Symbol_${id}_SS`, frameRate: 24, offset: [x, y], scale }) as const;
/**
 * One skeleton serves ids 11 to 16; artOf picks the armature by id, such as `Symbol_11`.
 */
const fish = { skeleton: 'Symbol_Fish' };
const crab = { skeleton: 'Symbol_Weapon' };
/** The boss's timeline runs at half the art's pace. */
const abyss = { skeleton: 'Symbol_102', timeScale: 0.5 };

// prettier-ignore
export const SYMBOLS_7001: readonly SymbolRow[] = [
  { id: 0,  name: '小黄鱼',   multiple: 2,  body: [72, 27],  art: clip(0, 49, 17),       sprite: [75, 27], ...small },
  { id: 1,  name: '蓝灯鱼',   multiple: 2,  body: [57, 21],  art: clip(1, 37, 16),       ...small },
  { id: 2,  name: '小丑鱼',   multiple: 3,  body: [63, 24],  art: clip(2, 50, 26),       ...small },
  { id: 3,  name: '粉雀鲷',   multiple: 4,  body: [63, 27],  art: clip(3, 69, 41),       ...small },
  { id: 4,  name: '红鲷鱼',   multiple: 5,  body: [60, 27],  art: clip(4, 80, 31),       ...small },
  { id: 5,  name: '蝴蝶鱼',   multiple: 5,  body: [60, 26],  art: clip(5, 86, 55, 1.1),  ...small },
  { id: 6,  name: '石斑鱼',   multiple: 6,  body: [73, 31],  art: clip(6, 70, 40),       ...middle },
  { id: 7,  name: '飞鱼',     multiple: 7,  body: [73, 28],  art: clip(7, 88, 41),       ...middle },
  { id: 8,  name: '狮子鱼',   multiple: 8,  body: [57, 32],  art: clip(8, 91, 46),       ...middle },
  { id: 9,  name: '海龟',     multiple: 8,  body: [75, 50],  art: clip(9, 93, 91),       sprite: [90, 50], ...large },
  { id: 10, name: '剑鱼',     multiple: 10, body: [100, 40], art: clip(10, 138, 66, 0.8), ...large, speed: 72 },

  { id: 11, name: '灯笼鱼',   multiple: 12, body: [96, 66],   speed: 66, art: fish, ...armature },
  { id: 12, name: '魔鬼鱼',   multiple: 15, body: [118, 84],  speed: 60, art: fish, ...armature },
  { id: 13, name: '锤头鲨',   multiple: 18, body: [164, 58],  speed: 60, art: fish, ...armature },
  { id: 14, name: '大白鲨',   multiple: 20, body: [178, 64],  speed: 57, art: fish, ...armature },
  { id: 15, name: '虎鲸',     multiple: 25, body: [186, 78],  speed: 54, art: fish, ...armature, layer: 2 },
  { id: 16, name: '黄金鲨',   multiple: 30, body: [196, 72],  speed: 54, art: fish, ...armature, layer: 2 },

  { id: 100, name: '龙珠蚌',   multiple: [40, 120],  body: [150, 120], speed: 42, ...boss },
  { id: 101, name: '幽灵宝船', multiple: [60, 200],  body: [230, 170], speed: 36, ...boss },
  { id: 102, name: '深渊巨兽', multiple: [100, 500], body: [280, 210], speed: 27, art: abyss, ...boss },
  { id: 103, name: '幸运转盘', multiple: [50, 300],  body: [140, 140], speed: 42, ...boss, kind: 'special' },
  { id: 104, name: '招财金蟾', multiple: [80, 300],  body: [190, 160], speed: 36, ...boss },

  { id: 200, name: '火炮蟹',   multiple: 10, body: [90, 70], speed: 54, art: crab, ...weapon },
  { id: 201, name: '升级炮蟹', multiple: 12, body: [90, 70], speed: 54, art: crab, ...weapon },
  { id: 202, name: '钻头蟹',   multiple: 15, body: [96, 74], speed: 54, art: crab, ...weapon },
];
