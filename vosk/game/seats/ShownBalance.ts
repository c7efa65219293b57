/** The page hears of a state in several messages. The game that is to show a prize may come after the balance that it is in. */
const RISES_AFTER_MS = 100;

/** What a seat shows of its player's balance: a prize that is still to be seen isn't told by it. The authority has paid it by then. */
export class ShownBalance {
  /** How many prizes of an unknown amount the player hasn't seen yet, and the balance on show, once there is one. */
  private unseen = 0;
  private shown = Infinity;
  /** What the other unseen prizes come to. */
  private kept = 0;
  /** What there has been to show for a while, and the least that there was since a timer began to look whether a rise lasts. */
  private lasting = Infinity;
  private least = Infinity;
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
    const seen = Math.max(0, credit - this.kept);
    this.lasting = Math.min(this.lasting, seen);
    this.least = Math.min(this.least, seen);
    if (this.lasting < seen) this.lookAgain(seen);
    this.shown = this.unseen > 0 ? Math.min(this.shown, this.lasting) : this.lasting;
    return this.shown;
  }

  /** A timer, not the clock, tells that a rise has lasted: after a long frame, the messages that wait by then come before it. */
  private lookAgain(seen: number): void {
    if (this.looksAgain) return;
    this.looksAgain = true;
    this.least = seen;
    setTimeout(() => {
      this.looksAgain = false;
      this.lasting = this.least;
      this.changed();
    }, RISES_AFTER_MS);
  }
}
