import type { Room } from '../authority/rooms/room';
import type { ServerMs } from '../v2/src/records/authority';

/** Takes the place of a room's shoals. For all else that comes by itself, such as bosses, waves and other seas, it is never time. */
export function fillRoom(room: Room, now: ServerMs): void {
  room.fish.clear();
  room.nextShoalAt = Infinity;
  for (const feature of room.features) {
    const step = feature.step?.bind(feature);
    Object.assign(feature, { step: () => step?.(now) });
  }
}

export function stepFish(): void {}
