const TEXTS: Readonly<Record<string, string>> = {
  VOSK_PROP_EMPTY: '道具已用完，打鱼有机会掉落。',
  VOSK_PROP_COOLDOWN: '道具冷却中，请稍候。',
  VOSK_PROP_UNAVAILABLE: '金龙来袭时不能使用这个道具。',
  INSUFFICIENT_COINS: '金币不足，请降低炮倍。',
  INSUFFICIENT_BALANCE: '金币不足，请降低炮倍。',
  FIRE_TOO_FAST: '开炮太快，请稍候。',
};

/** What the player reads of something that has failed. */
export const textOf = (code: string): string => TEXTS[code] ?? `操作没有成功，请重试。（${code}）`;
