/** What the player reads for the room's own codes. The app has words for the others. */
export const ROOM_TEXTS: Readonly<Record<string, string>> = {
  M7011_SELF_SEAT: '座位信息已变化，请退出后重新进入',
  M7011_SNAPSHOT_SCOPE: '场次信息已变化，请退出后重新进入',
  M7011_FIRE_RECEIPT: '开炮回执异常，已停止开炮',
};
