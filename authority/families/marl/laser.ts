/*
 * Keeps a laser for each seat. Hits by paid shots raise its charge and put a share of their cost
 * into its bank. Once the charge is enough for the last bet, an aim request moves money from the
 * bank to a beam, and steps let the beam catch fish and pay for them until its time or money runs
 * out. Money lies either in the bank or in the beam, and what is left there is paid when the beam
 * ends or the player leaves.
 */
import { gunDirection, WIDEST_LASER } from '../../../v2/src/mirror-marl/aim';
import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import { cannonSeats } from '../../../v2/src/mirror-marl/world/contract';
import { requireValue, type Fields } from '../../../v2/src/primitives';
import type { AuthorityFeatureGrant, ServerMs } from '../../../v2/src/records/authority';
import type { Point } from '../../../v2/src/records/geometry';
import { payable } from '../../accounts/purse';
import { ofSeat, tell } from '../../rooms/events';
import { PerSeat } from '../../rooms/PerSeat';
import type { Feature, Hit, Room, Seat, Shot } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';
import { GrantList, pay, type Debt } from './grants';
import { LASER } from './rule-records';
import { toSea } from './sea';
import { besideRay, catchWithin, ordinaryFish, partsOf, sumOf } from './victims';

/** What goes into the laser of every stake that a hit spends; the prizes return as much less. */
export const LASER_SHARE = LASER.budgetBps / 10_000;

const BEAM_WIDTH = 100;
/** The beam catches one fish at a time. */
const CATCH_EVERY_MS = 250;

interface Beam extends Debt {
  readonly grantId: string;
  readonly startedAt: ServerMs;
  angle: number;
  nextCatchAt: ServerMs;
}

interface Laser {
  /** The bet of the last shot. */
  power: number;
  charge: number;
  /**
   * Units owed to the player even if he never fires the laser.
   */
  bank: number;
  revision: number;
  beam?: Beam;
}

/** The laser: paid shots charge it, and its beam pays what they have put aside. */
export class Lasers implements Feature {
  private readonly lasers = new PerSeat<Laser>(() => ({ power: this.room.bets[0]!, charge: 0, bank: 0, revision: 0 }));

  private readonly cannons: readonly Point[];

  constructor(
    private readonly room: Room,
    sourceId: MarlSourceId,
  ) {
    this.cannons = cannonSeats(sourceId);
    // The list calls this for each state it gives, so the rows show the lasers as they are then.
    GrantList.of(room).add(() => [...this.lasers].map(([seat, laser]) => rowOf(seat, laser)));
  }

  readonly requests = {
    'marl-laser5004-aim': (seat, { angle }, now) => {
      const laser = this.lasers.of(seat);
      // NaN fails this comparison too, so it can't become a beam's angle.
      requireValue(typeof angle === 'number' && Math.abs(angle) <= WIDEST_LASER, 'MARL5004_LASER_ANGLE');
      requireValue(laser.beam || isReady(laser), 'MARL5004_LASER_NOT_READY');
      // A running beam is only turned: it keeps its money and its end time.
      if (laser.beam) laser.beam.angle = angle;
      else this.start(seat, laser, angle, now);
      laser.revision += 1;
      return {};
    },
  } satisfies FeatureRequests;

  after({ seat, weapon }: Shot, hit: Hit | undefined): undefined {
    // Misses and free shots neither charge the laser nor change the bet it goes by.
    if (!hit || weapon.cost === 0) return;
    const laser = this.lasers.of(seat);
    laser.power = weapon.power;
    // The show speeds up the charge alone; the bank still gets the ordinary share.
    laser.charge += weapon.cost * (this.room.show === 'laser' ? 50 : 1);
    laser.bank += payable(seat.purse, weapon.cost * LASER_SHARE);
    laser.revision += 1;
  }

  step(now: ServerMs): void {
    // Gives players a laser, and so a row, before their first hit. Seats that are marked as gone
    // are passed over, or a laser that leave has deleted would come back.
    for (const seat of this.room.seats) if (seat.goneAt === undefined) this.lasers.of(seat);
    for (const [seat, laser] of this.lasers) {
      const { beam } = laser;
      if (!beam) continue;
      if (now >= beam.startedAt + LASER.durationMs || beam.pending === 0) this.end(laser, beam, now);
      else if (now >= beam.nextCatchAt) this.sweep(seat, laser, beam, now);
    }
  }

  /**
   * Asks with get, so that the question alone makes no laser; a seat without one is owed 0.
   */
  owes(seat: Seat): number {
    const { bank = 0, beam } = this.lasers.get(seat) ?? {};
    return bank + (beam?.pending ?? 0);
  }

