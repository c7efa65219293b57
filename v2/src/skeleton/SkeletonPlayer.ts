import type { SkeletonAnimation } from './data';
import type { Skeleton } from './Skeleton';

/** Poses a skeleton as an animation has it at a time. Call `updateWorldTransform` before looking at its corners. */
export function applyAnimation(skeleton: Skeleton, { timelines }: SkeletonAnimation, time: number): void {
  for (const timeline of timelines) timeline.apply(skeleton, time);
}

interface Entry {
  readonly animation: SkeletonAnimation;
  readonly loop: boolean;
  /** Seconds since it began. */
  time: number;
  /** Events up to here have been told; below zero none have. */
  told: number;
  /** When it begins, in seconds of the one before. */
  readonly after: number;
}

export interface PlayerListeners {
  /** Every event of the animations, in order, also when a step passes several. */
  event?(name: string): void;
  /** An animation has ended, or a round of it. */
  complete?(animation: string): void;
}

/** Plays a skeleton's animations one after the other. The last one holds its end. */
export class SkeletonPlayer {
  private entry: Entry | undefined;
  private waiting: Entry[] = [];
  /** What the skeleton's pose comes from. */
  private posed: SkeletonAnimation | undefined;

  constructor(
    readonly skeleton: Skeleton,
    private readonly listeners: PlayerListeners = {},
  ) {}

  /** Name of the animation that plays, or has played last. */
  get current(): string | undefined {
    return this.entry?.animation.name;
  }

  /** False once an animation that doesn't loop is at its end. */
  get isPlaying(): boolean {
    const { entry } = this;
    return !!entry && (entry.loop || entry.time < entry.animation.duration);
  }

  /** Begins at once, from the start. The pose follows with the next step; one of 0 seconds does. */
  play(animation: SkeletonAnimation, loop: boolean): void {
    this.waiting = [];
    this.entry = { animation, loop, time: 0, told: -1, after: 0 };
  }

  /**
   * Begins when the last one in the row ends, or its present round. A delay above zero counts from that one's start
   * instead, any other is added.
   */
  queue(animation: SkeletonAnimation, loop: boolean, delay = 0): void {
    const last = this.waiting.at(-1) ?? this.entry;
    if (!last) return this.play(animation, loop);
    const after = delay > 0 ? delay : Math.max(0, endOf(last) + delay);
    this.waiting.push({ animation, loop, time: 0, told: -1, after });
  }

  /** Stops. The skeleton keeps its pose. */
  clear(): void {
    this.entry = undefined;
    this.waiting = [];
  }

  /** Plays on, poses the skeleton, and tells what has happened meanwhile. */
  advance(seconds: number): void {
    const news: (() => void)[] = [];
    let left = Math.max(0, seconds);
    for (let next = this.waiting[0]; this.entry && next; next = this.waiting[0]) {
      const until = Math.max(0, next.after - this.entry.time);
      if (left < until) break;
      this.run(this.entry, until, news);
      left -= until;
      this.entry = this.waiting.shift()!;
    }
    if (this.entry) {
      this.run(this.entry, left, news);
      this.pose(this.entry);
    }
    for (const tell of news) tell();
  }

  private run(entry: Entry, seconds: number, news: (() => void)[]): void {
    const { animation, loop, told } = entry;
    const { name, duration, events } = animation;
    const now = (entry.time += seconds);
    entry.told = now;
    const isNew = (at: number) => at > told && at <= now;
    const rounds = loop && duration > 0 ? Math.floor(now / duration) : 0;
    for (let round = Math.max(0, Math.floor(told / duration) || 0); round <= rounds; round++) {
      const start = round * duration;
      for (const event of events) if (isNew(start + event.time)) news.push(() => this.listeners.event?.(event.name));
      if (isNew(start + duration) && (loop ? duration > 0 : true)) news.push(() => this.listeners.complete?.(name));
    }
  }

  private pose({ animation, loop, time }: Entry): void {
    const { skeleton, posed } = this;
    if (posed && posed !== animation) for (const timeline of posed.timelines) timeline.rest(skeleton);
    this.posed = animation;
    const { duration } = animation;
    applyAnimation(skeleton, animation, loop && duration > 0 ? time % duration : Math.min(time, duration));
  }
}

/** Of an entry that loops, the end of its present round. */
function endOf({ animation: { duration }, loop, time }: Entry): number {
  return loop && duration > 0 ? duration * (Math.floor(time / duration) + 1) : Math.max(duration, time);
}
