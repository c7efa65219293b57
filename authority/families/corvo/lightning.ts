/*
 * Saves a share of the cost of hits for each seat and lets a full bank be spent on a beam.
 * Activation moves the money from the bank into a grant, the launch turns the grant into a beam,
 * and the end puts the rest back, so the same units are never in both places. Requests start these
 * stages, while step makes the catches and closes what has run out of time. Every stage is told to
 * the room with the seat's balance, so a catch is paid before it is told.
 */
import { corvoDirection, corvoGunBase } from '../../../v2/src/mirror-corvo/geometry';
import {
  LIGHTNING_CONTRACT,
  type CorvoLightningGrant,
  type CorvoLightningNews,
  type CorvoRoomState,
} from '../../../v2/src/mirror-corvo/room-state';
import { isInteger, requireValue, type Fields } from '../../../v2/src/primitives';
import type { ServerMs } from '../../../v2/src/records/authority';
import { award, payable } from '../../accounts/purse';
import { ofSeat, tell } from '../../rooms/events';
import { touchedAt } from '../../rooms/flight';
import { inReach } from '../../rooms/hits';
import { PerSeat } from '../../rooms/PerSeat';
import type { Feature, Fish, Hit, Room, Seat, Shot } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';
import { budgetFields, type WonBudget } from './budget';
import type { GaussCannons } from './gauss';
import { wagerOf } from './gunnery';
import { PLANE_SCALE, toField } from './plane';

/** What goes into the lightning cannon of every stake that a hit spends; the prizes return as much less. */
export const LIGHTNING_SHARE = 0.05;
/** For looking at it the development setting gives the bank a present. */
const SHOWN_SHARE = 4;
/** A full meter holds so many bets. */
const METER_BETS = 40;

/**
 * A grant that isn't launched in this time ends, and its whole budget goes back into the bank.
 */
const AIM_MS = 60_000;
const BEAM_MS = 6000;
/**
 * The first catch is due 250 ms after the launch and the beam is over at 6000, which leaves room
 * for 23 catches at most.
 */
const CATCH_EVERY_MS = 250;
/**
 * Width and length are measured on the family's plane, not on the room's field.
 */
const BEAM_WIDTH = 80;
const BEAM_LENGTH = 2000;
const BULLET_ID = /^[\w-]{1,64}$/;

interface Grant extends WonBudget {
  /**
   * Until the launch this is the limit for aiming, from then on the end of the beam.
   */
  expiresAt: ServerMs;
  effects: number;
  beam?: { readonly angle: number; readonly bulletId: string; readonly firedAt: ServerMs; nextCatchAt: ServerMs };
}

interface Cannon {
  bank: number;
  grant?: Grant;
}

/**
 * The lightning cannon: hits fill its bank, and a full one buys a beam that catches fish as long as the bank can pay
 * them. What the beam leaves over stays in the bank, and the player takes it with him when he goes.
 */
export class LightningCannons implements Feature {
  private readonly cannons = new PerSeat<Cannon>(() => ({ bank: 0 }));
  /**
   * One count serves all seats, so two grants of a room don't share an id.
   */
  private lastGrant = 0;

  constructor(
    private readonly room: Room,
    private readonly gauss: GaussCannons,
  ) {}

  readonly requests = {
    activateLightning: (seat, { power, corvoExtraBetMode }, now) => {
      requireValue(isInteger(power, 1), 'MIRROR_CORVO_LIGHTNING_SHOT');
      const wager = wagerOf(this.room, power, corvoExtraBetMode);
      const cannon = this.cannons.of(seat);
      // The meter goes by basisPower and not by the whole stake: at a basisPower of 100 it is full
      // at 4000. A bank may hold more by then, and all of it goes into the grant.
      const isFull = cannon.bank >= METER_BETS * wager.basisPower;
      requireValue(isFull && !cannon.grant && !this.gauss.holds(seat), 'MIRROR_CORVO_LIGHTNING_NOT_READY');
      const { bank } = cannon;
      const grantId = `lightning_${++this.lastGrant}`;
      // The cannon stays open for hits, which now fill the next meter. That is why the end of a
      // grant adds to the bank and doesn't overwrite it.
      cannon.bank = 0;
      cannon.grant = { ...wager, grantId, total: bank, left: bank, expiresAt: now + AIM_MS, effects: 0 };
      this.announce(seat, cannon.grant, 'grant', now);
      return {};
    },

    launchLightning: (seat, { angle, bulletId }, now) => {
      const { grant } = this.cannons.of(seat);
      requireValue(grant && !grant.beam, 'MIRROR_CORVO_LIGHTNING_NOT_GRANTED');
      // NaN fails this comparison as well, so it is refused like an angle that is too large.
      const isAimed = typeof angle === 'number' && Math.abs(angle) <= 360;
      requireValue(isAimed && typeof bulletId === 'string' && BULLET_ID.test(bulletId), 'MIRROR_CORVO_LIGHTNING_SHOT');
      grant.beam = { angle, bulletId, firedAt: now, nextCatchAt: now + CATCH_EVERY_MS };
      grant.expiresAt = now + BEAM_MS;
      this.announce(seat, grant, 'launch', now);
      return {};
    },
  } satisfies FeatureRequests;

  /**
   * A miss adds nothing. In normal play a hit with a shot that costs 200 asks payable for 10
   * units.
   */
  after({ seat, weapon }: Shot, hit: Hit | undefined): undefined {
    const share = this.room.show === 'lightning' ? SHOWN_SHARE : LIGHTNING_SHARE;
    if (hit) this.cannons.of(seat).bank += payable(seat.purse, weapon.cost * share);
  }

