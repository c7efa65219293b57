/*
 * Holds recipes for short effects and one loop, as functions that compute their samples anew at
 * each call. Most layer a few tones, which `sound` adds up and scales down if the peak passes
 * 0.95; `sea` hands note strings to `melody` instead. The noise is seeded by a tone's place in its
 * list, so a recipe gives the same samples each time, but reordering its tones changes the noise.
 */
import { melody } from './melody';
import { sound, type Samples } from './sound';

/** The sounds that every game shares. Each is made when it is asked for. */
export const SOUNDS = {
  // Noise never reads its pitch, so `pitch: 1` only fills a required field; `muffle` shapes it.
  // That border moves by ratio, not evenly: from 4200 to 500 it is near 1450 halfway.
  shot: () =>
    sound([
      { pitch: 520, to: 140, wave: 'triangle', length: 0.16, volume: 0.6, decay: 2.5 },
      { pitch: 1, wave: 'noise', length: 0.09, volume: 0.5, muffle: 4200, muffleTo: 500, decay: 3 },
    ]),
  heavyShot: () =>
    sound([
      { pitch: 260, to: 55, wave: 'triangle', length: 0.42, volume: 0.8, decay: 2 },
      { pitch: 1, wave: 'noise', length: 0.35, volume: 0.7, muffle: 2600, muffleTo: 180, decay: 2.5 },
    ]),
  hit: () =>
    sound([
      { pitch: 1, wave: 'noise', length: 0.12, volume: 0.55, muffle: 2400, muffleTo: 300, decay: 2.5 },
      { pitch: 300, to: 120, length: 0.1, volume: 0.4 },
    ]),
  // Here the border rises, so the noise grows brighter while it fades.
  net: () =>
    sound([
      { pitch: 1, wave: 'noise', length: 0.3, volume: 0.4, muffle: 900, muffleTo: 3800, attack: 0.05 },
      { pitch: 240, to: 700, length: 0.22, volume: 0.3 },
    ]),
  // The second note starts at 0.07, before the first ends at 0.1, so they overlap; the whole lasts
  // 0.37 s.
  coin: () =>
    sound([
      { pitch: 1318, wave: 'triangle', length: 0.1, volume: 0.4 },
      { pitch: 1975, wave: 'triangle', at: 0.07, length: 0.3, volume: 0.45, decay: 3 },
      { pitch: 3951, at: 0.07, length: 0.18, volume: 0.12, decay: 3 },
    ]),
  // Four pitches against three detunings give twelve different notes. Up to five sound at once,
  // and the last ends at 0.865 s.
  coins: () =>
    sound(
      Array.from({ length: 12 }, (_, i) => ({
        pitch: [1318, 1568, 1975, 2349][i % 4]! * (1 + (i % 3) * 0.01),
        wave: 'triangle' as const,
        at: i * 0.055,
        length: 0.26,
        volume: 0.32,
        decay: 3,
      })),
    ),
  click: () =>
    sound([
      { pitch: 900, to: 500, wave: 'triangle', length: 0.06, volume: 0.45, decay: 3 },
      { pitch: 1800, length: 0.03, volume: 0.2 },
    ]),
  open: () => sound([660, 880, 1320].map((pitch, i) => ({ pitch, at: i * 0.06, length: 0.22, volume: 0.3, decay: 3 }))),
  close: () => sound([1100, 740].map((pitch, i) => ({ pitch, at: i * 0.06, length: 0.18, volume: 0.3, decay: 3 }))),
  // Each note has a quieter, shorter octave above it. The last pair starts at 0.425 s.
  win: () =>
    sound(
      [523, 659, 784, 1047, 1319, 1568].flatMap((pitch, i) => [
        { pitch, wave: 'triangle' as const, at: i * 0.085, length: 0.5, volume: 0.32, decay: 2 },
        { pitch: pitch * 2, at: i * 0.085, length: 0.3, volume: 0.12, decay: 3 },
      ]),
    ),
  // Calls of 0.5 s start 0.55 s apart, which leaves a short silence between them. A decay below 1
  // holds the tone up: halfway, 0.7 leaves about 62% where the default 2 leaves 25%.
  warning: () =>
    sound(
      [0, 0.55, 1.1].flatMap((at) => [
        {
          pitch: 392,
          to: 587,
          wave: 'saw' as const,
          at,
          length: 0.5,
          volume: 0.3,
          muffle: 1500,
          attack: 0.06,
          decay: 0.7,
        },
        { pitch: 98, wave: 'triangle' as const, at, length: 0.5, volume: 0.45, attack: 0.03, decay: 0.8 },
      ]),
    ),
  // Attack and fade are multiplied, so the noise swells until 1.4 s, when the fade has already
  // taken it to about 54% of its volume.
  tide: () =>
    sound([
      { pitch: 1, wave: 'noise', length: 2.6, volume: 0.7, muffle: 250, muffleTo: 3200, attack: 1.4, decay: 0.8 },
      { pitch: 62, to: 96, wave: 'triangle', length: 2.4, volume: 0.4, attack: 0.8, decay: 0.8 },
    ]),
  explosion: () =>
    sound([
      { pitch: 1, wave: 'noise', length: 0.9, volume: 0.9, muffle: 3000, muffleTo: 90, decay: 1.8 },
      { pitch: 110, to: 32, wave: 'triangle', length: 0.7, volume: 0.8, decay: 1.6 },
    ]),
  /** A calm loop under water, about 13 seconds. */
  sea: () =>
    melody(0.4, [
      {
        notes: 'e5 - g5 a5 - g5 e5*2 d5 - e5 g5*3 - - c5 - d5 e5 - d5 c5*2 a4 - c5 d5*3 - -',
        sound: { wave: 'triangle', volume: 0.36, attack: 0.02, decay: 1.5, vibrato: 0.003 },
        ring: 2,
      },
      {
        notes: 'c3*4 g3*4 a2*4 e3*4 f2*4 c3*4 g2*4 g3*4',
        sound: { wave: 'triangle', volume: 0.46, attack: 0.05, decay: 1 },
      },
      {
        notes: 'c4 e4 g4 e4 g3 b3 d4 b3 a3 c4 e4 c4 e3 g3 b3 g3 f3 a3 c4 a3 c4 e4 g4 e4 g3 b3 d4 b3 g3 d4 b3 d4',
        sound: { volume: 0.23, attack: 0.01, decay: 2.2 },
        ring: 1.8,
      },
    ]),
} as const satisfies Record<string, () => Samples>;
