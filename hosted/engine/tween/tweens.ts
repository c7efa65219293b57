export interface Running {
  readonly target: object;
  /** True when it has come to its end. */
  advance(seconds: number): boolean;
  /** It was stopped, maybe by one of its own steps. */
  halt(): void;
}

/** All tweens under way. */
class Tweens {
  private readonly list: (Running | undefined)[] = [];

  add(tween: Running): void {
    if (!this.list.includes(tween)) this.list.push(tween);
  }

  /** Those that match run no more, also in the frame under way. */
  stop(which: (tween: Running) => boolean): void {
    for (const [i, tween] of this.list.entries()) {
      if (!tween || !which(tween)) continue;
      this.list[i] = undefined;
      tween.halt();
    }
  }

  /** What is added meanwhile waits for the next frame. */
  run(seconds: number): void {
    const { list } = this;
    const { length } = list;
    for (let i = 0; i < length; i++) {
      const tween = list[i];
      if (!tween) continue;
      let ended = true;
      try {
        ended = isGone(tween.target) || tween.advance(seconds);
      } catch (error) {
        reportError(error);
      }
      // A tween that was stopped and started anew in its own callback lies further on.
      if (ended && list[i] === tween) list[i] = undefined;
    }
    let kept = 0;
    for (const tween of list) if (tween) list[kept++] = tween;
    list.length = kept;
  }
}

export const tweens = new Tweens();

/** Nodes and components that are destroyed. */
const isGone = (target: object) => (target as { isValid?: unknown }).isValid === false;
