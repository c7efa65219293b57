import type { PackRow } from '../../../src/pym/capture/dispatch';
import type { Point } from '../../../src/records/geometry';
import { isWhiteParticles, type PymParticleSource } from '../art';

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
  duration: -1,
  radialAcceleration: 0,
  radialAccelerationVariance: 0,
  tangentialAcceleration: 0,
  tangentialAccelerationVariance: 0,
};

/** True for the particles that the trail can draw: untinted pictures that fly straight on. */
export function supportedParticle(source: PymParticleSource): boolean {
  const { row, texture } = source;
  const config = source.config as unknown as PackRow;
  const gravity = config.gravity as Point | undefined;
  return (
    row.jsonName === 'Flying_Coins' &&
    row.scale === 1 &&
    Object.entries(FIXED).every(([name, value]) => config[name] === value) &&
    (config.lifespan as number) > 0 &&
    isWhiteParticles(source, VARYING, MOST_PARTICLES) &&
    gravity?.x === 0 &&
    gravity.y === 0 &&
    texture.width > 0 &&
    texture.height > 0
  );
}
