/*
 * Builds the game's sound effects and music from tones and ties them to the paths where the game
 * expects them. Small helpers return lists of tones, which `mixed` joins into a function that
 * gives the samples; hums and loops make or fold their samples directly, so that they can repeat
 * without a seam. A table maps the game's sound numbers to such functions, and the list at the end
 * looks up each number and adds the songs and the lobby's sounds.
 */
import { CORVO_LOBBY_SOUNDS, CORVO_MUSIC, CORVO_SOUNDS, corvoSoundPath } from '../../v2/src/mirror-corvo/art';
import { bell, coins, drum, fanfare, gong, mixed, run, rush } from '../bonus/tones';
import { laserFires, laserReady, lightningStrikes } from '../hosted/art/sounds';
import { RATE, SOUNDS, type Samples } from '../kit';
import type { Tone } from '../kit/sound';
import { soundPiece, type Piece } from './build/pieces';
import { ANCHORAGE_SONG, FURNACE_SONG, HARBOUR_SONG, STORM_SONG } from './songs';

/**
 * Samples are made when this is called, so the tables below can hold many sounds without rendering
 * them.
 */
type Play = () => Samples;

/** A blow on iron: tones that don't fit together, and ring for long. */
const clang = (pitch: number, at = 0, volume = 0.3): Tone[] =>
  [1, 1.51, 2.37, 3.16].map((times, i) => ({
    pitch: pitch * times,
    at,
    length: 0.8 - i * 0.15,
    volume: volume / (1 + i * 0.7),
    attack: 0.002,
    decay: 3,
  }));

/**
 * The muffling moves from 9000 to 2500 over the length, so the noise starts sharp and turns dull,
 * like steam running out.
 */
const hiss = (length: number, at = 0, volume = 0.3): Tone[] => [
  { pitch: 1, wave: 'noise', at, length, volume, muffle: 9000, muffleTo: 2500, attack: 0.03, decay: 1.4 },
];

/**
 * Sounds a note with its fifth and its octave, at volumes of 1, 1/2 and 1/3. Each tone starts 3%
 * flat and slides up: a horn of 98 begins at about 95.
 */
const horn = (pitch: number, length: number, at = 0, volume = 0.3): Tone[] =>
  [1, 1.5, 2].map((times, i) => ({
    pitch: pitch * times * 0.97,
    to: pitch * times,
    wave: 'saw',
    at,
    length,
    volume: volume / (i + 1),
    muffle: 900,
    muffleTo: 1500,
    attack: 0.08,
    decay: 0.5,
  }));

/**
 * A falling saw tone gives the voice and noise of the same length gives the breath. The pitch
 * drops to 0.55 of its start, from 150 to 82.5.
 */
const roar = (pitch: number, length: number, at = 0): Tone[] => [
  {
    pitch,
    to: pitch * 0.55,
    wave: 'saw',
    at,
    length,
    volume: 0.5,
    muffle: 900,
    muffleTo: 350,
    attack: 0.1,
    vibrato: 0.05,
    decay: 0.8,
  },
  { pitch: 1, wave: 'noise', at, length, volume: 0.5, muffle: 1400, muffleTo: 300, attack: 0.12, decay: 0.9 },
];

/** A harpoon leaves a gun; stronger ones are deeper and longer. */
const shot = (level: number, steam: number): Play =>
  mixed(
    [
      {
        pitch: 560 - level * 110,
        to: 120 - level * 18,
        wave: 'triangle',
        length: 0.13 + level * 0.05,
        volume: 0.5,
        decay: 2.4,
      },
    ],
    [
      {
        pitch: 1,
        wave: 'noise',
        length: 0.08 + level * 0.04,
        volume: 0.42,
        muffle: 4600 - level * 700,
        muffleTo: 400,
        decay: 3,
      },
    ],
    steam
      ? [
          {
            pitch: 240 * steam,
            to: 720 * steam,
            wave: 'saw',
            length: 0.12 + level * 0.03,
            volume: 0.1,
            muffle: 2400,
            decay: 1.6,
          },
        ]
      : [],
  );

