import type { Fields } from '../../../v2/src/primitives';
import type { Point } from '../../../v2/src/records/geometry';
import { distance } from '../../rooms/flight';
import { inReach } from '../../rooms/hits';
import type { Fish, Hit, Prize, Room } from '../../rooms/room';
import { POND_SCALE, toPond } from './pond';

interface Reach {
  /** In pond units. */
  readonly reach: number;
  readonly most: number;
  readonly highestMultiple: number;
}

/** The ordinary fish around a place of the field, the nearest first. */
export function fishAround(room: Room, place: Point, { reach, most, highestMultiple }: Reach, except?: Fish): Fish[] {
  const near = [...room.fish.values()]
    .filter((fish) => fish !== except && fish.species.kind === 'fish' && fish.multiple <= highestMultiple)
    .filter((fish) => inReach(room, fish))
    .map((fish) => ({ fish, away: distance(fish.place, place) * POND_SCALE }))
    .filter(({ away }) => away <= reach);
  return near
    .sort((a, b) => a.away - b.away)
    .slice(0, most)
    .map(({ fish }) => fish);
}

/** The ordinary fish that a capture takes with it. */
export const victimsOf = (room: Room, { fish }: Pick<Hit, 'fish'>, reach: Reach): Fish[] =>
  fishAround(room, fish.place, reach, fish);

export const rewardParts = (parts: Prize['parts']) =>
  parts.map(({ fish, units }) => ({
    fishId: fish.id,
    symbolId: fish.species.symbolId,
    reward: String(units),
    position: toPond(fish.place),
  }));

/** The parts of an event that takes several fish, in place of the room's own. */
export const partsWith = (parts: Prize['parts']): Fields => (parts.length > 1 ? { parts: rewardParts(parts) } : {});
