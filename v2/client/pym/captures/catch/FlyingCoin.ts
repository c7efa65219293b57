/*
 * Moves one coin from the fish to the winner, with its sounds and its flash of arrival. The
 * constructor works out the flight and the manner, and after that everything follows from the time
 * since the capture. Each `tick` first fires the cues that have come due, then ends the coin or
 * poses it, on its flight or, if its manner has a `popAt`, popping out of the purse. Two flags
 * make each cue fire once, however the ticks fall.
 */
import type { SceneNode } from '../../../../../engine/index';
import { quadOut } from '../../../../src/presentation/easing';
import { coinFlight, type PymCoinFlight } from '../../../../src/pym/capture/coin-flight';
import type { PymCoinPlan } from '../../../../src/pym/capture/coin-plans';
import type { Point } from '../../../../src/records/geometry';
import type { PymCapture } from '../../../../src/records/pym';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { pymGame } from '../../games';
import type { CoinStyle } from '../../games/PymGame';
import type { Show } from '../../staging/Shows';
import type { CoinArtRow } from '../rows';
import type { CatchStage } from './CatchStage';
import { coinManner, type CoinManner } from './coin-manner';
import type { Flashes } from './Flashes';

const RISE_MS = 300;
const FALL_MS = 120;
/** Coins are smaller where they jump into the purse. */
const IN_PURSE = 0.7;

/** The coins of one capture. */
export interface CoinAward {
  readonly key: string;
  readonly pack: number;
  readonly capture: PymCapture;
  /** The winner's cannon. */
  readonly seat: Point;
  readonly own: boolean;
  readonly plans: readonly PymCoinPlan[];
}

export interface CoinActor {
  readonly node: SceneNode;
  tick?(seconds: number): void;
  dispose(): void;
}

interface ThrownCoin {
  readonly stage: CatchStage;
  readonly flashes: Flashes;
  readonly award: CoinAward;
  readonly actor: CoinActor;
  /** The capture's time. */
  readonly start: number;
}

/** One coin on its way from a caught fish to the winner's purse. */
export class FlyingCoin implements Show {
  readonly flight: PymCoinFlight;
  private readonly style: CoinStyle;
  private readonly manner: CoinManner;
  private readonly size: { readonly x: number; readonly y: number };
  private sprayed = false;
  private arrived = false;

  constructor(
    private readonly thrown: ThrownCoin,
    plan: PymCoinPlan,
    index: number,
  ) {
    const { stage, award, actor } = thrown;
    const { pack, capture, seat, own, key } = award;
    const { node } = actor;
    this.flight = coinFlight(plan, index, capture, seat, key);
    this.style = pymGame(pack).captures.coins;
    this.manner = coinManner(this.style, plan.coin as CoinArtRow, index, this.flight, own);
    // Read once, since `pose` and `pop` overwrite the node's scale and must both start from the
    // art's own size.
    this.size = { x: node.scaleX * SOURCE_SCALE, y: node.scaleY * SOURCE_SCALE };
    const { parent, coinParent } = stage.layers;
    // Hidden until `pose` finds that its delay is over.
    (this.style.flyLow ? parent : coinParent).add(node).visible = false;
    node.input = 'off';
  }

  tick(now: number): boolean {
    const ms = now - this.thrown.start;
    // Comes before the check for the end, so a coin whose last tick jumps past it still counts as
    // arrived, sounds and flashes.
    this.cue(ms, now);
    if (ms >= this.manner.end) return false;
    this.pose(ms);
    return true;
  }

  dispose(): void {
    this.thrown.actor.dispose();
  }

  private cue(ms: number, now: number): void {
    const { flight, manner, style } = this;
    const { stage, flashes, award, actor } = this.thrown;
    if (!this.sprayed && ms >= flight.delay) {
      this.sprayed = true;
      stage.coinSound(manner.spraySound, now);
    }
    // A coin that pops arrives at `popAt`, any other when its flight ends.
    if (this.arrived || ms < (manner.popAt ?? flight.arrival)) return;
    this.arrived = true;
    stage.counts.arrivals += 1;
    stage.coinSound(manner.arrivalSound, now);
    const pops = manner.popAt !== undefined;
    // `pop` places the node by `creditPoint`, which is given in `coinParent`, so a coin that flew
    // in the world has to change layers first.
    if (style.flyLow && pops) stage.layers.coinParent.add(actor.node);
    const intoPurse = style.endInPurse || (style.flyLow && pops);
    const at = intoPurse ? stage.layers.creditPoint(award.seat) : award.seat;
    // `intoPurse` picks both the point and the layer, which must agree: `creditPoint` belongs to
    // `coinParent`, the seat to the world.
    flashes.show(manner.arrivalEffect, at, now, intoPurse);
  }

  private pose(ms: number): void {
    const { flight, manner, size, style } = this;
    const { actor } = this.thrown;
    const { node } = actor;
    const popping = manner.popAt !== undefined && ms >= manner.popAt;
    // A coin that neither pops nor flies low disappears on arrival, though it stays in play until
    // `manner.end`.
    const stays = popping || style.flyLow || ms < (manner.popAt ?? flight.arrival);
    node.visible = stays && ms >= flight.delay;
    if (!node.visible) return;
    if (popping) this.pop(ms - manner.popAt!);
    else {
      const { x, y } = flight.point(ms);
      node.at(x, y).scale(size.x, size.y).rotation = flight.rotation(ms);
      node.alpha = manner.alpha;
    }
    // The coin's own animation counts from when it springs, in seconds.
    actor.tick?.((ms - flight.delay) / 1000);
  }

  /** Up from the purse, towards the middle of the table, and back into it. */
  private pop(age: number): void {
    const { size } = this;
    const { award, stage, actor } = this.thrown;
    const rising = age < RISE_MS;
    const phase = rising ? quadOut(age / RISE_MS) : 1 - (age - RISE_MS) / FALL_MS;
    // Rises from 0 to 50 in 300 ms, then sinks to 30 in 120 ms, before scaling. At an age of 360
    // the phase is 0.5 and the lift 40. Both branches give 50 at 300, so there is no jump.
    const lift = (rising ? 50 * phase : 30 + 20 * phase) * SOURCE_SCALE;
    const { x, y }: Point = stage.layers.creditPoint(award.seat);
    // Seats in the upper half lift their coins to a larger y, the others to a smaller one.
    const up = award.seat.y < 360 ? lift : -lift;
    actor.node.at(x, y + up).scale(size.x * IN_PURSE, size.y * IN_PURSE).alpha = 0.5 + 0.4 * phase;
  }
}
