import type { Fields } from '../../../v2/src/primitives';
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

/** The ordinary fish that a capture takes with it, the nearest first. */
export function victimsOf(room: Room, { fish }: Pick<Hit, 'fish'>, { reach, most, highestMultiple }: Reach): Fish[] {
  const near = [...room.fish.values()]
    .filter((other) => other !== fish && other.species.kind === 'fish' && other.multiple <= highestMultiple)
    .filter((other) => inReach(room, other))
    .map((other) => ({ other, away: distance(other.place, fish.place) * POND_SCALE }))
    .filter(({ away }) => away <= reach);
  return near
    .sort((a, b) => a.away - b.away)
    .slice(0, most)
    .map(({ other }) => other);
}

export const rewardParts = (parts: Prize['parts']) =>
  parts.map(({ fish, units }) => ({
    fishId: fish.id,
    symbolId: fish.species.symbolId,
    reward: String(units),
    position: toPond(fish.place),
  }));

/** The parts of an event that takes several fish, in place of the room's own. */
export const partsWith = (parts: Prize['parts']): Fields => (parts.length > 1 ? { parts: rewardParts(parts) } : {});
