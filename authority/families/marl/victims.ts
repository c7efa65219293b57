import type { Point } from '../../../v2/src/records/geometry';
import { distance } from '../../rooms/flight';
import { inReach } from '../../rooms/hits';
import type { Fish, Room } from '../../rooms/room';
import { toSea } from './sea';

export interface Victim {
  readonly fish: Fish;
  readonly units: number;
}

/** The ordinary fish that can be hit, the nearest to a point of the sea first. */
export function ordinaryFish(room: Room, near: Point): { fish: Fish; apart: number }[] {
  return [...room.fish.values()]
    .filter((fish) => fish.species.kind === 'fish' && inReach(room, fish))
    .map((fish) => ({ fish, apart: distance(toSea(fish.place), near) }))
    .sort((a, b) => a.apart - b.apart);
}

/** Catches as many of the fish as an award can pay at this bet. */
export function catchWithin(room: Room, candidates: readonly Fish[], power: number, budget: number): Victim[] {
  let left = budget;
  const caught: Victim[] = [];
  for (const fish of candidates) {
    const units = fish.multiple * power;
    if (units > left || !room.fish.has(fish.id)) continue;
    left -= units;
    room.fish.delete(fish.id);
    caught.push({ fish, units });
  }
  return caught;
}

export const partsOf = (victims: readonly Victim[]) =>
  victims.map(({ fish, units }) => ({ fishId: fish.id, symbolId: fish.species.symbolId, reward: String(units) }));

export const sumOf = (victims: readonly Victim[]) => victims.reduce((sum, { units }) => sum + units, 0);

/** How far a point lies beside a ray, or infinitely far when it lies behind it. */
export function besideRay(from: Point, direction: Point, { x, y }: Point): number {
  const along = (x - from.x) * direction.x + (y - from.y) * direction.y;
  return along < 0 ? Infinity : Math.abs((x - from.x) * direction.y - (y - from.y) * direction.x);
}
