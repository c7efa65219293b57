/*
 * Describes sound effects as lists of tones and lists them, with ids and names, in three tables
 * for wins, dragons and lanterns. The table entries hold functions, so `sound` runs only when an
 * entry's function is called. The helpers that take pitches, timings or a rank return such a
 * function, which lets the tables share one recipe with different settings.
 */
import { sound } from '../kit';
import type { Tone } from '../kit/sound';
import type { SoundEntry } from '../packs/sounds';

/** A coin's ring. */
const ting = (pitch: number, at = 0, volume = 0.3): Tone[] => [
  { pitch, wave: 'triangle', at, length: 0.16, volume, decay: 3 },
  { pitch: pitch * 2.76, at, length: 0.1, volume: volume * 0.45, decay: 4 },
];

const NOTES = [1319, 1568, 1760, 2093, 2349, 2637] as const;

/**
 * The note comes from arithmetic and not from chance, so the same arguments give the same run.
 * Coin 4 of a scatter with step 0.05 takes index (20 + 1) % 6 = 3, which is 2093, and starts at
 * 0.2.
 */
const scatter = (count: number, each: number, volume: number) =>
  Array.from({ length: count }, (_, i) => ting(NOTES[(i * 5 + (i % 3)) % NOTES.length]!, i * each, volume)).flat();

/**
 * Each note is doubled by a muffled saw an octave below, and the last one is held. With four notes
 * 0.1 apart, the last starts at 0.3 and its upper tone ends at 1.1.
 */
const fanfare = (notes: readonly number[], each: number) => () =>
  sound(
    notes.flatMap((pitch, i): Tone[] => {
      const last = i === notes.length - 1;
      return [
        { pitch, wave: 'triangle', at: i * each, length: last ? 0.8 : 0.3, volume: 0.34, decay: 2 },
        {
          pitch: pitch / 2,
          wave: 'saw',
          at: i * each,
          length: last ? 0.6 : 0.22,
          volume: 0.14,
          muffle: 1900,
          decay: 1.6,
        },
      ];
    }),
  );

/** A blow, and a chord that is larger with each rank. */
const critical = (rank: number) => () => {
  // Rank 0 gives three notes, rank 1 four and rank 2 all five; a higher rank would add nothing.
  const chord = [523, 659, 784, 1047, 1319].slice(0, 3 + rank);
  return sound([
    { pitch: 150, to: 45, wave: 'triangle', length: 0.35, volume: 0.7, decay: 2 },
    { pitch: 1, wave: 'noise', length: 0.25, volume: 0.4, muffle: 3000, muffleTo: 300, decay: 2.4 },
    ...chord.map((pitch, i): Tone => ({
      pitch,
      wave: 'triangle',
      at: 0.1 + i * 0.035,
      length: 0.8,
      volume: 0.24,
      decay: 2,
    })),
  ]);
};

/**
 * The win table uses this id for its entry too, so the number is written only once.
 */
export const MEDAL_SOUND = 5111;
/** For criticals of 3, 7 and 10. */
export const CRITICAL_SOUNDS = [5112, 5113, 5114] as const;

/** Coins are heard all the time, so they are soft. */
export const WIN_SOUNDS: readonly SoundEntry[] = [
  [5101, 'CoinIn', () => sound(ting(2093)), { volume: 0.35 }],
  [5102, 'CoinsSpring', () => sound(scatter(4, 0.05, 0.24)), { volume: 0.5 }],
  [5103, 'CoinsRow', () => sound(NOTES.flatMap((pitch, i) => ting(pitch, i * 0.08, 0.26))), { volume: 0.6 }],
  [5104, 'CoinRain', () => sound([...scatter(22, 0.06, 0.22), ...scatter(12, 0.11, 0.14)]), { volume: 0.8 }],
  [MEDAL_SOUND, 'MedalShow', fanfare([784, 988, 1175, 1568], 0.1), { volume: 0.8 }],
  ...CRITICAL_SOUNDS.map((id, rank): SoundEntry => [id, `CriticalScore${rank + 1}`, critical(rank), { volume: 0.8 }]),
];

/**
 * Unlike its neighbours this takes no settings and is itself the function for the table, which is
 * why it is listed there without a call.
 */
const roar = () =>
  sound([
    {
      pitch: 190,
      to: 70,
      wave: 'saw',
      length: 1.6,
      volume: 0.6,
      muffle: 1600,
      muffleTo: 300,
      attack: 0.1,
      decay: 1,
      vibrato: 0.07,
    },
    { pitch: 96, to: 44, wave: 'triangle', length: 1.7, volume: 0.5, attack: 0.1, vibrato: 0.05 },
    { pitch: 1, wave: 'noise', length: 1.4, volume: 0.5, muffle: 2400, muffleTo: 250, attack: 0.08, decay: 1.2 },
  ]);

/**
 * Notes last 0.6 and start much closer together than that, so they ring over one another.
 */
const chime =
  (notes: readonly number[], each: number, volume = 0.3) =>
  () =>
    sound(notes.map((pitch, i): Tone => ({ pitch, wave: 'triangle', at: i * each, length: 0.6, volume, decay: 2.6 })));

/**
 * The tone under the noise glides at a quarter of the muffle values: 500 to 3200 gives 125 to 800.
 */
const rush = (from: number, to: number, length: number) => () =>
  sound([
    { pitch: 1, wave: 'noise', length, volume: 0.45, muffle: from, muffleTo: to, attack: length * 0.5, decay: 0.8 },
    { pitch: from / 4, to: to / 4, length, volume: 0.25, attack: length * 0.4, decay: 1 },
  ]);

/** The full-screen dragons of 7004; frame events ask for them by name. */
export const DRAGON_SOUNDS: readonly SoundEntry[] = [
  [5201, 'DragonLight', rush(500, 3200, 1.6), { volume: 0.6 }],
  [5202, 'DragonRoar', roar],
  [5203, 'DragonAmount', chime([784, 1047], 0.07)],
  [5204, 'DragonTimes3', critical(0)],
  [5205, 'DragonTimes7', critical(1)],
  [5206, 'DragonTimes10', critical(2)],
  [5207, 'DragonSum', fanfare([523, 659, 784, 1047, 784, 1047, 1319], 0.11)],
];

/** The lanterns of 7004. */
export const LANTERN_SOUNDS: readonly SoundEntry[] = [
  [1703, 'LanternBurst', chime([1047, 1319, 1568], 0.05, 0.26)],
  [1705, 'LanternBubble', chime([880, 1319], 0.05, 0.28)],
  [1706, 'LanternOpen', rush(300, 2600, 1.2), { volume: 0.8 }],
  [1707, 'LanternSquint', chime([392, 330], 0.08, 0.3)],
  [1708, 'LanternHigh', critical(2), { volume: 0.7 }],
  [1709, 'LanternLow', critical(0), { volume: 0.6 }],
  [1710, 'LanternGrow', rush(400, 3600, 0.6), { volume: 0.6 }],
  [1711, 'LanternChange', chime([1047, 1319, 1568, 2093], 0.04, 0.3)],
];
