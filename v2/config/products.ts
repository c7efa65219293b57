/*
 * Holds the games as one constant table and derives the Product type from it. Because of `as
 * const` each id, sourceId and family stays a literal, so a mistyped id can fail at compile time.
 * Rows share the bet tables by reference: the vosk rows take FIVE_BETS, the others NINE_BETS.
 * `order` equals both the row's position and the number in its id, so a row that moves needs all
 * three changed together.
 */
import { FIVE_BETS, NINE_BETS } from './bets';

/**
 * The games, in the order of the hall's grid. Types take their numbers from here, so that tables by game are whole. A game has
 * the tiers that it has `bets` for; `tierNames` are its own words for them.
 */
// prettier-ignore
export const PRODUCTS = [
  { id: 'fishing_00', name: '浪涌猎场', icon: 'icons/00_surge.png', order: 0, sourceId: 38001, family: 'vosk', bets: FIVE_BETS, entryMode: 'single' },
  { id: 'fishing_01', name: '幽影海沟', icon: 'icons/01_trench.png', order: 1, sourceId: 7003, family: 'pym', bets: NINE_BETS, tierNames: { beginner: '欢乐厅', intermediate: '富豪厅', advanced: '仙宫厅' } },
  { id: 'fishing_02', name: '金鳞夜巡', icon: 'icons/02_scales.png', order: 2, sourceId: 7004, family: 'pym', bets: NINE_BETS, tierNames: { beginner: '欢乐厅', intermediate: '富豪厅', advanced: '龙神厅' } },
  { id: 'fishing_03', name: '珊瑚迷城', icon: 'icons/03_coral.png', order: 3, sourceId: 38003, family: 'vosk', bets: FIVE_BETS, entryMode: 'single' },
  { id: 'fishing_04', name: '月下鲸歌', icon: 'icons/04_whale.png', order: 4, sourceId: 5001, family: 'marl', bets: NINE_BETS, entryMode: 'mirrorMarl', migrationStatus: 'Played through the shared authority.' },
  { id: 'fishing_05', name: '琥珀潮汐', icon: 'icons/05_amber.png', order: 5, sourceId: 5005, family: 'marl', bets: NINE_BETS, entryMode: 'mirrorMarl', migrationStatus: 'Played through the shared authority.' },
  { id: 'fishing_06', name: '沉船罗盘', icon: 'icons/06_compass.png', order: 6, sourceId: 5009, family: 'marl', bets: NINE_BETS, entryMode: 'mirrorMarl', migrationStatus: 'Played through the shared authority.' },
  { id: 'fishing_07', name: '星河渔火', icon: 'icons/07_stars.png', order: 7, sourceId: 14003, family: 'vosk', bets: FIVE_BETS, entryMode: 'single' },
  { id: 'fishing_08', name: '巨兽海湾', icon: 'icons/08_beast.png', order: 8, sourceId: 7001, family: 'pym', bets: NINE_BETS, tierNames: { beginner: '欢乐区', intermediate: '富豪区', advanced: '龙宫区' } },
  { id: 'fishing_09', name: '铁锚远征', icon: 'icons/09_anchor.png', order: 9, sourceId: 21008, family: 'corvo', bets: NINE_BETS, entryMode: 'mirrorCorvo' },
  { id: 'fishing_10', name: '霓虹鱼汛', icon: 'icons/10_neon.png', order: 10, sourceId: 5004, family: 'marl', bets: NINE_BETS, entryMode: 'mirrorMarl' },
  { id: 'fishing_11', name: '火山暖流', icon: 'icons/11_volcano.png', order: 11, sourceId: 38002, family: 'vosk', bets: FIVE_BETS, entryMode: 'single' },
  { id: 'fishing_12', name: '深渊轮盘', icon: 'icons/12_abyss.png', order: 12, sourceId: 7011, family: 'm7011', bets: NINE_BETS, entryMode: 'mirror7011', migrationStatus: 'Shots, draws and boards are settled by the shared authority.', previewPath: '/migration/7011/index.html' },
] as const;

/**
 * A union of the exact rows, not one wide shape. tierNames, entryMode, migrationStatus and
 * previewPath exist only on the rows that write them, so code has to narrow before it reads them,
 * for example with `'tierNames' in product`. Extract<Product, { family: 'pym' }> leaves three
 * rows: 01, 02 and 08.
 */
export type Product = (typeof PRODUCTS)[number];
