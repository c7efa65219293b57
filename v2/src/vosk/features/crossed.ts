import { codeOf } from '../../primitives';

/** The bonus game has gone on, or the same step is under way with another aim. */
const CODES: readonly unknown[] = ['VOSK_FEATURE_STAGE', 'OPERATION_REUSED'];

/** News of a bonus game has crossed a step in it. They lead to the next step by themselves, so nobody is told. */
export const hasCrossed = (refusal: unknown): boolean => CODES.includes(codeOf(refusal));
