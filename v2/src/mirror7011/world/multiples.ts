/** What fish pay, in bets: the ordinary and the golden ones by symbol from 0 on. */
export const MIRROR7011_MULTIPLES = [2, 2, 3, 4, 5, 6, 8, 9, 10, 12, 15, 18, 20, 30, 35, 40, 50, 60, 80] as const;

type Fish = typeof MIRROR7011_MULTIPLES;
type ForEach<Rows extends readonly unknown[], Value> = { readonly [Row in keyof Rows]: Value };
/** One of it for each of these fish, in their order. */
export type ForEachFish<Value> = ForEach<Fish, Value>;
/** "0" and so on. */
export type Mirror7011FishName = Extract<keyof Fish, `${number}`>;

export const isMirror7011Fish = (symbol: unknown): symbol is number =>
  Number.isInteger(symbol) && MIRROR7011_MULTIPLES[symbol as number] !== undefined;

/** Those that open a bonus game may bring any of these, and a crate so many free shots. */
export const MIRROR7011_SPECIAL_MULTIPLES = {
  100: [100, 150, 200, 300],
  101: [80, 120, 160],
  102: [40, 60, 100],
  103: [50, 80],
  104: [60, 90, 120],
  200: [20, 30, 40],
} as const satisfies Readonly<Record<number, readonly number[]>>;
