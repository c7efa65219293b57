/*
 * Makes two pack parts for the sea of 7004: the voices, with no boss music given, and the sea's
 * own sounds, aim marks and drifting light. The light is reached through a chain of rows that all
 * bear the number GLIMMER: BattleBGConfig names the Effect, which names the MovieClipFX, which
 * names the MovieClipData row of SS_BG_FX. The aim marks come in two kinds, movie clips in ICE
 * colours and a skeleton in VIOLET ones.
 */
import { SOUNDS } from '../../kit';
import { MUSIC } from '../../music/songs';
import { glimmer } from '../../scenes/lights';
import { lightBall, lockFigures, stretchedBeam, type AimLook } from '../../weapons/aim';
import { plainShot } from '../../weapons/sounds';
import { clipOf } from '../clip';
import type { PackPart } from '../part';
import { skeleton } from '../piece';
import { SHAKE_TABLE } from '../shakes';
import { soundSet } from '../sounds';
import { armatureRow, movieRow } from '../tables';
import { voices } from './voices';

/**
 * Colours both the beam and the ball among the movie clips, so the two stay matched.
 */
const ICE: AimLook = { line: '#3ab8ff', light: '#ffffff' };
/** The super frost cannon's. */
const VIOLET: AimLook = { line: '#8a6aff', light: '#f0e8ff' };

/**
 * Both cannon changes share one click, while the shots differ by the number given to plainShot.
 * All five backgrounds play 1011.
 */
const sounds = soundSet([
  [1011, 'Music_Ice', MUSIC.ice, { music: true, volume: 0.6 }],
  // The three ordinary cannons each have a sound of their own.
  [1303, 'FortChange_2', SOUNDS.click],
  [1304, 'FortFire_2', plainShot(1.3), { volume: 0.5 }],
  [1305, 'FortChange_3', SOUNDS.click],
  [1306, 'FortFire_3', plainShot(0.75), { volume: 0.5 }],
]);

/** A row and its number: nothing else uses it. */
const GLIMMER = 9510;

/** The sea of 7004: its music, its lights, and the marks of the player's aim. */
export const SCENE_7004: readonly PackPart[] = [
  voices(7004),
  {
    pieces: [...sounds.pieces, skeleton('Aim_Beam', () => lockFigures(VIOLET))],
    movies: {
      // The rows below pick these clips by name, so their order here is free: row 3 is the ball
      // and row 4 the line.
      BattleMC_mc: () => [
        clipOf('AimGun_FireLine', stretchedBeam(ICE), { room: [480, 40], hold: 2 }),
        clipOf('AimGun_FirePoint', lightBall(ICE), { hold: 2 }),
        clipOf('SS_BG_FX', glimmer(['#a8f4ff', '#ffffff', '#c8b8ff']), { room: 190, hold: 3 }),
      ],
    },
    tables: {
      ...SHAKE_TABLE,
      Sound: sounds.rows,
      BattleBG: [1, 2, 3, 4, 5].map((id) => ({ id, soundID: 1011 })),
      BattleBGConfig: [{ id: 0, randomEffectTimer: 5, randomMin: 4, randomMax: 10, bgEffectID: GLIMMER }],
      Effect: [{ id: GLIMMER, movieClipFXIDArray: [GLIMMER], movieClipFXElapsedTimeArray: [0] }],
      MovieClipFX: [{ id: GLIMMER, movieClipDataID: GLIMMER, scale: 1 }],
      MovieClipData: [
        movieRow(3, '锁定光球', 'BattleMC_mc', 'AimGun_FirePoint'),
        movieRow(4, '锁定线', 'BattleMC_mc', 'AimGun_FireLine'),
        movieRow(GLIMMER, '冰尘', 'BattleMC_mc', 'SS_BG_FX', { blendType: 'add' }),
      ],
      DragonBones: [
        armatureRow(117, '超级冰霜锁定线', 'Aim_Beam', 'FRZ_EX_Effect'),
        armatureRow(118, '超级冰霜光球', 'Aim_Beam', 'FRZ_EX_Ball'),
      ],
    },
  },
];
