/*
 * Handles prizes that are shown before they are paid. The plan is drawn while a hit is being
 * priced, because its total is the worth of the capture; only a win opens it as a debt. It then
 * stays in the open list, from which rows and debts are read, until the player completes it, its
 * time is up or he leaves. All three go through pay, which settles the whole amount.
 */
import { CIRCLE_FISH, PEARL_FISH, type WHEEL_FACTORS, WHEEL_FISH } from '../../../v2/src/mirror-marl/specials';
import { fail, requireValue, type Fields } from '../../../v2/src/primitives';
import type { AuthorityFeatureGrant, ServerMs } from '../../../v2/src/records/authority';
import { weighted } from '../../random';
import type { FeatureStep } from '../../../v2/src/records/commands/authority';
import { ofSeat, tell } from '../../rooms/events';
import type { Feature, Hit, Prize, Room, Seat } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';
import { GrantList, pay, pendingOf, type Debt } from './grants';
import { STAMP } from './rule-records';
import { circlePlan, pearlPlan } from './variant-layouts';

/** Multiplies the wheel's basis of ten bets. */
const WHEEL: readonly { factor: (typeof WHEEL_FACTORS)[number]; weight: number }[] = [
  { factor: 2, weight: 40 },
  { factor: 4, weight: 25 },
  { factor: 6, weight: 16 },
  { factor: 10, weight: 10 },
  { factor: 20, weight: 6 },
  { factor: 30, weight: 3 },
];
/**
 * The weights add up to 100. Drawn in proportion to them, the mean factor is 5.86, so a wheel
 * brings 58.6 bets on average.
 */
const WHEEL_BASIS = 10;

/** Circles wait for the player, who may have several to play. */
const CIRCLE_MS = 60_000;
/** A single pearl opens by itself. */
const PEARL_MS = 5000;

/** Something that the player is shown before it is paid. */
interface Opened extends Debt {
  readonly grantId: string;
  readonly createdAt: ServerMs;
  readonly expiresAt: ServerMs;
  readonly total: number;
  /** The row's fields of its own. */
  readonly record: Fields;
}

type Plan = Pick<Opened, 'total'> & { readonly lasts: number; readonly record: Fields };

/** The wheels, circles and pearls: won by a capture, shown to the player, and then paid in one amount. */
export class SecondStage implements Feature {
  private open: Opened[] = [];
  /**
   * Counts the layouts drawn in this room, including those of captures that are not won.
   */
  private orders = 0;

  constructor(private readonly room: Room) {
    GrantList.of(room).add(() => this.open.map(rowOf));
  }

  readonly requests = {
    'marl-variant-start': (seat, { grantId }, at) => {
      // A wheel's record has no symbolId, so it is refused here along with pearls.
      const feature = this.find(seat, grantId);
      // Clients know of a start for circles alone.
      requireValue(feature.record.symbolId === CIRCLE_FISH, 'MARL_VARIANT_UNKNOWN');
      // Only an event: the start changes neither the debt nor the time at which it is paid by
      // itself.
      tell(this.room, { kind: 'marl-variant-start', ...eventOf(feature), at });
      return {};
    },
    'marl-variant-complete': (seat, command, at) => this.complete(seat, command, at),
    // So asks a client that knows wheels but no second stage.
    'marl-wheel-complete': (seat, command, at) => this.complete(seat, command, at),
  } satisfies FeatureRequests;

  prize(hit: Hit): Prize | undefined {
    const { fish, shot } = hit;
    const plan = this.planOf(hit);
    if (!plan) return undefined;
    // The fish itself brings 0 units at the capture, since its whole value waits in the opened
    // debt. Units here would be paid on top of that.
    return {
      parts: [{ fish, units: 0 }],
      multiple: fish.multiple,
      worth: plan.total,
      win: () => {
        const opened = this.start(shot.seat, plan, hit);
        // A wheel is shown by its capture, the others by their rows.
        const isWheel = plan.record.type === 'marl-wheel';
        return isWheel ? { grant: rowOf(opened) } : { ...STAMP, mechanic: 'marl-stage2' };
      },
    };
  }

