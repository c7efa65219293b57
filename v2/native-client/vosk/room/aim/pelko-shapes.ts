import { PELKO_BOMB, PELKO_BOSS } from '../../../../src/vosk/pelko-art/fish';
import { VOSK_SPECIES } from '../../../../src/vosk/species';
import type { Corner } from './brann-targets';

/** Where a tap hits a fish of game 38003: its outline with x along the fish and y upwards. */
export interface PelkoShape {
  readonly outline: readonly Corner[];
  /** Radians, for fish that don't turn to where they swim. */
  readonly angle?: number;
}

const box = (left: number, bottom: number, right: number, top: number): readonly Corner[] => [
  [left, bottom],
  [right, bottom],
  [right, top],
  [left, top],
];

// prettier-ignore
const MEASURED: readonly PelkoShape[] = [
  { outline: box(-40, -10, 40, 10) },
  { outline: box(-22.5, -22.5, 22.5, 22.5), angle: 0 },
  { outline: [[-49, -15.1], [50, -15], [50, 15], [-49, 15]] },
  { outline: box(-39.8, -16.6, 40, 15.4) },
  { outline: box(-60, -48, 60, 42) },
  { outline: box(-45, -20, 45, 20) },
  { outline: [[-48, -36], [60, -36.24], [60, 35.88], [-48.24, 35.88]], angle: Math.PI / 2 },
  { outline: [[-96.24, -29.88], [95.76, -29.52], [96, 24], [-96, 24]] },
  { outline: [[-50, -35.1], [50, -35], [50, 34.5], [-50, 34]] },
  { outline: box(-90, -22.5, 90, 22.5) },
  { outline: box(-49, -45, 61, 45) },
];

/** A fish is about half as high as it is long. */
const SHAPES: readonly PelkoShape[] = VOSK_SPECIES[38003].map(({ radius }, type) => {
  const known = MEASURED[type];
  if (known) return known;
  if (type === PELKO_BOMB) return { outline: box(-radius, -radius, radius, radius) };
  // The dragon winds.
  const height = type === PELKO_BOSS ? radius * 0.5 : radius * 0.55;
  return { outline: box(-radius, -height, radius, height) };
});

export const pelkoShape = (type: number): PelkoShape => SHAPES[type]!;
