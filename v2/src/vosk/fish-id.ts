import { isInteger, requireValue } from '../primitives';

const PREFIX = 'fish_';
const FISH_ID = /^fish_[1-9][0-9]*$/;

/** The number in a fish's id, which tells it from all earlier fish. */
export function fishGeneration(id: unknown, code = 'KEEL_VOSK_GENERATION'): number {
  const generation = typeof id === 'string' && FISH_ID.test(id) ? Number(id.slice(PREFIX.length)) : Number.NaN;
  requireValue(isInteger(generation, 1), code);
  return generation;
}
