import type { VoskSceneFeature } from '../../../../src/vosk/records';

const TITLES: Readonly<Record<string, string>> = {
  Secret: '秘宝',
  Roulette: '轮盘',
  FreeSpin: '免费射击',
  FreeBullets: '免费弹',
  Laser: '激光',
  Bomb: '炸弹',
  Lightning: '闪电',
  RedEnvelope: '红包',
};

/** On a panel without pictures of its own. */
export const PANEL_TEXTS = {
  start: '开始',
  revealing: '正在揭晓',
  confirmed: '奖励已确认',
  done: '确定',
  playing: '正在演出…',
} as const;

export const titleOf = (kind: string): string => TITLES[kind] ?? '奖励';

/** What is written over the pond while the player plays a game there. */
export function captionOf({ kind, phase, rewardTiming, remainingShots }: VoskSceneFeature): string | undefined {
  const title = titleOf(kind);
  if (phase === 'shooting') return `${title} × ${remainingShots}`;
  if (phase === 'aim-ready') return `${title} · 点击鱼场瞄准`;
  return rewardTiming === 'per-shot' ? `${title} · 正在结算` : undefined;
}

/** The pond itself shows what goes on. */
export function isSeenInPond({ kind, phase }: VoskSceneFeature, bombsGoOff = false): boolean {
  if (phase === 'bombing' || phase === 'aimed') return true;
  if (kind === 'Bomb') return phase === 'ready' || bombsGoOff;
  return kind === 'Laser' && phase === 'resolving';
}
