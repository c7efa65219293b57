/** What a star adds to a cannon. `score`, `rank`, `fishing` and `exp` belong to rules outside the battle. */
export interface WeaponStarRow {
  /**
   * Equals the row's index in `stars`, since the rows are built in order from 0.
   */
  readonly star: number;
  readonly bounce: number;
  readonly pct: number;
  readonly powerspeed: number;
  readonly power: number;
  readonly golden: number;
  readonly score: number;
  readonly rank: number;
  readonly fishing: number;
  readonly exp: number;
  /** Names, empty until the star that brings them. */
  readonly effect: readonly [string, string, string];
}

export interface WeaponCombatEntry {
  readonly power: readonly [hit: number, cost: number, reward: number];
  /** Seconds between two shots. */
  readonly interval: number;
  readonly speed: number;
  readonly bounce: number;
  /** Star 0 to star 12. */
  readonly stars: readonly WeaponStarRow[];
}

/**
 * The two columns left out are worked out from the star itself in starRow. A misspelt column in
 * ROWS fails to compile.
 */
type Growing = Exclude<keyof WeaponStarRow, 'star' | 'effect'>;
/** A value for each star. */
type Steps = readonly number[];

/**
 * The index is the star: 0 at star 0, then `a` for stars 1 to 3, `b` for 4 to 6, `c` for 7 and 8,
 * `d` for 9 and 10, `e` for 11 and 12.
 */
const five = (a: number, b: number, c: number, d: number, e: number): Steps => [0, a, a, a, b, b, b, c, c, d, d, e, e];
/**
 * Rises at stars 3, 6 and 12. Its length also sets how many star rows each cannon gets, so every
 * list of steps must have thirteen values.
 */
const three: Steps = [0, 0, 0, 0.01, 0.01, 0.01, 0.02, 0.02, 0.02, 0.02, 0.02, 0.02, 0.03];

/**
 * Serves as the `rank` column of cannon 6 too, so a change here reaches beyond bounces.
 */
const bounces = five(1, 2, 3, 4, 5);
const percents = five(0.004, 0.005, 0.006, 0.008, 0.01);
const wide = five(0.02, 0.04, 0.06, 0.08, 0.1);
const narrow = five(0.01, 0.02, 0.03, 0.04, 0.05);

/**
 * Zero for each column that a cannon doesn't grow.
 */
const NONE = { bounce: 0, pct: 0, powerspeed: 0, power: 0, golden: 0, score: 0, rank: 0, fishing: 0, exp: 0 };

/**
 * For cannon 3 at star 5, `pct` is 0.005, `exp` is 0.01 and the effects are '03z1', 'wp_star_03'
 * and an empty one.
 */
function starRow(cannon: number, star: number, growth: Partial<Record<Growing, Steps>>): WeaponStarRow {
  const number = String(cannon).padStart(2, '0');
  // The `!` hides a list that is too short: its undefined would then replace the zero from NONE.
  const grown = Object.fromEntries(Object.entries(growth).map(([column, steps]) => [column, steps[star]!]));
  const effect = [
    star >= 2 ? `${number}z1` : '',
    star >= 5 ? `wp_star_${number}` : '',
    star >= 8 ? '3jie' : '',
  ] as const;
  // `grown` must come after NONE, or the zeros would wipe out the steps.
  return { star, ...NONE, ...grown, effect };
}

/**
 * Interval, speed and bounce are all plain numbers, so the compiler won't notice two of them
 * swapped.
 */
type Row = readonly [
  id: number,
  power: WeaponCombatEntry['power'],
  interval: number,
  speed: number,
  bounce: number,
  growth: Partial<Record<Growing, Steps>>,
];

// prettier-ignore
const ROWS: readonly Row[] = [
  [1,  [1, 1, 1],        0.25, 1000, 2,   { bounce: bounces, pct: percents }],
  [2,  [1, 1, 1],        0.2,  1000, 4,   { bounce: bounces, exp: three }],
  [3,  [2.015, 2, 1],    0.25, 1000, 999, { pct: percents, exp: three }],
  [4,  [1, 2, 2.02],     0.25, 1000, 3,   { bounce: bounces, powerspeed: three }],
  [5,  [1, 1, 1],        0.25, 2000, 5,   { bounce: bounces, fishing: three }],
  [6,  [5.06, 5, 1],     0.6,  8000, 0,   { rank: bounces, exp: three }],
  [7,  [1.005, 1, 1.01], 0.13, 1000, 999, { score: five(3, 4, 5, 6, 8), exp: three }],
  [8,  [1, 2, 1],        0.26, 1000, 0,   { pct: percents, exp: three }],
  [9,  [1.01, 1, 1],     0.1,  1000, 999, { pct: percents, powerspeed: three }],
  [10, [3.03, 3, 1],     0.4,  1000, 0,   { golden: wide, exp: three }],
  [11, [2, 2, 1],        0.25, 1000, 999, { golden: narrow, fishing: three }],
  [12, [1, 1, 1.01],     0.15, 1000, 999, { power: narrow, exp: three }],
  [13, [1.01, 1, 1],     0.25, 1000, 999, { powerspeed: narrow, exp: three }],
  [14, [1, 2, 1],        0.25, 500,  999, { pct: percents, fishing: three }],
  [15, [1.015, 6, 1],    0.75, 500,  999, { golden: narrow, fishing: wide }],
];

/** The fifteen cannons of the first generation, by id. */
export const WEAPON_COMBAT_CATALOG: ReadonlyMap<number, WeaponCombatEntry> = new Map(
  ROWS.map(([id, power, interval, speed, bounce, growth]) => [
    id,
    { power, interval, speed, bounce, stars: three.map((_, star) => starRow(id, star, growth)) },
  ]),
);
