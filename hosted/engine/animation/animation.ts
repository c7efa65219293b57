import { Emitter, type Callback } from '../emitter';
import { Component } from '../node/component';
import type { AnimationClip } from './animation-clip';
import { AnimationState, type Watcher } from './animation-state';
import { CrossFade } from './cross-fade';
import { startPlaying, stopPlaying, type Player } from './playing';

/** Plays clips on its node, one at a time. */
export class Animation extends Component implements Player {
  static readonly EventType = {
    PLAY: 'play',
    STOP: 'stop',
    FINISHED: 'finished',
    /** At the end of each round of a looping clip. */
    LASTFRAME: 'lastframe',
  } as const;

  clips: (AnimationClip | null)[] = [];
  defaultClip: AnimationClip | null = null;
  playOnLoad = false;

  readonly #events = new Emitter();
  readonly #states = new Map<AnimationClip, AnimationState>();
  #current: AnimationState | undefined;
  #fade: CrossFade | undefined;

  readonly #watcher: Watcher = {
    // Components of the node, this one included: scripts put functions on it that have no component of their own.
    call: (name, args) => {
      for (const component of this.node.components) {
        const method: unknown = (component as unknown as Record<string, unknown>)[name];
        if (typeof method !== 'function') continue;
        // Whoever waits for the clip's end must hear of it all the same.
        try {
          method.apply(component, args);
        } catch (error) {
          reportError(error);
        }
      }
    },
    finished: (state) => this.emit(Animation.EventType.FINISHED, Animation.EventType.FINISHED, state),
    rounded: (state) => this.emit(Animation.EventType.LASTFRAME, Animation.EventType.LASTFRAME, state),
  };

  override onEnable(): void {
    startPlaying(this);
  }

  override start(): void {
    if (this.playOnLoad && !this.#current) this.play();
  }

  override onDisable(): void {
    stopPlaying(this);
  }

  /** Plays a clip from its beginning; the default one, or else the first, where none is named. */
  play(name?: string): void {
    const clip = name === undefined ? (this.defaultClip ?? this.clips[0]) : this.#named(name);
    if (!clip) return;
    if (this.#current?.clip !== clip) this.#current?.stop();
    this.#fade = undefined;
    this.#current = this.#stateOf(clip);
    this.#current.play();
    this.emit(Animation.EventType.PLAY, Animation.EventType.PLAY, this.#current);
  }

  /** Goes over to a clip from the pose that is to be seen now. */
  crossFade(name: string, seconds = 0.3): void {
    const fade = seconds > 0 && this.#named(name) ? new CrossFade(this.node, seconds) : undefined;
    this.play(name);
    this.#fade = fade;
    this.#fade?.advance(0);
  }

  stop(): void {
    this.#fade = undefined;
    if (!this.#current?.isPlaying) return;
    this.#current.stop();
    this.emit(Animation.EventType.STOP, Animation.EventType.STOP, this.#current);
  }

  pause(): void {
    this.#current?.pause();
  }

  resume(): void {
    this.#current?.resume();
  }

  /** How far a clip has come, by its name. */
  getState(name: string): AnimationState | null {
    const clip = this.#named(name);
    return clip ? this.#stateOf(clip) : null;
  }

  addClip(clip: AnimationClip): AnimationState {
    if (!this.clips.includes(clip)) this.clips.push(clip);
    return this.#stateOf(clip);
  }

  on(type: string, callback: Callback, target?: unknown): void {
    this.#events.on(type, callback, target);
  }

  once(type: string, callback: Callback, target?: unknown): void {
    this.#events.once(type, callback, target);
  }

  off(type: string, callback?: Callback, target?: unknown): void {
    this.#events.off(type, callback, target);
  }

  emit(type: string, ...parameters: unknown[]): void {
    this.#events.emit(type, ...parameters);
  }

  advance(seconds: number): void {
    this.#current?.advance(seconds);
    if (this.#fade && !this.#fade.advance(seconds)) this.#fade = undefined;
  }

  #named(name: string): AnimationClip | undefined {
    return [...this.clips, this.defaultClip].find((clip) => clip?.name === name) ?? undefined;
  }

  #stateOf(clip: AnimationClip): AnimationState {
    let state = this.#states.get(clip);
    if (!state) this.#states.set(clip, (state = new AnimationState(clip, this.node, this.#watcher)));
    return state;
  }
}
