import { AMOUNT_SCALE } from '../../../v2/src/numeric/money';
import { requireValue, type Fields } from '../../../v2/src/primitives';
import type { PymAccumulator } from '../../../v2/src/records/pym';
import { award, payable } from '../../accounts/purse';
import { PerSeat } from '../../rooms/PerSeat';
import type { Feature, Hit, Room, Seat, Shot } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';

/** What goes into the pot of every stake that a hit spends; the prizes return as much less. */
export const POT_SHARE = 0.02;
/** A pot opens at ten of the room's middle bets. */
const BETS_TO_OPEN = 10;

/** Clients show a third of a tenth as the ingot: it comes out in hundredths of a coin, and the rest waits. */
const STEP = (30 * AMOUNT_SCALE) / 100;

interface Pot {
  available: number;
  revision: number;
}

/** The pot of 7003: each player's own, filled by his paid hits and emptied when he asks for it, or leaves. */
export class SavingsPot implements Feature {
  private readonly pots = new PerSeat<Pot>(() => ({ available: 0, revision: 0 }));
  private readonly minimum: number;

  constructor(private readonly room: Room) {
    this.minimum = BETS_TO_OPEN * room.bets[Math.floor(room.bets.length / 2)]!;
  }

  readonly requests = {
    accumulator: (seat, _, at) => {
      const pot = this.pots.of(seat);
      requireValue(pot.available >= this.minimum, 'SOURCE_ACCUMULATOR_NOT_READY');
      const rest = pot.available % STEP;
      const reward = pot.available - rest;
      pot.available = rest;
      pot.revision += 1;
      award(seat.purse, reward);
      return {
        balanceUnits: String(seat.purse.balance),
        accumulator: this.recordOf(seat),
        rewardUnits: String(reward),
        at,
      };
    },
  } satisfies FeatureRequests;

  after({ seat, weapon }: Shot, hit: Hit | undefined): Fields | undefined {
    if (!hit || weapon.cost === 0) return undefined;
    const pot = this.pots.of(seat);
    const before = pot.available;
    const delta = payable(seat.purse, weapon.cost * POT_SHARE);
    pot.available += delta;
    pot.revision += 1;
    return {
      poolAccrual: {
        contract: 'pym-paid-accrual-v1',
        beforeUnits: String(before),
        deltaUnits: String(delta),
        afterUnits: String(pot.available),
        revision: pot.revision,
      },
    };
  }

  state() {
    return {
      accumulators: this.room.seats.filter(({ goneAt }) => goneAt === undefined).map((seat) => this.recordOf(seat)),
    };
  }

  owes(seat: Seat): number {
    return this.pots.get(seat)?.available ?? 0;
  }

  leave(seat: Seat): void {
    award(seat.purse, this.owes(seat));
    this.pots.delete(seat);
  }

  private recordOf(seat: Seat): PymAccumulator {
    const { available, revision } = this.pots.of(seat);
    return {
      sessionId: seat.sessionId,
      enabled: true,
      available,
      minimum: this.minimum,
      maximum: Number.MAX_SAFE_INTEGER,
      progressBps: Math.min(10_000, Math.floor((available * 10_000) / this.minimum)),
      revision,
    };
  }
}
