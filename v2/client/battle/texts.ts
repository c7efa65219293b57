/** What players read of the battle's own controls. */
export const TEXTS = {
  /** The title of a room without a name of its own. */
  room: '多人捕鱼',
  /** A player whose name the room doesn't tell, counted from 1. */
  player: (seat: number) => `玩家 ${seat}`,

  leave: '退出鱼房',
  lowerBet: '减小炮倍',
  raiseBet: '增大炮倍',
  chooseBet: '选择炮倍',
  lock: '锁定目标',
  auto: '自动开炮',

  cannons: '炮台',
  changeCannon: '切换炮台',
  changeThisCannon: '更换当前炮台',
  cannon: (name: string, stars: number | string) => `${name} · ${stars}星`,
  unnamedCannon: (id: number | string) => `${id}号炮`,
  previousCannon: '上一款炮台',
  nextCannon: '下一款炮台',
  noCannon: '暂无已拥有炮台',
  closeCannons: '关闭炮台',
  equip: '装备炮台',
  equipping: '正在装备…',
  equipped: '已装备',
  notHere: '本场不可用',
} as const;
