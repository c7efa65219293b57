/** The page hears of a state in several messages. The game that is to show a prize may come after the balance that it is in. */
const RISES_AFTER_MS = 100;

/** What a seat shows of its player's balance: a prize that is still to be seen isn't told by it. The authority has paid it by then. */
export class ShownBalance {
  /** How many prizes of an unknown amount the player hasn't seen yet, and the balance on show, once there is one. */
  private unseen = 0;
  private shown = Infinity;
  /** What the other unseen prizes come to. */
  private kept = 0;
  /** What there was to show of late. The first was so when a rise had to begin that shows by now. */
  private readonly late: { readonly at: number; readonly seen: number }[] = [];

  /** Once at a time: whoever shows several seats asks for all of them then. */
  private looksAgain = false;

  constructor(private readonly changed: () => void) {}

  /**
   * Keeps a prize back, and gives what ends this. Whatever else is won meanwhile shows; only while the amount isn't known does the
   * balance not rise at all.
   */
  keep(amount?: number): () => void {
    const count = (sign: 1 | -1) => {
      if (amount === undefined) this.unseen += sign;
      else this.kept += sign * amount;
    };
    count(1);
    let isOver = false;
    return () => {
      if (isOver) return;
      isOver = true;
      count(-1);
      this.changed();
    };
  }

  /** To be asked whenever the balance is another: what falls shows at once, and what rises once it has lasted. */
  of(credit: number): number {
    const { late } = this;
    const now = performance.now();
    const seen = Math.max(0, credit - this.kept);
    late.push({ at: now, seen });
    while (late[1] && late[1].at <= now - RISES_AFTER_MS) late.shift();
    const lasting = Math.min(...late.map((each) => each.seen));
    if (lasting < seen) this.lookAgain();
    this.shown = this.unseen > 0 ? Math.min(this.shown, lasting) : lasting;
    return this.shown;
  }

  private lookAgain(): void {
    if (this.looksAgain) return;
    this.looksAgain = true;
    setTimeout(() => {
      this.looksAgain = false;
      this.changed();
    }, RISES_AFTER_MS);
  }
}
