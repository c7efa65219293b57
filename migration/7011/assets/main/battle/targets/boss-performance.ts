/** How often the boss has performed for hits, and how often he does at most. */
export interface BossState {
  readonly canHurt: boolean;
  readonly isPerforming: boolean;
  /** Hits count for his first series … */
  readonly canWinMove: boolean;
  /** … or for his second one. */
  readonly canWinStayOn: boolean;
  /** Hits since the last one that won. */
  readonly time: number;
  /** Each such hit makes him perform without a win. */
  readonly timeMax: number;
  readonly step1: number;
  readonly step1Max: number;
  readonly step2: number;
  readonly step2Max: number;
}

export interface BossDecision extends Pick<BossState, 'time' | 'step1' | 'step2'> {
  readonly play: boolean;
  readonly isWin: boolean;
  readonly speak: boolean;
}

/** What a hit makes the boss do, whom no hit kills. */
export function decideBossPerformance(state: BossState, isWin: boolean): BossDecision {
  const { canHurt, isPerforming, canWinMove, canWinStayOn, timeMax, step1, step2 } = state;
  const nothing = { play: false, isWin: false, speak: false, time: state.time, step1, step2 };
  if (!canHurt) return nothing;
  if (isPerforming) return { ...nothing, speak: isWin };
  const time = state.time + 1;
  const counted = { ...nothing, time, speak: isWin };
  const series = canWinMove ? 'step1' : canWinStayOn ? 'step2' : undefined;
  const isDue = isWin || (timeMax > 0 && time % timeMax === 0);
  if (!series || !isDue || state[series] >= state[`${series}Max`]) return counted;
  return { ...counted, [series]: state[series] + 1, play: true, isWin, time: isWin ? 0 : time };
}
