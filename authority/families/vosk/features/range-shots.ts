import type { ServerMs } from '../../../../v2/src/records/authority';
import { weaponLevel } from '../../../../v2/src/vosk/weapons';
import { award, spend } from '../../../accounts/purse';
import { tell } from '../../../rooms/events';
import { inReach, miss } from '../../../rooms/hits';
import type { Fish, Room, Shot } from '../../../rooms/room';
import { shotFields } from '../../../rooms/shooting';
import { isRangeWeapon } from '../gunnery';
import { rewardParts } from '../parts';
import { POND_SCALE, toPond } from '../pond';
import type { TablePart } from '../table';

/** Half the sides of the rectangle that a strike covers, by cannon level, in pond units. */
const REACH: Readonly<Record<number, { x: number; y: number }>> = {
  6: { x: 170, y: 120 },
  7: { x: 220, y: 150 },
  8: { x: 280, y: 190 },
};
const MOST_FISH = 12;

/** The upper cannons of 38002 strike all ordinary fish around the point that they aim at. */
export class RangeShots implements TablePart {
  constructor(private readonly room: Room) {}

  after(shot: Shot): { rangeEmpty: true } | undefined {
    return isRangeWeapon(38002, shot.weapon) ? { rangeEmpty: true } : undefined;
  }

  step(now: ServerMs): void {
    for (const shot of this.room.shots) if (isRangeWeapon(38002, shot.weapon)) this.strike(shot, now);
  }

  private strike(shot: Shot, now: ServerMs): void {
    const { room } = this;
    const struck = this.struckBy(shot);
    const [first] = struck;
    if (!first) {
      miss(room, shot, now);
      return;
    }
    const { seat, weapon, order } = shot;
    room.shots.delete(shot);
    spend(seat.purse, weapon.cost);
    // Every fish has its share of the stake: together they return what one would.
    const stake = (weapon.stake * room.rules.returnShare) / struck.length;
    const caught = struck
      .map((fish) => ({ fish, units: fish.multiple * weapon.power }))
      .filter(({ units }) => room.random() * units < stake);
    const units = caught.reduce((sum, part) => sum + part.units, 0);
    award(seat.purse, units);
    for (const { fish } of caught) room.fish.delete(fish.id);
    const root = caught[0]?.fish ?? first;
    tell(room, {
      kind: 'impact',
      ...shotFields(shot),
      at: now,
      position: order.aim,
      fishId: root.id,
      symbolId: root.species.symbolId,
      captured: caught.length > 0,
      reward: String(units),
      ...(caught.length > 0 && { parts: rewardParts(caught) }),
      balanceUnits: String(seat.purse.balance),
      projectileEnded: true,
    });
  }

  private struckBy({ weapon, order }: Shot): Fish[] {
    const { room } = this;
    const reach = REACH[weaponLevel(weapon.type)]!;
    const isStruck = (fish: Fish) => {
      const { x, y } = toPond(fish.place);
      const radius = fish.species.radius * POND_SCALE;
      return Math.abs(x - order.aim.x) <= reach.x + radius && Math.abs(y - order.aim.y) <= reach.y + radius;
    };
    return [...room.fish.values()]
      .filter((fish) => fish.species.kind === 'fish' && isStruck(fish) && inReach(room, fish))
      .slice(0, MOST_FISH);
  }
}
