import { sound, type Samples } from '../kit';

/** One of several ordinary cannons: higher or lower than the others by `pitch`. */
export const plainShot = (pitch: number) => (): Samples =>
  sound([
    { pitch: 520 * pitch, to: 140 * pitch, wave: 'triangle', length: 0.16 / pitch, volume: 0.6, decay: 2.5 },
    { pitch: 1, wave: 'noise', length: 0.09 / pitch, volume: 0.5, muffle: 4200 * pitch, muffleTo: 500, decay: 3 },
  ]);

/** A hollow thump, and what flies off. */
export const bazookaShot = (): Samples =>
  sound([
    { pitch: 170, to: 74, length: 0.3, volume: 0.85, decay: 1.7 },
    { pitch: 340, to: 150, wave: 'triangle', length: 0.16, volume: 0.4, decay: 2.6 },
    {
      pitch: 1,
      wave: 'noise',
      at: 0.04,
      length: 0.45,
      volume: 0.4,
      muffle: 500,
      muffleTo: 3600,
      attack: 0.08,
      decay: 1.2,
    },
  ]);

/** Hisses upwards. */
export const rocketShot = (): Samples =>
  sound([
    { pitch: 190, to: 90, wave: 'triangle', length: 0.14, volume: 0.7, decay: 2.5 },
    { pitch: 620, to: 2100, length: 0.5, volume: 0.22, attack: 0.05, decay: 0.9, vibrato: 0.012 },
    { pitch: 1, wave: 'noise', length: 0.5, volume: 0.3, muffle: 1500, muffleTo: 7000, attack: 0.03, decay: 1.3 },
  ]);

/** A breath of fire. */
export const dragonShot = (): Samples =>
  sound([
    { pitch: 1, wave: 'noise', length: 0.6, volume: 0.85, muffle: 500, muffleTo: 2600, attack: 0.09, decay: 1.4 },
    { pitch: 96, to: 58, wave: 'saw', length: 0.55, volume: 0.5, muffle: 700, attack: 0.05, decay: 1.2, vibrato: 0.07 },
  ]);

/** The stronger frost: splinters over a gust. */
export const iceShot = (): Samples =>
  sound([
    { pitch: 1, wave: 'noise', length: 0.4, volume: 0.45, muffle: 700, muffleTo: 5200, attack: 0.06 },
    { pitch: 180, to: 420, length: 0.3, volume: 0.35 },
    ...[1760, 2349, 3136].map((pitch, i) => ({ pitch, at: 0.08 + i * 0.04, length: 0.3, volume: 0.16, decay: 3 })),
  ]);
