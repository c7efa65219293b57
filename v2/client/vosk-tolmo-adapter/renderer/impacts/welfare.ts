/*
 * Watches the coins that the game shows during an impact in which the boss of 38002 pays its extra
 * share. `show` opens a trace, puts its own coin handler in the coin manager while `work` runs,
 * and there rounds, counts and, where needed, re-marks each coin. Recent traces can be read from
 * the game's main component. Without such a share, `work` simply runs.
 */
import { sum } from '../../../../src/numeric/sum';
import { fail } from '../../../../src/primitives';
import { withMember } from '../../../vosk-page/replace';
import type { Coin } from '../../hosted/game';
import { BOSS } from '../fish/fish-kinds';
import { copyOf } from '../room/copy-of';
import { showEvidence } from '../room/diagnostics';
import type { HostedRoom } from '../room/HostedRoom';
import type { HitRow } from '../TolmoRenderer';

/** How the game showed the extra share that the boss of 38002 pays. */
export interface WelfareTrace {
  readonly id: number;
  readonly seat: number;
  readonly own: boolean;
  readonly welfareReward: number;
  /**
   * The sum of the rows' rewards, without the extra share.
   */
  readonly captureReward: number;
  readonly basePoint: number;
  readonly immediateReward: number;
  nativeCoinCalls: number;
  nativeCoinScore: number;
  finished: boolean;
}

export interface Payout {
  readonly id: number;
  readonly seat: number;
  readonly hits: readonly HitRow[];
  readonly total: number;
  readonly basePoint?: number;
}

const MOST_TRACES = 32;

export class Welfare {
  private readonly recent: WelfareTrace[] = [];

  constructor(private readonly room: HostedRoom) {
    if (room.game !== 38002) return;
    // Each read gives a snapshot, since the live traces go on changing while coins are counted.
    showEvidence(room, '__voskBossWelfareDiagnostics', () => ({ recent: structuredClone(this.recent) }));
  }

  traceOf(id: number): WelfareTrace | undefined {
    // Should an id occur twice, the newest trace counts.
    return this.recent.findLast((trace) => trace.id === id);
  }

  /** Nothing, when the hits hold no such share. */
  trace({ id, seat, hits, total, basePoint = 0 }: Payout): WelfareTrace | undefined {
    const welfareReward = sum(hits.map((hit) => hit.welfareReward ?? 0));
    if (this.room.game !== 38002 || welfareReward <= 0) return undefined;
    const trace: WelfareTrace = {
      id,
      seat,
      own: this.room.isOwn(seat),
      welfareReward,
      captureReward: sum(hits.map(({ reward }) => reward)),
      basePoint,
      immediateReward: total,
      nativeCoinCalls: 0,
      nativeCoinScore: 0,
      finished: false,
    };
    this.recent.push(trace);
    // The 33rd trace pushes out the oldest, which `traceOf` then no longer finds.
    if (this.recent.length > MOST_TRACES) this.recent.shift();
    return trace;
  }

  /** Shows an impact. The coins of the extra share come from no fish, so that the game can't tell whose they are. */
  show(payout: Payout, work: () => void): void {
    const { room } = this;
    const trace = this.trace(payout);
    if (!trace) return work();
    // Only rows that pay a share add their `bp`. A row without a source adds undefined, which no
    // score equals.
    const shares = new Set(payout.hits.flatMap(({ welfareReward, source }) => (welfareReward ? [source?.bp] : [])));
    const isShare = ({ type, fishid, fishRate, seat, score }: Coin) =>
      type === BOSS && !fishid && fishRate === 1 && seat === payout.seat && shares.has(score);
    const manager = room.manager('CoinManager');
    const showCoin = manager.showPlayerGetCoin ?? fail('VOSK_WELFARE_COIN_HANDLER');
    const show = (coin: Coin, ...rest: unknown[]) => {
      // Rounding has to come before the comparison: a score of 12.34567 matches a `bp` of 12.3457
      // only once it is rounded.
      const shown = exactCoin(room, coin);
      countCoin(trace, shown);
      // The mark goes on a copy, so the coin record that the game passed in stays as it was.
      const flying = isShare(shown) ? copyOf(shown, { isCustom: trace.own }) : shown;
      return showCoin.call(manager, flying, ...rest);
    };
    try {
      // Coins that the game shows after `work` has returned are not seen here.
      withMember(manager, 'showPlayerGetCoin', show, work);
    } finally {
      // Set on a throw as well, so that a broken show doesn't leave its trace open.
      trace.finished = true;
    }
  }
}

export function countCoin(trace: WelfareTrace, { score }: Coin): void {
  trace.nativeCoinCalls += 1;
  trace.nativeCoinScore += score;
}

/** The game's own sums have digits that no amount has. */
export const exactCoin = ({ isExact }: HostedRoom, coin: Coin): Coin =>
  isExact ? copyOf(coin, { score: Math.round(coin.score * 10_000) / 10_000 }) : coin;
