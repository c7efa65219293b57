import { bubblePicture } from '../scenes/lights';
import type { Row, Tables } from './pack';
import { particles, type Piece } from './piece';

/** Bubbles that rise, as the client's emitter wants them: white, and nothing but their size and way in play. */
const RISING = {
  emitterType: 0,
  blendFactorSource: 'one',
  blendFactorDestination: 'oneMinusSourceAlpha',
  startRed: 255,
  startGreen: 255,
  startBlue: 255,
  endRed: 255,
  endGreen: 255,
  endBlue: 255,
  maxParticles: 26,
  lifespan: 4200,
  lifespanVariance: 900,
  speed: 34,
  speedVariance: 12,
  emitAngle: 270,
  emitAngleVariance: 16,
  radialAcceleration: 0,
  radialAccelerationVariance: 0,
  tangentialAcceleration: 0,
  tangentialAccelerationVariance: 14,
  startAlpha: 1,
  startAlphaVariance: 0,
  endAlpha: 0.35,
  endAlphaVariance: 0.2,
  startRotation: 0,
  startRotationVariance: 12,
  endRotation: 0,
  endRotationVariance: 30,
  startSize: 8,
  startSizeVariance: 4,
  endSize: 17,
  endSizeVariance: 8,
  emitter: { x: 0, y: 0 },
  emitterVariance: { x: 16, y: 4 },
  gravity: { x: 0, y: -17 },
};

const burst = (id: number, enumName: string, more: Row): Row => ({
  id,
  enumName,
  particleDataID: 9500,
  lifeTime: 6500,
  emitterDuration: 1900,
  alpha: 0.9,
  scale: 1,
  fadeInTime: 150,
  fadeOutTime: 1400,
  ...more,
});

const KINDS = { stream: 9501, sigh: 9502 } as const;

/** Where a sea bubbles: in the game's own units, every so many seconds. */
export type Spring = readonly [kind: keyof typeof KINDS, x: number, y: number, seconds: number];

export const bubblePieces = (): Piece[] => [particles('GP_Bubble', RISING, bubblePicture)];

/** `seas`: the springs of each background, all of them equally many. */
export function bubbleTables(seas: readonly (readonly Spring[])[]): Tables {
  return {
    ParticleData: [{ id: 9500, jsonName: 'GP_Bubble', filterDataID: 0, scale: 1 }],
    ParticleFX: [
      burst(9501, 'BubbleStream', {}),
      // A few large ones that take their time.
      burst(9502, 'BubbleSigh', { emitterDuration: 420, scale: 1.7, lifeTime: 5200, alpha: 0.75 }),
    ],
    Effect: Object.values(KINDS).map((id) => ({ id, particleFXIDArray: [id], particleFXElapsedTimeArray: [0] })),
    BattleBGConfig: [{ id: 0, randomEffectTimer: seas[0]!.length }],
    BattleBG: seas.map((springs, sea) => ({
      id: sea + 1,
      ...Object.fromEntries(
        springs.flatMap(([kind, x, y, seconds], i) => [
          [`effectID_${i + 1}`, KINDS[kind]],
          [`effectWaitTime_${i + 1}`, seconds],
          [`effectX_${i + 1}`, x],
          [`effectY_${i + 1}`, y],
        ]),
      ),
    })),
  };
}
