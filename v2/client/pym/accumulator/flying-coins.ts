import { isInteger } from '../../../src/primitives';
import type { PackRow } from '../../../src/pym/capture/dispatch';
import type { Point } from '../../../src/records/geometry';
import type { PymParticleSource } from '../art';

/** Values that differ from particle to particle, each with a field of its own for how much. */
const VARYING = [
  'lifespan',
  'speed',
  'emitAngle',
  'startAlpha',
  'endAlpha',
  'startRotation',
  'endRotation',
  'startSize',
  'endSize',
] as const;

export type Varying = (typeof VARYING)[number];

/** The particle file of a pool star's trail. */
export interface FlyingCoins extends Readonly<Record<Varying | `${Varying}Variance`, number>> {
  readonly maxParticles: number;
  readonly emitter: Point;
  readonly emitterVariance: Point;
}

const MOST_PARTICLES = 80;

const FIXED: PackRow = {
  emitterType: 0,
  duration: -1,
  blendFactorSource: 'one',
  blendFactorDestination: 'oneMinusSourceAlpha',
  startRed: 255,
  startGreen: 255,
  startBlue: 255,
  endRed: 255,
  endGreen: 255,
  endBlue: 255,
  radialAcceleration: 0,
  radialAccelerationVariance: 0,
  tangentialAcceleration: 0,
  tangentialAccelerationVariance: 0,
};
const UNSET = [
  'useEmitterRect',
  'startRedVariance',
  'startGreenVariance',
  'startBlueVariance',
  'endRedVariance',
  'endGreenVariance',
  'endBlueVariance',
];

const isPoint = (value: unknown): value is Point =>
  Number.isFinite((value as Point)?.x) && Number.isFinite((value as Point)?.y);

/** True for the particles that the trail can draw: untinted pictures that fly straight on. */
export function supportedParticle({ row, config: file, texture }: PymParticleSource): boolean {
  const config = file as unknown as PackRow;
  const { maxParticles, lifespan, gravity, emitter, emitterVariance } = config;
  return (
    row.jsonName === 'Flying_Coins' &&
    !row.filterDataID &&
    row.scale === 1 &&
    Object.entries(FIXED).every(([name, value]) => config[name] === value) &&
    UNSET.every((name) => !config[name]) &&
    VARYING.every((name) => Number.isFinite(config[name]) && Number.isFinite(config[`${name}Variance`])) &&
    isInteger(maxParticles, 1, MOST_PARTICLES) &&
    (lifespan as number) > 0 &&
    isPoint(gravity) &&
    gravity.x === 0 &&
    gravity.y === 0 &&
    isPoint(emitter) &&
    isPoint(emitterVariance) &&
    texture.width > 0 &&
    texture.height > 0
  );
}
