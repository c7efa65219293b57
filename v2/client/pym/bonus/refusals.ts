import { codeOf } from '../../../src/primitives';

/** True when the authority has surely not taken the operation, and wants another one later. */
export const isTooEarly = (error: unknown, code: string): boolean =>
  codeOf(error) === code && (error as { featureSequenceConfirmed?: unknown }).featureSequenceConfirmed === true;
