/** The hosted game as its own client knows it. */
export const MIRROR_7011_SOURCE = {
  gameType: 7011,
  machineType: 7011,
  engine: '3.8.2',
  version: 'e660711',
  width: 1564,
  height: 640,
  seats: 3,
  creditScale: 1000,
} as const;

/** A shot costs `betRatio` bets, unless it is free. */
export const MIRROR_7011_BULLETS = [
  { id: 0, name: '普通炮', betRatio: 1, free: false },
  { id: 5, name: '机关炮', betRatio: 1, free: true },
  { id: 6, name: '彩金弹', betRatio: 1, free: true },
  { id: 8, name: '免费弹', betRatio: 1, free: true },
  { id: 9, name: '范围攻击', betRatio: 1, free: true },
  { id: 10, name: '聚宝盆', betRatio: 1, free: true },
  { id: 11, name: '虎炮', betRatio: 6, free: false },
  { id: 12, name: '龙炮', betRatio: 20, free: false },
  { id: 13, name: '烟花炮', betRatio: 3, free: true },
] as const;
