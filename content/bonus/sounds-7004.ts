/*
 * Lists the sounds of another set of bonus games in the same form: number, name, maker and
 * optional settings. One music loop runs beneath, and the three stone sounds come from a single
 * recipe that differs only in how long the stone holds.
 */
import type { SoundEntry } from '../packs/sounds';
import { bell, coins, drum, fanfare, gong, loop, mixed, run, rush } from './tones';

/** Wonder under the ice. */
const hall = loop(
  0.19,
  'a4 e5 a5 e5 b5*2 a5 e5 g4 d5 g5 d5 a5*2 g5 d5 f4 c5 f5 c5 g5*2 a5 c6 b5*2 g5 e5 b4*4 a4 e5 a5 e5 c6*2 b5 a5 g4 d5 b5 g5 d6*2 b5 g5 f4 c5 a5 f5 c6 a5 f5 c5 e5*2 g#5*2 b5*4',
  'a2*4 a2*4 g2*4 g2*4 f2*4 f2*4 e2*4 e2*4 a2*4 a2*4 g2*4 g2*4 f2*4 f2*4 e2*4 e2*4',
);

/** Trembles until the stone breaks. */
const breaking = (seconds: number) => {
  // At least two blows, however short the time; 0.4 seconds gives exactly two.
  const blows = Math.max(2, Math.round(seconds * 5));
  // The gaps shrink towards the end. For 0.4 seconds and two blows they fall at 0 and about 0.28,
  // and the final drum follows at 0.4.
  const when = (i: number) => seconds * (1 - (1 - i / blows) ** 1.7);
  // The blows swell from 0.16 but stay below 0.46, so the drum at the break stands out. The notes
  // start only at the break, so the sound lasts longer than the seconds given.
  return [
    ...Array.from({ length: blows }, (_, i) => drum(when(i), 0.16 + (0.3 * i) / blows)).flat(),
    ...rush(300, 2800, seconds, 0, seconds > 1 ? 0.3 : 0.12),
    ...drum(seconds, 0.95),
    ...run([1047, 1319, 1568, 2093], 0.05, seconds, 0.24),
  ];
};

/**
 * Where a sound adds its own tones to a timed one, the times must agree: the gong of Stone_ForAll
 * starts at the 2.7 seconds handed to breaking, and the fanfare of Pearls_Opening is shifted to
 * 1.7, where its rush ends.
 */
export const BONUS_SOUNDS_7004: readonly SoundEntry[] = [
  [
    3001,
    'Pearls_Opening',
    mixed(
      rush(250, 3600, 1.7),
      run([440, 523, 659, 784, 880, 1047, 1319], 0.2, 0.1, 0.16),
      gong(1.65, 0.4),
      fanfare([523, 659, 784, 1047], 0.12).map((tone) => ({ ...tone, at: (tone.at ?? 0) + 1.7 })),
    ),
  ],
  [3002, 'Pearls_Music', hall, { music: true, volume: 0.6 }],
  [3003, 'Stone_Opens', mixed(breaking(0.4))],
  [3004, 'Stone_OpensLate', mixed(breaking(1.9))],
  [3005, 'Stone_ForAll', mixed(breaking(2.7), gong(2.7, 0.3))],
  [3006, 'Gold_Lights', mixed(run([659, 784, 988, 1175, 1319], 0.14, 0, 0.22), rush(600, 3200, 1.3, 0.1, 0.25))],
  [3007, 'Gold_Grows', mixed(rush(400, 5000, 0.95), run([523, 659, 784, 1047, 1319, 1568], 0.12, 0.1, 0.2))],
  [3008, 'Dragon_Catches', mixed(bell(1175), bell(1568, 0.07), drum(0, 0.35))],
  [3009, 'Times_Caught', mixed(run([784, 1047, 1319, 1568], 0.06), drum(0, 0.5), coins(8, 0.05, 0.2, 0.14))],
  [3010, 'Dragon_Leaves', mixed(rush(300, 4200, 0.8), gong(0, 0.3), run([523, 784, 1047, 1568], 0.09, 0.1, 0.2))],
  [3013, 'Credits_Counted', mixed(fanfare([523, 659, 784, 1047]))],
  [3015, 'Credits_Multiplied', mixed(drum(0, 0.9), gong(0, 0.3), fanfare([659, 784, 1047, 1319], 0.09))],
  [
    3016,
    'Dragons_Call',
    mixed([
      {
        pitch: 170,
        to: 74,
        wave: 'saw',
        at: 2.9,
        length: 1.4,
        volume: 0.4,
        muffle: 1500,
        muffleTo: 260,
        attack: 0.12,
        decay: 1,
        vibrato: 0.06,
      },
    ]),
  ],
  [3021, 'Gold_Shines', mixed(bell(1319), bell(1760, 0.08), coins(8, 0.05, 0.1, 0.14))],
  [3022, 'Gold_ShinesMost', mixed(fanfare([784, 988, 1175, 1568], 0.07), gong(0, 0.25))],
];
