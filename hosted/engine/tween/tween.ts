import { easingOf, type Easing } from '../math';
import { tweens, type Running } from './tweens';

export interface TweenOptions {
  /** "quadOut" and the like, or a function from the share of time to that of the way. */
  easing?: string | Easing;
  /** After each frame's change, with the share of the way. */
  onUpdate?: (target: never, share: number) => void;
  onComplete?: (target: never) => void;
}

/** Numbers, or vectors and colours, of which only the named members change. */
export type TweenTargets<Target> = { [Name in keyof Target]?: Target[Name] extends number ? number : object };

/** One step of a tween. Gives the seconds that are left of the frame, or -1 while it isn't through. */
interface Step {
  begin(): void;
  advance(seconds: number): number;
}

/** Changes an object's properties in the course of time: steps run one after another, from `start` on. */
export class Tween<Target extends object = object> implements Running {
  private readonly steps: Step[] = [];
  private index = 0;
  private begun = false;
  private rounds = 1;
  private roundsLeft = 1;
  /** Grows when the tween is stopped or begun anew, which its own steps may do. */
  private run = 0;

  constructor(readonly target: Target) {}

  static stopAllByTarget(target: object): void {
    tweens.stop((tween) => tween.target === target);
  }

  static stopAll(): void {
    tweens.stop(() => true);
  }

  to(seconds: number, targets: TweenTargets<Target>, options: TweenOptions = {}): this {
    return this.add(new Change(this.target, seconds, targets, options, false));
  }

  /** By how much the properties change. */
  by(seconds: number, changes: TweenTargets<Target>, options: TweenOptions = {}): this {
    return this.add(new Change(this.target, seconds, changes, options, true));
  }

  set(values: Partial<Target>): this {
    return this.call(() => Object.assign(this.target, values));
  }

  call(callback: () => unknown): this {
    return this.add({
      begin() {},
      advance(seconds) {
        callback();
        return seconds;
      },
    });
  }

  delay(seconds: number): this {
    return this.to(seconds, {});
  }

  /** Runs other tweens at the same time, and goes on when all have ended. */
  parallel(...others: Tween[]): this {
    let running: Tween[] = [];
    return this.add({
      begin() {
        running = others.slice();
        for (const other of others) other.rewind();
      },
      advance(seconds) {
        running = running.filter((other) => !other.advance(seconds));
        return running.length ? -1 : 0;
      },
    });
  }

  /** How often all steps run. */
  repeat(rounds: number): this {
    this.rounds = rounds;
    return this;
  }

  repeatForever(): this {
    return this.repeat(Infinity);
  }

  start(): this {
    this.rewind();
    tweens.add(this);
    return this;
  }

  stop(): this {
    tweens.stop((tween) => tween === this);
    return this;
  }

  private add(step: Step): this {
    this.steps.push(step);
    return this;
  }

  halt(): void {
    this.run++;
  }

  private rewind(): void {
    this.run++;
    this.index = 0;
    this.begun = false;
    this.roundsLeft = this.rounds;
  }

  advance(seconds: number): boolean {
    const { run } = this;
    let left = seconds;
    let leftBefore = seconds;
    while (this.roundsLeft > 0) {
      for (; this.index < this.steps.length; this.index++) {
        const step = this.steps[this.index]!;
        if (!this.begun) step.begin();
        this.begun = true;
        left = step.advance(left);
        if (run !== this.run) return false;
        if (left < 0) return false;
        this.begun = false;
      }
      this.roundsLeft--;
      this.index = 0;
      // Rounds that take no time would never let the frame end.
      if (left === leftBefore) return this.roundsLeft <= 0;
      leftBefore = left;
    }
    return true;
  }
}

export const tween = <Target extends object>(target: Target): Tween<Target> => new Tween(target);

type Values = Record<string, unknown>;

/** How one number changes; one of the target's own, or one of a vector's or colour's in it. */
interface Way {
  readonly holder: Values;
  readonly name: string;
  readonly from: number;
  readonly change: number;
}

class Change implements Step {
  private ways: Way[] = [];
  /** Vectors and colours, which are set as a whole. */
  private parts: (readonly [name: string, value: Values])[] = [];
  private elapsed = 0;
  private readonly ease: Easing;

  constructor(
    private readonly target: object,
    private readonly seconds: number,
    private readonly targets: object,
    private readonly options: TweenOptions,
    private readonly relative: boolean,
  ) {
    this.ease = easingOf(options.easing);
  }

  begin(): void {
    this.elapsed = 0;
    this.ways = [];
    this.parts = [];
    for (const [name, goal] of Object.entries(this.targets)) {
      const value = (this.target as Values)[name];
      if (typeof goal === 'number') this.addWay(this.target as Values, name, value, goal);
      else if (typeof goal === 'object' && goal !== null) {
        // A copy: the target's own may be for reading alone.
        const part = { ...(value as Values) };
        this.parts.push([name, part]);
        for (const [inner, number] of Object.entries(goal)) this.addWay(part, inner, part[inner], number);
      }
    }
  }

  private addWay(holder: Values, name: string, from: unknown, goal: unknown): void {
    if (typeof from !== 'number' || typeof goal !== 'number') return;
    this.ways.push({ holder, name, from, change: this.relative ? goal : goal - from });
  }

  advance(seconds: number): number {
    this.elapsed += seconds;
    const ended = this.elapsed >= this.seconds;
    const share = ended ? 1 : this.ease(this.elapsed / this.seconds);
    for (const { holder, name, from, change } of this.ways) holder[name] = from + change * share;
    for (const [name, value] of this.parts) (this.target as Values)[name] = value;
    this.options.onUpdate?.(this.target as never, share);
    if (ended) this.options.onComplete?.(this.target as never);
    return ended ? this.elapsed - this.seconds : -1;
  }
}
