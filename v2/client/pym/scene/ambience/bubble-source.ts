import { isInteger } from '../../../../src/primitives';
import type { PackRow } from '../../../../src/pym/capture/dispatch';
import type { Point } from '../../../../src/records/geometry';
import type { PymParticleSource } from '../../art';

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

const FIXED: PackRow = {
  emitterType: 0,
  blendFactorSource: 'one',
  blendFactorDestination: 'oneMinusSourceAlpha',
  startRed: 255,
  startGreen: 255,
  startBlue: 255,
  endRed: 255,
  endGreen: 255,
  endBlue: 255,
};
// One of them is spelt as the files have it.
const UNSET = [
  'startRedVariance',
  'startGreenVariance',
  'startBlueVariance',
  'endRedVariance',
  'engGreenVariance',
  'endBlueVariance',
];

const areNumbers = (values: readonly unknown[]): boolean => values.every(Number.isFinite);
const isPoint = (point: unknown): boolean => areNumbers([(point as Point)?.x, (point as Point)?.y]);

/** The file as bubbles; nothing for particles that ask for more than white pictures that rise. */
export function bubbleConfig({ row, config: file }: PymParticleSource): BubbleConfig | undefined {
  const config = file as unknown as PackRow;
  const { blendMode = 'normal', useEmitterRect, maxParticles, lifespan } = config;
  const plain =
    row.jsonName === 'GP_Bubble' &&
    !row.filterDataID &&
    !useEmitterRect &&
    blendMode === 'normal' &&
    Object.entries(FIXED).every(([name, value]) => config[name] === value) &&
    UNSET.every((name) => !config[name]);
  const complete =
    areNumbers(VARYING.flatMap((name) => [config[name], config[`${name}Variance`]])) &&
    [config.emitter, config.emitterVariance, config.gravity].every(isPoint) &&
    isInteger(maxParticles, 1, MOST_PARTICLES) &&
    (lifespan as number) >= SHORTEST_LIFE;
  return plain && complete ? (config as unknown as BubbleConfig) : undefined;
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
