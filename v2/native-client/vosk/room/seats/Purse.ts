import { AMOUNT_SCALE, coins } from '../../../../src/numeric/money';
import type { VoskPond } from '../VoskPond';

const unitsOf = (amount: unknown): number => Math.round(Number(amount) * AMOUNT_SCALE) || 0;

/** What the player sees that he has. It tells of no prize before the prize's own show: the authority has paid it by then. */
export class Purse {
  /** Coins; nothing before the first frame. */
  shown: string | undefined;
  private kept: readonly { readonly units: number; readonly until: number }[] = [];

  constructor(private readonly room: Pick<VoskPond, 'games' | 'seats' | 'time' | 'paintControls'>) {}

  /** The player has won so many coins, and sees it only after so many ms. */
  keep(amount: unknown, ms: number): void {
    this.kept = [...this.kept, { units: unitsOf(amount), until: this.room.time.now() + ms }];
  }

  /** Once a frame, also while the room rests. */
  tick(now: number): void {
    const { games, seats } = this.room;
    if (this.kept.some(({ until }) => now >= until)) this.kept = this.kept.filter(({ until }) => now < until);
    const held = this.kept.reduce((sum, { units }) => sum + units, 0);
    const balance = seats.own?.balance;
    const next = held > 0 ? coins(String(Math.max(0, unitsOf(balance) - held))) : balance;
    // A bonus game may be paid at any time before the player sees its end.
    const isPlaying = games.current?.state.rewardTiming === 'end';
    if (next === this.shown || (isPlaying && Number(next) > Number(this.shown))) return;
    this.shown = next;
    this.room.paintControls();
  }
}
