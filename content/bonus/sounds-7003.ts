/*
 * Lists the sounds of one set of bonus games, each with a number, a name, a maker and, for some,
 * playing settings. The tones are put together when the module loads, but loop and mixed return
 * functions, so samples are computed only when a maker is called. Longer effects are timed by
 * hand: each group of tones carries its own start in seconds, and groups may overlap. A fanfare
 * takes no start time, so a later one has its tones shifted by a map.
 */
import type { SoundEntry } from '../packs/sounds';
import { bell, coins, drum, fanfare, gong, loop, mixed, run, rush } from './tones';

/**
 * Shared by the looping pieces, so one change here alters the settings of all the background music
 * in this table.
 */
const music = { music: true, volume: 0.6 } as const;

/** Bright steps over a market's drums. */
const market = loop(
  0.15,
  'g5 a5 c6 a5 g5 e5 d5 e5 g5*2 e5 d5 c5*4 d5 e5 g5 e5 a5*2 g5 e5 d5 e5 d5 c5 a4*4 g5 a5 c6 a5 d6 c6 a5 g5 a5*2 g5 e5 g5*4 e5 d5 c5 d5 e5 g5 a5 g5 c6*4 -*4',
  'c3*4 g3*4 c3*4 e3*4 f3*4 c3*4 g3*4 a2*4 c3*4 a2*4 f3*4 g3*4 a2*4 g3*4 c3*4 g3*4',
);
/** Waits for a decision. */
const waiting = loop(
  0.21,
  'e5*2 g5*2 a5*3 g5 e5*4 d5*2 e5*2 g5*2 e5*2 c5*4 d5*4 e5*2 g5*2 c6*3 a5 g5*4 a5*2 g5*2 e5*2 d5*2 c5*8 a4*2 c5*2 d5*3 e5 g5*4 e5*2 d5*2 c5*2 a4*2 c5*4 d5*4 e5*2 g5*2 a5*3 c6 d6*4 c6*2 a5*2 g5*2 e5*2 d5*4 c5*4',
  'c3*8 a2*8 f3*8 g3*8 c3*8 a2*8 f3*4 g3*4 c3*8 f3*8 a2*8 d3*8 g3*8 c3*8 f3*8 g3*8 c3*8',
);
/** Fast and low, while numbers roll. */
const tension = loop(
  0.12,
  'a5 e5 a5 e5 c6 a5 e5 a5 g5 d5 g5 d5 b5 g5 d5 g5 f5 c5 f5 c5 a5 f5 c5 f5 e5 b4 e5 b4 g#5 e5 b4 e5',
  'a2*2 a2*2 a2*2 a2*2 g2*2 g2*2 g2*2 g2*2 f2*2 f2*2 f2*2 f2*2 e2*2 e2*2 e2*2 e2*2',
  'a2 a2 e3 a2',
);

/**
 * A higher rank sounds richer: ranks 0, 1 and 2 play three, four and five notes, over a gong of
 * volume 0.15, 0.23 and 0.31. Five pitches are all there are, so a rank above 2 would only make
 * the gong louder.
 */
const value = (rank: number) =>
  mixed(drum(0, 0.8), fanfare([523, 659, 784, 1047, 1319].slice(0, 3 + rank), 0.09), gong(0, 0.15 + rank * 0.08));

/** The bowl lands, stirs, breaks into gold, and overflows: as long as its showing. */
const bowl = mixed(
  rush(300, 1800, 0.55),
  drum(0.53, 0.9),
  gong(0.55, 0.25),
  ...[1.6, 1.72, 1.84, 1.94].map((at) => drum(at, 0.3)),
  fanfare([392, 523, 659, 784, 1047], 0.11).map((tone) => ({ ...tone, at: (tone.at ?? 0) + 2.05 })),
  coins(110, 0.05, 2.4, 0.13),
  run([784, 880, 1047, 880, 784, 659, 784, 1047, 1175, 1319], 0.3, 3.4, 0.16),
  rush(500, 4200, 1.4, 7.6, 0.4),
  gong(8.3, 0.3),
);

/**
 * Both rows last the same time: 78 ticks 0.12 seconds apart and 39 drums 0.24 apart each fill 9.36
 * seconds, with a drum under every second tick. Change count and spacing together to keep them
 * level. The pitch climbs 880, 990, 1100, 1210 and starts again. A drum is itself a list of tones,
 * hence the flat.
 */
const rattle = mixed(
  Array.from({ length: 78 }, (_, i) => ({
    pitch: 880 + (i % 4) * 110,
    wave: 'triangle' as const,
    at: i * 0.12,
    length: 0.07,
    volume: 0.22,
    decay: 2,
  })),
  Array.from({ length: 39 }, (_, i) => drum(i * 0.24, 0.2)).flat(),
);

