/*
 * Composes the sounds of the wheel, the rolling score and the bosses from lists of tones. Small
 * builders turn pitches into bells, runs, fanfares and groans, and the tables at the end pair a
 * number and a name with a function that makes the samples. Builders with parameters therefore
 * return another function, so nothing is mixed while the tables are set up. Tone lists such as the
 * boom are shared between sounds, and are copied with new values rather than changed in place.
 */
import { melody, SOUNDS, sound, type Samples } from '../kit';
import type { Tone } from '../kit/sound';
import type { SoundEntry } from '../packs/sounds';

/**
 * Rises in pitch and is read by the coin rain, which wraps around its length, so adding a note
 * changes the order of all three rains.
 */
const NOTES = [523, 587, 659, 784, 880, 1047, 1175, 1319, 1568, 1760, 2093] as const;

/** A bell that rings on. */
const bell = (pitch: number, at = 0, volume = 0.3): Tone[] => [
  { pitch, wave: 'triangle', at, length: 0.7, volume, decay: 3 },
  { pitch: pitch * 2.01, at, length: 0.4, volume: volume * 0.4, decay: 4 },
];

/**
 * Starts a bell every `each`, without waiting for the last to end: at 0.07 the third begins at
 * 0.14, while the first rings until 0.7.
 */
const run = (notes: readonly number[], each: number, volume = 0.3): Tone[] =>
  notes.flatMap((note, i) => bell(note, i * each, volume));

/**
 * Doubles the run with saws an octave lower, then holds the last note in two voices. The held note
 * starts one step after the run: three notes at 0.12 put it at 0.36. The list must not be empty,
 * for its last note is read without a check.
 */
const fanfare =
  (notes: readonly number[], each = 0.12) =>
  () =>
    sound([
      ...run(notes, each, 0.26),
      ...notes.map((pitch, i) => ({
        pitch: pitch / 2,
        wave: 'saw' as const,
        at: i * each,
        length: 0.3,
        volume: 0.12,
        muffle: 1800,
      })),
      {
        pitch: notes.at(-1)!,
        wave: 'triangle',
        at: notes.length * each,
        length: 1.1,
        volume: 0.3,
        decay: 2,
        vibrato: 0.004,
      },
      {
        pitch: notes.at(-1)! / 2,
        wave: 'saw',
        at: notes.length * each,
        length: 1,
        volume: 0.16,
        muffle: 2200,
        decay: 1.6,
      },
    ]);

/**
 * Spread into several sounds. Where it is made softer or shorter, the new values stand after the
 * spread, or the tone's own would win.
 */
const boom: Tone[] = [
  { pitch: 120, to: 36, wave: 'triangle', length: 0.6, volume: 0.8, decay: 1.8 },
  { pitch: 1, wave: 'noise', length: 0.5, volume: 0.5, muffle: 2600, muffleTo: 120, decay: 2 },
];

/** The pointer clicks past every field, as fast as the wheel turns. */
const spinning = () => {
  // A change here keeps the length of the spin and alters how densely the clicks lie.
  const ticks = 36;
  return sound([
    { pitch: 1, wave: 'noise', length: 2.4, volume: 0.25, muffle: 1800, muffleTo: 200, attack: 0.1, decay: 1.4 },
    ...Array.from({ length: ticks }, (_, i): Tone => {
      // Dividing by one more than the count keeps this below 1, from 1/37 to 36/37. The cube root
      // below turns a slowing cubic motion around, asking when a given share has been turned: the
      // first click falls at about 0.02, the last two at about 1.59 and 1.79, so the gaps widen.
      const turned = (i + 1) / (ticks + 1);
      return {
        pitch: 1500,
        to: 900,
        wave: 'triangle',
        at: 2.55 * (1 - (1 - turned) ** (1 / 3)),
        length: 0.035,
        volume: 0.4,
        decay: 3,
      };
    }),
  ]);
};

