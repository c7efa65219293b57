/** What a seat shows of its player's balance: a prize that is still to be seen isn't told by it. The authority has paid it by then. */
export class ShownBalance {
  /** How many prizes the player hasn't seen yet, and the balance on show. */
  private unseen = 0;
  private shown = 0;

  constructor(private readonly changed: () => void) {}

  /** Keeps the balance on show from rising. Gives what ends this. */
  hold(): () => void {
    this.unseen += 1;
    let isOver = false;
    return () => {
      if (isOver) return;
      isOver = true;
      this.unseen -= 1;
      this.changed();
    };
  }

  of(credit: number): number {
    this.shown = this.unseen > 0 ? Math.min(this.shown, credit) : credit;
    return this.shown;
  }
}
