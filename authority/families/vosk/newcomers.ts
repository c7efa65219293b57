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

/** Shoals come more often than this. */
const TAKEN_MS = 1000;

/** Gives the pond to a wave or a boss until then: the next shoal waits for longer than any other. */
export const takePond = (room: Room, until: ServerMs): void => void (room.nextShoalAt = until + TAKEN_MS);
export const isTaken = ({ nextShoalAt }: Room, now: ServerMs): boolean => nextShoalAt > now + TAKEN_MS;

export const speciesOf = ({ rules }: Room, symbolId: number): Species =>
  rules.species.find((species) => species.symbolId === symbolId)!;
