/*
 * Turns a fish's path and the time into a place, and a speed into the time that a path takes. No
 * progress is stored: a place is worked out afresh from the fish and the given moment.
 */
import { TANABATA_SYMBOL } from '../../../v2/src/mirror-marl/owned-tanabata';
import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import { marlWorld } from '../../../v2/src/mirror-marl/world/contract';
import { routeLength, routePoint, type MarlPath } from '../../../v2/src/mirror-marl/world/route';
import { tanabataPathPhase } from '../../../v2/src/mirror-marl/world/tanabata-path';
import { swumMs } from '../../../v2/src/projection/frozen-time';
import type { ServerMs } from '../../../v2/src/records/authority';
import type { Point } from '../../../v2/src/records/geometry';
import type { Fish } from '../../rooms/room';

const pathsOf = (sourceId: MarlSourceId): ReadonlyMap<number, MarlPath> =>
  new Map(marlWorld(sourceId).paths.map((path) => [path.id, path]));

/** How the fish of one game swim. Clients work out the same places from the fish's rows. */
export class Course {
  private readonly paths: ReadonlyMap<number, MarlPath>;

  constructor(private readonly sourceId: MarlSourceId) {
    this.paths = pathsOf(sourceId);
  }

  /** `speed` in world units for a sixtieth of a second. */
  travelMs(pathId: number, speed: number): number {
    // A route of 1,200 units at speed 2 is swum at 120 units a second, which takes 10,000 ms.
    return (routeLength(this.paths.get(pathId)!) / (speed * 60)) * 1000;
  }

  placeOf(fish: Fish, now: ServerMs): Point {
    // A fish may be listed before it comes in; until then its time would be negative, and it waits
    // at the start of its path.
    const swum = Math.max(0, swumMs(fish, now));
    if (fish.species.symbolId !== TANABATA_SYMBOL) {
      return routePoint(this.paths.get(fish.pathId)!, swum / fish.travelMs);
    }
    // The festival fish changes paths as it swims, so its path and the fraction of it come from
    // the time swum, not from its own `pathId` and `travelMs`.
    const { pathId, fraction } = tanabataPathPhase(marlWorld(this.sourceId).paths, swum);
    return routePoint(this.paths.get(pathId)!, fraction);
  }
}
