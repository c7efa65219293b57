/** What a shot of each paid cannon costs, in bets: by game, then by bullet type in the order of the dock's buttons. */
export const PYM_PAID_RATIOS: ReadonlyMap<number, ReadonlyMap<number, number>> = new Map([
  [
    7001,
    new Map([
      [12, 6],
      [13, 15],
    ]),
  ],
  [
    7003,
    new Map([
      [13, 3],
      [11, 6],
      [12, 15],
    ]),
  ],
  [
    7004,
    new Map([
      [11, 6],
      [12, 15],
    ]),
  ],
]);