  step(now: ServerMs): void {
    for (const [seat, cannon] of this.cannons) {
      const { grant } = cannon;
      if (!grant) continue;
      // The end is tested first, so a late step can't catch anything with a beam whose time is
      // over.
      if (now >= grant.expiresAt) this.end(seat, cannon, grant, now);
      else if (grant.beam && now >= grant.beam.nextCatchAt) this.strike(seat, grant, grant.beam, now);
    }
  }

  state(): Pick<CorvoRoomState, 'lightningStates'> {
    const rowOf = (seat: Seat) => ({ ...ofSeat(seat), ...publicState(this.cannons.get(seat) ?? { bank: 0 }) });
    return { lightningStates: this.room.seats.map(rowOf) };
  }

  /**
   * Counts both places, because an open grant has taken its money out of the bank.
   */
  owes(seat: Seat): number {
    const { bank = 0, grant } = this.cannons.get(seat) ?? {};
    return bank + (grant?.left ?? 0);
  }

  /**
   * An open grant must end before the payment, since that brings its rest back into the bank.
   * Deleting the cannon then keeps the same units from being paid again.
   */
  leave(seat: Seat, now: ServerMs): void {
    const cannon = this.cannons.get(seat);
    if (!cannon) return;
    if (cannon.grant) this.end(seat, cannon, cannon.grant, now);
    award(seat.purse, cannon.bank);
    this.cannons.delete(seat);
  }

  /** Catches the best fish in the beam that the rest of the bank can pay. */
  private strike(seat: Seat, grant: Grant, beam: NonNullable<Grant['beam']>, now: ServerMs): void {
    // Counts from now and not from the time that was due, so a late step isn't followed by a burst
    // of catches. An empty beam waits as long as a lucky one.
    beam.nextCatchAt = now + CATCH_EVERY_MS;
    const { room } = this;
    const { power, left } = grant;
    // With 1000 left at a power of 100, a multiple of 10 can still be paid, while a 12 is passed
    // over for something cheaper.
    const isPaid = ({ multiple }: Fish) => multiple * power <= left;
    const struck = this.inBeam(seat, beam.angle).filter(isPaid);
    const [fish] = struck.sort((a, b) => b.multiple - a.multiple);
    if (!fish) return;
    const units = fish.multiple * power;
    grant.left -= units;
    award(seat.purse, units);
    room.fish.delete(fish.id);
    const { symbolId } = fish.species;
    this.tellHit(seat, grant, 'hit', now, { captured: true, fishId: fish.id, symbolId, reward: String(units) });
  }

  /**
   * Takes only the plain kind; bosses and special fish swim through the beam.
   */
  private inBeam({ number }: Seat, angle: number): Fish[] {
    const base = corvoGunBase(number);
    const direction = corvoDirection(number, angle);
    const from = toField(base);
    const to = toField({ x: base.x + direction.x * BEAM_LENGTH, y: base.y + direction.y * BEAM_LENGTH });
    // Only the beam needs scaling here, as the radius of a species is already in the units of the
    // field.
    const halfWidth = (BEAM_WIDTH / 2) * PLANE_SCALE;
    return [...this.room.fish.values()].filter(
      (fish) =>
        fish.species.kind === 'fish' &&
        inReach(this.room, fish) &&
        touchedAt(from, to, fish.place, fish.species.radius + halfWidth) !== undefined,
    );
  }

  private end(seat: Seat, cannon: Cannon, grant: Grant, now: ServerMs): void {
    cannon.bank += grant.left;
    delete cannon.grant;
    this.tellHit(seat, grant, 'finish', now, { captured: false, fishId: 'lightning-end', reward: '0' });
  }

  private announce(seat: Seat, grant: Grant, phase: 'grant' | 'launch', at: ServerMs): void {
    const balanceUnits = String(seat.purse.balance);
    const lightning = newsOf(grant, phase);
    tell(this.room, { kind: `corvo-lightning-${phase}`, ...ofSeat(seat), at, lightning, balanceUnits });
  }

  private tellHit(seat: Seat, grant: Grant, phase: 'hit' | 'finish', at: ServerMs, outcome: Fields): void {
    const balanceUnits = String(seat.purse.balance);
    tell(this.room, { kind: 'impact', ...ofSeat(seat), at, ...outcome, lightning: newsOf(grant, phase), balanceUnits });
  }
}

/**
 * Each call uses up a number: the third news of lightning_2 has the effectId lightning_2_3. Call
 * it once for each message; grantRow shows the grant without counting.
 */
function newsOf(grant: Grant, phase: CorvoLightningNews['phase']): CorvoLightningNews {
  const { grantId, power, basisPower, extraBetMode, total, left, beam } = grant;
  grant.effects += 1;
  return {
    contract: LIGHTNING_CONTRACT,
    grantId,
    effectId: `${grantId}_${grant.effects}`,
    phase,
    power,
    basisPower,
    extraBetMode,
    totalBudget: String(total),
    budgetRemaining: String(left),
    ...(phase === 'launch' && beam && { angle: beam.angle, bulletId: beam.bulletId, firedAt: beam.firedAt }),
  };
}

const publicState = ({ bank, grant }: Cannon) => ({
  enabled: true,
  bankUnits: String(bank),
  // The meter is full when ten times this is the bet.
  bonusCumulativeRate: Math.floor(bank / METER_BETS) / 10,
  bonusRateBase: 1,
  ...(grant && { grant: grantRow(grant) }),
});

function grantRow(grant: Grant): CorvoLightningGrant {
  const { expiresAt, beam } = grant;
  return {
    active: true,
    ...budgetFields(grant),
    expiresAt,
    ...(beam && { firedAt: beam.firedAt, bulletID: beam.bulletId, angle: beam.angle }),
  };
}
