import { requireValue, type Fields } from '../../../v2/src/primitives';
import type { AuthorityProjectile, ServerMs } from '../../../v2/src/records/authority';
import { canAimAt } from '../../../v2/src/vosk/aim';
import { VOSK_CANNONS } from '../../../v2/src/vosk/cannons';
import type { VoskSourceId } from '../../../v2/src/vosk/products';
import { isRangeLevel, VOSK_WEAPONS, weaponLevel, weaponLevels, weaponNumber } from '../../../v2/src/vosk/weapons';
import { directionTo } from '../../rooms/flight';
import type { FireOrder, Hit, Room, Shot, Weapon } from '../../rooms/room';
import { flipped, POND_SCALE, toField, toPond } from './pond';
import type { TablePart } from './table';

/** Pond units per second. */
export const BULLET_SPEED = 1500;
/** From a cannon's pivot to the end of its barrel. */
const BARREL = 90;

export const isRangeWeapon = (sourceId: VoskSourceId, { type }: Weapon) => isRangeLevel(sourceId, weaponLevel(type));

/** A shot of a cannon, for what it costs there. */
export function cannonShot(sourceId: VoskSourceId, type: number, cost: number, intervalMs: number): Weapon {
  const speed = isRangeLevel(sourceId, weaponLevel(type)) ? 0 : BULLET_SPEED / POND_SCALE;
  return { type, power: cost, cost, stake: cost, intervalMs, speed, launch: {} };
}

/** The cannon that a player fires. Each is for one of the room's bets; where none is named, the bet tells the cannon. */
export function armCannon({ power: bet, weapon }: FireOrder, { rules, bets }: Room): Weapon {
  const sourceId = rules.sourceId as VoskSourceId;
  const { betOf, betsFor } = VOSK_WEAPONS[sourceId];
  const isAsked = (level: number) => (weapon === undefined ? level >= 0 : weaponNumber(level) === weapon);
  const asked = weaponLevels(sourceId).filter(isAsked);
  requireValue(asked.length > 0, 'VOSK_UNKNOWN_WEAPON');
  const level = asked.find((each) => bets[betOf(each)] === bet);
  requireValue(level !== undefined, 'BET_NOT_ALLOWED');
  return cannonShot(sourceId, weaponNumber(level), bet * betsFor(level), rules.shotIntervalMs);
}

/** Lets the shots start from this family's cannons, and tells of them as its presentations see them. */
export class Gunnery implements TablePart {
  constructor(private readonly sourceId: VoskSourceId) {}

  launched(shot: Shot): void {
    const cannon = VOSK_CANNONS[this.sourceId][shot.seat.number]!;
    const isRange = isRangeWeapon(this.sourceId, shot.weapon);
    requireValue(canAimAt(shot.order.aim, isRange), 'AIM_INVALID');
    const aim = shot.target ? toPond(shot.target.place) : shot.order.aim;
    const direction = directionTo(cannon, aim);
    const muzzle = { x: cannon.x + direction.x * BARREL, y: cannon.y + direction.y * BARREL };
    shot.place = toField(isRange ? aim : muzzle);
    shot.direction = flipped(direction);
    shot.flight = { ...shot.flight, from: shot.place, direction: shot.direction };
    // The room's own record of the launch is told with these fields in place of its own.
    const position = isRange ? aim : muzzle;
    Object.assign(shot.weapon.launch!, { position, direction, speed: shot.weapon.speed * POND_SCALE });
  }

  after({ place }: Shot, hit: Hit | undefined): Fields {
    return { position: toPond(hit?.place ?? place) };
  }
}

export function projectileRow(shot: Shot, at: ServerMs): AuthorityProjectile {
  const { seat, order, weapon, target, place, direction } = shot;
  const { type, speed, grantId } = weapon;
  return {
    sessionId: seat.sessionId,
    seat: seat.number,
    shotSeq: order.seq,
    at,
    nativeWeaponType: type,
    position: toPond(place),
    direction: flipped(direction),
    speed: speed * POND_SCALE,
    aim: order.aim,
    free: grantId !== undefined,
    ...(grantId !== undefined && { grantId }),
    ...(target && { targetFishId: target.id }),
  };
}
