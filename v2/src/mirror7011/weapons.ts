/** Bullet types: the cannon, a magazine's free shots, the range attack and the two paid cannons. */
export const NORMAL_SHOT = 0;
export const FREE_SHOT = 5;
export const RANGE_SHOT = 9;

/** Least milliseconds between two shots; the cannon's own are the game's. */
export const SHOT_INTERVALS = { [FREE_SHOT]: 200, [RANGE_SHOT]: 200, 11: 250, 12: 285 } as const;

interface PaidCannon {
  /** What a shot costs, in bets. */
  readonly ratio: number;
  /** It reaches fish from this symbol on, and only a fish that it is aimed at. */
  readonly firstSymbol: number;
}

export const PAID_CANNONS: ReadonlyMap<number, PaidCannon> = new Map([
  [11, { ratio: 6, firstSymbol: 6 }],
  [12, { ratio: 20, firstSymbol: 13 }],
]);
