/*
 * Builds the games' sounds from lists of tones, each with its own start, length and pitch. Most
 * are put together from ready-made drums, runs, bells and coins; the others spell out their tones
 * and are computed when they are called.
 */
import { bell, coins, drum, fanfare, gong, mixed, run, rush } from '../../bonus/tones';
import { SOUNDS, sound, type Samples } from '../../kit';

/** What the first family's games let be heard. */

export const treasureOpens = mixed(
  drum(0, 0.4),
  rush(300, 3800, 0.5),
  run([523, 659, 784, 1047, 1319, 1568], 0.07, 0.24),
  coins(16, 0.05, 0.6, 0.16),
);

export const coinsJump = mixed(coins(7, 0.05, 0, 0.24), bell(1568, 0.04, 0.14));

export const coinsFly = (): Samples =>
  sound([
    { pitch: 900, to: 2200, length: 0.34, volume: 0.16, attack: 0.08, decay: 1.2 },
    ...[0.2, 0.26, 0.32, 0.38].map((at, i) => ({
      pitch: [1976, 2349, 2637, 3136][i]!,
      wave: 'triangle' as const,
      at,
      length: 0.2,
      volume: 0.2,
      decay: 3,
    })),
  ]);

export const bigWin = mixed(fanfare([523, 659, 784, 1047, 1319]), gong(0.5, 0.18), coins(24, 0.06, 0.9, 0.13));

export const bonusBegins = mixed(rush(400, 4200, 0.6, 0, 0.3), run([784, 988, 1175, 1568], 0.08, 0.18, 0.24));

export const pursesCome = mixed(drum(0), drum(0.24), drum(0.42, 0.8), run([392, 523, 659, 784], 0.12, 0.6, 0.28));
export const pursesWait = mixed(run([784, 1047, 784, 1047], 0.14, 0, 0.24), bell(1568, 0.6, 0.2));
export const purseOpens = mixed(rush(500, 3000, 0.25), coins(14, 0.045, 0.12, 0.2), bell(1047, 0.1));
/**
 * Fourteen bells climb from 880 to 1478 in steps of 46, and two higher ones close the count
 * together.
 */
export const scoreCounts = mixed(
  Array.from({ length: 14 }, (_, i) => bell(880 + i * 46, i * 0.055, 0.16)).flat(),
  bell(1760, 0.82, 0.34),
  bell(2217, 0.82, 0.2),
);

export const wheelStarts = mixed(
  drum(0, 0.6),
  rush(260, 2600, 0.9, 0.05, 0.34),
  run([392, 494, 587, 784], 0.11, 0.1, 0.22),
);

/** Ticks that come ever slower, as long as the rings turn. */
export const wheelTurns = (): Samples => {
  const ticks = 34;
  return sound(
    Array.from({ length: ticks }, (_, i) => {
      const share = i / ticks;
      // The power above 1 stretches the gaps: the first is about 0.01 seconds, the last about
      // 0.19. Tick 17 of 34 comes at 1.2 seconds, the last at 3.7.
      const tick = { at: 3.9 * share ** 1.7, length: 0.06, decay: 3 };
      return [
        { ...tick, pitch: 1480 - share * 380, wave: 'triangle' as const, volume: 0.3 },
        { ...tick, pitch: 1, wave: 'noise' as const, volume: 0.2, muffle: 5200 },
      ];
    }).flat(),
  );
};

export const wheelStops = mixed(drum(0, 0.5), run([784, 988, 1175, 1568], 0.07, 0.04, 0.28));

export const freeSpins = mixed(rush(500, 5000, 0.5, 0, 0.3), run([659, 784, 988, 1319, 1568, 1976], 0.06, 0.1, 0.26));

/**
 * The second tone runs an octave above the first all the way, from 360 to 2800 over 180 to 1400.
 */
export const laserReady = (): Samples =>
  sound([
    {
      pitch: 180,
      to: 1400,
      wave: 'saw',
      length: 0.9,
      volume: 0.22,
      muffle: 700,
      muffleTo: 5000,
      attack: 0.3,
      decay: 0.6,
    },
    { pitch: 360, to: 2800, length: 0.9, volume: 0.2, attack: 0.3, decay: 0.6 },
  ]);

export const laserFires = (): Samples =>
  sound([
    { pitch: 1900, to: 130, wave: 'saw', length: 1.2, volume: 0.32, muffle: 6000, muffleTo: 700, decay: 1.2 },
    { pitch: 95, to: 48, wave: 'triangle', length: 1.2, volume: 0.6, decay: 1.2 },
    { pitch: 1, wave: 'noise', length: 1, volume: 0.35, muffle: 7000, muffleTo: 400, decay: 1.3 },
  ]);

/**
 * Each crack is shorter and quieter than the one before, from 0.34 seconds at 0.6 down to 0.19 at
 * 0.3, while a low rumble outlasts them all.
 */
export const lightningStrikes = (): Samples =>
  sound([
    ...[0, 0.07, 0.16, 0.3].map((at, i) => ({
      pitch: 1,
      wave: 'noise' as const,
      at,
      length: 0.34 - i * 0.05,
      volume: 0.6 - i * 0.1,
      muffle: 9000,
      muffleTo: 900,
      decay: 3,
    })),
    { pitch: 70, to: 34, wave: 'triangle', at: 0.04, length: 0.9, volume: 0.6, decay: 1.6 },
  ]);

/**
 * The step multiplies the pitches but not the times or the noise: 1.5 makes the sweep run from 225
 * to 630 in the same 0.45 seconds.
 */
export const growing = (step: number) => (): Samples =>
  sound([
    {
      pitch: 150 * step,
      to: 420 * step,
      wave: 'triangle',
      length: 0.45,
      volume: 0.5,
      attack: 0.06,
      vibrato: 0.05,
      decay: 0.9,
    },
    { pitch: 1, wave: 'noise', length: 0.4, volume: 0.25, muffle: 500, muffleTo: 2600, attack: 0.2 },
    { pitch: 784 * step, at: 0.36, length: 0.5, volume: 0.26, decay: 3 },
  ]);

/**
 * Passed on from the kit unchanged.
 */
export const { shot, click, explosion, net } = SOUNDS;
