/*
 * Keeps the seated players and draws their cannons, balances, wagers and coin effects. `take`
 * builds a seat and puts it in `all`, `leave` removes it and destroys its actors, and the methods
 * that change a seat do nothing for an empty place. The shown balance is the real one less what
 * `hold` keeps back. `tick` has to run regularly for the clips to move.
 */
import { corvoFortLevel } from '../../../../src/mirror-corvo/cannon';
import type { ExtraBetMode } from '../../../../src/mirror-corvo/extra-bets';
import { CORVO_GUN_BASES } from '../../../../src/mirror-corvo/geometry';
import type { SeatRow } from '../../../../src/mirror-corvo/messages';
import { corvoCannonGlow } from '../../../../src/mirror-corvo/shot-look';
import type { Point } from '../../../../src/records/geometry';
import type { VexaSpine38 } from '../../../kit/skeleton';
import { PEER_ALPHA, playClip, queueClip, type CorvoPond } from '../CorvoPond';
import type { SeatPlate } from '../hud/SeatPlate';
import { corvoMoney } from '../money';

/** Cannons 1 to 3 go by the bet; 4 is the gauss cannon, 5 the lightning's. */
export type FortType = 1 | 2 | 3 | 4 | 5;
export const GAUSS_FORT = 4;
export const LIGHTNING_FORT = 5;

/**
 * A new object is made whenever a place is taken, so comparing objects tells whether the same
 * player still sits there.
 */
export interface Seat {
  readonly place: number;
  readonly gun: VexaSpine38;
  /** The glow of an extra bet. */
  readonly pressure: VexaSpine38;
  readonly credit: VexaSpine38;
  balance: number;
  /** What of it the player doesn't see yet. */
  held: number;
  /** Degrees. */
  angle: number;
  type: FortType;
  /** Without an extra bet's multiple. */
  basisPower: number;
  /** Seconds of play; until then the coins that have come are seen. */
  creditUntil: number;
}

/** The players with their cannons. */
export class Seats {
  readonly all = new Map<number, Seat>();

  constructor(
    private readonly pond: CorvoPond,
    /** By their places on the screen. */
    private readonly plates: readonly SeatPlate[],
  ) {}

  get own(): Seat | undefined {
    return this.all.get(this.pond.ownSeat);
  }

  /**
   * Plates are ordered by place on the screen, so the seat number has to be translated first.
   */
  plateOf(seat: number): SeatPlate {
    return this.plates[this.pond.view.placeOf(seat)]!;
  }

  /** Where a cannon stands, as it is drawn. */
  spotOf(seat: number): Point {
    return this.pond.view.point(CORVO_GUN_BASES[seat]!);
  }

  /** Which cannon a bet has. */
  fortOf(bet: number): FortType {
    return corvoFortLevel(this.pond.bets, bet);
  }

  take(place: number, { userPoint, betIndex }: SeatRow): void {
    // Comes before `leave`, so a row that is turned down doesn't disturb whoever sits there.
    if (!CORVO_GUN_BASES[place] || !Number.isSafeInteger(userPoint)) return;
    this.leave(place);
    const { pond } = this;
    const { forts } = pond.layers;
    const plate = this.plateOf(place);
    const spot = this.spotOf(place);
    // Cannons at the top are mirrored vertically; `turn` reverses the angle to match.
    const side = pond.view.isBottom(place) ? 1 : -1;
    // An index outside the bets falls back to the first bet.
    const basisPower = pond.bets[betIndex] ?? pond.bets[0]!;
    const [pressure, gun] = [pond.actor('pressure', forts), pond.actor('fort', forts)];
    for (const { node } of [pressure, gun]) node.at(spot.x, spot.y).scale(1, side);
    pressure.node.visible = false;
    const credit = pond.actor('credit', plate.credit);
    plate.credit.add(credit.node, 0);
    playClip(credit, ['normal'], false);
    plate.credit.alpha = pond.isOwn(place) ? 1 : PEER_ALPHA;
    const type = this.fortOf(basisPower);
    playClip(gun, [`Type0${type}_idle`], true);
    // The balance is -1 until `setBalance` accepts one, which must be 0 or more.
    const seat = { place, gun, pressure, credit, balance: -1, held: 0, angle: 0, type, basisPower, creditUntil: 0 };
    // Must come before `setBalance`, which finds the seat through the map.
    this.all.set(place, seat);
    this.setBalance(place, userPoint);
    this.showWager(place, basisPower);
  }

