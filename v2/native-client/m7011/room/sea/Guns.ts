/*
 * Keeps one cannon per seat, turns it, and plays its recoil when a shot is fired. The table's
 * state decides in follow which cannons exist, while shots and the player's aim change weapon and
 * direction in between. All of them go through arm, which replaces the actor when the weapon
 * differs. The frame tick ends recoils and poses the actors, so the other methods just leave yaw
 * and times in the shared map.
 */
import type { M7011Model, Point3 } from '../../../../src/packages/model';
import { carried, type M7011Actor } from '../../art';
import type { M7011News, M7011Part } from '../M7011Part';
import { clipMs, type M7011Table } from '../M7011Table';

interface Gun {
  /** Whose it is. */
  readonly userId: string | undefined;
  readonly actor: M7011Actor;
  readonly weapon: number;
  readonly idle: M7011Model;
  yaw: number;
  /** When its clip began, and when it has recoiled. */
  since: number;
  /**
   * Zero means that the idle clip is playing.
   */
  recoilsUntil: number;
}

const ABOVE_ALL_FISH = 20_000;

/** Which way something looks that goes along x and z. */
export const headingOf = (x: number, z: number): number => (Math.atan2(-x, -z) * 180) / Math.PI;

/** The cannons of all players at the table. */
export class Guns implements M7011Part {
  private readonly guns = new Map<number, Gun>();

  constructor(private readonly table: M7011Table) {}

  /** The player's own follows his weapon, those of others their last shot. */
  follow(): void {
    const { table, guns } = this;
    const { players } = table.model;
    for (const [seat, { actor, userId }] of guns) {
      // The user is compared as well as the seat: when somebody else sits down there, the old
      // cannon goes and he starts with weapon 0 unless the seat is the player's own.
      if (players.some((player) => player.seat === seat && player.userId === userId)) continue;
      actor.dispose();
      guns.delete(seat);
    }
    for (const { seat } of players)
      this.arm(seat, seat === table.ownSeat ? table.weapon : (guns.get(seat)?.weapon ?? 0));
  }

  meet({ event: { projectile }, isLate }: M7011News): void {
    if (!projectile) return;
    const { seat, direction, bulletType = 0 } = projectile;
    const { table } = this;
    // A late shot neither turns the cannon nor makes it recoil.
    if (!isLate) this.fire(seat, bulletType, headingOf(direction.x, direction.z));
    const sound = table.art.fireSounds.get(bulletType);
    if (seat === table.ownSeat && sound !== undefined) table.sounds.effect(sound);
  }

  /** Turns the player's own cannon towards a point. */
  aim(point: Point3): void {
    const { table } = this;
    const fort = table.fort(table.ownSeat);
    const gun = fort && this.arm(table.ownSeat, table.weapon);
    // Straight along negative z gives 0 degrees, along negative x 90.
    if (gun) gun.yaw = headingOf(point.x - fort.x, point.z - fort.z);
  }

  tick(): void {
    const { table } = this;
    const { now, art } = table;
    for (const [seat, gun] of this.guns) {
      if (gun.recoilsUntil && now >= gun.recoilsUntil) {
        gun.recoilsUntil = 0;
        // The idle clip starts from its beginning, not at the age that the recoil had reached.
        gun.since = now;
        gun.actor.setModel(gun.idle);
      }
      // It stays over its plate while the camera flies with the boss.
      gun.actor.pose(carried(art.camera, table.fort(seat)!), gun.yaw, Math.max(0, now - gun.since));
    }
  }

  private fire(seat: number, weapon: number, yaw: number): void {
    const gun = this.arm(seat, weapon);
    if (!gun) return;
    gun.yaw = yaw;
    const recoil = this.table.art.recoil.get(weapon);
    if (!recoil?.clip) return;
    const { now } = this.table;
    // A second shot during the recoil keeps the model and just restarts its clip. After a change
    // of weapon the cannon is new, its recoilsUntil is 0, and the model is set.
    if (!gun.recoilsUntil) gun.actor.setModel(recoil);
    gun.since = now;
    gun.recoilsUntil = now + clipMs(recoil);
  }

  private arm(seat: number, weapon: number): Gun | undefined {
    const { table, guns } = this;
    const known = guns.get(seat);
    // A seat without a place gets no new cannon, and the same weapon keeps its actor and its
    // running clip.
    if (!table.fort(seat) || known?.weapon === weapon) return known;
    const idle = table.art.guns.get(weapon);
    // This comes before the old actor is disposed, so a missing model leaves the previous cannon
    // in place.
    if (!idle) throw new Error('M7011_GUN_UNAVAILABLE');
    known?.actor.dispose();
    const actor = table.actor(idle, ABOVE_ALL_FISH);
    const userId = table.model.players.find((player) => player.seat === seat)?.userId;
    // The direction survives a change of weapon; a running recoil doesn't.
    const gun = { userId, actor, weapon, idle, yaw: known?.yaw ?? 0, since: table.now, recoilsUntil: 0 };
    guns.set(seat, gun);
    return gun;
  }

  dispose(): void {
    for (const { actor } of this.guns.values()) actor.dispose();
  }
}
