/** Where coins of the player's bank become points for the room. */
export const EXCHANGE_TEXTS = {
  exchange: '兑换积分',
  bank: '金币余额',
  table: '桌上积分',
  amount: '本次兑换',
  all: '全部',
  none: '清零',
  start: '开始',
  /** Of coins to points, as "1:5". */
  ratio: (ratio: string) => ratio.replace(':', '金币 = ') + '积分',
} as const;

/** What players read in the games that share this client, besides the words in their pictures. */
export const TEXTS = {
  auto: '自动',
  lock: '锁定',
  cancel: '取消',
  pickFish: '点选一条鱼来锁定',
  aim: '点击鱼场瞄准',
  noMoney: '余额不足',

  account: '会员账号:',
  lowestBet: '最低限额:',
  freeSeat: '等待加入',
  ownSeat: '您在这里',

  sounds: '声音',
  exit: '退出',
  soundSettings: '声音设置',
  music: '背景音乐',
  effects: '游戏音效',
  backToSea: '返回鱼场',

  backpack: '背包',
  emptyBackpack: '背包里还没有道具',
  pageBefore: '上一页',
  nextPage: '下一页',
  use: '使用',
  freeBullets: '免费弹',

  pickPurse: '请点选一个钱袋！',
  purse: '钱袋',
  envelope: '红包',
  wave: '鱼潮来袭',
  boss: '深渊巨兽来袭',
} as const;
