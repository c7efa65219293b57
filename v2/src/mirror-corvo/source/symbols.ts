/** One kind of fish, measured on the 960 by 540 plane. */
export interface CorvoSymbol {
  readonly id: number;
  /** What it pays, as a multiple of the bet. */
  readonly multiple: number;
  /** How many seconds of its path it swims in one second. */
  readonly speed: number;
  readonly scale: number;
  /** Body box before scaling. */
  readonly size: readonly [x: number, y: number, z: number];
  /** Of the body box, from the model's origin. */
  readonly center: readonly [x: number, y: number, z: number];
}

interface ShownSymbol extends CorvoSymbol {
  readonly nodePrefab: string;
  readonly medalPrefab: string;
}

export interface CorvoScopeSymbol extends ShownSymbol {
  /** Empty when it comes unannounced. */
  readonly warningName: string;
}

export interface CorvoGaussSymbol extends ShownSymbol {
  readonly enableRotation: boolean;
}

/** The ordinary fish, from the smallest to the largest. */
// prettier-ignore
export const FISH = [
  { id: 1,  multiple: 2,   speed: 3, scale: 0.8, size: [73, 60, 64],    center: [0, 0, 0] },
  { id: 2,  multiple: 3,   speed: 3, scale: 0.8, size: [67, 91, 64],    center: [0, 0, 0] },
  { id: 3,  multiple: 4,   speed: 7, scale: 1.5, size: [73, 28, 55],    center: [0, 12, -3] },
  { id: 4,  multiple: 5,   speed: 7, scale: 1,   size: [63, 59, 80],    center: [0, 20, 10] },
  { id: 5,  multiple: 6,   speed: 5, scale: 1,   size: [50, 60, 60],    center: [0, 5, 0] },
  { id: 6,  multiple: 7,   speed: 5, scale: 1.2, size: [70, 34, 70],    center: [0, 0, 0] },
  { id: 7,  multiple: 8,   speed: 5, scale: 1.5, size: [40, 38, 90],    center: [0, 0, 0] },
  { id: 8,  multiple: 9,   speed: 5, scale: 1.2, size: [63, 46, 60],    center: [0, 0, 0] },
  { id: 9,  multiple: 10,  speed: 3, scale: 1.5, size: [83, 37, 75],    center: [0, 12, -5] },
  { id: 10, multiple: 12,  speed: 3, scale: 1,   size: [152, 53, 100],  center: [0, 10, -5] },
  { id: 11, multiple: 15,  speed: 3, scale: 1.2, size: [150, 46, 120],  center: [0, 0, 0] },
  { id: 12, multiple: 25,  speed: 2, scale: 1.5, size: [77, 53, 50],    center: [0, 16.6, 5] },
  { id: 13, multiple: 35,  speed: 2, scale: 1.5, size: [91, 49, 60],    center: [0, 0, 0] },
  { id: 14, multiple: 45,  speed: 2, scale: 1.5, size: [91, 49, 70],    center: [0, 0, 0] },
  { id: 15, multiple: 60,  speed: 1, scale: 1,   size: [150, 113, 170], center: [0, 8, -7] },
  { id: 16, multiple: 80,  speed: 1, scale: 2.2, size: [82.5, 49, 90],  center: [0, 0, 0] },
  { id: 17, multiple: 100, speed: 1, scale: 1.2, size: [150, 98, 120],  center: [0, -20, 15] },
] as const satisfies readonly CorvoSymbol[];

/** They pay for hits, by a table of the authority's. */
export const CORVO_BOSSES = [100, 101, 102, 103, 104, 105] as const;
export type CorvoBoss = (typeof CORVO_BOSSES)[number];

/** The fish that take others with them. */
export const MIRROR_CORVO_SCOPE_SYMBOLS = [
  {
    id: 200,
    multiple: 20,
    speed: 0.5,
    scale: 1,
    size: [72.3, 80, 90],
    center: [0, 8, -15],
    warningName: 'boss_fight',
    nodePrefab: 'Symbol200',
    medalPrefab: 'MedalE',
  },
  {
    id: 201,
    multiple: 30,
    speed: 0.5,
    scale: 1,
    size: [76, 62, 103],
    center: [0, 0, 0],
    warningName: '',
    nodePrefab: 'Symbol201',
    medalPrefab: 'MedalE',
  },
  {
    id: 202,
    multiple: 40,
    speed: 0.5,
    scale: 1,
    size: [76, 62, 71],
    center: [0, 0, 0],
    warningName: '',
    nodePrefab: 'Symbol202',
    medalPrefab: 'MedalE',
  },
] as const satisfies readonly CorvoScopeSymbol[];

/** The fish that brings the gauss cannon. */
export const MIRROR_CORVO_GAUSS_SYMBOL = {
  id: 203,
  multiple: 10,
  speed: 0.5,
  scale: 1.5,
  size: [100, 62, 50],
  center: [0, 0, 0],
  enableRotation: false,
  nodePrefab: 'Symbol203',
  medalPrefab: 'MedalF',
} as const satisfies CorvoGaussSymbol;

type Row = (typeof FISH | typeof MIRROR_CORVO_SCOPE_SYMBOLS)[number] | typeof MIRROR_CORVO_GAUSS_SYMBOL;
export type CorvoSymbolId = Row['id'] | CorvoBoss;

/** All that swims in the room. */
export const corvoSymbols: readonly CorvoSymbolId[] = [
  ...FISH.map(({ id }) => id),
  ...CORVO_BOSSES,
  ...MIRROR_CORVO_SCOPE_SYMBOLS.map(({ id }) => id),
  MIRROR_CORVO_GAUSS_SYMBOL.id,
];

/** Large fish have a medal with their picture. */
export const CORVO_MEDAL_FISH: readonly number[] = FISH.filter(({ multiple }) => multiple >= 35).map(({ id }) => id);

const isOneOf =
  <Id>(ids: readonly Id[]) =>
  (id: unknown): id is Id =>
    (ids as readonly unknown[]).includes(id);

export const isCorvoSymbol = isOneOf(corvoSymbols);
export const isCorvoBoss = isOneOf(CORVO_BOSSES);
export const isOrdinaryCorvoFish = isOneOf(FISH.map(({ id }) => id));
/** Whether fish that take others with them take this one: only the smallest. */
export const isCorvoVictim = isOneOf(FISH.filter(({ multiple }) => multiple <= 10).map(({ id }) => id));