/** A sound that begins anew where it ends: only whole turns fit into it. */
const hum =
  (length: number, turns: readonly number[], volume: number, beat: number): Play =>
  () =>
    Float32Array.from({ length: Math.round(RATE * length) }, (_, i) => {
      // The share runs from 0 to just under 1, so a wave with a whole number of turns ends where
      // it begins. That holds only while `turns` and `beat` are whole numbers. They count turns
      // over the full length, not per second: 150 in 1.2 seconds sounds at 125 a second.
      const share = i / Math.round(RATE * length);
      const wave = (count: number) => Math.sin(2 * Math.PI * count * share);
      return (
        volume * (0.75 + 0.25 * wave(beat)) * turns.reduce((sum, count, tone) => sum + wave(count) / (tone + 1.4), 0)
      );
    });

/** A boss before it breathes. */
const beast = (pitch: number, length: number): Play =>
  mixed(roar(pitch, length), [{ pitch: pitch / 2, wave: 'triangle', length, volume: 0.4, attack: 0.1, decay: 0.8 }]);

/** What rings past the end is heard again at the start. */
const looped =
  (tones: readonly Tone[], seconds: number): Play =>
  () => {
    // The loop has exactly the wanted length, however long the tones ring.
    const loop = new Float32Array(Math.round(seconds * RATE));
    // The remainder folds late samples back: with a loop of 0.6 seconds, what sounds at 0.7 is
    // added at 0.1. Since samples pile up there, each is first lowered to 0.7.
    mixed(tones)().forEach((value, i) => (loop[i % loop.length]! += value * 0.7));
    return loop;
  };

/** Small, fair, good, great and enormous catches. */
const CATCHES: readonly Play[] = [
  mixed(coins(3, 0.06, 0, 0.26)),
  mixed(coins(6, 0.05, 0, 0.26), bell(1047, 0.05, 0.14)),
  mixed(run([784, 988, 1319], 0.07, 0, 0.24), coins(10, 0.05, 0.1)),
  mixed(run([659, 784, 988, 1319, 1568], 0.07, 0, 0.24), coins(18, 0.045, 0.15)),
  mixed(fanfare([523, 659, 784, 1047]), coins(26, 0.045, 0.3, 0.16)),
];

/** Shots: from 12 the plain ones by level, then one row for each extra bet. */
const SHOTS = Object.fromEntries(
  [0, 1, 2].flatMap((level) => [
    [12 + level, shot(level, 0)],
    [78 + level, shot(level, 1)],
    [81 + level, shot(level, 1.5)],
    [84 + level, shot(level, 2.2)],
  ]),
);

/**
 * Sounds by the game's own numbers. SHOTS fills 12 to 14 and 78 to 86, and the catches fill 49 to
 * 53 from small to enormous. A later entry with the same number would silently replace an earlier
 * one, so keep new numbers out of those ranges.
 */
