import type { VoskSourceId } from '../../../v2/src/vosk/products';
import { CALM_PATHS, QUICK_PATHS } from '../../../v2/src/vosk/paths/path-table';
import { VOSK_SPECIES } from '../../../v2/src/vosk/species';
import type { Species } from '../../rooms/room';
import { POND_SCALE } from './pond';

/** From this multiple on fish take the calm lanes, one by one. */
const LARGE = 25;
const LARGE_RADIUS = 74;

/** How often a kind comes that opens a feature, beside small fish at about 0.7. */
const BONUS_WEIGHT = 0.5;

/** Every kind of fish of a game as its rooms know it. Bosses come when their time has come. */
export const voskSpecies = (sourceId: VoskSourceId): Species[] =>
  VOSK_SPECIES[sourceId].map(({ symbolId, name, multiples, radius, kind }) => {
    const [lowest = 1] = multiples;
    const large = kind !== 'fish' || lowest >= LARGE || radius >= LARGE_RADIUS;
    const weight = kind === 'fish' ? 1 / Math.sqrt(lowest) : BONUS_WEIGHT;
    return {
      symbolId,
      kind,
      name,
      prizes: multiples.map((multiple, index) => ({ multiple, weight: 1 / 2 ** index })),
      weight: kind === 'boss' ? 0 : weight,
      shoal: large ? [1, 1] : lowest <= 5 ? [3, 8] : [1, 3],
      radius: radius / POND_SCALE,
      paths: large ? CALM_PATHS : QUICK_PATHS,
    };
  });
