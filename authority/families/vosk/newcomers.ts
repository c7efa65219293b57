import type { ServerMs } from '../../../v2/src/records/authority';
import { weighted } from '../../random';
import type { Fish, Room, Species } from '../../rooms/room';
import { travelMs } from './course';

/** Puts a fish into the room beside the shoals that come by themselves. */
export function release(
  room: Room,
  species: Species,
  pathId: number,
  bornAt: ServerMs,
  { multiple } = weighted(room.random, species.prizes),
): Fish {
  const generation = ++room.lastFish;
  const ms = travelMs(pathId);
  const fish: Fish = {
    id: `fish_${generation}`,
    generation,
    species,
    multiple,
    pathId,
    bornAt,
    travelMs: ms,
    expiresAt: Math.ceil(bornAt + ms),
    freezeSpans: [],
    place: { x: 0, y: 0 },
  };
  fish.place = room.rules.placeOf(fish, room.now);
  room.fish.set(fish.id, fish);
  return fish;
}

/** A wave or a boss has the pond for itself: shoals wait for longer than they do from one to the next. */
export const isTaken = ({ nextShoalAt }: Room, now: ServerMs) => nextShoalAt > now + 1000;

export const speciesOf = ({ rules }: Room, symbolId: number): Species =>
  rules.species.find((species) => species.symbolId === symbolId)!;
