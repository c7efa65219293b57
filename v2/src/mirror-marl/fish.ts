/*
 * Holds one table of fish for the whole family and answers from it which fish a game has, how far
 * a body reaches and which class a symbol falls into. What differs between games comes from their
 * traits, not from tests of the game's number here. The fish list is filtered from the table by
 * those traits, while reach is looked up by symbol alone, whichever game asks.
 */
import { TANABATA_SYMBOL } from './owned-tanabata';
import type { MarlSourceId } from './sources';
import { FREEZE_FISH, GROWING_FISH, LAST_ORDINARY, SECOND_STAGE_FISH } from './specials';
import { MARL_TRAITS, type MarlTraits } from './traits';
import { isWeaponSymbol, mirrorMarlWeaponClass, WEAPON_FISH } from './weapons';

/** One kind of fish of the family's games, by the symbol that they draw it with. */
export interface MarlFishRow {
  /**
   * Must be unique in the table: the reach lookup would keep only the last of two equal ids. An id
   * up to 25 puts the fish into every game.
   */
  readonly id: number;
  readonly name: string;
  /**
   * For the growing fish this is the first of its growth levels, 40. An owned festival fish
   * carries 0 in the authority's records, not the 100 of its row.
   */
  readonly multiple: number;
  /** World units in a sixtieth of a second. */
  readonly speed: number;
  /** World units from its middle within which a shot hits it. */
  readonly radius: number;
  /** World units from its middle to the end of its body: so far the player may touch it. */
  readonly reach: number;
}

// prettier-ignore
const FISH: readonly MarlFishRow[] = [
  { id: 1,  name: '小丑鱼',   multiple: 2,   speed: 1.8, radius: 30,  reach: 36 },
  { id: 2,  name: '蓝吊鱼',   multiple: 2,   speed: 1.8, radius: 32,  reach: 39 },
  { id: 3,  name: '蝴蝶鱼',   multiple: 3,   speed: 1.7, radius: 34,  reach: 41 },
  { id: 4,  name: '黄金鲷',   multiple: 4,   speed: 1.7, radius: 38,  reach: 45 },
  { id: 5,  name: '神仙鱼',   multiple: 5,   speed: 1.7, radius: 40,  reach: 70 },
  { id: 6,  name: '河豚',     multiple: 6,   speed: 1.6, radius: 42,  reach: 49 },
  { id: 7,  name: '飞鱼',     multiple: 7,   speed: 1.8, radius: 42,  reach: 49 },
  { id: 8,  name: '海马',     multiple: 8,   speed: 1.5, radius: 44,  reach: 73 },
  { id: 9,  name: '狮子鱼',   multiple: 9,   speed: 1.6, radius: 46,  reach: 54 },
  { id: 10, name: '水母',     multiple: 10,  speed: 1.4, radius: 48,  reach: 56 },
  { id: 11, name: '海龟',     multiple: 12,  speed: 1.4, radius: 54,  reach: 75 },
  { id: 12, name: '灯笼鱼',   multiple: 15,  speed: 1.5, radius: 56,  reach: 74 },
  { id: 13, name: '章鱼',     multiple: 18,  speed: 1.4, radius: 60,  reach: 111 },
  { id: 14, name: '电鳗',     multiple: 20,  speed: 1.5, radius: 62,  reach: 71 },
  { id: 15, name: '魔鬼鱼',   multiple: 25,  speed: 1.5, radius: 76,  reach: 116 },
  { id: 16, name: '剑鱼',     multiple: 30,  speed: 1.7, radius: 76,  reach: 86 },
  { id: 17, name: '锤头鲨',   multiple: 35,  speed: 1.5, radius: 84,  reach: 111 },
  { id: 18, name: '大白鲨',   multiple: 40,  speed: 1.5, radius: 90,  reach: 101 },
  { id: 19, name: '虎鲸',     multiple: 50,  speed: 1.4, radius: 96,  reach: 107 },
  { id: 20, name: '黄金龟',   multiple: 60,  speed: 1.3, radius: 92,  reach: 124 },
  { id: 21, name: '黄金鲨',   multiple: 80,  speed: 1.4, radius: 100, reach: 111 },
  { id: 22, name: '黄金章鱼', multiple: 100, speed: 1.3, radius: 104, reach: 177 },
  { id: 23, name: '锦鲤王',   multiple: 120, speed: 1.3, radius: 108, reach: 125 },
  { id: 24, name: '金龙',     multiple: 150, speed: 1.3, radius: 116, reach: 188 },
  { id: 25, name: '鲲',       multiple: 200, speed: 1.2, radius: 130, reach: 145 },

  { id: 26,   name: '冰冻鱼',   multiple: 20,  speed: 1.4, radius: 70,  reach: 79 },
  { id: 47,   name: '幸运金龟', multiple: 10,  speed: 1.4, radius: 80,  reach: 109 },
  { id: 49,   name: '七夕鱼',   multiple: 100, speed: 1.3, radius: 120, reach: 133 },
  { id: 50,   name: '成长鱼',   multiple: 40,  speed: 1.4, radius: 90,  reach: 118 },
  { id: 51,   name: '电磁炮鱼', multiple: 40,  speed: 1.4, radius: 76,  reach: 85 },
  { id: 52,   name: '连环弹鱼', multiple: 50,  speed: 1.4, radius: 76,  reach: 86 },
  { id: 53,   name: '闪电链鱼', multiple: 60,  speed: 1.4, radius: 76,  reach: 86 },
  { id: 106,  name: '彩虹神仙鱼', multiple: 5, speed: 1.6, radius: 44,  reach: 77 },
  { id: 107,  name: '彩虹飞鱼', multiple: 7,   speed: 1.6, radius: 46,  reach: 54 },
  { id: 108,  name: '彩虹鲷',   multiple: 4,   speed: 1.6, radius: 42,  reach: 49 },
  { id: 109,  name: '彩虹蝴蝶鱼', multiple: 3, speed: 1.6, radius: 40,  reach: 47 },
  { id: 110,  name: '彩虹河豚', multiple: 6,   speed: 1.6, radius: 46,  reach: 53 },
  { id: 1001, name: '珍珠蚌',   multiple: 40,  speed: 1.2, radius: 80,  reach: 93 },
  { id: 1002, name: '幸运转盘', multiple: 40,  speed: 1.2, radius: 90,  reach: 101 },
];

