/** What the buttons of game 38001 are called. */
export const TEXTS = {
  settings: '设置',
  exchange: '兑换',
  auto: '自动',
  lock: '锁定',
  openMenu: '打开菜单',
  closeMenu: '收起菜单',

  gameSettings: '游戏设置',
  history: '下注记录',
  rules: '游戏规则',
  exit: '离开游戏',
  close: '关闭',
} as const;