/** Plays under the wheel until it has ended. */
const wheelMusic = () =>
  melody(0.15, [
    {
      notes: 'c5 e5 g5 c6 b5 g5 e5 g5 a4 c5 e5 a5 g5 e5 c5 e5 f4 a4 c5 f5 e5 c5 a4 c5 g4 b4 d5 g5 f5 d5 b4 d5',
      sound: { wave: 'triangle', volume: 0.24, decay: 2.6 },
      ring: 2.2,
    },
    {
      notes: 'c3*2 c3*2 g3*2 c3*2 a2*2 a2*2 e3*2 a2*2 f2*2 f2*2 c3*2 f2*2 g2*2 g2*2 d3*2 g2*2',
      sound: { wave: 'saw', volume: 0.18, muffle: 700, decay: 1.4 },
    },
    {
      notes: '- c6*3 - g5*3 - e6*3 - c6*3 - c6*3 - a5*3 - d6*3 - b5*3',
      sound: { volume: 0.09, decay: 3 },
      ring: 2,
    },
  ]);

/** A score that runs up: an even patter, higher with each stage. */
const rolling = (step: number) => () => {
  // Sixteen patter notes stand against four bass notes marked *4, so both voices fill 16 beats. A
  // step has to be 0, 1 or 2, as it picks a row of the bass table unchecked; it also lifts the
  // patter's volume from 0.2 to 0.26.
  const beat = 0.07;
  return melody(beat, [
    {
      notes: Array.from({ length: 16 }, (_, i) => ['c6', 'e6', 'g6', 'e6'][i % 4]!).join(' '),
      sound: { wave: 'triangle', volume: 0.2 + step * 0.03, decay: 3 },
    },
    {
      notes: [
        ['c3', 'g3'],
        ['e3', 'b3'],
        ['g3', 'd4'],
      ]
        [step]!.flatMap((note) => [`${note}*4`, `${note}*4`])
        .join(' '),
      sound: { wave: 'saw', volume: 0.2, muffle: 900, decay: 0.8 },
    },
  ]);
};

/**
 * Adds a longer noise that swells in after the boom's onset and lasts until 1.28, well past the
 * boom's own 0.6.
 */
const thunder = () =>
  sound([
    ...boom,
    { pitch: 1, wave: 'noise', at: 0.08, length: 1.2, volume: 0.4, muffle: 900, muffleTo: 90, attack: 0.1, decay: 1.4 },
  ]);

/**
 * Melody and bass both add up to 32 beats. Keep the sums equal when changing notes, or one voice
 * ends before the other.
 */
const shipSong = () =>
  melody(0.3, [
    {
      notes: 'd4*2 a4 f4 d5*2 c5 a4 a#4*2 g4 f4 a4*4 d4*2 a4 f4 d5*2 e5 f5 e5*2 c#5 a4 d5*4',
      sound: { wave: 'saw', volume: 0.16, muffle: 1600, decay: 0.9, vibrato: 0.005 },
    },
    {
      notes: 'd3*2 a3*2 d3*2 a3*2 g2*2 d3*2 a2*2 e3*2 d3*2 a3*2 d3*2 a3*2 a2*2 e3*2 d3*2 d3*2',
      sound: { wave: 'triangle', volume: 0.3, decay: 1.2 },
    },
  ]);

/**
 * Lays a second voice an octave below the first, both sliding over the same length: 220 to 70 goes
 * with 110 to 35. The noise stops at nine tenths of it, at 1.08 for a length of 1.2.
 */
const groan = (from: number, to: number, length: number) => (): Samples =>
  sound([
    {
      pitch: from,
      to,
      wave: 'saw',
      length,
      volume: 0.6,
      muffle: 900,
      muffleTo: 180,
      attack: 0.08,
      decay: 1.1,
      vibrato: 0.05,
    },
    { pitch: from / 2, to: to / 2, wave: 'triangle', length, volume: 0.5, attack: 0.1 },
    { pitch: 1, wave: 'noise', length: length * 0.9, volume: 0.4, muffle: 1400, muffleTo: 120, decay: 1.4 },
  ]);

/** A horn over the drums of war. */
const bossComes = () =>
  sound([
    ...[0, 0.42, 0.84, 1.05, 1.26].flatMap((at) => boom.map((tone) => ({ ...tone, at, volume: tone.volume! * 0.7 }))),
    ...[147, 196, 220].map((pitch): Tone => ({
      pitch,
      wave: 'saw',
      at: 0.2,
      length: 2.6,
      volume: 0.2,
      muffle: 1300,
      attack: 0.3,
      decay: 0.9,
      vibrato: 0.006,
    })),
    {
      pitch: 294,
      wave: 'saw',
      at: 1.3,
      length: 1.8,
      volume: 0.24,
      muffle: 2000,
      attack: 0.05,
      decay: 1,
      vibrato: 0.006,
    },
  ]);

