import { VOSK_PROP_TEXTS } from '../../../v2/src/vosk/props';

const TEXTS: Readonly<Record<string, string>> = {
  ...VOSK_PROP_TEXTS,
  INSUFFICIENT_COINS: '金币不足，请降低炮倍。',
  INSUFFICIENT_BALANCE: '金币不足，请降低炮倍。',
  FIRE_TOO_FAST: '开炮太快，请稍候。',
};

/** What the player reads of something that has failed. */
export const textOf = (code: string): string => TEXTS[code] ?? `操作没有成功，请重试。（${code}）`;
