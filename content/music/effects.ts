/*
 * Synthesises single effects, each a function without arguments that returns new samples. All but
 * `drillFly` describe their sound as a few tones and bursts of noise and leave the mixing to
 * `sound`. `drillFly` computes its samples one by one, because it is played in a loop and its two
 * ends have to meet.
 */
import { RATE, sound, type Samples } from '../kit';

/** A shell horn, and the water that answers it: as long as the tide takes. */
export const tideCall = (): Samples =>
  sound([
    ...[0, 0.7].flatMap((at, i) =>
      [147, 220, 294].map((pitch, tone) => ({
        pitch: pitch * (i ? 1 : 0.94),
        to: pitch,
        wave: 'saw' as const,
        at,
        length: i ? 1.5 : 0.62,
        volume: 0.24 - tone * 0.06,
        muffle: 700,
        muffleTo: 1300,
        attack: 0.12,
        decay: 0.7,
        vibrato: 0.004,
      })),
    ),
    { pitch: 1, wave: 'noise', length: 2.9, volume: 0.75, muffle: 160, muffleTo: 2600, attack: 1.5, decay: 0.7 },
    { pitch: 1, wave: 'noise', at: 0.5, length: 2.5, volume: 0.5, muffle: 90, muffleTo: 420, attack: 1, decay: 0.8 },
  ]);

/** Whirrs without an end: its last turn runs into its first. */
export function drillFly(): Samples {
  // Rounded to whole samples; the waves below are measured against this length and not against
  // `RATE`, so they close exactly even when rounding changes it.
  const length = Math.round(RATE * 0.8);
  return Float32Array.from({ length }, (_, i) => {
    // Whole turns only, or the seam would click.
    const wave = (turns: number) => Math.sin((2 * Math.PI * turns * i) / length);
    // Turns in 0.8 seconds: 88 make 110 hertz, and the others are two, three and four times that,
    // each softer than the last.
    const whirr = wave(88) + 0.6 * wave(176) + 0.35 * wave(264) + 0.2 * wave(352);
    // The flutter of 20 turns, 25 hertz, swings the whirr between half and full strength. Even if
    // all peaks met, the sum would stay below 0.33, so nothing is clipped.
    return 0.13 * whirr * (0.75 + 0.25 * wave(20)) + 0.05 * wave(44);
  });
}

/**
 * Two falling tones ring on after the short noise of the blow has ended.
 */
export const drillWall = (): Samples =>
  sound([
    { pitch: 620, to: 420, wave: 'triangle', length: 0.28, volume: 0.4, decay: 3 },
    { pitch: 1730, to: 1500, length: 0.2, volume: 0.2, decay: 3 },
    { pitch: 1, wave: 'noise', length: 0.12, volume: 0.4, muffle: 5000, muffleTo: 900, decay: 3 },
  ]);

/**
 * Lower and shorter than the knock on the wall, which keeps the two apart by ear.
 */
export const drillHit = (): Samples =>
  sound([
    { pitch: 240, to: 110, wave: 'saw', length: 0.16, volume: 0.35, muffle: 1800, decay: 2 },
    { pitch: 1, wave: 'noise', length: 0.12, volume: 0.4, muffle: 3200, muffleTo: 500, decay: 2.5 },
  ]);

/** Ice closes around a fish. */
export const freeze = (): Samples =>
  sound([
    ...[2093, 2637, 3136, 3951].map((pitch, i) => ({
      pitch,
      to: pitch * 0.97,
      at: i * 0.045,
      length: 0.55,
      volume: 0.15,
      decay: 3,
    })),
    { pitch: 1, wave: 'noise', length: 0.45, volume: 0.28, muffle: 7000, muffleTo: 1800, attack: 0.02, decay: 2.4 },
    { pitch: 330, to: 180, wave: 'triangle', length: 0.3, volume: 0.25, decay: 2 },
  ]);