const REACH = new Map(FISH.map(({ id, reach }) => [id, reach]));
/**
 * Expects a symbol from the table. For any other, such as 27, the result is undefined in spite of
 * the declared number.
 */
export const marlFishReach = (symbolId: number): number => REACH.get(symbolId)!;

/** What a game has beside the ordinary fish. */
const specialFish = ({ festival, weapons, growth, secondStage }: MarlTraits): readonly number[] => [
  FREEZE_FISH,
  ...(festival ? [TANABATA_SYMBOL] : []),
  ...(weapons ? WEAPON_FISH : []),
  ...(growth ? [GROWING_FISH] : []),
  ...(secondStage ? SECOND_STAGE_FISH : []),
];

/**
 * Rows come in the table's order. 5004 gets 1 to 25, 26 and 49, so 27 rows; 5001 gets 1 to 25, 26
 * and 50 to 53, so 30.
 */
export function marlFish(sourceId: MarlSourceId): readonly MarlFishRow[] {
  const special = specialFish(MARL_TRAITS[sourceId]);
  return FISH.filter(({ id }) => id <= LAST_ORDINARY || special.includes(id));
}

/** The games sort their fish into classes, each up to a symbol. */
const CLASSES: readonly (readonly [last: number, fishClass: number])[] = [
  [25, 1],
  [26, 2],
  [31, 3],
  [36, 4],
  [45, 5],
  [46, 6],
  [47, 7],
  [48, 8],
  [49, 9],
  [Infinity, 7],
];

/**
 * Weapon symbols must be picked out first, or 51 to 53 would fall through to the open last row and
 * get class 7. In 5009 all three are class 12; in 5001 they are 16, 17 and 18. For the rest the
 * first row whose limit isn't below the symbol wins, so the rows must stay in rising order: 26
 * gives 2, 27 gives 3, 49 gives 9, and 50 or 1001 gives 7.
 */
export const marlFishClass = (sourceId: MarlSourceId, symbolId: number): number =>
  isWeaponSymbol(symbolId) ? mirrorMarlWeaponClass(sourceId, symbolId) : CLASSES.find(([last]) => symbolId <= last)![1];
