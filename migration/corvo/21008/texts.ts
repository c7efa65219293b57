/** All that the player of this page reads and that isn't painted in its pictures. */
export const TEXTS = {
  fewCoins: '金币不足',
  fewCoinsForBet: '金币不足，请降低炮倍',
  notCharged: '闪电炮充能未满',
  closed: '暂未开放',
  loading: (percent: number) => `正在加载鱼场… ${percent}%`,
  closedRoom: '该鱼场暂未开放',
  disconnected: '与鱼场的连接已断开',
  artMissing: '鱼场画面加载失败，请返回大厅再试',
  home: '返回大厅',
  upright: '请横屏继续游戏\n旋转屏幕后，点击游戏区域继续',
} as const;
