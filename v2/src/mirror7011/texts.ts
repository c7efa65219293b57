/** What the player reads in the room, in the browser and in the app. */
export const MIRROR7011_ROOM_TEXTS = {
  home: '返回大厅',
  /** On the two treasure bowls. */
  bowls: ['发', '财'],
  chooseBowl: (amount: string) => `发 / 财任选一种 · 总额 ${amount} · 仅领取一次`,
  rangeShot: (isChosen: boolean) => (isChosen ? '范围炮（衍生）已选 · 1' : '选择范围炮（衍生）· 1'),
  /** How his free shots were settled: what he gets, and of it what is for shots that he hasn't fired, and from the reserve. */
  receipt: (reward: string, rest: string, reserve: string) =>
    `免费炮收尾 ${reward}（剩弹 ${rest}，预留释放 ${reserve}）`,
  /** On what he may press in a bonus game while its picture is missing. */
  pocket: '红包',
  scratch: '刮开有奖',
  turnWheel: '点击开转',
} as const;