/**
 * A higher rank rains longer: 14, 22 or 30 bells. Steps of 3 through 11 notes meet each note once
 * before repeating, as 0, 3, 6, 9, 1 and so on for rank 0, and the rank shifts where it starts.
 */
const coinRain = (rank: number) => () =>
  sound(
    Array.from({ length: 14 + rank * 8 }, (_, i) =>
      bell(NOTES[(i * 3 + rank) % NOTES.length]! * 1.5, i * 0.055, 0.2),
    ).flat(),
  );

/** What the winner of a critical hears in 7001 and 7004. */
export const CRITICAL_SOUNDS: readonly SoundEntry[] = [
  [1511, 'CoinGetSpecial1', coinRain(0)],
  [1512, 'CoinGetSpecial2', coinRain(1)],
  [1513, 'CoinGetSpecial3', coinRain(2)],
];

/**
 * An entry is a number, a name, a maker and, for some, settings such as the volume. Parameterised
 * makers are called here just to get the inner function.
 */
export const SOUNDS_7001: readonly SoundEntry[] = [
  ...CRITICAL_SOUNDS,
  [1504, 'Critical3', fanfare([523, 659, 784])],
  [1505, 'Critical7', fanfare([523, 659, 784, 1047])],
  [1506, 'Critical10', fanfare([523, 659, 784, 1047, 1319], 0.1)],

  [3201, 'WheelOpen', () => sound([...run([392, 523, 659, 784, 1047], 0.07), ...boom])],
  [3202, 'WheelMusic', wheelMusic, { volume: 0.7 }],
  [3203, 'WheelPress', () => sound([...bell(784), ...bell(1175, 0.07)])],
  [3204, 'WheelSpin', spinning],
  [
    3205,
    'WheelStop',
    () => sound([...bell(1047), ...bell(1319, 0.1), ...boom.map((tone) => ({ ...tone, volume: 0.4 }))]),
  ],
  [
    3206,
    'WheelAdd',
    () =>
      sound([
        { pitch: 300, to: 1200, wave: 'triangle', length: 0.9, volume: 0.4, attack: 0.2, decay: 0.6 },
        ...run([784, 988, 1175], 0.1),
      ]),
  ],
  [3207, 'WheelAddField', () => sound(bell(1319, 0, 0.4))],
  [
    3208,
    'WheelTimes',
    () =>
      sound([
        {
          pitch: 90,
          to: 900,
          wave: 'saw',
          length: 1.7,
          volume: 0.3,
          muffle: 600,
          muffleTo: 4000,
          attack: 0.6,
          decay: 0.5,
        },
        ...run([523, 659, 784, 1047], 0.12),
      ]),
  ],
  [
    3209,
    'WheelTimesField',
    () => sound([...bell(1568, 0, 0.4), ...boom.map((tone) => ({ ...tone, volume: 0.3, length: 0.15 }))]),
  ],
  [3210, 'WheelEnd', fanfare([523, 659, 784, 659, 784, 1047], 0.14)],

  [3130, 'Rolling1', rolling(0), { volume: 0.7 }],
  [3131, 'Rolling2', rolling(1), { volume: 0.75 }],
  [3132, 'Rolling3', rolling(2), { volume: 0.8 }],
  [3133, 'Resting1', () => sound([...bell(1047), ...bell(784, 0.08)])],
  [3134, 'Resting2', () => sound([...bell(1319), ...bell(988, 0.08), ...boom])],
  [3135, 'Resting3', () => sound([...bell(1568), ...bell(1175, 0.08), ...boom])],
  [3136, 'RollEnd', fanfare([784, 784, 784, 1047, 988, 1047, 1319], 0.11)],

  [3141, 'Smoke', thunder],
  [3142, 'BonusSymbol101Ship', shipSong, { volume: 0.8 }],
  [3143, 'SymbolDeathS02', groan(220, 70, 1.2)],
  [3144, 'SymbolDeathS10', SOUNDS.explosion],
  [3145, 'AbyssDie', groan(150, 34, 2.2)],
  [3146, 'BossComes', bossComes],
];
