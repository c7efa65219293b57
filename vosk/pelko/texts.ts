/** What the player reads in game 38003. Refusals have their words in the client. */
export const TEXTS = {
  menu: '菜单',
  automatic: '自动',
  lock: '锁定',
  chooseFish: '点选一条鱼来锁定',
  sound: '声音',
  leave: '退出',
  exchange: '兑换积分',
  bank: '金币余额',
  table: '桌上积分',
  amount: '本次兑换',
  all: '全部',
  none: '清零',
  start: '开始',
  ratio: (pointsPerCoin: number) => `1金币 = ${pointsPerCoin}积分`,
} as const;
