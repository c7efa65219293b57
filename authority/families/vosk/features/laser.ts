/*
 * Gives a seat a beam that it aims once, backed by a budget from the grant book. A laser comes
 * from a backpack item or from the capture of a Laser fish and waits in the list until the beam
 * request gives it a direction. From then on step strikes with it every 800 ms or a little later,
 * paying for the fish out of the budget. When the laser's time is up, aimed or not, step closes
 * the budget and drops it.
 */
import { fail, requireValue, type Fields } from '../../../../v2/src/primitives';
import type { AuthorityFeatureGrant, ServerMs } from '../../../../v2/src/records/authority';
import type { Point } from '../../../../v2/src/records/geometry';
import { VOSK_CANNONS } from '../../../../v2/src/vosk/cannons';
import { isPoint } from '../../../../v2/src/vosk/numbers';
import { BEAM_MS } from '../../../../v2/src/vosk/page/free-time';
import type { VoskSourceId } from '../../../../v2/src/vosk/products';
import { LASER_WEAPON } from '../../../../v2/src/vosk/weapons';
import { ofSeat, tell } from '../../../rooms/events';
import { directionTo, distance } from '../../../rooms/flight';
import { inReach } from '../../../rooms/hits';
import type { Fish, Hit, Prize, Room, Seat } from '../../../rooms/room';
import type { FeatureRequests } from '../../../rooms/requests';
import { bonusOf, prizeOf } from '../bonuses';
import { multipleAt } from '../fish-row';
import { type Budget, type BudgetTerms, type GrantBook, grantRow, termsOf } from '../grants';
import { rewardParts } from '../parts';
import { toPond } from '../pond';
import type { TablePart } from '../table';

const LASTS_MS = 120_000;
/** The beam strikes at once and then again and again. */
const PULSE_MS = 800;
/**
 * To either side of the axis, so the beam is 140 wide in all.
 */
const HALF_WIDTH = 70;
const FISH_PER_PULSE = 3;

interface Laser {
  readonly budget: Budget;
  readonly item: Fields | undefined;
  /**
   * Missing until the seat has aimed; step strikes only with lasers that have one.
   */
  direction?: Point;
  /**
   * The expiry of the budget at first, and the end of the beam once it is aimed.
   */
  endsAt: ServerMs;
  pulseAt: ServerMs;
}

/** One aimed beam, which takes the fish in its way until its budget is used up. The rest is paid at its end. */
export class Lasers implements TablePart {
  private lasers: Laser[] = [];
  private readonly sourceId: VoskSourceId;

  constructor(
    private readonly room: Room,
    private readonly book: GrantBook,
  ) {
    this.sourceId = room.rules.sourceId as VoskSourceId;
  }

  readonly requests = {
    beam: (seat, { aimX: x, aimY: y }, now) => {
      // Looks for a laser still waiting, so a beam already under way can't be turned. A second
      // request takes another waiting laser or fails.
      const laser = this.lasers.find(({ budget, direction }) => budget.seat === seat && !direction);
      const aim = { x, y };
      requireValue(isPoint(aim), 'INVALID_AIM');
      const cannon = VOSK_CANNONS[this.sourceId][seat.number]!;
      // A point on the cannon itself gives no direction to shoot in.
      requireValue(distance(cannon, aim) > 1, 'VOSK_AIM_ZERO');
      if (!laser) return fail('FREE_NOT_GRANTED');
      // All checks are done by now, so a refused request leaves the laser waiting. The new endsAt
      // replaces the expiry: a beam aimed at the last moment still gets its full BEAM_MS. With
      // pulseAt at now, the next step strikes.
      Object.assign(laser, { direction: directionTo(cannon, aim), endsAt: now + BEAM_MS, pulseAt: now });
      return { grantId: laser.budget.grantId, at: now };
    },
  } satisfies FeatureRequests;

  /** Gives a beam from the backpack. */
  give(terms: BudgetTerms, item: Fields): Budget {
    return this.charge(this.book.open(terms), item).budget;
  }

