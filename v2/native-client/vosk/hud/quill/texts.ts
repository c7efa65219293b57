/** What the player reads around the seats of game 14003. */
export const TEXTS = {
  menu: '菜单',
  help: '帮助',
  history: '下注记录',
  sound: '声音',
  leave: '退出',
  speed: '加速',
  round: '局号:',
  account: '会员账号:',
  lowestBet: '最低限额:',
} as const;
