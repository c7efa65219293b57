/** What the player reads for the refusals of this room. The app has words for the others. */
export const ROOM_TEXTS: Readonly<Record<string, string>> = {
  SERVER_DRAINING: '鱼场维护中',
  INSUFFICIENT_COINS: '余额不足',
  POWER_NOT_ALLOWED: '该场次没有这个炮倍',
  MARL_NATIVE_EXIT_UNCONFIRMED: '结算尚未确认，请重试',
  MARL_NATIVE_ROOM_CLOSED: '鱼场已离开',
  ROOM_CLOSED: '该场次已关闭',
};
