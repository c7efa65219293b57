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
