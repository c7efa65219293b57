import type { PackRow } from '../../../../src/pym/capture/dispatch';
import type { Point } from '../../../../src/records/geometry';
import { isWhiteParticles, type PymParticleSource } from '../../art';

/** Values that differ from bubble to bubble, each with a field of its own for how much. */
const VARYING = [
  'lifespan',
  'speed',
  'emitAngle',
  'radialAcceleration',
  'tangentialAcceleration',
  'startAlpha',
  'endAlpha',
  'startRotation',
  'endRotation',
  'startSize',
  'endSize',
] as const;

export type Varying = (typeof VARYING)[number];

/** A particle file that can be shown as bubbles. */
export interface BubbleConfig extends Readonly<Record<Varying | `${Varying}Variance`, number>> {
  readonly maxParticles: number;
  readonly emitter: Point;
  readonly emitterVariance: Point;
  readonly gravity: Point;
}

/** A row of the `ParticleFX` table. Times in milliseconds. */
export interface BubbleEffect {
  readonly lifeTime: number;
  /** 0 emits for the whole life. */
  readonly emitterDuration: number;
  readonly alpha: number;
  readonly scale: number;
  readonly fadeInTime: number;
  readonly fadeOutTime: number;
}

const MOST_PARTICLES = 64;
const SHORTEST_LIFE = 10;
const LONGEST_EFFECT = 30_000;

const areNumbers = (values: readonly unknown[]): boolean => values.every(Number.isFinite);

/** The file as bubbles; nothing for particles that ask for more than white pictures that rise. */
export function bubbleConfig(source: PymParticleSource): BubbleConfig | undefined {
  const { blendMode = 'normal', lifespan } = source.config as unknown as PackRow;
  const fits =
    source.row.jsonName === 'GP_Bubble' &&
    blendMode === 'normal' &&
    (lifespan as number) >= SHORTEST_LIFE &&
    isWhiteParticles(source, VARYING, MOST_PARTICLES);
  return fits ? (source.config as unknown as BubbleConfig) : undefined;
}

export function bubbleEffect(row: PackRow): BubbleEffect | undefined {
  const { lifeTime, emitterDuration, alpha, scale, fadeInTime, fadeOutTime } = row as unknown as BubbleEffect;
  const valid =
    areNumbers([lifeTime, emitterDuration, alpha, scale, fadeInTime, fadeOutTime]) &&
    lifeTime > 0 &&
    lifeTime <= LONGEST_EFFECT &&
    emitterDuration >= 0 &&
    scale > 0;
  return valid ? { lifeTime, emitterDuration, alpha, scale, fadeInTime, fadeOutTime } : undefined;
}
