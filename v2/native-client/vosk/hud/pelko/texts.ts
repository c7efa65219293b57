/** What the player reads on the controls of game 38003, and in its panel for automatic fire. */
export const TEXTS = {
  menu: '菜单',
  automatic: '自动',
  lock: '锁定',
  sound: '声音',
  rules: '规则',
  leave: '退出',
  close: '收起',
  lowOdds: '低倍鱼',
  middleOdds: '中倍鱼',
  highOdds: '高倍鱼',
  boss: 'BOSS',
  clear: '清除',
  all: '全选',
  start: '开始',
} as const;
