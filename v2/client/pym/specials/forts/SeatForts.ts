import type { SceneNode } from '../../../../../engine/index';
import { isPymFree, PYM_DRILL } from '../../../../src/pym/weapons';
import type { PymMode } from '../../../../src/records/pym';
import { attempt } from '../../../battle-base/attempt';
import type { LaunchBody, TableMember } from '../../../battle-base/records';
import { findPymGame } from '../../games';
import { pymMagazineActive } from '../../magazines/PymMagazineState';
import { pymNativeSpecialCannon } from '../../weapons/PymNativeSpecialCannon';
import { SeatFort, type AfterShot } from './SeatFort';
import { landingTime, SpecialFlights, type SpecialFlight } from './SpecialFlights';

export interface Station {
  readonly sessionId: string;
  readonly barrel: SceneNode;
  /** The ordinary cannon; absent when its art is. */
  readonly native: { readonly root: SceneNode } | undefined;
}

interface Seat {
  readonly station: Station;
  readonly fort: SeatFort;
}

/** The special cannons on all seats: they follow free magazines, the player's choice, and what others fire. */
export class SeatForts {
  readonly flights = new SpecialFlights();
  private pack = 0;
  /** See `FortStyle`. */
  private linger = false;
  private ownMode: PymMode = 'normal';
  private readonly modes = new Map<number, PymMode>();
  private readonly seats = new Map<number, Seat>();

  constructor(
    private readonly stations: ReadonlyMap<number, Station>,
    /** The player's paid cannon; 0 for none. */
    private readonly selected: () => number,
  ) {}

  configure(pack: number): void {
    if (pack !== this.pack) this.clear();
    this.pack = pack;
    this.linger = findPymGame(pack)?.forts.linger === true;
  }

  setMode(mode: PymMode, own: TableMember | undefined): void {
    this.ownMode = mode;
    if (own) this.followOwn(own);
  }

  members(members: readonly TableMember[], own: TableMember | undefined): void {
    this.forgetGone();
    for (const member of members) {
      const { seat, pymMode } = member;
      if (pymMode) this.modes.set(seat, pymMode);
      if (member === own) this.followOwn(own);
      else this.show(seat, this.heldBy(member) || this.typeAt(seat), false);
    }
  }

  /** Shows what the player's next shot comes from. */
  followOwn(own: TableMember): void {
    this.show(own.seat, this.heldBy(own) || this.selected(), true);
  }

  launch({ seat, combat, pymMode }: LaunchBody, own: boolean, now: number): void {
    const { linger, flights } = this;
    const { mechanic, projectiles } = combat;
    const type = mechanic.dragon7001?.type ?? 0;
    const mode = mechanic.pymMode ?? pymMode;
    if (mode) this.modes.set(seat, mode);
    // An own shot may have left before the player chose another cannon: that one stays.
    if (!own) this.show(seat, type, false);
    if (type === 0) return;
    if (linger) flights.launch(projectiles, now, { seat, type, own });
    const fort = this.seats.get(seat)?.fort;
    if (fort?.type === type) fort.fire(now, this.afterShot(type, landingTime(projectiles, now)));
  }

  /** Gives the shots whose way is over. */
  tick(now: number): SpecialFlight[] {
    this.forgetGone();
    for (const { fort } of this.seats.values()) fort.tick(now);
    return this.flights.land(now);
  }

  isArriving(seat: number, now: number): boolean {
    return this.seats.get(seat)?.fort.isArrivingAt(now) === true;
  }

  clear(): void {
    for (const seat of this.seats.keys()) this.leave(seat);
    this.flights.clear();
    this.modes.clear();
    this.ownMode = 'normal';
  }

  /** The free weapon that a player holds, in some games until the last of its shots has landed. */
  private heldBy({ seat, magazine }: TableMember): number {
    if (magazine && pymMagazineActive(magazine)) return magazine.type;
    const type = this.seats.get(seat)?.fort.type ?? 0;
    return isPymFree(this.pack, type) && this.flights.has(seat) ? type : 0;
  }

  /** What another player has paid for shows until he fires something else. */
  private typeAt(seat: number): number {
    const type = this.seats.get(seat)?.fort.type ?? 0;
    return isPymFree(this.pack, type) ? 0 : type;
  }

  /** A drill takes its cannon along, or locks it. */
  private afterShot(type: number, lands: number): AfterShot {
    if (type !== PYM_DRILL) return 'rests';
    return this.linger ? 'stays' : { awayUntil: lands };
  }

  private show(seat: number, type: number, own: boolean): void {
    const entry = this.seatOf(seat);
    if (!entry) return;
    const { pack, linger, modes, ownMode } = this;
    // One that the pack lacks costs neither another seat's nor the shot.
    attempt(() => {
      const fort = pymNativeSpecialCannon(pack, type, own ? ownMode : (modes.get(seat) ?? 'normal'));
      const faded = !own && linger && fort?.fort.isAlphaByOther === true;
      entry.fort.show(type, fort, performance.now(), faded);
    });
  }

  /** Every player has a station of his own, which may follow another's on the same seat. */
  private seatOf(seat: number): Seat | undefined {
    const station = this.stations.get(seat);
    const known = this.seats.get(seat);
    if (known && known.station === station) return known;
    this.leave(seat);
    if (!station) return undefined;
    const entry = { station, fort: new SeatFort(this.linger, station.barrel, () => station.native?.root) };
    this.seats.set(seat, entry);
    return entry;
  }

  /** Whoever takes a seat at once has a cannon of his own. */
  private forgetGone(): void {
    for (const [seat, { station }] of this.seats) if (this.stations.get(seat) !== station) this.leave(seat);
  }

  private leave(seat: number): void {
    this.seats.get(seat)?.fort.dispose();
    this.seats.delete(seat);
  }
}
