/** What a seat shows of its player's balance: a prize that is still to be seen isn't told by it. The authority has paid it by then. */
export class ShownBalance {
  /** How many prizes of an unknown amount the player hasn't seen yet, and the balance on show, once there is one. */
  private unseen = 0;
  private shown = Infinity;
  /** What the other unseen prizes come to. */
  private kept = 0;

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

  of(credit: number): number {
    const seen = Math.max(0, credit - this.kept);
    this.shown = this.unseen > 0 ? Math.min(this.shown, seen) : seen;
    return this.shown;
  }
}
