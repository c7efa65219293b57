/*
 * Makes three pack parts for the sea of 7003: voices with the boss's music, bubbles from the
 * springs, and the rest with its own sounds, press mark and shakes. The springs are worked out for
 * three seas, some moved a little each time: the first stream starts at 96, then 108, then 120.
 */
import { drillHit, drillWall } from '../../music/effects';
import { MUSIC } from '../../music/songs';
import { SOUNDS } from '../../kit';
import { pressMark } from '../../weapons/aim';
import { bubblePieces, bubbleTables, type Spring } from '../bubbles';
import { clipOf } from '../clip';
import type { PackPart } from '../part';
import { SHAKE_TABLE, shaking } from '../shakes';
import { soundSet } from '../sounds';
import { movieRow } from '../tables';
import { voices } from './voices';

/**
 * Shared by both songs; the drill's sounds set their own volumes.
 */
const music = { music: true, volume: 0.6 };
/**
 * Other rows use these numbers: 1011 is the music of all three backgrounds, and 1020 goes to
 * voices as the music of symbol 101. Renumber them together.
 */
const sounds = soundSet([
  [1011, 'Music_Festive', MUSIC.festive, music],
  [1020, 'Music_Boss', MUSIC.boss, music],
  [1353, 'DrillContact', drillHit, { volume: 0.6 }],
  [1354, 'DrillEnd', SOUNDS.explosion, { volume: 0.9 }],
  [1355, 'DrillWall', drillWall, { volume: 0.7 }],
]);

/** Among the corals at both sides, and now and then in the middle. */
const SPRINGS: readonly (readonly Spring[])[] = [0, 1, 2].map((sea) => [
  ['stream', 96 + sea * 12, 470, 9],
  ['stream', 868 - sea * 14, 476, 11],
  ['sigh', 214, 492, 7],
  ['sigh', 742, 500, 8.5],
  ['stream', 402 + sea * 60, 505, 17],
  ['sigh', 560 - sea * 40, 508, 13],
]);

/** The sea of 7003: its music, its bubbles, and the marks of the player's aim. */
export const SCENE_7003: readonly PackPart[] = [
  voices(7003, { 101: 1020 }),
  { pieces: bubblePieces(), tables: bubbleTables(SPRINGS) },
  {
    pieces: sounds.pieces,
    movies: {
      // Row 1 of MovieClipData finds this clip by the names BattleMC_mc and Press_Mark, so a
      // rename must be made in both places.
      BattleMC_mc: () => [
        clipOf('Press_Mark', pressMark({ line: '#e8301a', light: '#ffe9a0' }, ['Touch', 'TouchLock'], 14)),
      ],
    },
    tables: {
      ...SHAKE_TABLE,
      Sound: sounds.rows,
      BattleBG: [1, 2, 3].map((id) => ({ id, soundID: 1011 })),
      MovieClipData: [movieRow(1, '落点', 'BattleMC_mc', 'Press_Mark')],
      Effect: [
        // Explosions and multipliers, lightning, bubbles.
        shaking(100, { quake: 0 }),
        shaking(2106, { nudge: 0 }),
        shaking(2107, { pulse: 0 }),
      ],
    },
  },
];
