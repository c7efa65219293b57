/*
 * Makes lists of tones for bells, drums, gongs, rushes and coins, and turns them into samples. The
 * small makers return plain data with start times, so lists can be joined, nested or shifted
 * freely before mixed renders them. Music takes another path: loop hands note strings to melody.
 */
import { melody, sound, type Samples } from '../kit';
import type { Tone } from '../kit/sound';

/** Building stones for the sounds of the bonus games. Pitches in hertz, times in seconds. */

export const bell = (pitch: number, at = 0, volume = 0.3): Tone[] => [
  { pitch, wave: 'triangle', at, length: 0.6, volume, decay: 2.6 },
  { pitch: pitch * 2, at, length: 0.3, volume: volume * 0.35, decay: 3 },
];

/**
 * A falling tone gives the body, and a shorter burst of noise at half the volume gives the stroke.
 */
export const drum = (at = 0, volume = 0.7): Tone[] => [
  { pitch: 150, to: 44, wave: 'triangle', at, length: 0.34, volume, decay: 2 },
  { pitch: 1, wave: 'noise', at, length: 0.16, volume: volume * 0.5, muffle: 2600, muffleTo: 240, decay: 2.6 },
];

/**
 * Higher partials are quieter: a volume of 0.4 gives 0.4, 0.25, 0.18 and 0.14. Each sinks by 1.5
 * percent while it rings.
 */
export const gong = (at = 0, volume = 0.4): Tone[] =>
  [196, 294, 415, 587].map((pitch, i) => ({
    pitch,
    to: pitch * 0.985,
    wave: i ? 'sine' : 'triangle',
    at,
    length: 2.4,
    volume: volume / (1 + i * 0.6),
    decay: 1.6,
    vibrato: 0.006,
  }));

/**
 * The two bounds move the muffling of the noise, not its pitch. The attack takes 60 percent of the
 * length.
 */
export const rush = (from: number, to: number, length: number, at = 0, volume = 0.4): Tone[] => [
  { pitch: 1, wave: 'noise', at, length, volume, muffle: from, muffleTo: to, attack: length * 0.6, decay: 0.7 },
];

/** Notes one after the other. */
export const run = (pitches: readonly number[], each: number, at = 0, volume = 0.3): Tone[] =>
  pitches.flatMap((pitch, i) => bell(pitch, at + i * each, volume));

/** Many small coins; the same every time. */
export const coins = (count: number, each: number, at = 0, volume = 0.2): Tone[] =>
  Array.from({ length: count }, (_, i) => ({
    pitch: [1319, 1568, 1760, 2093, 2349, 2637][(i * 5 + (i % 3)) % 6]!,
    wave: 'triangle' as const,
    at: at + i * each,
    length: 0.18,
    volume,
    decay: 3,
  }));

/** A run of brass with a last chord over a drum. */
export function fanfare(pitches: readonly number[], each = 0.12): Tone[] {
  // Start of the last note, which rings longer. The comparisons below are exact because both sides
  // are the same product. Needs at least one pitch, or the end would lie before 0.
  const end = (pitches.length - 1) * each;
  return [
    ...pitches.flatMap((pitch, i): Tone[] => [
      { pitch, wave: 'triangle', at: i * each, length: i * each === end ? 1.1 : 0.3, volume: 0.32, decay: 1.6 },
      {
        pitch: pitch / 2,
        wave: 'saw',
        at: i * each,
        length: i * each === end ? 0.9 : 0.24,
        volume: 0.14,
        muffle: 1900,
        decay: 1.4,
      },
    ]),
    ...drum(end, 0.5),
    ...coins(12, 0.05, end + 0.1, 0.12),
  ];
}

/**
 * Returns a maker, so nothing is rendered until it is called.
 */
export const mixed =
  (...groups: readonly (readonly Tone[])[]) =>
  (): Samples =>
    sound(groups.flat());

/** A loop over drums: the tune, and a bass under it. */
export const loop =
  (step: number, tune: string, bass: string, drums = 'a2 - e3 -') =>
  () =>
    melody(step, [
      { notes: tune, sound: { wave: 'triangle', volume: 0.24, decay: 2.2, attack: 0.006 }, ring: 2 },
      { notes: bass, sound: { wave: 'saw', volume: 0.17, muffle: 720, decay: 1.3 } },
      {
        notes: Array.from({ length: Math.round(lengthOf(tune) / lengthOf(drums)) }, () => drums).join(' '),
        sound: { wave: 'noise', volume: 0.12, muffle: 1400, muffleTo: 200, decay: 3 },
        ring: 0.8,
      },
    ]);

/**
 * Counts steps: "g5*2" is two, a bare note or "-" is one. A tune of 32 steps therefore gets the
 * four-step drums eight times; a tune that is no multiple of the drum pattern would end out of
 * step with it.
 */
const lengthOf = (notes: string): number =>
  notes.split(' ').reduce((sum, note) => sum + Number(note.split('*')[1] ?? 1), 0);
