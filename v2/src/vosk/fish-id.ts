import { isInteger, requireValue } from '../primitives';

const FISH_ID = /^fish_([1-9][0-9]*)$/;

/** The number in a fish's id, which tells it from all earlier fish. */
export function fishGeneration(id: unknown, code = 'KEEL_VOSK_GENERATION'): number {
  const generation = Number(typeof id === 'string' ? FISH_ID.exec(id)?.[1] : Number.NaN);
  requireValue(isInteger(generation, 1), code);
  return generation;
}
