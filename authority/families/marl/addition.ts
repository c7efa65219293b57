/*
 * Gives a player a pot of extra units for catching the addition fish, and lets his later catches
 * draw on it. `prize` only calculates; the pot is created or reduced in the `win` that it returns.
 * `step` closes a pot that is empty or out of time, `leave` closes it early, and both go through
 * `end`, which pays what is left.
 */
import {
  ADDITION_FISH,
  ADDITION_MS,
  ADDITION_PERCENTS,
  type AdditionPercent,
} from '../../../v2/src/mirror-marl/specials';
import { wholeHundredths } from '../../../v2/src/numeric/money';
import type { AuthorityFeatureGrant, ServerMs } from '../../../v2/src/records/authority';
import { oneOf } from '../../random';
import { ofSeat, tell } from '../../rooms/events';
import type { Feature, Hit, Prize, Room, Seat } from '../../rooms/room';
import { GrantList, pay, type Debt } from './grants';
import { STAMP } from './rule-records';

/** What an addition may pay, in bets. */
const BUDGET = 20;

interface Addition extends Debt {
  readonly grantId: string;
  readonly percent: AdditionPercent;
  readonly startsAt: ServerMs;
}

/** For half a minute after a lucky catch, ordinary fish pay more; what is left is paid at the end. */
export class Additions implements Feature {
  /**
   * At most one addition runs for a seat. Its `pending` is what the published row, `owes` and the
   * final payment all read.
   */
  private readonly running = new Map<Seat, Addition>();

  constructor(private readonly room: Room) {
    // The list gets a function, not the rows themselves, so the amounts are those of the moment
    // when it is called.
    GrantList.of(room).add(() => [...this.running.values()].map(rowOf));
  }

  prize(hit: Hit): Prize | undefined {
    const { fish, shot } = hit;
    const running = this.running.get(shot.seat);
    const units = fish.multiple * shot.weapon.power;
    const { multiple } = fish;
    // While an addition runs, another such fish starts no second one and falls through to the
    // rules below.
    if (fish.species.symbolId === ADDITION_FISH && !running) {
      const budget = BUDGET * shot.weapon.power;
      const win = () => {
        this.start(hit, budget);
        return {};
      };
      // The worth counts the pot as well as the coins: a multiple of 10 at power 5 gives 50 units
      // and a pot of 100, so the worth is 150.
      return { parts: [{ fish, units }], multiple, worth: units + budget, win };
    }
    if (!running || fish.species.kind !== 'fish') return undefined;
    // The extra can't exceed what is left: at 50 percent a catch of 200 units would bring 100, but
    // with 30 pending it brings 30.
    const extra = Math.min(running.pending, wholeHundredths((units * running.percent) / 100));
    const win = () => {
      // The pot shrinks only if the fish is really caught.
      running.pending -= extra;
      return {};
    };
    // The addition was won before: it doesn't make the fish harder to catch.
    return { parts: [{ fish, units: units + extra }], multiple, worth: units, win };
  }

  step(now: ServerMs): void {
    for (const [seat, addition] of this.running) {
      // An emptied pot ends at the next step, without waiting for its time. Deleting the current
      // entry of a Map during this loop is allowed.
      if (addition.pending === 0 || now >= addition.startsAt + ADDITION_MS) this.end(seat, addition, now);
    }
  }

  owes(seat: Seat): number {
    return this.running.get(seat)?.pending ?? 0;
  }

  leave(seat: Seat, now: ServerMs): void {
    const running = this.running.get(seat);
    if (running) this.end(seat, running, now);
  }

  private start({ shot: { seat }, at }: Hit, pending: number): void {
    const { room } = this;
    const grantId = GrantList.of(room).nextId();
    const addition: Addition = { grantId, seat, percent: oneOf(room.random, ADDITION_PERCENTS), startsAt: at, pending };
    this.running.set(seat, addition);
    tell(room, { kind: 'marl-addition', ...eventOf(addition), at, phase: 'start' });
  }

  private end(seat: Seat, addition: Addition, at: ServerMs): void {
    // Removed first, so that `owes` no longer counts a pot that is about to be paid.
    this.running.delete(seat);
    tell(this.room, { kind: 'marl-addition', ...eventOf(addition), at, phase: 'end' });
    // The end is told in either case, a payment only if units were left.
    if (addition.pending === 0) return;
    tell(this.room, { kind: 'marl-budget-paid', ...ofSeat(seat), at, ...pay(addition, addition.pending) });
  }
}

const eventOf = ({ seat, grantId, percent, startsAt }: Addition) => ({
  ...STAMP,
  ...ofSeat(seat),
  grantId,
  addition: percent,
  startsAt,
  expiresAt: startsAt + ADDITION_MS,
});

const rowOf = (addition: Addition): AuthorityFeatureGrant => ({
  type: 'marl-addition',
  ...eventOf(addition),
  remainingUnits: String(addition.pending),
  active: true,
});
