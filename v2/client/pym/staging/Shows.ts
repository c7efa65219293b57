/** Something that plays until it is over. Its owner disposes of it then. */
export interface Show {
  /** Draws the moment; false once it is over. `now` is the local clock, without the time in which it has waited. */
  tick(now: number): boolean;
  dispose(): void;
}

/** What plays side by side, the oldest first. One that fails ends alone. */
export class Shows<Item extends Show = Show> implements Iterable<Item> {
  private playing: Item[] = [];
  /** How long each has waited. */
  private readonly waited = new WeakMap<Item, number>();
  private lastAt = Infinity;

  constructor(
    private readonly most: number,
    private readonly failed: (error: unknown) => void,
    /** Something hides it. It stands still meanwhile, and its clock with it. */
    private readonly waits?: (show: Item) => boolean,
  ) {}

  get size(): number {
    return this.playing.length;
  }

  get full(): boolean {
    return this.playing.length >= this.most;
  }

  [Symbol.iterator](): Iterator<Item> {
    return this.playing.values();
  }

  add(show: Item): void {
    this.playing.push(show);
  }

  /** The oldest that may go give way to a new one. Answers how many did. */
  makeRoom(mayGo: (show: Item) => boolean = () => true): number {
    if (!this.full) return 0;
    const gone = this.playing.filter(mayGo).slice(0, this.playing.length - this.most + 1);
    this.playing = this.playing.filter((show) => !gone.includes(show));
    for (const show of gone) this.dispose(show);
    return gone.length;
  }

  tick(now: number): void {
    const passed = Math.max(0, now - this.lastAt);
    this.lastAt = now;
    if (this.playing.length === 0) return;
    this.playing = this.playing.filter((show) => {
      const waited = this.waits ? (this.waited.get(show) ?? 0) : 0;
      try {
        if (this.waits?.(show)) {
          this.waited.set(show, waited + passed);
          return true;
        }
        if (show.tick(now - waited)) return true;
      } catch (error) {
        this.failed(error);
      }
      this.dispose(show);
      return false;
    });
  }

  clear(): void {
    for (const show of this.playing) this.dispose(show);
    this.playing = [];
  }

  private dispose(show: Item): void {
    this.guard(() => show.dispose());
  }

  private guard<Result>(step: () => Result): Result | undefined {
    try {
      return step();
    } catch (error) {
      this.failed(error);
      return undefined;
    }
  }
}
