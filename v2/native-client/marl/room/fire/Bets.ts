import { fieldsOf, list } from '../../../../src/packages/model/records';
import type { MarlPart, News } from '../MarlPart';
import type { MarlSea } from '../MarlSea';

/** What everybody in the room bets on each shot. */
export class Bets implements MarlPart {
  /** Of the player himself, in the room's list. */
  private index = 0;
  /** Units, by display id. */
  private readonly shown = new Map<string, number>();

  constructor(private readonly room: MarlSea) {}

  private get powers(): readonly number[] {
    return this.room.host.options.room.powers;
  }

  /** Units of the player's next shot. */
  get power(): number {
    return this.powers[this.index]!;
  }

  /** Units; nothing for a player who hasn't fired yet. */
  of(uid: string): number | undefined {
    return this.shown.get(uid);
  }

  readonly messages = {
    players: ({ body }: News) => {
      const { uid: own } = this.room;
      // What others bet the list doesn't know: it names the room's first bet for each of them.
      const seen = new Map(this.shown);
      seen.delete(own);
      this.shown.clear();
      for (const { uid, bullet_multi: told } of list(body.role).map(fieldsOf)) {
        this.show(uid, seen.get(String(uid)) ?? told, String(uid) === own);
      }
    },
    shot: ({ body, isOwn }: News) => this.show(body.uid, body.multi, isOwn),
    power: ({ body, isOwn }: News) => this.show(body.uid, body.multi, isOwn),
  } satisfies MarlPart['messages'];

  private show(uid: unknown, value: unknown, isOwn: boolean): void {
    const index = this.powers.indexOf(Number(value));
    if (index < 0) return;
    this.shown.set(String(uid), this.powers[index]!);
    if (isOwn) this.index = index;
    this.room.parts.each((part) => part.bets?.());
  }

  /** Whether the player may bet less or more now, and the room has such a bet. */
  canChange(step: -1 | 1): boolean {
    return !this.room.claims.holdsBet && this.powers[this.index + step] !== undefined;
  }

  /** Asks for the next lower or higher bet. Each of several quick presses counts from where the one before has led. */
  change(step: -1 | 1): Promise<void> {
    return this.room.port.inTurn(21, 10, () => {
      const multi = this.powers[this.index + step];
      return multi === undefined ? undefined : { multi };
    });
  }
}
