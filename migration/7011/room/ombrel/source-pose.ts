/*
 * Reads a recorded path at 30 samples a second and blends the two samples around the asked time
 * into one position and yaw.
 */
import type { M7011OmbrelPath } from '../../../../v2/src/mirror7011/art';

const SAMPLES_A_SECOND = 30;

export interface SourcePose {
  readonly x: number;
  readonly y: number;
  readonly z: number;
  /** Degrees. */
  readonly yaw: number;
}

/** Where the boss is so many seconds after he has come. */
export function sourcePose({ samples }: Pick<M7011OmbrelPath, 'samples'>, seconds: number): SourcePose {
  const index = Math.min(samples.length - 1, Math.floor(seconds * SAMPLES_A_SECOND));
  const start = samples[index]!;
  // Past the last sample both ends are the same, so the weight is 0 and the pose stays there.
  const end = samples[index + 1] ?? start;
  const weight = end[0] === start[0] ? 0 : (seconds - start[0]!) / (end[0]! - start[0]!);
  const part = (i: number) => start[i]! + (end[i]! - start[i]!) * weight;
  return { x: part(1), y: part(2), z: part(3), yaw: part(5) };
}
