/*
 * Builds the sounds of the coin from two instruments, a bell and a drum, which return lists of
 * tones that are spread into one sound. The entries hold functions, so a sound is made when its
 * entry is called and not when the table is loaded. The fanfares differ only in their steps: these
 * start 0.08 apart, each with a quieter bell at one and a half times its pitch, and a second drum
 * falls one step after the last. Three steps put that drum at 0.24, seven at 0.56.
 */
import { sound } from '../kit';
import type { Tone } from '../kit/sound';
import type { SoundEntry } from '../packs/sounds';

/**
 * Three tones start together, the upper two near twice and three times the pitch, but slightly off
 * so that they do not melt into the lowest. The higher a tone, the softer and shorter it is: a
 * volume of 0.3 and a length of 0.5 give 0.12 for 0.35, then 0.06 for 0.2.
 */
const bell = (pitch: number, at: number, volume: number, length = 0.5): Tone[] => [
  { pitch, wave: 'triangle', at, length, volume, decay: 2.4 },
  { pitch: pitch * 2.01, at, length: length * 0.7, volume: volume * 0.4, decay: 3 },
  { pitch: pitch * 3.02, at, length: length * 0.4, volume: volume * 0.2, decay: 4 },
];

/**
 * A falling tone makes the body and a shorter burst of noise at half the volume makes the stroke.
 * Both take the same start, so the drum can be moved as one.
 */
const drum = (at: number, volume: number): Tone[] => [
  { pitch: 150, to: 52, wave: 'triangle', at, length: 0.34, volume, decay: 2 },
  { pitch: 1, wave: 'noise', at, length: 0.12, volume: volume * 0.5, muffle: 1600, muffleTo: 200, decay: 3 },
];

/** A chord that rises; the greater the multiple, the longer it goes on. */
const fanfare = (steps: readonly number[]) => () =>
  sound([
    ...drum(0, 0.7),
    ...steps.flatMap((pitch, i) => [...bell(pitch, i * 0.08, 0.3, 0.7), ...bell(pitch * 1.5, i * 0.08, 0.14, 0.5)]),
    ...drum(steps.length * 0.08, 0.55),
  ]);

/** What is heard with the coin that shows a critical's multiple. */
export const TIMES_SOUNDS: readonly SoundEntry[] = [
  [
    5007,
    'TimesShow',
    () => sound([...drum(0, 0.6), ...[784, 1047, 1319].flatMap((pitch, i) => bell(pitch, i * 0.06, 0.26))]),
    { volume: 0.8 },
  ],
  [
    5008,
    'TimesSpin',
    () =>
      sound([
        ...Array.from({ length: 12 }, (_, i) =>
          bell(880 * 2 ** (i / 12), 0.5 * (1 - (1 - i / 12) ** 1.5), 0.14, 0.12),
        ).flat(),
        { pitch: 1, wave: 'noise', length: 0.5, volume: 0.2, muffle: 900, muffleTo: 6000, attack: 0.3, decay: 0.6 },
      ]),
    { volume: 0.7 },
  ],
  [
    5009,
    'TimesScore',
    () => sound([...drum(0, 0.7), ...[1047, 1568, 2093].flatMap((pitch) => bell(pitch, 0.02, 0.24, 0.7))]),
  ],
  [5011, 'TimesThree', fanfare([523, 659, 784])],
  [5012, 'TimesSeven', fanfare([523, 659, 784, 1047, 1319])],
  [5013, 'TimesTen', fanfare([523, 659, 784, 1047, 1319, 1568, 2093])],
  [
    5017,
    'TimesGreatShow',
    () =>
      sound([
        ...drum(0, 0.8),
        ...drum(0.14, 0.6),
        ...[523, 784, 1047, 1319, 1568].flatMap((pitch, i) => bell(pitch, 0.14 + i * 0.05, 0.24, 0.8)),
      ]),
    { volume: 0.8 },
  ],
  [
    5020,
    'TimesFly',
    () =>
      sound([
        { pitch: 1, wave: 'noise', length: 0.42, volume: 0.4, muffle: 700, muffleTo: 5600, attack: 0.18, decay: 1 },
        { pitch: 420, to: 1300, length: 0.36, volume: 0.24, attack: 0.1 },
      ]),
    { volume: 0.7 },
  ],
  [
    5021,
    'TimesArrive',
    () =>
      sound([...drum(0, 0.5), ...[1319, 1568, 2093, 2637].flatMap((pitch, i) => bell(pitch, i * 0.035, 0.22, 0.4))]),
    { volume: 0.8 },
  ],
];
