/** What players read of paid cannons and the fortune wheel. */
export const TEXTS = {
  paidCannon: (name: string, price: string) => `${name}，每炮 ${price} 金币`,
  startWheel: '启动财富转轮',
  retryWheel: '重试转轮',
  directedTest: (name: string) => `专项定向测试 · ${name}（非自然概率）`,
} as const;
