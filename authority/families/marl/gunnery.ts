import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import { cannonSeats } from '../../../v2/src/mirror-marl/world/contract';
import { MUZZLE_LENGTH } from '../../../v2/src/mirror-marl/world/terms';
import type { AuthorityProjectile, ServerMs } from '../../../v2/src/records/authority';
import type { Point } from '../../../v2/src/records/geometry';
import { ofSeat } from '../../rooms/events';
import { directionTo } from '../../rooms/flight';
import type { Feature, FireOrder, Shot, Weapon } from '../../rooms/room';
import { SEA_SCALE, toField, toSea } from './sea';

/** World units per second. */
const BULLET_SPEED = 1400;
/** The room ends a shot by then; clients hide it. */
const FLIGHT_MS = 5000;
export const SHOT_INTERVAL_MS = 200;

/** The ordinary cannon with a bet. */
export const cannon = ({ power }: Pick<FireOrder, 'power'>): Weapon => ({
  type: 0,
  power,
  cost: power,
  stake: power,
  intervalMs: SHOT_INTERVAL_MS,
  speed: BULLET_SPEED * SEA_SCALE,
  launch: {},
});

/** Lets shots start from the family's own cannons, and tells of them in the family's world. */
export class Gunnery implements Feature {
  private readonly cannons: readonly Point[];

  constructor(sourceId: MarlSourceId) {
    this.cannons = cannonSeats(sourceId);
  }

  launched(shot: Shot): void {
    const base = this.cannons[shot.seat.number]!;
    const direction = directionTo(base, shot.target ? toSea(shot.target.place) : shot.order.aim);
    const muzzle = { x: base.x + direction.x * MUZZLE_LENGTH, y: base.y + direction.y * MUZZLE_LENGTH };
    shot.place = toField(muzzle);
    shot.direction = direction;
    shot.flight = { ...shot.flight, from: shot.place, direction };
    // The launch is told with these fields in place of the room's own.
    Object.assign(shot.weapon.launch!, seaFields(muzzle));
  }
}

const seaFields = (position: Point) => ({ position, speed: BULLET_SPEED });

export const projectileRow = (shot: Shot, now: ServerMs): AuthorityProjectile => ({
  id: shot.id,
  ...ofSeat(shot.seat),
  shotSeq: shot.order.seq,
  at: now,
  bornAt: shot.launchedAt,
  expiresAt: shot.launchedAt + FLIGHT_MS,
  direction: shot.direction,
  ...seaFields(toSea(shot.place)),
});
