import { WrapMode } from '../../../v2/src/packages';
import type { Node } from '../node/node';
import type { AnimationClip } from './animation-clip';
import { bind, type Binding } from './bindings';

export interface Watcher {
  /** A clip's event has come. */
  call(name: string, args: readonly unknown[]): void;
  finished(state: AnimationState): void;
  /** A looping clip has come to its end, and goes on. */
  rounded(state: AnimationState): void;
}

/** Of a state that someone shows by himself. */
const NOBODY: Watcher = { call() {}, finished() {}, rounded() {} };

/** One clip on one node, and how far it has come. */
export class AnimationState {
  /** Seconds of the clip since it began; grows on through its repetitions. */
  time = 0;
  speed: number;
  wrapMode: number;
  /** Clips aren't mixed: 0 shows nothing of it, anything else all. */
  weight = 1;
  isPlaying = false;
  isPaused = false;
  private bindings: readonly Binding[] | undefined;

  constructor(
    readonly clip: AnimationClip,
    private readonly root: Node,
    private readonly watcher = NOBODY,
  ) {
    this.speed = clip.speed;
    this.wrapMode = clip.wrapMode;
  }

  get name(): string {
    return this.clip.name;
  }

  get duration(): number {
    return this.clip.duration;
  }

  play(): void {
    this.time = 0;
    this.isPlaying = true;
    this.isPaused = false;
    this.sample();
  }

  pause(): void {
    this.isPaused = this.isPlaying;
  }

  resume(): void {
    this.isPaused = false;
  }

  stop(): void {
    this.isPlaying = this.isPaused = false;
  }

  setTime(seconds: number): void {
    this.time = seconds;
  }

  /** Shows the present moment. */
  sample(): void {
    if (!this.weight) return;
    this.bindings ??= bind(this.clip, this.root);
    const at = this.moment(this.time);
    for (const show of this.bindings) show(at);
  }

  advance(seconds: number): void {
    if (!this.isPlaying || this.isPaused) return;
    const before = this.time;
    const { duration } = this;
    const endless = duration > 0 && (this.wrapMode === WrapMode.Loop || this.wrapMode === WrapMode.PingPong);
    const after = before + seconds * this.speed;
    const ended = !endless && after >= duration;
    this.time = ended ? duration : after;
    this.sample();
    if (this.clip.events.length) this.tellEvents(before, this.time);
    if (endless && Math.floor(before / duration) < Math.floor(after / duration)) this.watcher.rounded(this);
    // An event may have stopped it, or begun it anew.
    if (!ended || !this.isPlaying || this.time < duration) return;
    this.stop();
    this.watcher.finished(this);
  }

  /** The clip's own time at a time of the state. */
  private moment(time: number): number {
    const { duration } = this;
    if (this.wrapMode === WrapMode.Reverse) return Math.max(0, duration - time);
    if (this.wrapMode === WrapMode.Loop) return time % duration || 0;
    if (time <= duration) return time;
    if (this.wrapMode !== WrapMode.PingPong) return duration;
    const round = time % (duration * 2);
    return round > duration ? duration * 2 - round : round;
  }

  /** Events after the one time and up to the other; those at the very beginning come with the first frame. */
  private tellEvents(from: number, to: number): void {
    const { duration, clip } = this;
    const looping = this.wrapMode === WrapMode.Loop && duration > 0;
    const rounds = looping ? Math.floor(to / duration) : 0;
    for (let round = looping ? Math.floor(from / duration) : 0; round <= rounds; round++) {
      for (const { at, name, args } of clip.events) {
        const time = at + round * duration;
        if (time <= to && (time > from || (from === 0 && time === 0))) this.watcher.call(name, args);
        if (!this.isPlaying) return;
      }
    }
  }
}
