/** What fish pay, in bets: the ordinary and the golden ones by symbol from 0 on. */
export const MIRROR7011_MULTIPLES = [2, 2, 3, 4, 5, 6, 8, 9, 10, 12, 15, 18, 20, 30, 35, 40, 50, 60, 80] as const;

/** Those that open a bonus game may bring any of these, and a crate so many free shots. */
export const MIRROR7011_SPECIAL_MULTIPLES = {
  100: [100, 150, 200, 300],
  101: [80, 120, 160],
  102: [40, 60, 100],
  103: [50, 80],
  104: [60, 90, 120],
  200: [20, 30, 40],
} as const satisfies Readonly<Record<number, readonly number[]>>;
