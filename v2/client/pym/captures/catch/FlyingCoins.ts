import type { PymCoinPlan } from '../../../../src/pym/capture/coin-plans';
import { pymSeasonalRig } from '../../../../src/pym/capture/seasonal';
import { captureRow, type CoinArtRow } from '../rows';
import type { CatchStage } from './CatchStage';
import { Flashes } from './Flashes';
import { FlyingCoin, type CoinActor, type CoinAward } from './FlyingCoin';

const MOST_COINS = 512;
const MOST_WAITING = 128;
/** What `resType` says of a coin that is a movie. */
const MOVIE = 2;

interface Waiting {
  readonly award: CoinAward;
  /** When the first coin may spring. */
  readonly due: number;
  readonly delay: number;
}

/** Coins on their way from caught fish to the winners' purses. */
export class FlyingCoins {
  private readonly playing;
  private readonly flashes;
  /** Those that wait for a free view of the won amounts. */
  private waiting: Waiting[] = [];

  constructor(private readonly stage: CatchStage) {
    this.playing = stage.shows<FlyingCoin>(MOST_COINS);
    this.flashes = new Flashes(stage);
  }

  get active() {
    return { coins: this.playing.size, flashes: this.flashes.playing.size };
  }

  /** Answers when the last coin arrives, in milliseconds after `start`. */
  spring(award: CoinAward, start: number): number {
    return Math.max(0, ...award.plans.map((plan) => this.springPlan(award, plan, start)));
  }

  /** The coins spring once nothing covers the won amounts. */
  hold(award: CoinAward, now: number): void {
    const delay = Math.min(...award.plans.map((plan) => plan.delay));
    if (this.waiting.length < MOST_WAITING) this.waiting.push({ award, due: now + delay, delay });
    else this.stage.counts.overflow += 1;
  }

  tick(now: number): void {
    this.release(now);
    this.advance(now);
  }

  /** Moves the coins that have sprung, and lets no others spring. */
  advance(now: number): void {
    this.playing.tick(now);
    this.flashes.playing.tick(now);
  }

  clear(): void {
    this.playing.clear();
    this.flashes.playing.clear();
    this.waiting = [];
  }

  private release(now: number): void {
    if (this.waiting.length === 0 || this.stage.layers.rewardObscured()) return;
    let full = false;
    this.waiting = this.waiting.filter(({ award, due, delay }) => {
      if (full || now < due) return true;
      const count = award.plans.reduce((sum, plan) => sum + plan.count, 0);
      const { size } = this.playing;
      full = size > 0 && size + count > MOST_COINS;
      // The first coins spring at once, however long they have waited, and the others after them as planned.
      if (!full) this.spring(award, now - delay);
      return full;
    });
  }

  private springPlan(award: CoinAward, plan: PymCoinPlan, start: number): number {
    const { stage, playing, flashes } = this;
    const { counts } = stage;
    const draw = this.artOf(award, plan.coin as CoinArtRow);
    if (!draw) counts.missingCoinPlans += 1;
    let last = 0;
    for (let index = 0; draw && index < plan.count; index++) {
      if (playing.full) {
        counts.overflow += 1;
        continue;
      }
      const actor = stage.resource(draw);
      if (!actor) break;
      const coin = new FlyingCoin({ stage, flashes, award, actor, start }, plan, index);
      playing.add(coin);
      counts.coins += 1;
      last = Math.max(last, coin.flight.arrival);
    }
    return last;
  }

  /** Makes one coin; nothing where the pack doesn't tell how it looks. */
  private artOf({ capture }: CoinAward, { resType, resID, animationName }: CoinArtRow): (() => CoinActor) | undefined {
    const { port } = this.stage;
    const tables = port.data();
    if (resType === MOVIE) {
      const movie = captureRow(tables, 'MovieClipData', resID);
      return movie && (() => port.movie(movie, true));
    }
    const rig = captureRow(tables, 'DragonBones', resID);
    return rig && (() => port.armature(pymSeasonalRig(rig, capture.species), animationName));
  }
}
