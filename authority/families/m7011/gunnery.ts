import { FREE_SHOT, NORMAL_SHOT, PAID_CANNONS, RANGE_SHOT, SHOT_INTERVALS } from '../../../v2/src/mirror7011/weapons';
import { MIRROR7011_BARREL, MIRROR7011_SEATS } from '../../../v2/src/mirror7011/world/sea';
import { fail, requireValue, type Fields } from '../../../v2/src/primitives';
import type { AuthorityProjectile, ServerMs } from '../../../v2/src/records/authority';
import type { Point } from '../../../v2/src/records/geometry';
import { directionTo } from '../../rooms/flight';
import type { Feature, Fish, FireOrder, Hit, Shot, Weapon } from '../../rooms/room';
import { shotFields } from '../../rooms/shooting';
import { SEA_SCALE, toField, toSea } from './sea';

export const SHOT_INTERVAL_MS = 200;
export const TARGET_GONE = 'MIRROR_TARGET_UNAVAILABLE';
/** Sea units a second. */
const BULLET_SPEED = 1300;
/** A range attack is for small fish: its reserve must always pay the one that it hits first. */
export const RANGE_HIGHEST = 20;

const weapon = (type: number, power: number, cost: number, intervalMs: number): Weapon => ({
  type,
  power,
  cost,
  stake: cost || power,
  intervalMs,
  speed: BULLET_SPEED * SEA_SCALE,
  launch: {},
});

/** A shot that a magazine pays for. */
export const freeWeapon = (type: typeof FREE_SHOT | typeof RANGE_SHOT, power: number, grantId: string): Weapon => ({
  ...weapon(type, power, 0, SHOT_INTERVALS[type]),
  grantId,
});

/** The seat's own cannon, or a paid one that costs several bets and needs a fish to aim at. */
export function cannon({ power, weapon: asked = NORMAL_SHOT, targetFishId }: FireOrder): Weapon {
  if (asked === NORMAL_SHOT) return weapon(NORMAL_SHOT, power, power, SHOT_INTERVAL_MS);
  // The last free shot may just have ended: the client asks again.
  if (asked === FREE_SHOT || asked === RANGE_SHOT) fail('FIRE_TOO_FAST');
  const type = asked as 11 | 12;
  const { ratio } = PAID_CANNONS.get(type) ?? fail('WEAPON_INVALID');
  requireValue(targetFishId !== undefined, TARGET_GONE);
  return weapon(type, power, power * ratio, SHOT_INTERVALS[type]);
}

export function canHit({ species, multiple }: Fish, { type }: Weapon): boolean {
  if (type === RANGE_SHOT) return species.kind === 'fish' && multiple <= RANGE_HIGHEST;
  return species.symbolId >= (PAID_CANNONS.get(type)?.firstSymbol ?? 0);
}

/** Lets shots start from the family's own cannons, and tells of them in the family's sea. */
export class Gunnery implements Feature {
  launched(shot: Shot): void {
    const { x, z: y } = MIRROR7011_SEATS[shot.seat.number]!;
    const direction = directionTo({ x, y }, shot.target ? toSea(shot.target.place) : shot.order.aim);
    const muzzle = { x: x + direction.x * MIRROR7011_BARREL, y: y + direction.y * MIRROR7011_BARREL };
    shot.place = toField(muzzle);
    shot.direction = direction;
    shot.flight = { ...shot.flight, from: shot.place, direction };
    // The launch is told with these fields in place of the room's own.
    Object.assign(shot.weapon.launch!, seaFields(muzzle));
  }

  after(shot: Shot, hit: Hit | undefined): Fields {
    return { position: toSea(hit?.place ?? shot.place) };
  }
}

const seaFields = (position: Point) => ({ position, speed: BULLET_SPEED });

export const projectileRow = (shot: Shot, now: ServerMs): AuthorityProjectile => ({
  ...shotFields(shot),
  ...seaFields(toSea(shot.place)),
  bornAt: shot.launchedAt,
  at: now,
});
