import type { SceneNode } from './node/node';
import { tweenSteps, type TweenOptions, type TweenTargets } from './tween';

/** Does one frame's work; true when nothing is left to do. `time` counts the milliseconds of all frames so far. */
export type Step = (time: number, now: number, delta: number) => boolean | void;

interface Task {
  readonly owner: object;
  readonly step: Step;
  readonly node?: SceneNode;
}

/**
 * Frame callbacks, timers and tweens. Each belongs to an owner object and ends with `clear(owner)`, or by itself once
 * the owner reads `destroyed`. An error in one is reported and never stops the others. `now` is `performance.now()`.
 * All of it rests while the page is hidden: a timer that has come due meanwhile runs when the page is seen again.
 */
export class Frames {
  /** Milliseconds between the last two frames. */
  delta = 0;
  onError: (error: unknown) => void = (error) => reportError(error);

  private readonly tasks = new Set<Task>();
  private readonly renderTasks = new Set<Task>();
  /** Grows by each frame's delta, never backwards. */
  private time = 0;
  private lastNow: number | undefined;
  private running = false;

  each(owner: object, callback: (now: number, delta: number) => void): void {
    this.tasks.add({ owner, step: (_, now, delta) => callback(now, delta) });
  }

  /** Runs after all frame callbacks, right before the picture is drawn. */
  beforeRender(owner: object, callback: (now: number) => void): void {
    this.renderTasks.add({ owner, step: (_, now) => callback(now) });
  }

  after(owner: object, ms: number, callback: () => void): void {
    const begin = this.beginning();
    const step: Step = (time) => {
      if (time - begin(time) < ms) return false;
      // Gone before it runs: a callback that throws must not run again.
      this.tasks.delete(task);
      callback();
      return true;
    };
    const task = { owner, step };
    this.tasks.add(task);
  }

  /** At most once a frame; what a long frame has missed is not made up for. */
  every(owner: object, ms: number, callback: () => void): void {
    const begin = this.beginning();
    let due: number | undefined;
    const step: Step = (time) => {
      due ??= begin(time) + ms;
      if (time < due) return;
      due = due + ms > time ? due + ms : time + ms;
      callback();
    };
    this.tasks.add({ owner, step });
  }

  tween(owner: object, node: SceneNode, to: TweenTargets, ms: number, options: TweenOptions = {}): void {
    this.tasks.add({ owner, node, step: tweenSteps(node, to, ms, options, this.beginning()) });
  }

  clear(owner: object): void {
    for (const tasks of [this.tasks, this.renderTasks])
      for (const task of tasks) if (task.owner === owner) tasks.delete(task);
  }

  /** Ends the tweens of one node where they are. */
  still(node: SceneNode): void {
    for (const task of this.tasks) if (task.node === node) this.tasks.delete(task);
  }

  /** One frame's callbacks, timers and tweens. The stage calls it; tests without a stage do so themselves. */
  run(now: number): void {
    this.delta = Math.max(0, now - (this.lastNow ?? now));
    this.lastNow = now;
    this.time += this.delta;
    this.runAll(this.tasks, now);
  }

  runBeforeRender(now: number): void {
    this.runAll(this.renderTasks, now);
  }

  private runAll(tasks: Set<Task>, now: number): void {
    this.running = true;
    // What is added meanwhile waits for the next frame; what is cleared meanwhile runs no more.
    for (const task of Array.from(tasks)) {
      if (!tasks.has(task)) continue;
      try {
        if (isDestroyed(task.owner) || task.step(this.time, now, this.delta)) tasks.delete(task);
      } catch (error) {
        this.onError(error);
      }
    }
    this.running = false;
  }

  /**
   * When a timer begins to count: now if a frame is running, else with the next one. The last frame may lie far back,
   * before a long load or while the page was hidden, and its time would end the timer at once.
   */
  private beginning(): (time: number) => number {
    let start = this.running ? this.time : undefined;
    return (time) => (start ??= time);
  }
}

export const frames = new Frames();

function isDestroyed(owner: object): boolean {
  return (owner as { destroyed?: unknown }).destroyed === true;
}
