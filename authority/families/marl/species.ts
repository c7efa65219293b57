/*
 * Turns the fish table of one source into the species that a room can bring, with their kind,
 * prize, weight, shoal size and paths. The routes are sorted once for the source, and then a
 * species is built from each row. The multiple and a few special symbols decide nearly everything:
 * the more a fish is worth, the rarer and the more solitary it is.
 */
import { marlFish, type MarlFishRow } from '../../../v2/src/mirror-marl/fish';
import { OWNED_TANABATA_KIND, TANABATA_SYMBOL } from '../../../v2/src/mirror-marl/owned-tanabata';
import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import {
  ADDITION_FISH,
  CIRCLE_FISH,
  FREEZE_FISH,
  GROWING_FISH,
  LAST_ORDINARY,
  PEARL_FISH,
  WHEEL_FISH,
} from '../../../v2/src/mirror-marl/specials';
import { MARL_TRAITS } from '../../../v2/src/mirror-marl/traits';
import { marlWorld } from '../../../v2/src/mirror-marl/world/contract';
import { isLane } from '../../../v2/src/mirror-marl/world/paths';
import { TANABATA_PATH_IDS } from '../../../v2/src/mirror-marl/world/tanabata-path';
import type { Species } from '../../rooms/room';
import { SEA_SCALE } from './sea';

/** From this multiple on a fish is large: it swims alone, and where it can be seen for long. */
const LARGE = 15;

/** The feature that a capture brings up. */
const SHOWS: Readonly<Record<number, string>> = {
  [FREEZE_FISH]: 'freeze',
  [ADDITION_FISH]: 'addition',
  [GROWING_FISH]: 'growth',
  51: 'beam',
  52: 'bombs',
  53: 'lightning',
  106: 'free-shots',
  [PEARL_FISH]: 'pearl',
  [CIRCLE_FISH]: 'circle',
};

export function marlSpecies(sourceId: MarlSourceId): Species[] {
  // The festival's paths are kept out, so that no other fish swims on them.
  const routes = marlWorld(sourceId)
    .paths.map(({ id }) => id)
    .filter((id) => !TANABATA_PATH_IDS.includes(id));
  const lanes = routes.filter(isLane);
  // A source without lanes gives its large fish the ordinary routes, as they would have no path
  // otherwise.
  return marlFish(sourceId).map((fish) =>
    speciesOf(sourceId, fish, { routes, lanes: lanes.length > 0 ? lanes : routes }),
  );
}

interface Ways {
  readonly routes: readonly number[];
  readonly lanes: readonly number[];
}

function speciesOf(sourceId: MarlSourceId, fish: MarlFishRow, { routes, lanes }: Ways): Species {
  const { id, name, multiple, radius } = fish;
  const { festival, secondStage } = MARL_TRAITS[sourceId];
  const isFestival = id === TANABATA_SYMBOL;
  // The wheel exists only in sources with a second stage; elsewhere the same symbol is judged by
  // its number and multiple like the rest.
  const isWheel = secondStage && id === WHEEL_FISH;
  const isSpecial = id > LAST_ORDINARY || isWheel;
  const isLarge = isSpecial || multiple >= LARGE;
  const shows = isWheel ? 'wheel' : SHOWS[id];
  // An ordinary fish of multiple 4 gets the weight 0.5 and comes in shoals of 3 to 7; one of 16
  // gets 0.25, comes alone and keeps to the lanes.
  return {
    symbolId: id,
    kind: isFestival && festival === 'own' ? OWNED_TANABATA_KIND : isSpecial ? 'special' : 'fish',
    name,
    prizes: [{ multiple, weight: 1 }],
    // Festivals bring their fish themselves.
    weight: isFestival ? 0 : isSpecial ? 0.2 : 1 / Math.sqrt(multiple),
    shoal: isLarge ? [1, 1] : multiple <= 5 ? [3, 7] : [1, 3],
    radius: radius * SEA_SCALE,
    paths: isFestival ? [TANABATA_PATH_IDS[0]!] : isLarge ? lanes : routes,
    ...(shows !== undefined && { shows }),
  };
}
