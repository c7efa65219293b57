import type { Class } from '../class-registry';
import { timers } from '../frame/timers';
import type { Node } from './node';

/**
 * Behaviour or looks of a node. A subclass has any of the hooks below, and its own fields are copied when its node is
 * instantiated. What the engine itself keeps lies in fields that can't be seen from outside, so that no script's names meet
 * them.
 */
export abstract class Component {
  /** Accessors that `instantiate` and packages set, besides a component's plain fields. */
  static readonly saved: readonly string[] = ['enabled'];

  node!: Node;
  #enabled = true;
  #alive = true;

  /** Once, before anything else, when the node first is active in the scene. */
  onLoad?(): void;
  onEnable?(): void;
  /** Once, before the first update. */
  start?(): void;
  /** Seconds since the last frame. */
  update?(seconds: number): void;
  /** After all updates, timers, tweens and animations of the frame. */
  lateUpdate?(seconds: number): void;
  onDisable?(): void;
  onDestroy?(): void;
  /** The node's size or anchor has changed. */
  onBoxChanged?(): void;

  get enabled(): boolean {
    return this.#enabled;
  }
  set enabled(value: boolean) {
    if (value === this.#enabled) return;
    this.#enabled = value;
    this.node?.refresh(this);
  }

  /** Whether it is enabled and its node active in the scene. */
  get enabledInHierarchy(): boolean {
    return this.#enabled && this.#alive && !!this.node?.activeInHierarchy;
  }

  get isValid(): boolean {
    return this.#alive;
  }

  destroy(): void {
    this.node.removeComponent(this);
  }

  /** The node has let go of it. */
  end(): void {
    this.#alive = false;
    timers.clear(this);
  }

  getComponent<Type>(type: Class<Type> | string): Type | null {
    return this.node.getComponent(type);
  }

  /**
   * Calls back every so many seconds, and `repeat` times after the first. Timers rest while the component is disabled or its
   * node inactive.
   */
  schedule(callback: () => void, interval = 0, repeat = Infinity, delay = 0): void {
    timers.add(this, callback, { interval, left: repeat + 1, wait: delay || interval });
  }

  scheduleOnce(callback: () => void, seconds = 0): void {
    this.schedule(callback, 0, 0, seconds);
  }

  unschedule(callback: () => void): void {
    timers.remove(this, callback);
  }

  unscheduleAllCallbacks(): void {
    timers.clear(this);
  }
}