  step(now: ServerMs): void {
    // Paying puts a new array in place of the open list, so this loop goes on over the old one and
    // skips nothing.
    for (const feature of this.open) if (now >= feature.expiresAt) this.pay(feature, now);
  }

  owes(seat: Seat): number {
    // A player may have several open at once; their amounts are added.
    return pendingOf(this.open, seat);
  }

  leave(seat: Seat, now: ServerMs): void {
    for (const feature of this.open) if (feature.seat === seat) this.pay(feature, now);
  }

  private planOf({ fish, shot }: Hit): Plan | undefined {
    const { random } = this.room;
    const { symbolId } = fish.species;
    const { power } = shot.weapon;
    if (symbolId === WHEEL_FISH) {
      const { factor } = weighted(random, WHEEL);
      const record = { type: 'marl-wheel', fishId: fish.id, circleMultiplier: factor };
      // A factor of 6 at a bet of 100 makes 6 × 10 × 100 = 6000 units.
      return { total: factor * WHEEL_BASIS * power, lasts: CIRCLE_MS, record };
    }
    if (symbolId !== PEARL_FISH && symbolId !== CIRCLE_FISH) return undefined;
    const plan = symbolId === CIRCLE_FISH ? circlePlan(random) : pearlPlan(random);
    this.orders += 1;
    const { mode, multiple } = plan;
    const layout = plan.layout(power, this.orders);
    const record = { type: 'marl-variant', symbolId, mode, basisUnits: String(power), layout };
    const opensItself = symbolId === PEARL_FISH && mode === 'normal';
    // A normal pearl won at 1000 is paid at 6000 unless it is completed earlier; other pearls and
    // the circles have until 61000.
    return { total: multiple * power, lasts: opensItself ? PEARL_MS : CIRCLE_MS, record };
  }

  private start(seat: Seat, { total, lasts, record }: Plan, { shot, at }: Hit): Opened {
    const opened = {
      grantId: GrantList.of(this.room).nextId(),
      seat,
      createdAt: at,
      expiresAt: at + lasts,
      total,
      pending: total,
      record: { ...record, shotSeq: shot.order.seq },
    };
    this.open.push(opened);
    return opened;
  }

  private complete(seat: Seat, { grantId }: FeatureStep<'marl-variant-complete'>, at: ServerMs): Fields {
    // Needs no start before it, so a pearl or a wheel can be completed as well as a circle.
    this.pay(this.find(seat, grantId), at);
    return {};
  }

  private find(seat: Seat, grantId: string): Opened {
    // The seat must match too, so nobody can start or complete what another player has won.
    const own = this.open.find((feature) => feature.seat === seat && feature.grantId === grantId);
    return own ?? fail('MARL_VARIANT_UNKNOWN');
  }

  private pay(feature: Opened, at: ServerMs): void {
    // Once it is off the list, a repeated request finds nothing and fails, and no later step pays
    // it again.
    this.open = this.open.filter((other) => other !== feature);
    const kind = feature.record.type === 'marl-wheel' ? 'marl-wheel-paid' : 'marl-variant-paid';
    tell(this.room, { kind, ...eventOf(feature), at, ...pay(feature, feature.pending) });
  }
}

const eventOf = ({ grantId, seat, record }: Opened) => ({
  ...STAMP,
  ...ofSeat(seat),
  grantId,
  shotSeq: record.shotSeq as number,
});

/**
 * Built afresh from the debt each time. As payment is in one amount, total and pending are equal
 * while it is open.
 */
const rowOf = (feature: Opened): AuthorityFeatureGrant => ({
  ...feature.record,
  ...eventOf(feature),
  createdAt: feature.createdAt,
  expiresAt: feature.expiresAt,
  totalAwardUnits: String(feature.total),
  pendingUnits: String(feature.pending),
});
