/** What players read and choose in bonus games. */
export const TEXTS = {
  pearl: (place: number) => `选择龙珠${place}`,
  ingot: (place: number) => `选择聚宝元宝${place}`,
  envelope: (place: number) => `选择红包${place}`,
  sectors: ['选择左侧转盘区域', '选择中间转盘区域', '选择右侧转盘区域'],
  startRoulette: '启动财运转轮',
  openBowl: '打开聚宝连连',

  stake: '本炮消耗',
  total: (amount: string) => `总奖 ${amount}`,
  artMissing: '奖励演出资源未加载，可以查看总奖',
} as const;
