/** Buttons of game 5009 that change how a shot is charged: nodes of the battle's scene, and their words. */
export const MODE_CONTROLS = [
  { node: 'Enchant1', word: '1eAK77bkNGbojhOMjqEV3/' },
  { node: 'Enchant2', word: '90rsRshNNO7ogJaoqYgNmS' },
  { node: 'StorageEnergyGun', word: '87ftuBDRdKf5sCbeTingkT' },
] as const;
export const WAGER_DIGITS = '4bp/dncKdK57KxskmyJJyK';

/** Free bullets: how many are left at a cannon, and how they are granted. */
export const FREE_BULLETS = {
  /** In the cannon's prefab, with a child "Amount". */
  counter: 'SplitBulletAmount',
  counterDigits: '70kC8uDUFH06cgUSMF+QxU',
  skeleton: 'cerDGgOWZP6p5rvrXqVIsd',
  animations: ['flp_1_cn', 'flp_2_cn'],
  amountPoint: 'number',
  amountDigits: 'd7j7wSHuRH9YevwrnKNhcG',
  badge: '20AXIJv4pJd6/HY3JsVMr4',
} as const;

/** The time in which a player's catches pay more. */
export const PROFIT_ADD = {
  node: 'profitAddProgress',
  peerPrefab: '004UuxU8dOWLZ3rIVV+UZd',
  peerNode: 'New Node',
  digits: '221DY3b4FA0bT66e/4ARjy',
  atlas: 'Lang_zh/Self/legend/profitAdd.plist',
  word: 'word02_profitAdd',
  fill: '4cNM3NaytCjba+TWPpa481',
  glowClip: '31OlgAQgxJCZlVCzSyWysa',
} as const;
