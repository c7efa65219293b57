import { SOUNDS } from '../../kit';
import { drillFly, drillWall, freeze } from '../../music/effects';
import { MUSIC } from '../../music/songs';
import { tideTitle, tideWave } from '../../scenes/tide';
import { pressMark, upwardBeam, type AimLook } from '../../weapons/aim';
import { clipOf } from '../clip';
import type { PackPart } from '../part';
import { sheet } from '../piece';
import { SHAKE_TABLE, shaking } from '../shakes';
import { soundSet } from '../sounds';
import { movieRow } from '../tables';
import { voices } from './voices';

const AMBER: AimLook = { line: '#ff8a2a', light: '#fff2c0' };
/** From one corner of the widest screen to the other, in the game's own units. */
const LONGEST_WAY = 1180;

const music = { music: true, volume: 0.6 };
const sounds = soundSet([
  [1011, 'Music_Reef', MUSIC.reef, music],
  [1012, 'Music_Deep', MUSIC.deep, music],
  [1013, 'Music_Palace', MUSIC.palace, music],
  [1014, 'Music_Sunset', MUSIC.sunset, music],
  [1020, 'Music_Boss', MUSIC.boss, music],
  [1371, 'MegaDrillFly', drillFly, { volume: 0.4 }],
  [1372, 'MegaDrillHit', drillWall, { volume: 0.7 }],
  [1373, 'MegaDrillExplosion', SOUNDS.explosion, { volume: 0.9 }],
  [1374, 'FrzSlow', freeze, { volume: 0.5 }],
]);
/** In the order of the backgrounds. */
const SEA_MUSIC = [1011, 1012, 1013, 1012, 1014];

/** The sea of 7001: its music, its tides, and the marks of the player's aim. */
export const SCENE_7001: readonly PackPart[] = [
  voices(7001, { 104: 1020 }),
  {
    pieces: [...sounds.pieces, sheet('tide', { GP_TST_Msg_cn_png: () => tideTitle('潮汐来袭') })],
    movies: {
      BattleMC_mc: () => [
        // The client takes these offsets off again.
        clipOf('SS_TST_Wave', tideWave(), { room: [640, 320], hold: 2, shift: [110, 125] }),
        clipOf('Press_Mark', pressMark(AMBER, ['AA', 'BB'], 1)),
        clipOf('AimGun_FireLine_Dragon1', upwardBeam(AMBER, LONGEST_WAY), { room: [24, LONGEST_WAY * 2] }),
      ],
    },
    tables: {
      ...SHAKE_TABLE,
      Sound: sounds.rows,
      BattleBG: SEA_MUSIC.map((soundID, i) => ({ id: i + 1, soundID })),
      MovieClipData: [
        movieRow(2, '落点', 'BattleMC_mc', 'Press_Mark'),
        movieRow(3, '锁定线', 'BattleMC_mc', 'AimGun_FireLine_Dragon1'),
      ],
      Effect: [
        // A caught boss's roll, and the living one's steps and roars.
        shaking(2, { quake: 0 }),
        shaking(4, { bossStep: 0 }),
        shaking(5, { bossRoar: 0 }),
      ],
    },
  },
];