  leave(place: number): void {
    const seat = this.all.get(place);
    if (!seat) return;
    this.all.delete(place);
    for (const actor of [seat.gun, seat.pressure, seat.credit]) actor.destroy();
  }

  setBalance(place: number, units: number): void {
    const seat = this.all.get(place);
    if (!seat || !Number.isSafeInteger(units) || units < 0) return;
    seat.balance = units;
    this.showBalance(seat);
  }

  private showBalance({ place, balance, held }: Seat): void {
    // A balance of 125 with 20 held shows as 105; it never shows below zero.
    this.plateOf(place).balance.show(corvoMoney(Math.max(0, balance - held)));
  }

  /** The authority has paid a prize whose show is still to come: the balance doesn't tell it before `tell` is called. */
  hold(place: number, units: number): () => void {
    const seat = this.all.get(place);
    // Callers get a function in any case and can call it without checking for a seat.
    if (!seat) return () => {};
    const change = (by: number) => {
      seat.held += by;
      // The seat object is remembered, so a hold that ends after the player has left doesn't
      // redraw the balance of the next one.
      if (this.all.get(place) === seat) this.showBalance(seat);
    };
    change(units);
    // To be called once, as each call takes the units off again. Holds add up: with 20 and 30
    // held, releasing the 20 leaves 30.
    return () => change(-units);
  }

  showWager(place: number, units: number): void {
    this.plateOf(place).wager.show(corvoMoney(units));
  }

  /** Lets the cannon glow by its extra bet. */
  showExtra(place: number, mode: ExtraBetMode): void {
    const seat = this.all.get(place);
    const clip = corvoCannonGlow(mode);
    if (!seat) return;
    seat.pressure.node.visible = clip !== undefined;
    if (clip !== undefined) playClip(seat.pressure, [clip], true);
  }

  turn(place: number, angle: number): void {
    const seat = this.all.get(place);
    if (!seat) return;
    seat.angle = angle;
    seat.gun.node.rotation = this.pond.view.isBottom(place) ? -angle : angle;
  }

  setFort(place: number, type: FortType): void {
    const seat = this.all.get(place);
    // Returns early for the same type so that the idle clip isn't started over.
    if (!seat || seat.type === type) return;
    seat.type = type;
    playClip(seat.gun, [`Type0${type}_idle`, `Type0${type}_wait`], true);
  }

  fire(place: number, type: FortType): void {
    const seat = this.all.get(place);
    if (!seat) return;
    // Switches the cannon first, so it keeps the new type even when that type has no firing clip.
    this.setFort(place, type);
    if (!seat.gun.has(`Type0${type}_fire`)) return;
    seat.gun.play(`Type0${type}_fire`, false, true);
    queueClip(seat.gun, `Type0${type}_idle`, true);
  }

  /** Coins have come. */
  collect(place: number): void {
    const seat = this.all.get(place);
    if (!seat?.credit.has('play')) return;
    seat.credit.play('play', false, true);
    queueClip(seat.credit, 'normal', false);
    // `tick` moves the coin clip up to this time, a tenth of a second past its length. Coins that
    // come meanwhile restart the clip and set a new end.
    seat.creditUntil = this.pond.shows.now + seat.credit.duration('play') + 0.1;
  }

  tick(seconds: number): void {
    const { now } = this.pond.shows;
    for (const { gun, credit, pressure, creditUntil } of this.all.values()) {
      gun.tick(seconds);
      if (now < creditUntil) credit.tick(seconds);
      // A hidden glow stands still; `showExtra` starts its clip when it makes it visible.
      if (pressure.node.visible) pressure.tick(seconds);
    }
  }
}
