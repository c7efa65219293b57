/** A part of a show: so many seconds, or less if something ends it. */
export interface Phase {
  readonly seconds: number;
  /** With the seconds since the phase began; 0 comes first. */
  draw?(elapsed: number): void;
  isCut?(): boolean;
}

/**
 * Plays phases one after the other. A show is a generator that yields them, and does in between what happens at once. What
 * is left of a step flows into the next phase, so that a slow frame loses no time.
 */
export class Timeline {
  done = false;
  private phase: Phase | undefined;
  private elapsed = 0;

  /** `pass` moves on what plays beside the phases. */
  constructor(
    private readonly show: Iterator<Phase, void>,
    private readonly pass: (seconds: number) => void = () => {},
  ) {
    this.next();
  }

  private next(): void {
    const { value, done } = this.show.next();
    this.done = done === true;
    this.phase = value ?? undefined;
    this.elapsed = 0;
    this.phase?.draw?.(0);
  }

  /** True once all is over. */
  advance(seconds: number): boolean {
    let left = seconds;
    while (this.phase && (left > 0 || this.isOver(this.phase))) {
      const part = this.phase.isCut?.() ? 0 : Math.min(left, this.phase.seconds - this.elapsed);
      this.pass(part);
      this.elapsed += part;
      left -= part;
      this.phase.draw?.(this.elapsed);
      if (this.isOver(this.phase)) this.next();
    }
    return this.done;
  }

  private isOver({ seconds, isCut }: Phase): boolean {
    // Steps add up to a little less than a phase.
    return isCut?.() === true || seconds - this.elapsed < 1e-9;
  }
}