  leave(seat: Seat, now: ServerMs): void {
    const laser = this.lasers.of(seat);
    // The beam's rest and the bank are separate amounts, so a player may get two closing awards.
    // Both must be paid before the laser is deleted.
    if (laser.beam) this.end(laser, laser.beam, now);
    if (laser.bank > 0) this.payRest({ seat, pending: laser.bank }, { reason: 'close' }, now);
    this.lasers.delete(seat);
  }

  private start(seat: Seat, laser: Laser, angle: number, now: ServerMs): void {
    // With 5000 in the bank and a limit of 3000, the beam gets 3000 and 2000 stay for a later one.
    const pending = Math.min(laser.bank, LASER.maxGrantCostOdds * laser.power);
    const grantId = GrantList.of(this.room).nextId();
    laser.bank -= pending;
    laser.charge = 0;
    laser.beam = { grantId, seat, pending, startedAt: now, angle, nextCatchAt: now + CATCH_EVERY_MS };
  }

  private sweep(seat: Seat, laser: Laser, beam: Beam, now: ServerMs): void {
    const { room } = this;
    // Set before the search, so a sweep that finds nothing waits its 250 ms as well.
    beam.nextCatchAt = now + CATCH_EVERY_MS;
    const base = this.cannons[seat.number]!;
    const direction = gunDirection(seat.number, beam.angle);
    const isHit = (place: Point) => besideRay(base, direction, toSea(place)) < BEAM_WIDTH;
    const touched = ordinaryFish(room, base).flatMap(({ fish }) => (isHit(fish.place) ? [fish] : []));
    // A fish must fit into what the beam still has. With 900 left and a bet of 100, of multiples
    // 5, 8 and 12 the last would cost 1200, so 8 is taken. The fish of 5 and 12 are told as
    // touched but alive.
    const best = touched.filter((fish) => fish.multiple * laser.power <= beam.pending);
    const [next] = best.sort((a, b) => b.multiple - a.multiple);
    if (!next) return;
    const caught = catchWithin(room, [next], laser.power, beam.pending);
    laser.revision += 1;
    tell(room, {
      kind: 'marl-laser5004-award',
      ...STAMP_OF_LASER,
      ...ofSeat(seat),
      at: now,
      grantId: beam.grantId,
      tail: false,
      reason: 'hit',
      parts: partsOf(caught),
      aliveFishIds: touched.flatMap((fish) => (fish === next ? [] : [fish.id])),
      ...pay(beam, sumOf(caught)),
    });
  }

  private end(laser: Laser, beam: Beam, now: ServerMs): void {
    delete laser.beam;
    laser.revision += 1;
    // A beam that has spent everything ends without a closing award.
    if (beam.pending > 0) this.payRest(beam, { reason: 'finish', grantId: beam.grantId }, now);
  }

  private payRest(debt: Debt, cause: { reason: 'finish' | 'close'; grantId?: string }, at: ServerMs): void {
    const rest = { ...cause, tail: true, parts: [], aliveFishIds: [] };
    const stamp = { ...STAMP_OF_LASER, ...ofSeat(debt.seat), at };
    tell(this.room, { kind: 'marl-laser5004-award', ...stamp, ...rest, ...pay(debt, debt.pending) });
  }
}

const STAMP_OF_LASER = { contract: LASER.contract, ruleVersion: LASER.ruleVersion };

/**
 * The mark follows the last bet, so a higher bet can make a ready laser unready again.
 */
const criticalOf = ({ power }: Laser) => LASER.chargeCostOdds * power;
const isReady = (laser: Laser) => laser.charge >= criticalOf(laser) && laser.bank > 0;

/**
 * A beam counts before readiness, since charge gathered while it runs may already be enough for
 * the next. The charge is shown up to the mark at most: 700 of 500 appears as 500.
 */
function rowOf(seat: Seat, laser: Laser): AuthorityFeatureGrant {
  const { beam, bank, charge, revision } = laser;
  const critical = criticalOf(laser);
  const row: Fields = {
    type: 'marl-laser5004',
    ...STAMP_OF_LASER,
    ...ofSeat(seat),
    grantId: `laser_${seat.sessionId}`,
    revision,
    state: beam ? 2 : isReady(laser) ? 1 : 4,
    powerUnits: String(Math.min(charge, critical)),
    criticalUnits: String(critical),
    bankUnits: String(bank),
    pendingUnits: String(bank + (beam?.pending ?? 0)),
    ...(beam && { active: beamRow(beam) }),
  };
  return row as AuthorityFeatureGrant;
}

const beamRow = ({ grantId, angle, startedAt, pending }: Beam) => ({
  grantId,
  angle,
  startedAt,
  expiresAt: startedAt + LASER.durationMs,
  pendingUnits: String(pending),
});
