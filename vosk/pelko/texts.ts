/** What the player reads in game 38003, besides `EXCHANGE_TEXTS`. Refusals have their words in the client. */
export const TEXTS = {
  menu: '菜单',
  automatic: '自动',
  lock: '锁定',
  chooseFish: '点选一条鱼来锁定',
  sound: '声音',
  leave: '退出',
} as const;
