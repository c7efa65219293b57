/*
 * Counts the free shots that players have won and settles them. A catch adds a magazine to the
 * seat's list, a launch moves one shot from `remaining` to `flying`, and the shot's end either
 * uses it up or gives it back. The sum of both counts is therefore what the player is still owed,
 * and leaving turns it into a payment.
 */
import type { ServerMs } from '../../../v2/src/records/authority';
import { award, payable } from '../../accounts/purse';
import { ofSeat, tell } from '../../rooms/events';
import type { Feature, Hit, Prize, Room, Seat, Shot } from '../../rooms/room';
import { STAMP } from './rule-records';

/** The rainbow fish, with the free shots that they bring. */
const FREE_SHOTS: Readonly<Record<number, number>> = { 106: 8, 107: 10, 108: 7, 109: 6, 110: 9 };

interface Magazine {
  /** The bet that its shots are worth. */
  readonly power: number;
  remaining: number;
  flying: number;
}

/** Free split shots: each is worth the bet that won it, whatever the player bets later. */
export class FreeShots implements Feature {
  private readonly held = new Map<Seat, Magazine[]>();
  /**
   * Remembers which magazine a shot came from, since another one may be in use by the time it
   * lands.
   */
  private readonly fired = new WeakMap<Shot, Magazine>();

  constructor(private readonly room: Room) {}

  /** The magazine in use. */
  first(seat: Seat): Magazine | undefined {
    // The list is in the order of winning, so older magazines are emptied first. One whose last
    // shots are in the air is passed over but stays in the list.
    return this.held.get(seat)?.find(({ remaining }) => remaining > 0);
  }

  left(seat: Seat): number {
    return (this.held.get(seat) ?? []).reduce((sum, { remaining }) => sum + remaining, 0);
  }

  /** None is left, and none that flies can come back. */
  isSpent(seat: Seat): boolean {
    // An empty list is never kept, so asking for the seat's entry is enough.
    return !this.held.has(seat);
  }

  launched(shot: Shot): void {
    // A shot without a grant takes nothing from a magazine.
    const magazine = shot.weapon.grantId === undefined ? undefined : this.first(shot.seat);
    if (!magazine) return;
    magazine.remaining -= 1;
    magazine.flying += 1;
    this.fired.set(shot, magazine);
  }

  prize({ fish, shot, at }: Hit): Prize | undefined {
    const amount = FREE_SHOTS[fish.species.symbolId];
    if (amount === undefined) return undefined;
    const { power } = shot.weapon;
    const units = fish.multiple * power;
    return {
      parts: [{ fish, units }],
      multiple: fish.multiple,
      worth: units + this.worth(amount, power),
      // The magazine keeps the power of the shot that won it, and exists only once the fish is
      // caught.
      win: () => {
        const { seat } = shot;
        this.held.set(seat, [...(this.held.get(seat) ?? []), { power, remaining: amount, flying: 0 }]);
        tell(this.room, { kind: 'marl-5009-free-grant', ...STAMP, ...ofSeat(seat), at, amount, originFishId: fish.id });
        return {};
      },
    };
  }

  after(shot: Shot, hit: Hit | undefined): undefined {
    const magazine = this.fired.get(shot);
    // Shots that `launched` didn't note end here without any effect.
    if (!magazine) return;
    magazine.flying -= 1;
    const { seat, order } = shot;
    if (!hit) {
      // A miss costs nothing: the shot goes back to its own magazine and can be fired again.
      magazine.remaining += 1;
      const refund = { kind: 'marl-5009-free-refund', ...STAMP, ...ofSeat(seat), shotSeq: order.seq, amount: 1 };
      tell(this.room, { ...refund, at: this.room.now });
    }
    const held = this.held.get(seat)!.filter(({ remaining, flying }) => remaining + flying > 0);
    if (held.length > 0) this.held.set(seat, held);
    else this.held.delete(seat);
  }

  owes(seat: Seat): number {
    // Shots in the air count too, because a miss would bring them back.
    const worth = ({ remaining, flying, power }: Magazine) => this.worth(remaining + flying, power);
    return (this.held.get(seat) ?? []).reduce((sum, magazine) => sum + worth(magazine), 0);
  }

  leave(seat: Seat, at: ServerMs): void {
    // Read before the magazines are deleted; afterwards nothing would be owed.
    const reward = payable(seat.purse, this.owes(seat));
    this.held.delete(seat);
    if (reward === 0) return;
    // The award comes before the event is put together, so that the balance told includes it.
    award(seat.purse, reward);
    const paid = { reward: String(reward), balanceUnits: String(seat.purse.balance) };
    tell(this.room, { kind: 'marl-5009-free-paid', ...STAMP, ...ofSeat(seat), at, ...paid });
  }

  private worth(shots: number, power: number): number {
    // Valued at the share that the room returns, and rounded down for each magazine: 7 shots at
    // power 10 and a share of 0.95 make 66.5, so 66. Two such magazines are worth 132, not 133.
    return Math.floor(shots * power * this.room.rules.returnShare);
  }
}
