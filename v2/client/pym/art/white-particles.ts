/*
 * Decides whether a particle file is plain enough to be drawn as white, untinted pictures, by
 * checking its settings against fixed values, unset ones and required numbers.
 */
import { isInteger } from '../../../src/primitives';
import type { PackRow } from '../../../src/pym/capture/dispatch';
import type { Point } from '../../../src/records/geometry';
import type { PymParticleSource } from './actors';

/**
 * Compared strictly, so a file that leaves one of these out, or has 255 as a string, is refused.
 */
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
/**
 * Absent, 0 and false all count as unset.
 */
const UNSET = [
  'useEmitterRect',
  'startRedVariance',
  'startGreenVariance',
  'startBlueVariance',
  'endRedVariance',
  'endGreenVariance',
  // Some files spell it so.
  'engGreenVariance',
  'endBlueVariance',
];

/**
 * A missing point gives false instead of throwing, and numbers written as strings don't pass.
 */
const isPoint = (point: unknown): boolean =>
  Number.isFinite((point as Point)?.x) && Number.isFinite((point as Point)?.y);

/** A complete file of at most so many untinted pictures from one point. `varying` lists the numbers that it must have. */
export function isWhiteParticles(
  { row, config: file }: PymParticleSource,
  varying: readonly string[],
  most: number,
): boolean {
  const config = file as unknown as PackRow;
  return (
    !row.filterDataID &&
    Object.entries(FIXED).every(([name, value]) => config[name] === value) &&
    UNSET.every((name) => !config[name]) &&
    varying.every((name) => Number.isFinite(config[name]) && Number.isFinite(config[`${name}Variance`])) &&
    isInteger(config.maxParticles, 1, most) &&
    [config.emitter, config.emitterVariance, config.gravity].every(isPoint)
  );
}