const NUMBERED: Readonly<Record<number, Play>> = {
  ...SHOTS,
  6: SOUNDS.click,
  /** The music of the tier screen has a number too. */
  7: HARBOUR_SONG,
  8: mixed(clang(620, 0, 0.14), bell(880, 0.02, 0.2)),
  9: mixed(clang(520, 0, 0.14), bell(660, 0.02, 0.2)),
  10: mixed(clang(740, 0, 0.16), bell(1175, 0.05, 0.2)),
  15: mixed(hiss(0.3, 0, 0.2), run([587, 880], 0.07, 0.02, 0.22)),
  20: hum(1.2, [150, 300, 452], 0.09, 6),
  21: mixed([{ pitch: 220, to: 150, wave: 'saw', length: 0.25, volume: 0.25, muffle: 900 }], clang(300, 0, 0.12)),
  22: laserReady,
  23: mixed(rush(900, 6000, 0.5, 0, 0.25), run([988, 1480, 1976], 0.09, 0.1, 0.2)),
  24: hum(1, [110, 220, 331], 0.1, 8),
  25: laserFires,
  27: mixed(fanfare([440, 587, 880]), clang(220, 0, 0.3)),
  28: mixed(
    [{ pitch: 1500, to: 160, wave: 'saw', length: 0.2, volume: 0.3, muffle: 5000, muffleTo: 900 }],
    [{ pitch: 90, to: 50, wave: 'triangle', length: 0.24, volume: 0.5 }],
  ),
  32: mixed(clang(440, 0, 0.2), run([659, 988], 0.09, 0.05, 0.24)),
  34: mixed(run([880, 1175, 1760], 0.07, 0, 0.24), clang(330, 0, 0.2)),
  35: mixed(coins(5, 0.045, 0, 0.24), bell(1568, 0.1, 0.18)),
  36: mixed(roar(150, 1.2), drum(0.05)),
  37: mixed(roar(95, 0.9), hiss(0.5, 0.3, 0.2)),
  38: mixed(
    [{ pitch: 240, to: 520, length: 1.1, volume: 0.4, attack: 0.2, vibrato: 0.02, decay: 0.8 }],
    rush(300, 2600, 1.2, 0, 0.3),
  ),
  39: mixed([{ pitch: 420, to: 1100, length: 0.25, volume: 0.3, attack: 0.03 }], hiss(0.15, 0, 0.14)),
  40: mixed(rush(3000, 300, 0.6, 0, 0.3), run([1319, 988, 659], 0.06, 0, 0.18)),
  41: mixed(fanfare([587, 740, 880, 1175, 1480]), gong(0.5, 0.2)),
  42: mixed(clang(196, 0, 0.3), fanfare([523, 659, 1047])),
  43: mixed(clang(147, 0, 0.34), fanfare([440, 554, 659, 880]), gong(0.4, 0.16)),
  44: mixed(clang(392, 0, 0.2), run([784, 1175], 0.08, 0.05, 0.24)),
  45: mixed(clang(262, 0, 0.3), fanfare([494, 659, 784, 988])),
  46: mixed(horn(98, 0.8), horn(98, 1.3, 0.95), drum(0), drum(0.95), roar(70, 1.2, 1.1)),
  47: mixed(horn(131, 0.6), horn(131, 0.6, 0.75), horn(131, 1, 1.5), drum(0), drum(0.75), drum(1.5)),
  48: SOUNDS.tide,
  ...Object.fromEntries(CATCHES.map((play, i) => [49 + i, play])),
  54: hum(0.8, [66, 133, 400, 804], 0.15, 9),
  55: hum(0.9, [1180, 1771, 2360], 0.03, 13),
  56: mixed(
    [{ pitch: 900, to: 70, wave: 'saw', length: 0.6, volume: 0.3, muffle: 4000, muffleTo: 300 }],
    hiss(0.5, 0.1),
  ),
  58: mixed(clang(110, 0, 0.4), drum(0, 0.9)),
  59: beast(120, 1.1),
  61: beast(82, 1.5),
  63: mixed(gong(0, 0.4), rush(200, 5000, 1.4, 0, 0.3), drum(0.1)),
  65: mixed(clang(165, 0, 0.34), drum(0.02, 0.9)),
  66: mixed(run([523, 784], 0.08, 0, 0.3), drum(0, 0.5)),
  67: mixed(run([587, 880, 1175], 0.07, 0, 0.3), drum(0, 0.6)),
  68: mixed(run([659, 988, 1319, 1976], 0.06, 0, 0.3), drum(0, 0.7), coins(10, 0.04, 0.2)),
  69: lightningStrikes,
  70: SOUNDS.explosion,
  71: looped(coins(12, 0.05, 0, 0.22), 0.6),
  72: mixed(bell(1319, 0, 0.3), bell(1976, 0.08, 0.3), coins(5, 0.05, 0.1)),
  73: SOUNDS.net,
  74: SOUNDS.hit,
  75: SOUNDS.win,
  76: SOUNDS.coins,
  77: SOUNDS.close,
};

/**
 * Matched by position to CORVO_MUSIC, so both lists must keep the same order and length. The first
 * two places share one song.
 */
const SONGS = [ANCHORAGE_SONG, ANCHORAGE_SONG, STORM_SONG, FURNACE_SONG];

/**
 * Each number in CORVO_SOUNDS needs an entry in NUMBERED; the exclamation mark hides a missing one
 * from the type check. The map leaves one piece for each music path: where a path is listed twice,
 * the later song wins, so places with a common path should hold the same song.
 */
export const SOUND_PIECES: readonly Piece[] = [
  ...CORVO_SOUNDS.map((number) => soundPiece(corvoSoundPath(number), NUMBERED[number]!)),
  ...Array.from(new Map(CORVO_MUSIC.map((path, i) => [path, SONGS[i]!])), ([path, play]) => soundPiece(path, play)),
  soundPiece(CORVO_LOBBY_SOUNDS.enter, mixed(horn(147, 0.9), clang(196, 0.1, 0.3), run([587, 880], 0.1, 0.2))),
  soundPiece(CORVO_LOBBY_SOUNDS.turn, mixed(clang(494, 0, 0.14), rush(600, 2600, 0.3, 0, 0.2))),
];
