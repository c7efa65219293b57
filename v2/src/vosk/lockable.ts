import { reachesInto } from '../combat/fishingGeometry';
import type { Point } from '../records/geometry';
import { POND } from './lightning-motion';
import type { VoskSourceId } from './products';
import { VOSK_SPECIES } from './species';

const RADII = new Map(
  Object.entries(VOSK_SPECIES).map(([game, species]) => [
    Number(game),
    new Map(species.map(({ symbolId, radius }) => [symbolId, radius])),
  ]),
);

/** Half a fish's length, roughly, in pond units. */
export const radiusOf = (game: VoskSourceId, symbolId: number): number => RADII.get(game)!.get(symbolId) ?? 0;

/** Whether a shot can be locked on a fish at this place of the pond: the authority refuses one that nobody sees. */
export const isLockable = (game: VoskSourceId, symbolId: number, at: Point): boolean =>
  reachesInto(POND, at, radiusOf(game, symbolId));
