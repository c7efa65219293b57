import type { ServerMs } from '../../../v2/src/records/authority';
import { between, oneOf, weighted } from '../../random';
import type { Feature, Room, Species } from '../../rooms/room';
import { layerOf, paceOf, release, travelMs, turnsOver } from './course';
import { PLANE_SCALE } from './plane';

/** Less than half of them are on the plane itself; the others come and go beside it. */
const CROWD = 70;

/** Lets the family's own shoals come in place of the common ones: its fish turn their paths about and swim in rows. */
export class Shoals implements Feature {
  constructor(private readonly room: Room) {
    // A new room starts in the middle of things.
    while (room.fish.size < CROWD * 0.8) this.bear(room.now, room.random() * 0.8);
  }

  step(now: ServerMs): void {
    const { room } = this;
    if (room.paused || now < room.nextShoalAt || room.fish.size >= CROWD) return;
    room.nextShoalAt = now + (between(room.random, 300, 900) * room.fish.size) / CROWD;
    this.bear(now);
  }

  private bear(now: ServerMs, share = 0): void {
    const { room } = this;
    const { random } = room;
    const species = this.next();
    const { symbolId, radius, shoal } = species;
    const pathId = oneOf(random, species.paths);
    const ms = travelMs(symbolId, pathId);
    const [reverse, mirror, invert] = [random() < 0.5, random() < 0.5, random() < 0.5];
    const rows = turnsOver(pathId) ? 1 : between(random, 1, 2);
    const width = (2 * radius) / PLANE_SCALE;
    const gapMs = ms * 0.05;
    const zLayer = layerOf(species, random());
    for (let index = between(random, ...shoal) - 1; index >= 0; index--) {
      const rowOffset = ((index % rows) - (rows - 1) / 2) * width;
      const bornAt = Math.round(now - share * ms + Math.floor(index / rows) * gapMs);
      const motion = { speed: paceOf(symbolId), reverse, mirror, invert, zLayer, rowOffset };
      release(room, species, pathId, bornAt, motion);
    }
  }

  private next(): Species {
    const { rules, random, show, fish } = this.room;
    const shown = rules.species.find(({ shows, weight }) => weight > 0 && shows !== undefined && shows === show);
    const isHere = shown && [...fish.values()].some(({ species }) => species === shown);
    return shown && !isHere ? shown : weighted(random, rules.species);
  }
}