  prize(hit: Hit): Prize | undefined {
    const bonus = bonusOf(this.room, hit.fish);
    if (bonus?.kind !== 'Laser') return undefined;
    const { fish, shot } = hit;
    const total = fish.multiple * shot.weapon.power;
    const win = () => {
      // Charged inside win, so the grant exists only once the fish has been won.
      const laser = this.charge(this.book.open(termsOf(hit, total, LASTS_MS)));
      return { sourceFeature: bonus.kind, grant: rowOf(laser) };
    };
    return prizeOf(this.room, bonus, { parts: [{ fish, units: 0 }], multiple: fish.multiple, win }, total);
  }

  step(now: ServerMs): void {
    const isOver = (laser: Laser) => now >= laser.endsAt;
    for (const laser of this.lasers) {
      // The end is tested before the pulse, so a step that finds both due closes the laser without
      // another strike.
      if (isOver(laser)) this.book.close(laser.budget, now);
      else if (laser.direction && now >= laser.pulseAt) this.strike(laser, laser.direction, now);
    }
    this.lasers = this.lasers.filter((laser) => !isOver(laser));
  }

  grants(): AuthorityFeatureGrant[] {
    return this.lasers.map(rowOf);
  }

  leave(seat: Seat, now: ServerMs): void {
    this.lasers = this.book.closeAll(this.lasers, seat, now);
  }

  /** A beam that is never aimed ends with its time. */
  private charge(budget: Budget, item?: Fields): Laser {
    // The pulseAt of 0 has no effect yet, since step ignores it until there is a direction.
    const laser = { budget, item, endsAt: budget.expiresAt, pulseAt: 0 };
    this.lasers.push(laser);
    return laser;
  }

  private strike(laser: Laser, direction: Point, now: ServerMs): void {
    // Counted from now and not from the pulse that was due, so late steps can't bunch pulses
    // together. It is set before the search, so a beam that finds nothing also waits its 800 ms.
    laser.pulseAt = now + PULSE_MS;
    const { budget } = laser;
    const { seat, grantId } = budget;
    const parts: { fish: Fish; units: number }[] = [];
    let paid = 0;
    for (const fish of this.inBeam(seat, direction)) {
      const units = multipleAt(this.sourceId, fish, now) * budget.power;
      // A fish too dear for the rest of the budget is passed over, and a cheaper one after it may
      // still fit. With 100 left and fish of 60, 50 and 30 units, the first and third are taken
      // for 90.
      if (parts.length === FISH_PER_PULSE || paid + units > budget.left) continue;
      parts.push({ fish, units });
      paid += units;
    }
    if (parts.length === 0) return;
    // One payment covers the whole pulse, and it comes before the event that reports the balance.
    this.book.pay(budget, paid);
    for (const { fish } of parts) this.room.fish.delete(fish.id);
    tell(this.room, {
      kind: 'beam',
      ...ofSeat(seat),
      at: now,
      grantId,
      reason: 'hit',
      captured: true,
      parts: rewardParts(parts),
      reward: String(paid),
      balanceUnits: String(seat.purse.balance),
    });
  }

  private inBeam(seat: Seat, direction: Point): Fish[] {
    const { room } = this;
    const cannon = VOSK_CANNONS[this.sourceId][seat.number]!;
    return [...room.fish.values()].filter((fish) => {
      // Brought into the pond's coordinates, in which the cannons and the aim are given too.
      const { x, y } = toPond(fish.place);
      const [dx, dy] = [x - cannon.x, y - cannon.y];
      // The dot product is positive for fish in front of the cannon. The cross product below is
      // the distance from the beam's axis, provided that direction has length 1. With direction
      // (0, -1), a fish at dx 50, dy -400 is ahead and 50 aside, so it is in the beam; at dx 90 it
      // is not.
      const isAhead = dx * direction.x + dy * direction.y > 0;
      const aside = Math.abs(dx * direction.y - dy * direction.x);
      return fish.species.kind === 'fish' && isAhead && aside <= HALF_WIDTH && inReach(room, fish);
    });
  }
}

/**
 * A laser counts as one remaining shot before and during its beam; only active and direction tell
 * the two apart.
 */
const rowOf = ({ budget, item, direction }: Laser): AuthorityFeatureGrant => ({
  type: 'free-magazine',
  ...grantRow(budget),
  nativeWeaponType: LASER_WEAPON,
  remaining: 1,
  active: direction !== undefined,
  ...(direction && { direction }),
  ...item,
});
