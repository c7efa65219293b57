import {
  MIRROR_CORVO_GAUSS_SYMBOL,
  MIRROR_CORVO_SCOPE_SYMBOLS,
  MIRROR_CORVO_SOURCE,
  type CorvoBoss,
  type CorvoSymbol,
} from '../../../v2/src/mirror-corvo/source';
import { mirrorCorvoWorld, type MirrorCorvoWorldContract } from '../../../v2/src/mirror-corvo/world/contract';
import { FIRST_BOSS_PATH } from '../../../v2/src/mirror-corvo/world/curves';
import type { Species } from '../../rooms/room';
import { PLANE_SCALE } from './plane';

/** What a hit on a boss pays, and how large it is on the plane. */
const BOSSES: Readonly<Record<CorvoBoss, { multiple: number; radius: number }>> = {
  100: { multiple: 5, radius: 90 },
  101: { multiple: 6, radius: 90 },
  102: { multiple: 8, radius: 100 },
  103: { multiple: 10, radius: 110 },
  104: { multiple: 12, radius: 110 },
  105: { multiple: 15, radius: 120 },
};

/** Bosses that may evolve; the others only pay for hits. */
export const EVOLVING: readonly number[] = [104, 105];

/** The features that fish bring, by the names that the development setting knows. */
const SHOWS: Readonly<Record<number, string>> = { 200: 'lion', 201: 'bear', 202: 'whale', 203: 'gauss' };

/** From this multiple on fish swim alone, and where they can be seen for long. */
const LARGE = 12;

/** The paths of the world for shoals, for what swims alone, and for bosses. */
interface Ways {
  readonly open: readonly number[];
  readonly lanes: readonly number[];
  readonly bosses: readonly number[];
}

function waysOf({ paths }: MirrorCorvoWorldContract): Ways {
  // Fish that the room leads need to know how they lie.
  const ids = paths.flatMap(({ id, axes }) => (axes ? id : []));
  const open = ids.filter((id) => id < FIRST_BOSS_PATH);
  const known = MIRROR_CORVO_SOURCE.paths.filter(({ id, group }) => ids.includes(id) && !group.includes('C'));
  const lanes = known.length > 0 ? known.map(({ id }) => id) : open;
  const bosses = ids.filter((id) => id >= FIRST_BOSS_PATH);
  return { open, lanes, bosses: bosses.length > 0 ? bosses : open };
}

export function corvoSpecies(): Species[] {
  const ways = waysOf(mirrorCorvoWorld());
  return [
    ...MIRROR_CORVO_SOURCE.fish.map((symbol) => ordinary(symbol, ways)),
    ...Object.entries(BOSSES).map(([id, { multiple, radius }]): Species => {
      const symbolId = Number(id);
      return {
        symbolId,
        kind: 'boss',
        prizes: [{ multiple, weight: 1 }],
        // Bosses don't come with the shoals.
        weight: 0,
        shoal: [1, 1],
        radius: radius * PLANE_SCALE,
        paths: ways.bosses,
        shows: EVOLVING.includes(symbolId) ? 'evolution' : 'boss',
      };
    }),
    ...[...MIRROR_CORVO_SCOPE_SYMBOLS, MIRROR_CORVO_GAUSS_SYMBOL].map((symbol) => special(symbol, ways)),
  ];
}

function ordinary(symbol: CorvoSymbol, { open, lanes }: Ways): Species {
  const { id: symbolId, multiple } = symbol;
  const isLarge = multiple >= LARGE;
  return {
    symbolId,
    kind: 'fish',
    prizes: [{ multiple, weight: 1 }],
    weight: 1 / Math.sqrt(multiple),
    shoal: isLarge ? [1, 1] : multiple <= 6 ? [3, 7] : [1, 3],
    radius: radiusOf(symbol),
    paths: isLarge ? lanes : open,
  };
}

const special = (symbol: CorvoSymbol, { lanes }: Ways): Species => ({
  symbolId: symbol.id,
  kind: 'special',
  prizes: [{ multiple: symbol.multiple, weight: 1 }],
  weight: 0.12,
  shoal: [1, 1],
  radius: radiusOf(symbol),
  paths: lanes,
  shows: SHOWS[symbol.id]!,
});

const radiusOf = ({ size: [width, height], scale }: CorvoSymbol) =>
  (Math.sqrt(width * height) / 2) * scale * PLANE_SCALE;
