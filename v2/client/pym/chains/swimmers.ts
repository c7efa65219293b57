/** A stretch of the main figure's performance: its animation, and its length in frames. */
export type Act = readonly [label: string, frames: number];

/** How the lightning fish and the bubble fish perform. Times in milliseconds. */
export interface Swimmer {
  readonly skeleton: string;
  readonly figure: string;
  readonly backdrop: string;
  readonly acts: readonly Act[];
  /** The last act, with and without a critical. */
  readonly bow: Act;
  readonly plainBow: Act;
  readonly shakeEffect: number;
  readonly startSound: number;
  readonly moneySound: number;
  /** Until it is in the middle. */
  readonly travel: number;
  readonly backdropAt: number;
  /** It reaches for its fish. */
  readonly reachAt: number;
  readonly moneyAt: number;
  /** The amounts set off, with and without a critical. */
  readonly collectAt: number;
  readonly plainCollectAt: number;
}

export const FRAME = 1000 / 30;

export const SWIMMERS: Readonly<Record<106 | 107, Swimmer>> = {
  106: {
    skeleton: 'Bonus_Symbol_106',
    figure: 'Symbol_106',
    backdrop: 'FX_Lightning',
    acts: [
      ['Move', 35],
      ['In', 67],
      ['Idle', 60],
      ['Hit', 70],
      ['Out', 21],
    ],
    bow: ['BowChi', 116],
    plainBow: ['NoBowChi', 45],
    shakeEffect: 2106,
    startSound: 4002,
    moneySound: 4004,
    travel: 850,
    backdropAt: 35 * FRAME,
    reachAt: 75 * FRAME,
    moneyAt: 232 * FRAME,
    collectAt: 302 * FRAME,
    plainCollectAt: 283 * FRAME,
  },
  107: {
    skeleton: 'Bonus_Symbol_107',
    figure: 'Symbol_107',
    backdrop: 'FX_Bubble',
    acts: [
      ['Move', 35],
      ['Die', 179],
    ],
    bow: ['BowChi', 127],
    plainBow: ['NoBowChi', 45],
    shakeEffect: 2107,
    startSound: 4005,
    moneySound: 4006,
    travel: 1300,
    backdropAt: 45 * FRAME,
    reachAt: 89 * FRAME,
    moneyAt: 197 * FRAME,
    collectAt: 263 * FRAME,
    plainCollectAt: 244 * FRAME,
  },
};
