import { sound, type Samples } from '../kit';
import type { Tone } from '../kit/sound';

/** A dolphin's whistle: glides from one pitch to the next, in kilohertz. */
function whistle(at: number, each: number, ...pitches: readonly number[]): Tone[] {
  return pitches.slice(1).flatMap((to, i) => {
    const glide = {
      at: at + i * each,
      length: each * 1.25,
      pitch: pitches[i]! * 1000,
      to: to * 1000,
      attack: 0.02,
      decay: 0.8,
      vibrato: 0.006,
    };
    return [
      { ...glide, volume: 0.2 },
      { ...glide, pitch: glide.pitch * 2, to: glide.to * 2, volume: 0.03 },
    ];
  });
}

/** Wooden bars, struck one after the other. */
const bars = (at: number, each: number, ...pitches: readonly number[]): Tone[] =>
  pitches.flatMap((pitch, i) => [
    { pitch, at: at + i * each, length: 0.5, volume: 0.26, attack: 0.002, decay: 4 },
    { pitch: pitch * 4, at: at + i * each, length: 0.12, volume: 0.07, attack: 0.001, decay: 4 },
  ]);

const call =
  (...tones: readonly Tone[][]) =>
  (): Samples =>
    sound(tones.flat());

/** What the player's dolphin says to a catch: short for a fair one, longer the better it is. */
export const CALLS = {
  fair: [
    call(whistle(0, 0.09, 0.9, 1.5, 1.25, 1.9)),
    call(whistle(0, 0.08, 1.4, 1.05, 1.7)),
    call(whistle(0, 0.07, 1.1, 1.7), whistle(0.13, 0.07, 1.2, 1.9)),
    call(whistle(0, 0.1, 1.6, 1.2, 1.35, 1.8)),
  ],
  good: [
    call(bars(0, 0.08, 784, 988, 1175), whistle(0.16, 0.08, 1.1, 1.9, 1.5, 2.2)),
    call(bars(0, 0.08, 880, 1047, 1319), whistle(0.14, 0.07, 1.3, 1.8, 1.3, 1.9, 1.6)),
    call(bars(0, 0.08, 659, 988, 1319), whistle(0.18, 0.1, 1, 2, 1.6)),
  ],
  great: [
    call(bars(0, 0.09, 523, 659, 784, 1047, 1319), whistle(0.3, 0.08, 1, 1.8, 1.4, 2.1, 1.7, 2.3)),
    call(bars(0, 0.09, 587, 740, 880, 1175, 1480), whistle(0.32, 0.07, 1.5, 2.1, 1.5, 2.1, 1.5, 2.2, 1.9)),
  ],
} as const;
