interface Owner {
  readonly enabledInHierarchy: boolean;
}

interface Timer {
  readonly owner: Owner;
  readonly callback: () => void;
  readonly interval: number;
  /** Calls to come. */
  left: number;
  /** Seconds until the next one. */
  wait: number;
}

class Timers {
  private readonly list: Timer[] = [];

  /** A callback that the owner has scheduled already begins anew. */
  add(owner: Owner, callback: () => void, times: Pick<Timer, 'interval' | 'left' | 'wait'>): void {
    this.remove(owner, callback);
    this.list.push({ owner, callback, ...times });
  }

  remove(owner: Owner, callback: () => void): void {
    for (const timer of this.list) if (timer.owner === owner && timer.callback === callback) timer.left = 0;
  }

  clear(owner: Owner): void {
    for (const timer of this.list) if (timer.owner === owner) timer.left = 0;
  }

  /** What is added meanwhile waits for the next frame. */
  run(seconds: number): void {
    const { list } = this;
    const { length } = list;
    for (let i = 0; i < length; i++) {
      const timer = list[i]!;
      if (!timer.left || !timer.owner.enabledInHierarchy) continue;
      timer.wait -= seconds;
      if (timer.wait > 0) continue;
      // At most once a frame: what a long frame has missed is not made up for.
      timer.wait = Math.max(0, timer.wait + timer.interval);
      timer.left--;
      try {
        timer.callback();
      } catch (error) {
        reportError(error);
      }
    }
    let kept = 0;
    for (const timer of list) if (timer.left) list[kept++] = timer;
    list.length = kept;
  }
}

export const timers = new Timers();
