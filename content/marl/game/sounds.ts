/*
 * Lists the sounds of one game as rows: its songs, the shot, the flying coins and the catch cries,
 * then freezing and the critical hit where the game has them. Names for all but the cries come
 * from the art tables, while the samples are shared effects or are mixed here.
 */
import { shotSound, SOUND_NAMES, SONGS } from '../../../v2/src/mirror-marl/art/sounds';
import { MARL_TRAITS } from '../../../v2/src/mirror-marl/traits';
import { bell, coins, mixed, rush, run } from '../../bonus/tones';
import { coinsFly, shot } from '../../hosted/art/sounds';
import { freeze } from '../../music/effects';
import { sound, type Row } from '../build/rows';
import type { MarlLook } from '../look';

/** What a fish lets be heard as it is caught: the more it pays, the longer. */
const cries = [
  mixed(rush(500, 2600, 0.3, 0, 0.25), run([659, 880], 0.08, 0.05, 0.24)),
  mixed(rush(400, 3000, 0.4, 0, 0.28), run([523, 784, 1047], 0.09, 0.05, 0.26), coins(6, 0.05, 0.3, 0.14)),
  mixed(rush(300, 3600, 0.5, 0, 0.3), run([523, 659, 784, 1047, 1319], 0.09, 0.05, 0.28), coins(12, 0.05, 0.4, 0.16)),
];

/**
 * A song name with no song of its own in the look gets the first one, so a look with a single song
 * still fills each name.
 */
export const heard = ({ sourceId, songs }: MarlLook): Row[] => [
  ...SONGS[sourceId].map((name, i) => sound(name, songs[i] ?? songs[0]!)),
  sound(shotSound(sourceId), shot),
  sound(SOUND_NAMES.coins, coinsFly),
  ...cries.map((cry, i) => sound(`fishCry${i + 1}`, cry)),
  ...(MARL_TRAITS[sourceId].weapons ? [sound(SOUND_NAMES.frozen, freeze)] : []),
  ...(sourceId === 5009 ? [sound(SOUND_NAMES.critical, critical)] : []),
];

/**
 * Declared after `heard`, which reads it only when called, so `heard` must not run while this
 * module is still loading.
 */
const critical = mixed(
  bell(1319, 0, 0.3),
  run([1047, 1319, 1568, 2093], 0.06, 0.05, 0.28),
  coins(10, 0.04, 0.25, 0.16),
);
