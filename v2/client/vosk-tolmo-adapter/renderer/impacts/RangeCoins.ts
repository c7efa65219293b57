/*
 * Wraps the game's coin display to tell which coins belong to which strike. A strike is entered
 * with trace, and between begin and end the coins that fly are counted for it. If the welfare has
 * a trace of the same strike, the coin is also replaced by its exact form before the game shows
 * it.
 */
import { requireValue } from '../../../../src/primitives';
import { replaceMember } from '../../../vosk-page/replace';
import type { Coin } from '../../hosted/game';
import type { HostedRoom } from '../room/HostedRoom';
import type { RangePayload } from '../TolmoRenderer';
import { countCoin, exactCoin, type Welfare } from './welfare';

/** How the game showed a strike. */
interface RangeTrace {
  readonly id: number;
  readonly grade: number;
  readonly targets: readonly number[];
  readonly captured: number;
  /**
   * The fields that are not readonly are filled in later, while the strike pays out.
   */
  callbacks: number;
  coinCalls: number;
  readonly coinFishIds: (number | null)[];
  finished: boolean;
}

const MOST_TRACES = 32;

/** Watches the coins that strikes bring, which fly when the explosion is over. */
export class RangeCoins {
  readonly recent: RangeTrace[] = [];
  originalCoinCalls = 0;
  /**
   * Counts the coins that fly between begin and end, while originalCoinCalls counts those outside
   * as well.
   */
  rangeCoinCalls = 0;
  /** The strike that is paying out. */
  private current?: number;
  private readonly restore: () => void;

  constructor(
    private readonly room: HostedRoom,
    private readonly welfare: Welfare,
  ) {
    const manager = room.manager('CoinManager');
    // Kept from before the replacement, and called on the manager because a method taken off its
    // object loses its this.
    const showCoin = manager.showPlayerGetCoin;
    requireValue(typeof showCoin === 'function', 'VOSK_RANGE_COIN_HANDLER');
    this.restore = replaceMember(manager, 'showPlayerGetCoin', (coin, ...rest) =>
      showCoin.call(manager, this.count(coin), ...rest),
    );
  }

  trace({ id, wt }: RangePayload, targets: readonly { localId: number; captured: boolean }[]): void {
    this.recent.push({
      id,
      grade: wt,
      targets: targets.map(({ localId }) => localId),
      captured: targets.filter(({ captured }) => captured).length,
      callbacks: 0,
      coinCalls: 0,
      coinFishIds: [],
      finished: false,
    });
    // The 33rd strike pushes out the oldest, whose later coins still raise the totals but no
    // longer a trace.
    if (this.recent.length > MOST_TRACES) this.recent.shift();
  }

  begin(id: number): void {
    // One strike is current at a time, so begin and end must enclose the callback that shows its
    // coins.
    this.current = id;
    const trace = this.traceOf(id);
    if (trace) trace.callbacks += 1;
  }

  end(id: number): void {
    this.current = undefined;
    // Both this trace and the welfare's are closed, as far as they still exist.
    for (const trace of [this.traceOf(id), this.welfare.traceOf(id)]) if (trace) trace.finished = true;
  }

  dispose(): void {
    this.restore();
  }

  private traceOf(id: number): RangeTrace | undefined {
    return this.recent.find((trace) => trace.id === id);
  }

  private count(coin: Coin): Coin {
    this.originalCoinCalls += 1;
    // Coins outside a strike, such as those of ordinary shots, pass through unchanged.
    if (this.current === undefined) return coin;
    this.rangeCoinCalls += 1;
    const trace = this.traceOf(this.current);
    if (trace) {
      trace.coinCalls += 1;
      // A coin without a fish is noted as null, so the list stays as long as coinCalls.
      trace.coinFishIds.push(coin.fishid ?? null);
    }
    const welfare = this.welfare.traceOf(this.current);
    if (!welfare) return coin;
    const shown = exactCoin(this.room, coin);
    // The welfare counts the very coin that is shown, not the one the game passed in.
    countCoin(welfare, shown);
    return shown;
  }
}
