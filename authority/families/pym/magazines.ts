import { requireValue, type Fields } from '../../../v2/src/primitives';
import { PYM_DRILL as DRILL, PYM_REFILL, pymNativeShotInterval, pymWeapon } from '../../../v2/src/pym/weapons';
import type { AuthorityFeatureGrant } from '../../../v2/src/records/authority';
import type { SourcePackId } from '../../../v2/src/records/source-pack';
import { award, payable } from '../../accounts/purse';
import { ofSeat, tell } from '../../rooms/events';
import type { Feature, FireOrder, Hit, Prize, Room, Seat, Shot, Weapon } from '../../rooms/room';
import { BULLET_SPEED } from './bullets';
import { winkOf } from './winks';

/** The drill is one projectile that bores through fish after fish. Each contact is a round. */
const DRILL_SPEED = BULLET_SPEED * 1.5;

interface Magazine {
  readonly grantId: string;
  readonly type: number;
  readonly power: number;
  remaining: number;
  flying: number;
}

/** Which weapon a weapon fish brings, by game and symbol; the upgrade crab improves the cannon that caught it. */
const WEAPONS: Record<SourcePackId, Record<number, (held: number) => number>> = {
  7001: { 200: () => 1, 201: (held) => (pymWeapon(7001, held)?.improvedBy === 201 ? held + 1 : 2), 202: () => DRILL },
  7003: { 200: () => 5, 201: () => DRILL },
  7004: { 200: () => 9, 201: () => 8 },
};
/**
 * The cannon that takes over the rounds of the one that caught it, by how much higher its type is: in 7001 the next
 * better, else one of the same kind.
 */
const REPLACED_BY: Record<SourcePackId, number> = { 7001: 1, 7003: 0, 7004: 0 };

/**
 * Free weapons. A caught weapon fish fills a magazine whose rounds cost nothing and win like paid ones. A round that
 * hits nothing comes back, and what is left when the player leaves is paid out at its worth.
 */
export class Magazines implements Feature {
  private readonly held = new Map<Seat, Magazine[]>();
  private lastGrant = 0;

  constructor(
    private readonly room: Room,
    private readonly pack: SourcePackId,
  ) {}

  arm(seat: Seat, order: FireOrder): Weapon | undefined {
    const magazine = this.held.get(seat)?.[0];
    if (!magazine) return undefined;
    const { type, power, remaining, flying, grantId } = magazine;
    // Fired before he knew of the weapon: it mustn't go off by itself.
    requireValue(Number(order.weapon) === type, 'FIRE_TOO_FAST');
    const drill = type === DRILL;
    requireValue(remaining > 0 && !(drill && flying > 0), 'FREE_WEAPON_IN_FLIGHT');
    return {
      type,
      power,
      cost: 0,
      stake: power,
      intervalMs: pymNativeShotInterval(this.pack, type),
      speed: drill ? DRILL_SPEED : BULLET_SPEED,
      grantId,
      piercing: drill,
      ...winkOf(this.pack, type, order),
    };
  }

  launched(shot: Shot): void {
    const magazine = this.magazineOf(shot);
    if (!magazine) return;
    magazine.flying += 1;
    if (magazine.type !== DRILL) magazine.remaining -= 1;
  }

  prize({ fish, shot }: Hit): Prize | undefined {
    const weapon = WEAPONS[this.pack][fish.species.symbolId];
    if (!weapon) return undefined;
    const held = this.magazineOf(shot);
    const type = weapon(held?.type ?? 0);
    const { power } = shot.weapon;
    // A machine cannon that catches another cannon crab with its own rounds is refilled.
    const refilled = this.pack === PYM_REFILL.pack && type === PYM_REFILL.type && held?.type === type;
    const replaced = held && type === held.type + REPLACED_BY[this.pack] ? held : undefined;
    const carried = (refilled ? held : replaced)?.remaining ?? 0;
    const rounds = refilled ? PYM_REFILL.count : type === DRILL ? fish.multiple : 2 * fish.multiple;
    const count = Math.min(rounds, pymWeapon(this.pack, type)!.rounds! - carried);
    if (count <= 0) return undefined;
    return {
      parts: [{ fish, units: 0 }],
      multiple: fish.multiple,
      worth: this.worth(count, power),
      win: () => ({ grant: refilled ? this.refill(shot, held!, count) : this.fill(shot, type, count, replaced) }),
    };
  }

  after(shot: Shot, hit: Hit | undefined): Fields | undefined {
    const magazine = this.magazineOf(shot);
    if (!magazine) return undefined;
    const drill = magazine.type === DRILL;
    if (drill && hit) magazine.remaining -= 1;
    if (!drill && !hit) magazine.remaining += 1;
    if (drill && magazine.remaining === 0) this.room.shots.delete(shot);
    if (this.room.shots.has(shot)) return undefined;
    magazine.flying -= 1;
    if (magazine.remaining === 0 && magazine.flying === 0) this.close(shot.seat, magazine);
    return undefined;
  }

  state() {
    return { features: [...this.held].flatMap(([seat, magazines]) => magazines.map((row) => rowOf(seat, row))) };
  }

  /** The rounds of a drill stay in its magazine while it bores. */
  owes(seat: Seat): number {
    const rounds = ({ type, remaining, flying }: Magazine) => remaining + (type === DRILL ? 0 : flying);
    return (this.held.get(seat) ?? []).reduce((sum, row) => sum + this.worth(rounds(row), row.power), 0);
  }

  leave(seat: Seat): void {
    award(seat.purse, payable(seat.purse, this.owes(seat)));
    this.held.delete(seat);
  }

  private worth(rounds: number, power: number): number {
    return Math.floor(rounds * power * this.room.rules.returnShare);
  }

  private magazineOf({ seat, weapon }: Shot): Magazine | undefined {
    return this.held.get(seat)?.find(({ grantId }) => grantId === weapon.grantId);
  }

  private fill({ seat, weapon }: Shot, type: number, count: number, replaced: Magazine | undefined): Fields {
    const own = this.held.get(seat) ?? [];
    const remaining = count + (replaced?.remaining ?? 0);
    const magazine = { grantId: `grant_${++this.lastGrant}`, type, power: weapon.power, remaining, flying: 0 };
    if (replaced) {
      replaced.remaining = 0;
      own.unshift(magazine);
    } else own.push(magazine);
    this.held.set(seat, own);
    return { ...rowOf(seat, magazine), count, active: own[0] === magazine };
  }

  private refill({ seat, order }: Shot, magazine: Magazine, count: number): Fields {
    magazine.remaining += count;
    const refillId = `${magazine.grantId}_refill_${order.seq}`;
    return { ...rowOf(seat, magazine), count, active: true, refillId, refillPolicy: PYM_REFILL.policy };
  }

  private close(seat: Seat, magazine: Magazine): void {
    const left = this.held.get(seat)!.filter((other) => other !== magazine);
    if (left.length > 0) this.held.set(seat, left);
    else this.held.delete(seat);
    const { grantId } = magazine;
    tell(this.room, {
      kind: 'pym-grant-closed',
      ...ofSeat(seat),
      at: this.room.now,
      grantId,
      removedProjectileIds: [],
    });
  }
}

/** A drill on its way has one contact with it: clients count that one themselves. */
const rowOf = (seat: Seat, { grantId, type, remaining, flying, power }: Magazine): AuthorityFeatureGrant => ({
  type: 'free-magazine',
  grantId,
  ...ofSeat(seat),
  nativeWeaponType: type,
  remaining: type === DRILL ? remaining - flying : remaining,
  power,
});
