import { BOSS, CRATE } from '../../../v2/src/mirror7011/specials/symbols';
import { MIRROR7011_MULTIPLES, MIRROR7011_SPECIAL_MULTIPLES } from '../../../v2/src/mirror7011/world/multiples';
import { isCalm, MIRROR7011_PATHS, OMBREL_PATHS } from '../../../v2/src/mirror7011/world/paths';
import type { Species } from '../../rooms/room';
import { SEA_SCALE } from './sea';

/** Radius of the smallest fish in sea units; each symbol is a little larger than the last. */
const SMALLEST = 26;
const LARGE = 15;

interface Special extends Pick<Species, 'shows' | 'weight' | 'radius' | 'alone'> {
  readonly symbolId: keyof typeof MIRROR7011_SPECIAL_MULTIPLES;
}

/** The fish that open a bonus game or bring free shots. */
const SPECIALS: readonly Special[] = [
  { symbolId: 100, shows: 'boss', weight: 0.25, radius: 130, alone: true },
  { symbolId: 101, shows: 'gold', weight: 0.2, radius: 75 },
  { symbolId: 102, shows: 'scratch', weight: 0.2, radius: 65 },
  { symbolId: 103, shows: 'firecracker', weight: 0.2, radius: 65 },
  { symbolId: 104, shows: 'hammer', weight: 0.2, radius: 70 },
  { symbolId: 200, shows: 'free-shots', weight: 0.3, radius: 70 },
];

const crossings = [...MIRROR7011_PATHS.keys()].filter((id) => !OMBREL_PATHS.includes(id));
const calm = crossings.filter(isCalm);

export const M7011_SPECIES: readonly Species[] = [
  ...MIRROR7011_MULTIPLES.map((multiple, symbolId): Species => ({
    symbolId,
    kind: 'fish',
    prizes: [{ multiple, weight: 1 }],
    weight: 1 / Math.sqrt(multiple),
    shoal: multiple <= 5 ? [3, 7] : multiple < LARGE ? [1, 3] : [1, 1],
    radius: (SMALLEST + 3 * symbolId) * SEA_SCALE,
    paths: multiple < LARGE ? crossings : calm,
  })),
  ...SPECIALS.map(({ radius, ...special }): Species => ({
    ...special,
    // It pays no coins, but free shots.
    kind: special.symbolId === CRATE ? 'weapon' : 'special',
    // The high ones are rarer.
    prizes: MIRROR7011_SPECIAL_MULTIPLES[special.symbolId].map((multiple, index) => ({
      multiple,
      weight: 1 / (index + 1),
    })),
    shoal: [1, 1],
    radius: radius * SEA_SCALE,
    paths: special.symbolId === BOSS ? OMBREL_PATHS : calm,
  })),
];
