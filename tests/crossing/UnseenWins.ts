import type { Purse } from '../../authority/accounts/purse';
import { trueTime } from './true-time';

/** Follows how long a player's balance keeps back what he has won. */
export class UnseenWins {
  longestMs = 0;
  private won = 0;
  /** All that he had won by when, as far as his balance doesn't show it yet. */
  private unseen: { readonly at: number; readonly won: number }[] = [];

  /** `few`: what his shots under way may cost. */
  constructor(private readonly few: number) {}

  look({ start, held, spent, won }: Purse, shownUnits: number): void {
    const now = trueTime();
    if (won > this.won) this.unseen.push({ at: now, won });
    this.won = won;
    const seen = shownUnits - start + spent + held + this.few;
    this.unseen = this.unseen.filter((each) => each.won > seen);
    const [first] = this.unseen;
    if (first) this.longestMs = Math.max(this.longestMs, now - first.at);
  }
}
