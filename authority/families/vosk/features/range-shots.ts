import type { Fields } from '../../../../v2/src/primitives';
import type { ServerMs } from '../../../../v2/src/records/authority';
import { weaponLevel } from '../../../../v2/src/vosk/weapons';
import { award, spend } from '../../../accounts/purse';
import { tell } from '../../../rooms/events';
import { followUp, forEachShot, inReach, isWon, miss, plainPrize, prizeOf } from '../../../rooms/hits';
import type { Fish, Hit, Prize, Room, Shot } from '../../../rooms/room';
import { shotFields } from '../../../rooms/shooting';
import { bonusOf } from '../bonuses';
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

/** The upper cannons of 38002 strike all fish around the point that they aim at. */
export class RangeShots implements TablePart {
  constructor(private readonly room: Room) {}

  after(shot: Shot, hit: Hit | undefined): { rangeEmpty: true } | undefined {
    return !hit && isRangeWeapon(38002, shot.weapon) ? { rangeEmpty: true } : undefined;
  }

  step(now: ServerMs): void {
    forEachShot(this.room, (shot) => {
      if (isRangeWeapon(38002, shot.weapon)) this.strike(shot, now);
    });
  }

  private strike(shot: Shot, now: ServerMs): void {
    const { room } = this;
    const hits = this.struckBy(shot).map((fish): Hit => ({ shot, fish, at: now, place: shot.place }));
    const [first] = hits;
    if (!first) {
      miss(room, shot, now);
      return;
    }
    const { seat, weapon, order } = shot;
    room.shots.delete(shot);
    spend(seat.purse, weapon.cost);
    const { caught, told } = this.decide(hits);
    const units = caught.reduce((sum, part) => sum + part.units, 0);
    award(seat.purse, units);
    for (const { fish } of caught) room.fish.delete(fish.id);
    const root = caught[0]?.fish ?? first.fish;
    const further = followUp(room, shot, first);
    tell(room, {
      kind: 'impact',
      ...shotFields(shot),
      at: now,
      fishId: root.id,
      symbolId: root.species.symbolId,
      captured: caught.length > 0,
      reward: String(units),
      ...told,
      ...(caught.length > 0 && { parts: rewardParts(caught) }),
      ...further,
      position: order.aim,
      balanceUnits: String(seat.purse.balance),
      projectileEnded: true,
    });
  }

  /** An event can tell of one bonus game: further fish that would bring one only pay. */
  private decide(hits: readonly Hit[]): { caught: Prize['parts'][number][]; told: Fields } {
    const { room } = this;
    const caught: Prize['parts'][number][] = [];
    let told: Fields = {};
    for (const hit of hits) {
      const prize = told.sourceFeature === undefined ? prizeOf(room, hit) : plainPrize(hit);
      if (!isWon(room, hit.shot.weapon, prize, hits.length)) continue;
      const news = prize.win?.() ?? {};
      // The game belongs to the first fish that is told of. Of carriers some may only pay.
      caught.splice(news.sourceFeature === undefined ? caught.length : 0, 0, ...prize.parts);
      told = { ...told, ...news };
    }
    return { caught, told };
  }

  /** Those that may bring a bonus game are the first: it belongs to the first fish that is told of. */
  private struckBy({ weapon, order }: Shot): Fish[] {
    const { room } = this;
    const reach = REACH[weaponLevel(weapon.type)]!;
    const isStruck = (fish: Fish) => {
      const { x, y } = toPond(fish.place);
      const radius = fish.species.radius * POND_SCALE;
      return Math.abs(x - order.aim.x) <= reach.x + radius && Math.abs(y - order.aim.y) <= reach.y + radius;
    };
    const bringsGame = (fish: Fish) => Number(bonusOf(room, fish) !== undefined);
    return [...room.fish.values()]
      .filter((fish) => isStruck(fish) && inReach(room, fish))
      .sort((one, other) => bringsGame(other) - bringsGame(one))
      .slice(0, MOST_FISH);
  }
}
