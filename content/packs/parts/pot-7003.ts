/*
 * Puts together the pot's skeleton, its three fillings, the stars' particles and coin movie, and
 * the table rows that tie them to numbers. A star is found in steps: PoolStarSet gives every
 * symbol of pack 7003 the same setting under five message codes, that setting carries id 1,
 * PoolStar row 1 holds resID 9001, and MovieClipData row 9001 names the Wild_Coins movie. A number
 * changed at one step must be changed at the next as well.
 */
import { sourcePack } from '../../../v2/src/numeric/source-packs';
import { goldLeaf } from '../../captures/bursts';
import { coinMovies } from '../../captures/coins';
import { picture } from '../../kit';
import { filling } from '../../pot/jar';
import { pot } from '../../pot/rigs';
import { POT_SOUNDS } from '../../pot/sounds';

import type { PackPart } from '../part';
import { particles, sheet, skeleton } from '../piece';
import { soundSet } from '../sounds';
import { armatureRow, movieRow } from '../tables';

/**
 * The pieces and the Sound rows below are two halves of this one result, so a sound added to
 * POT_SOUNDS reaches both.
 */
const sounds = soundSet(POT_SOUNDS);

/** The message codes by which hits may bring a star. */
const MESSAGES = ['MN_043', 'MN_045', 'MN_046', 'MN_047', 'MN_048'] as const;
/**
 * Turned into text once and shared by all symbols and codes; the table cell holds a JSON string,
 * not an object. Its id has to match a row of PoolStar.
 */
const STAR = JSON.stringify([{ id: 1, flag: true, strategy: 'WealthWay', elapsedTime: 0 }]);

/**
 * No pull towards or around the emitter: with gravity also zero, a particle keeps the speed and
 * direction it started with.
 */
const steady = {
  radialAcceleration: 0,
  radialAccelerationVariance: 0,
  tangentialAcceleration: 0,
  tangentialAccelerationVariance: 0,
};
/**
 * White at both ends leaves the gold leaf's own colours as drawn, so a particle changes only by
 * fading, shrinking and turning.
 */
const white = { startRed: 255, startGreen: 255, startBlue: 255, endRed: 255, endGreen: 255, endBlue: 255 };

/** The savings pot, and the stars that fly into it. */
export const POT_7003: PackPart = {
  pieces: [
    skeleton('Battle_Accumulate', pot),
    sheet(
      'pot',
      {
        // Each filling is wrapped in a function, so nothing is drawn until the sheet asks for it;
        // the three differ in colour alone.
        Accumulate_Bar_Blue_png: () => filling('#2a9af0'),
        Accumulate_Bar_Green_png: () => filling('#35c060'),
        Accumulate_Bar_Red_png: () => filling('#ff5a2a'),
      },
      { whole: true },
    ),
    particles(
      'Flying_Coins',
      {
        emitterType: 0,
        duration: -1,
        maxParticles: 16,
        lifespan: 420,
        lifespanVariance: 120,
        emitter: { x: 0, y: 0 },
        emitterVariance: { x: 3, y: 3 },
        gravity: { x: 0, y: 0 },
        speed: 16,
        speedVariance: 12,
        emitAngle: 0,
        emitAngleVariance: 180,
        startAlpha: 1,
        startAlphaVariance: 0,
        endAlpha: 0,
        endAlphaVariance: 0,
        startSize: 17,
        startSizeVariance: 7,
        endSize: 3,
        endSizeVariance: 2,
        startRotation: 0,
        startRotationVariance: 180,
        endRotation: 0,
        endRotationVariance: 180,
        blendFactorSource: 'one',
        blendFactorDestination: 'oneMinusSourceAlpha',
        ...steady,
        ...white,
      },
      () => picture(64, 64, goldLeaf),
    ),
    ...sounds.pieces,
  ],
  movies: { Wild_Coins: () => [{ ...coinMovies()[0]!, name: 'Wild_Coins' }] },
  tables: {
    Sound: sounds.rows,
    DragonBones: [
      armatureRow(3101, '聚宝瓶', 'Battle_Accumulate', 'Accumulate'),
      armatureRow(3103, '聚宝入瓶', 'Battle_Accumulate', 'Accumulate_In'),
    ],
    MovieClipData: [movieRow(9001, '聚宝金币', 'Wild_Coins', 'Wild_Coins')],
    ParticleData: [{ id: 3, jsonName: 'Flying_Coins', filterDataID: 0, scale: 1 }],
    PoolLevelConfig: [
      { id: 0, poolBtnX: 56, poolBtnY: 322, poolBtnXBySelfAdaptive: -50, clickWidth: 100, clickHeight: 150 },
    ],
    PoolStarConfig: [
      {
        id: 0,
        ePointY: 300,
        flyTime: 850,
        delayEndTime: 120,
        startScale: 0.3,
        endScale: 0.18,
        isTwiceBezier: false,
        moduleLimit: 3,
        enableRecycleLimit: true,
        centerOffsets: [110, -70],
        centerOffsets1: [230, -120],
      },
    ],
    PoolStarSet: sourcePack(7003).symbols.map(({ id }) => ({
      id,
      ...Object.fromEntries(MESSAGES.map((message) => [message, STAR])),
    })),
    PoolStar: [{ id: 1, componentName: 'WealthWayFXPoolStarComponent', resType: 2, resID: 9001 }],
  },
};
