/*
 * Simulates a burst of bubbles in fixed steps, so that the result depends on the key and the time
 * reached, not on how often it was asked. `advance` runs as many whole steps as fit; each one
 * emits what is due, moves every bubble and drops those whose life is over. All random values come
 * from one seeded sequence, so the order in which they are drawn is part of the result.
 */
import type { Point } from '../../../../src/records/geometry';
import { seeded } from '../../staging/seeded';
import type { BubbleConfig, Varying } from './bubble-source';

export interface Bubble extends Point {
  vx: number;
  vy: number;
  /** Milliseconds. */
  age: number;
  readonly life: number;
  /**
   * Pushes away from the emitter when positive, towards it when negative; `tangential` acts at
   * right angles to that.
   */
  readonly radial: number;
  readonly tangential: number;
  /** At its begin and its end. */
  readonly size: readonly [number, number];
  readonly rotation: readonly [number, number];
  readonly alpha: readonly [number, number];
}

const STEP_MS = 1000 / 60;
const SMALLEST = 0.1;

/** Where a burst's bubbles are. The key decides everything about them; time only goes forward, in even steps. */
export class BubbleMotion {
  /**
   * Replaced by a new array in each step, so read it afresh after `advance` instead of keeping it.
   */
  bubbles: Bubble[] = [];
  private time = 0;
  private nextAt = 0;
  private readonly everyMs: number;
  private readonly next: () => number;

  constructor(
    private readonly config: BubbleConfig,
    private readonly emitUntil: number,
    key: string,
  ) {
    // A lifespan of 2000 and 20 particles give one every 100 ms. It has to be above zero or the
    // loop in `step` would never end; `bubbleConfig` refuses lifespans under 10.
    this.everyMs = config.lifespan / config.maxParticles;
    this.next = seeded(key);
  }

  /** False for a time that has passed already. */
  advance(to: number): boolean {
    // Written this way round so that NaN is refused too.
    if (!(to >= this.time)) return false;
    // What is left over waits for a later call: 40 ms runs two steps, up to 33.3.
    while (this.time + STEP_MS <= to) this.step();
    return true;
  }

  private step(): void {
    const until = this.time + STEP_MS;
    // `nextAt` moves on even when `emit` adds nothing, so a bubble that found no room is lost, not
    // made up for later.
    for (; this.nextAt < until && this.nextAt < this.emitUntil; this.nextAt += this.everyMs) this.emit();
    for (const bubble of this.bubbles) this.move(bubble);
    this.bubbles = this.bubbles.filter(({ age, life }) => age < life);
    this.time = until;
  }

  private emit(): void {
    const { config, bubbles } = this;
    if (bubbles.length >= config.maxParticles) return;
    // In this order: the numbers come from one sequence.
    const life = this.vary('lifespan');
    // Happens when the variance is larger than the lifespan. One number has been used by then, and
    // the next bubble goes on from there.
    if (!(life > 0)) return;
    const angle = (this.vary('emitAngle') * Math.PI) / 180;
    const speed = this.vary('speed');
    const { emitter, emitterVariance } = config;
    const x = emitter.x + this.spread() * emitterVariance.x;
    const y = emitter.y + this.spread() * emitterVariance.y;
    const radial = this.vary('radialAcceleration');
    const tangential = this.vary('tangentialAcceleration');
    const size = [Math.max(SMALLEST, this.vary('startSize')), Math.max(SMALLEST, this.vary('endSize'))] as const;
    const rotation = [this.vary('startRotation'), this.vary('endRotation')] as const;
    const alpha = [this.vary('startAlpha'), this.vary('endAlpha')] as const;
    // An angle of 270 and a speed of 40 give a velocity of about (0, -40).
    const [vx, vy] = [Math.cos(angle) * speed, Math.sin(angle) * speed];
    bubbles.push({ x, y, vx, vy, age: 0, life, radial, tangential, size, rotation, alpha });
  }

  private move(bubble: Bubble): void {
    const { emitter, gravity } = this.config;
    const { radial, tangential, age, life } = bubble;
    // The last step covers just the life that remains, while `age` still grows by a full step, so
    // the filter in `step` removes the bubble.
    const seconds = Math.min(STEP_MS, life - age) / 1000;
    const [dx, dy] = [bubble.x - emitter.x, bubble.y - emitter.y];
    // A bubble right on the emitter has no direction: the lower bound makes it (0, 0) instead of
    // NaN.
    const distance = Math.max(0.01, Math.hypot(dx, dy));
    const [nx, ny] = [dx / distance, dy / distance];
    // For a bubble at (3, 4) from the emitter the direction is (0.6, 0.8): a radial 10 adds (6,
    // 8), a tangential 10 adds (-8, 6). Velocity changes before position, so the new one already
    // counts in this step.
    bubble.vx += (gravity.x + nx * radial - ny * tangential) * seconds;
    bubble.vy += (gravity.y + ny * radial + nx * tangential) * seconds;
    bubble.x += bubble.vx * seconds;
    bubble.y += bubble.vy * seconds;
    bubble.age += STEP_MS;
  }

  /** From -1 to 1. */
  private spread(): number {
    return (this.next() / 2 ** 32) * 2 - 1;
  }

  private vary(name: Varying): number {
    return this.config[name] + this.spread() * this.config[`${name}Variance`];
  }
}