/**
 * Numbers are unique within this table only: 3001 is Draw_Waiting here and Pearls_Opening in the
 * 7004 table. The two spreads at the end fill 5004 to 5006 and 5011 to 5013, with names that count
 * from 1, so rank 0 becomes Times_Value1 and Times_Rolled1. Both rows use the same three sounds.
 * New entries have to keep clear of these computed numbers.
 */
export const BONUS_SOUNDS_7003: readonly SoundEntry[] = [
  [3001, 'Draw_Waiting', waiting, music],
  [3002, 'Draw_Opening', market, music],
  [3003, 'Draw_Total', mixed(fanfare([523, 659, 784, 1047, 784, 1047, 1319]))],
  [
    3004,
    'Draw_Open',
    mixed(rush(900, 4200, 0.25), run([1047, 1319, 1568, 2093], 0.07, 0.26), coins(10, 0.04, 0.4, 0.16)),
  ],
  [21993871, 'Draw_Cheer', mixed(gong(0, 0.3), run([784, 988, 1175, 1568], 0.09, 0.1))],

  [3005, 'Roulette_Arrive', mixed(rush(300, 2400, 0.7), drum(0.62, 0.8))],
  [3006, 'Roulette_Step', mixed([{ pitch: 1400, to: 820, wave: 'triangle', length: 0.05, volume: 0.4, decay: 3 }])],
  [3007, 'Roulette_Stop', mixed(bell(1047), bell(1319, 0.1), bell(1568, 0.2), drum(0, 0.5))],
  [3008, 'Roulette_Total', mixed(fanfare([392, 523, 659, 784, 659, 784, 1047]))],
  [3009, 'Roulette_Choose', mixed(run([880, 1319], 0.08), drum(0, 0.6))],
  [3010, 'Roulette_Open', mixed(gong(0, 0.35))],
  [3011, 'Roulette_Music', market, music],

  [4010, 'Bowl_Music', market, music],
  [4011, 'Bowl_Rolling', tension, music],
  [4021, 'Bowl_Total', mixed(fanfare([392, 523, 659, 784, 1047]))],
  [4022, 'Bowl_GreatTotal', mixed(gong(0, 0.35), fanfare([392, 523, 659, 784, 659, 784, 1047, 1319], 0.11))],
  [4025, 'Bowl_Show', bowl],
  [51020, 'Bowl_CoinsRing', mixed(coins(12, 0.07, 0, 0.22))],
  [51021, 'Bowl_Fly', mixed(rush(700, 3600, 0.42))],
  [51022, 'Bowl_Add', mixed(drum(0, 0.6), run([1047, 1319, 1568], 0.06), coins(10, 0.04, 0.05, 0.16))],
  [51023, 'Bowl_CoinsTurn', mixed(run([659, 784, 988, 1175, 1319, 1568], 0.05, 0, 0.22))],
  [51024, 'Bowl_IngotOpens', mixed(drum(0.2, 0.7), run([784, 1047, 1319, 1568], 0.08, 0.22))],
  [
    5015,
    'Bowl_Machine',
    mixed(
      rush(300, 1500, 0.45),
      drum(0.43, 0.9),
      gong(0.45, 0.2),
      ...[1.73, 2.67, 3.6].map((at, i) =>
        run(
          [784, 988].map((pitch) => pitch * (1 + i * 0.26)),
          0.08,
          at,
        ),
      ),
      rush(400, 3000, 1.1, 4.6, 0.3),
      drum(5.6, 0.8),
    ),
  ],
  [
    5016,
    'Bowl_IngotSplits',
    mixed(
      ...[0, 0.1, 0.2, 0.3].map((at) => drum(at, 0.3)),
      rush(600, 5000, 0.5),
      drum(0.5, 0.9),
      run([1047, 1319, 1568], 0.06, 0.52),
    ),
  ],
  [5018, 'Bowl_Rattle', rattle, { volume: 0.6 }],
  [5019, 'Bowl_Cheer', mixed(coins(26, 0.045, 0.1, 0.18))],

  [5001, 'Times_Comes', mixed(rush(400, 2600, 0.5), bell(784, 0.4))],
  [5002, 'Times_Waits', mixed(...[0, 0.3, 0.6, 0.85, 1.05, 1.2].map((at) => drum(at, 0.35)))],
  [5003, 'Times_Turns', mixed(rush(500, 5000, 1.1), run([523, 587, 659, 698, 784, 880, 988, 1047], 0.13, 0, 0.2))],
  ...[0, 1, 2].map((rank): SoundEntry => [5004 + rank, `Times_Value${rank + 1}`, value(rank)]),
  ...[0, 1, 2].map((rank): SoundEntry => [5011 + rank, `Times_Rolled${rank + 1}`, value(rank)]),
];
