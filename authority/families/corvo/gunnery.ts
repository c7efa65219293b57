import { corvoBulletSpeed, corvoFortLevel } from '../../../v2/src/mirror-corvo/cannon';
import { EXTRA_BET_MODES, PASSED_FISH } from '../../../v2/src/mirror-corvo/extra-bets';
import { corvoGunBase, corvoShotIntervalMs } from '../../../v2/src/mirror-corvo/geometry';
import type { CorvoWager } from '../../../v2/src/mirror-corvo/room-state';
import { fail, requireValue } from '../../../v2/src/primitives';
import type { AuthorityProjectile, ServerMs } from '../../../v2/src/records/authority';
import { ofSeat } from '../../rooms/events';
import { directionTo } from '../../rooms/flight';
import type { Feature, FireOrder, Room, Seat, Shot, Weapon } from '../../rooms/room';
import { PLANE_SCALE, toField, toPlane } from './plane';

const SHOTS_PER_SEAT = 40;

export interface CorvoWeapon extends Weapon {
  readonly wager: CorvoWager;
  /** Whether its shots swim past a kind of fish. */
  passes(symbolId: number): boolean;
}

/** A stake is one of the room's bets in one of the modes. Unless the mode is named, the lowest one that fits counts. */
export function wagerOf({ bets }: Room, power: number, named: unknown): CorvoWager {
  const fits = EXTRA_BET_MODES.filter((mode) => bets.includes(power / mode));
  const extraBetMode = fits.find((mode) => named === undefined || named === mode);
  if (extraBetMode === undefined) return fail('MIRROR_CORVO_EXTRA_BET_MODE');
  return { power, basisPower: power / extraBetMode, extraBetMode };
}

/** Fires the cannons from the family's own seats, and tells of the shots in the family's world. */
export class Gunnery implements Feature {
  constructor(private readonly room: Room) {}

  arm(seat: Seat, order: FireOrder): CorvoWeapon {
    const { room } = this;
    const flying = [...room.shots].filter((shot) => shot.seat === seat).length;
    requireValue(flying < SHOTS_PER_SEAT, 'MIRROR_CORVO_BULLET_LIMIT');
    const wager = wagerOf(room, order.power, order.corvoExtraBetMode);
    const { power, basisPower, extraBetMode } = wager;
    return {
      type: 0,
      power,
      cost: power,
      stake: power,
      intervalMs: corvoShotIntervalMs,
      speed: corvoBulletSpeed(corvoFortLevel(room.bets, basisPower)) * PLANE_SCALE,
      launch: { basisPower, extraBetMode },
      wager,
      passes: (symbolId) => PASSED_FISH[extraBetMode].includes(symbolId),
    };
  }

  launched(shot: Shot): void {
    const position = corvoGunBase(shot.seat.number);
    const direction = directionTo(position, shot.target ? toPlane(shot.target.place) : shot.order.aim);
    shot.place = toField(position);
    shot.direction = direction;
    shot.flight = { ...shot.flight, from: shot.place, direction };
    // The launch is told with these fields in place of the room's own.
    Object.assign(shot.weapon.launch!, { position, speed: shot.weapon.speed / PLANE_SCALE });
  }
}

export const projectileRow = (
  { id, seat, order, weapon, place, direction }: Shot,
  at: ServerMs,
): AuthorityProjectile => ({
  id,
  ...ofSeat(seat),
  shotSeq: order.seq,
  at,
  power: weapon.power,
  position: toPlane(place),
  direction,
  speed: weapon.speed / PLANE_SCALE,
});
