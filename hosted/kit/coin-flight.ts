/*
 * Draws a swarm of coins that bursts from one point, waits and streams to another. `begin` has to
 * come before the first update, since it sets the plan and picks a landing point for each coin.
 * From then on everything follows from `age`: each update works out all places anew, and the node
 * destroys itself after the last coin has arrived.
 */
import { Component, type AnimationClip } from '../engine';
import { lastKeyAt, sampleVoskChannel } from '../../v2/src/packages';
import { mix } from '../../v2/src/presentation/easing';
import type { Point } from '../../v2/src/records/geometry';

const BURST = { spread: 100, seconds: 0.2 };
const FLIGHT = { after: 0.6, between: 0.01, seconds: 0.3 };

export interface CoinPlan {
  readonly clip: AnimationClip;
  readonly from: Point;
  readonly to: Point;
  readonly count: number;
}

/**
 * How far a step has come, held between 0 and 1. The coin with index 2 sets off at 0.6 + 2 * 0.01
 * = 0.62, so at an age of 0.77 it is halfway.
 */
const shareOf = (age: number, from: number, seconds: number) => Math.min(1, Math.max(0, (age - from) / seconds));

/** Coins jump out of a fish, rest a moment and fly to a seat, one after the other. All are drawn by one node. */
export class CoinFlight extends Component {
  private plan!: CoinPlan;
  private landings: readonly Point[] = [];
  private age = 0;

  begin(plan: CoinPlan): void {
    this.plan = plan;
    const offset = () => (Math.random() * 2 - 1) * BURST.spread;
    this.landings = Array.from({ length: plan.count }, () => ({
      x: plan.from.x + offset(),
      y: plan.from.y + offset(),
    }));
  }

  override update(seconds: number): void {
    this.age += seconds;
    const { age, landings } = this;
    // Ten coins take 0.6 + 0.1 + 0.3 = 1 second; the last one, with index 9, is there at 0.99.
    if (age > FLIGHT.after + landings.length * FLIGHT.between + FLIGHT.seconds) return this.node.destroy();
    this.draw();
  }

  private draw(): void {
    const { plan, age } = this;
    const { draw } = this.node.view;
    draw.clear();
    // Held at the clip's end, so a short clip keeps its last picture while the coins still fly.
    const time = Math.min(plan.clip.duration, age * plan.clip.speed);
    const keys = plan.clip.pictures[0]?.keys ?? [];
    const frame = keys[lastKeyAt(keys, time)]?.picture;
    if (!frame?.texture) return;
    const hop = this.hopAt(time);
    const burst = shareOf(age, 0, BURST.seconds);
    const { width, height } = frame.rect;
    for (const [index, landing] of this.landings.entries()) {
      const flight = shareOf(age, FLIGHT.after + index * FLIGHT.between, FLIGHT.seconds);
      if (flight === 1) continue;
      const size = 1 - flight / 2;
      // The burst is over at 0.2 seconds, long before the first flight at 0.6, so the two never
      // pull at a coin together.
      const x = mix(mix(plan.from.x, landing.x, burst), plan.to.x, flight);
      const y = mix(mix(plan.from.y, landing.y, burst), plan.to.y, flight) + hop * size;
      // Drawing counts y downwards and nodes count it upwards, hence the minus.
      draw.image(frame.texture, x - (width * size) / 2, -y - (height * size) / 2, width * size, height * size);
    }
  }

  /** How high the clip lets the coins hop. */
  private hopAt(time: number): number {
    for (const channels of this.plan.clip.channels.values()) {
      const hop = channels.find(({ property, component }) => property === 'position' && component === 1);
      if (hop) return sampleVoskChannel(hop.keys, time);
    }
    return 0;
  }
}
