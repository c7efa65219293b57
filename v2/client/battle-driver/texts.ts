/** What the battle tells the player, and its choice of bets. */
export const TEXTS = {
  sums: (balance: number | string, bet: number | string) => `捕鱼房间 · 金币 ${balance} · 炮倍 ${bet}`,

  aimYourself: '免费武器需要自己瞄准，请点击海面发射。',
  noReceipt: '回执超时，已停火；重新登录核对余额，未自动重发新炮。',
  outOfReach: '当前的炮打不中这种鱼，请换一条鱼或换一门炮。',

  chooseBet: '选择炮倍',
  close: '关闭',
  previousPage: '上一页',
  nextPage: '下一页',
} as const;
