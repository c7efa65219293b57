/*
 * Pairs the game's sounds with the paths they are stored under. The effects are functions that
 * return samples: some are built here from lists of tones or by mixing shared makers, others are
 * taken over from shared modules. They meet in one table under the keys of PELKO_SOUNDS, and the
 * last step walks PELKO_SOUNDS itself to turn each path and its function into a row. The functions
 * are handed on uncalled, so this module computes no samples for them itself.
 */
import { PELKO_SOUNDS } from '../../../v2/src/vosk/pelko-art/sounds';
import { bell, coins, drum, fanfare, gong, mixed, run, rush } from '../../bonus/tones';
import { SOUNDS as COMMON, sound as tones, type Samples } from '../../kit';
import { BACKING, DRUMS, PLAYERS } from '../../music/bands';
import { CALLS } from '../../music/calls';
import { freeze } from '../../music/effects';
import { song } from '../../music/song';
import * as heard from '../art/sounds';
import { sound, type Row } from '../bundle/rows';
import { BEAST_SONG } from '../game/music';

/** Lights go on in a city of corals. */
const CITY_SONG = () =>
  song({
    leads: PLAYERS,
    layers: { ...BACKING, ...DRUMS },
    step: 0.19,
    hall: 0.28,
    strains: {
      verse: {
        chords: 'Em C G D Em C D Em',
        tune: 'e5*2 g5 b5 d6*2 b5*2 c6*3 b5 g5*4 d5*2 g5 b5 d6*2 e6*2 f#6*3 d6 a5*4 b5*2 e6 b5 g5*2 b5*2 e6*2 c6*2 g5*2 e5*2 a5*2 f#5 a5 d6*4 e5*6 -*2',
      },
      street: {
        chords: 'C D Em G C D Em Em',
        tune: 'g5*3 e5 c6*4 a5*3 f#5 d6*4 b5 c6 b5 g5 e5*4 d5*2 g5*2 b5*4 c6*2 e6 c6 g5*4 f#5*2 a5 f#5 d5*4 e5*2 b5*2 g5*2 f#5*2 e5*6 -*2',
      },
    },
    sections: [
      { strain: 'verse', lead: 'bell', layers: ['pad', 'bass', 'ripples', 'sparkle'] },
      { strain: 'street', lead: 'flute', layers: ['pad', 'walkingBass', 'drops', 'shaker'] },
      { strain: 'verse', lead: 'harp', layers: ['pad', 'walkingBass', 'drops', 'wood', 'shaker'] },
    ],
  });

/** Each cannon is deeper than the one before. */
const shot = (level: number) => (): Samples =>
  tones([
    {
      pitch: 900 - level * 90,
      to: 170 - level * 14,
      wave: 'triangle',
      length: 0.16 + level * 0.03,
      volume: 0.42,
      decay: 2.4,
    },
    {
      pitch: 1,
      wave: 'noise',
      length: 0.1 + level * 0.03,
      volume: 0.3 + level * 0.04,
      muffle: 5200 - level * 600,
      muffleTo: 500,
      decay: 2.6,
    },
    { pitch: 1300 + level * 120, to: 2400, length: 0.07, volume: 0.08 },
  ]);

/** A great beast breathes in, and roars. */
const roar = (length: number) => (): Samples =>
  tones([
    {
      pitch: 92,
      to: 54,
      wave: 'saw',
      length,
      volume: 0.62,
      muffle: 900,
      muffleTo: 260,
      attack: 0.16,
      vibrato: 0.06,
      decay: 0.9,
    },
    {
      pitch: 138,
      to: 78,
      wave: 'saw',
      length,
      volume: 0.34,
      muffle: 1500,
      muffleTo: 300,
      attack: 0.2,
      vibrato: 0.09,
      decay: 1,
    },
    { pitch: 1, wave: 'noise', length, volume: 0.44, muffle: 1300, muffleTo: 240, attack: 0.2, decay: 1 },
  ]);

/**
 * The noise opens up, its muffle rising from 500 to 4200, while a low tone sinks from 74 to 48
 * beneath it. The tone is 0.2 shorter, so the tail is noise alone.
 */
const flame = (): Samples =>
  tones([
    { pitch: 1, wave: 'noise', length: 1.5, volume: 0.66, muffle: 500, muffleTo: 4200, attack: 0.22, decay: 0.9 },
    { pitch: 74, to: 48, wave: 'triangle', length: 1.3, volume: 0.5, attack: 0.1, decay: 1.1 },
  ]);

/**
 * Read as hertz, the five pitches of the run are an A major chord climbing from 440 to 1109.
 */
const summon = mixed(rush(300, 2600, 0.7, 0, 0.3), run([440, 554, 659, 880, 1109], 0.1, 0.1, 0.3), gong(0.6, 0.2));
/**
 * The fanfare climbs through a C major chord, from 392 up to 1319, between the drums and the coins
 * it is mixed with.
 */
const killed = mixed(
  drum(0, 0.9),
  drum(0.16, 0.9),
  fanfare([392, 523, 659, 784, 1047, 1319]),
  gong(0.7, 0.26),
  coins(30, 0.06, 1, 0.13),
);
const bigCoin = mixed(rush(400, 3600, 0.4, 0, 0.26), bell(1568, 0.2, 0.3), coins(16, 0.05, 0.3, 0.18));

/**
 * Taken by position: a new order in that list would change which call greatCatch1 and greatCatch2
 * play.
 */
const [good, better] = CALLS.great;

/**
 * The Record type asks for exactly the keys of PELKO_SOUNDS, so a key added there does not compile
 * until it has a sound here. Makers with a parameter are called once to get the function: shot(0)
 * falls from 900 to 170 in 0.16, shot(4) from 540 to 114 in 0.28.
 */
const PLAYED: Readonly<Record<keyof typeof PELKO_SOUNDS, () => Samples>> = {
  music: CITY_SONG,
  bossMusic: BEAST_SONG,
  fire1: shot(0),
  fire2: shot(1),
  fire3: shot(2),
  fire4: shot(3),
  fire5: shot(4),
  coinsFly: heard.coinsFly,
  coinsDrop: heard.coinsJump,
  award: bigCoin,
  button: heard.click,
  switchWeapon: COMMON.open,
  freeze,
  summon,
  dragonAttack: roar(1.4),
  dragonRoar: roar(2.6),
  dragonFlame: flame,
  dragonKilled: killed,
  lightning: heard.lightningStrikes,
  bomb: heard.explosion,
  greatCatch1: good,
  greatCatch2: better,
};

/**
 * Object.entries widens the keys to string, hence the cast; it holds because the keys come from
 * the same object that types PLAYED.
 */
export const SOUNDS: readonly Row[] = Object.entries(PELKO_SOUNDS).map(([key, path]) =>
  sound(path, PLAYED[key as keyof typeof PELKO_SOUNDS]),
);
