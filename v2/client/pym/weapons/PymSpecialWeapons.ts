/*
 * Keeps each seat's special cannon and the effects of special shots in step with the battle. Room
 * updates choose a weapon for each seat, a launch shows the fired weapon and sets off its cannon,
 * and an impact adds effects to the field. All cannon changes go through `show`, which also
 * remembers the type on the seat, so that a later room update can keep another player's paid
 * cannon. `tick` has to keep running for cannons to animate and for finished effects to go.
 */
import type { SceneNode } from '../../../../engine/index';
import type { PymMode } from '../../../src/records/pym';
import type { BattlePart, Shooter, TableView } from '../../battle-driver/parts/part';
import type { ImpactBody, LaunchBody, TableMember } from '../../battle-driver/records';
import type { TimedArt } from '../cannons/timed-art';
import { pymMagazineActive } from '../magazines/PymMagazineState';
import { PymSpecialCannon, specialFort } from './PymSpecialCannon';
import { pymFreeWeapon } from './PymWeaponPresentation';
import { pymWeaponEffects } from './weapon-effects';

interface Station {
  readonly barrel: SceneNode;
  /** The ordinary cannon. */
  readonly native: { readonly root: SceneNode } | undefined;
}

interface View {
  readonly pymPack: number;
  readonly pymMode: PymMode;
  readonly field: SceneNode;
  readonly stations: ReadonlyMap<number, Station>;
}

interface Seat {
  readonly station: Station;
  readonly cannon: PymSpecialCannon;
  /**
   * The type shown last, be it free, paid or 0; `paidBy` reads it back.
   */
  type: number;
}

/** Shows free and paid weapons: their cannons on the seats, and what their shots do where they hit. */
export class PymSpecialWeapons implements BattlePart {
  private readonly seats = new Map<number, Seat>();
  /**
   * `end` is on the same clock as the `now` given to `tick`.
   */
  private effects: { readonly art: TimedArt; readonly end: number }[] = [];

  constructor(
    private readonly view: View,
    /** The player's paid cannon in use; 0 for none. */
    private readonly ownPaid: () => number,
  ) {}

  members({ room, own }: TableView): void {
    for (const member of room.members as TableMember[]) {
      const { seat, magazine, pymMode } = member;
      // Free shots come first: only a 0 here lets the paid type through in the `||` below.
      const free = magazine && pymMagazineActive(magazine) ? magazine.type : 0;
      if (member === own) this.show(seat, free || this.ownPaid(), this.view.pymMode, true);
      else this.show(seat, free || this.paidBy(seat), pymMode, false);
    }
  }

  launch({ seat, combat, pymMode }: LaunchBody, { own, now }: Shooter): void {
    // Showing comes before attacking, so that a cannon built for this very shot is the one that
    // fires.
    this.show(seat, combat.mechanic.dragon7001?.type ?? 0, pymMode, own);
    this.seats.get(seat)?.cannon.attack(now);
  }

  impact({ combat }: ImpactBody, { own, now }: Shooter): void {
    const { mechanic, impacts } = combat;
    const type = mechanic.dragon7001?.type ?? 0;
    const ending = new Set(mechanic.endedProjectileIds);
    const ended = new Set<string>();
    for (const { x, y, projectileId = '' } of impacts) {
      // A shot ends once, however many fish it touches then.
      if (ended.has(projectileId)) continue;
      // With impacts a, b, a and only a ending, the first a plays its ending, b plays its hit
      // effects, and the second a is skipped. A shot that goes on plays its hit effects at each
      // impact.
      const ends = ending.has(projectileId);
      if (ends) ended.add(projectileId);
      for (const art of pymWeaponEffects(this.view.pymPack, type, ends, own)) {
        this.view.field.add(art.node).at(x, y);
        this.effects.push({ art, end: now + art.durationMs });
      }
    }
  }

  tick(now: number): void {
    for (const { cannon } of this.seats.values()) cannon.tick(now);
    if (this.effects.length === 0) return;
    // The two tests are exact opposites, so an effect is disposed of in the same tick that drops
    // it: with an end of 500 it stays at 499 and goes at 500.
    for (const { art, end } of this.effects) if (now >= end) art.dispose();
    this.effects = this.effects.filter(({ end }) => now < end);
  }

  /**
   * Disposing of a cannon makes the seat's ordinary one visible again. The remembered types go
   * too, so others' paid cannons stay away until their next launch.
   */
  clear(): void {
    for (const { cannon } of this.seats.values()) cannon.dispose();
    for (const { art } of this.effects) art.dispose();
    this.seats.clear();
    this.effects = [];
  }

  /** What another player has paid for shows until he fires something else. */
  private paidBy(seat: number): number {
    // A free type is remembered as well, but it must not outlive its magazine, so it counts as 0
    // here.
    const type = this.seats.get(seat)?.type ?? 0;
    return pymFreeWeapon(this.view.pymPack, type) ? 0 : type;
  }

  private show(seat: number, type: number, mode: PymMode | undefined, own: boolean): void {
    const entry = this.seatOf(seat);
    if (!entry) return;
    const { pymPack: pack } = this.view;
    const fort = specialFort(pack, type, mode);
    // Only others' cannons fade, never in 7001, and only where the fort's record asks for it.
    const fades = !own && pack !== 7001 && fort?.fort.isAlphaByOther === true;
    entry.type = type;
    entry.cannon.show(fort, Date.now(), fades);
  }

  /** Every player has a station of his own, which may follow another's on the same seat. */
  private seatOf(seat: number): Seat | undefined {
    const station = this.view.stations.get(seat);
    const known = this.seats.get(seat);
    // Compared by identity: a new station on the same seat has other nodes, so the old cannon is
    // disposed of and the remembered type starts again at 0.
    if (known && known.station === station) return known;
    known?.cannon.dispose();
    this.seats.delete(seat);
    // Without an ordinary cannon there is nothing to stand in for, and `show` then does nothing.
    if (!station?.native) return undefined;
    const entry = {
      station,
      cannon: new PymSpecialCannon(this.view.pymPack, station.barrel, station.native.root),
      type: 0,
    };
    this.seats.set(seat, entry);
    return entry;
  }
}
