// What players of the family's games read, but for the words that are part of a picture.

const UNSETTLED = '结算尚未确认，请重试';

/** For the refusals of a room. The app has words for the others. */
export const REFUSALS: Readonly<Record<string, string>> = {
  SERVER_DRAINING: '鱼场维护中',
  INSUFFICIENT_COINS: '余额不足',
  POWER_NOT_ALLOWED: '该场次没有这个炮倍',
  MARL_NATIVE_EXIT_UNCONFIRMED: UNSETTLED,
  MARL_NATIVE_ROOM_CLOSED: '鱼场已离开',
  ROOM_CLOSED: '该场次已关闭',
};

/** What the buttons around the sea are called. */
export const BUTTONS = {
  lock: '锁定',
  unlock: '取消锁定',
  auto: '自动开炮',
  stopAuto: '停止自动开炮',
  lessBet: '减炮',
  moreBet: '加炮',
  laser: '激光炮',
  enchant: '附魔',
  superEnchant: '超级附魔',
  charge: '蓄能炮',
} as const;

export const MENU = {
  toggle: '菜单',
  close: '收起菜单',
  exit: '退出',
  rules: '规则',
  settings: '设置',
  report: '战绩',
  noReport: '当前场次未提供原版报表数据',
} as const;

export const SETTINGS = {
  title: '设置',
  backOrOut: ['返回鱼场', '退出房间'],
  onOrHome: ['继续游戏', '返回大厅'],
  settling: '正在结算…',
  unsettled: UNSETTLED,
} as const;

export const AUTO_FISHING = {
  coming: '自动捕鱼面板加载中…',
  lost: '自动捕鱼面板没有加载完成，请检查网络后重试。',
  close: '关闭',
  left: '向左',
  right: '向右',
  chooseLast: '上次选择',
  chooseAll: '全部选择',
  chooseNone: '清空选择',
  start: '开始捕鱼',
  chooseAgain: '重新选择',
  stop: '停止自动',
  nothingChosen: '请先选择鱼类进行捕鱼设置！',
  count: '数量:',
  total: '总价:',
} as const;

/** What the player is told while he plays. */
export const NOTICES = {
  chooseFish: '点选鱼作为闪电链目标',
  laserCharges: '充能满后可释放威力巨大的激光炮!',
  freeRefund: '免费子弹返还',
  shootTip: '点选目标发射子弹',
} as const;

/** Of a tier, by the coins of its lowest bet. */
export const stakeOfTier = (coins: string): string => `${coins}倍场`;
