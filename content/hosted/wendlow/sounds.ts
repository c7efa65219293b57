/*
 * Lists the sounds this game has for itself: two songs, two larger blasts and four calls. A blast
 * is handed over as a function, so its tones are made only when that function is called.
 */
import { sound as tones } from '../../kit';
import { CALLS } from '../../music/calls';
import { sound, type Row } from '../bundle/rows';
import { RACE_SONG, SURGE_SONG } from '../game/music';

/** A blast that rolls on: the larger, the deeper and longer. */
const blast = (size: number) => () =>
  tones([
    { pitch: 1, wave: 'noise', length: 0.9 * size, volume: 0.9, muffle: 3600, muffleTo: 70, decay: 1.8 },
    { pitch: 130 / size, to: 30, wave: 'triangle', length: 0.8 * size, volume: 0.8, decay: 1.5 },
    { pitch: 1, wave: 'noise', at: 0.16, length: 0.6 * size, volume: 0.5, muffle: 900, muffleTo: 60, decay: 1.4 },
  ]);

/**
 * Only the first two calls of each list are used, and their order here decides the number: good
 * gives levels 1 and 2.
 */
const [good, better] = CALLS.good;
/**
 * These become levels 3 and 4.
 */
const [great, greatest] = CALLS.great;

export const SOUNDS: readonly Row[] = [
  sound('audio/BGM_Coming_02', RACE_SONG),
  sound('audio/BGM_Coming_03', SURGE_SONG),
  sound('audio/Bomb_LV2', blast(1.3)),
  sound('audio/Bomb_LV3', blast(1.7)),
  // Called out with a great win.
  ...[good, better, great, greatest].map((call, i) => sound(`audio/Voice_CN_LV${i + 1}`, call)),
];
