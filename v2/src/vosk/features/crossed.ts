import { codeOf } from '../../primitives';

/** News of a bonus game has crossed a step in it. They lead to the next step by themselves, so nobody is told. */
export const hasCrossed = (refusal: unknown): boolean => codeOf(refusal) === 'VOSK_FEATURE_STAGE';
