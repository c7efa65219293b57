import { GROWTH_SYMBOL } from '../../../../src/vosk/fish-settings';
import { VOSK_SPECIES } from '../../../../src/vosk/species';
import { clamp } from '../../art/stage';

/** A point of a fish's own space: x along the fish, y upwards. */
export type Corner = readonly [x: number, y: number];

/** How far a locked fish of game 38001 may lie beyond the pond's edges, and where a tap hits it. */
export interface BrannTargeting {
  /** Left and bottom. */
  readonly lower: Corner;
  /** Right and top. */
  readonly upper: Corner;
  readonly collider: readonly Corner[];
}

const box = (left: number, bottom: number, right: number, top: number): readonly Corner[] => [
  [left, bottom],
  [right, bottom],
  [right, top],
  [left, top],
];

// prettier-ignore
const MEASURED: Readonly<Record<string, BrannTargeting>> = {
  '1': { lower: [-25, -10], upper: [22.5, 10], collider: box(-50, -20, 50, 15) },
  '15': { lower: [-45, -75], upper: [35, 75], collider: [[-85, -45], [-45, -110], [90, 0], [-45, 110], [-85, 45]] },
  '24': {
    lower: [-140, -65], upper: [125, 65],
    collider: [[-268, -100], [30, -110], [248, -50], [248, 40], [30, 110], [-268, 70]],
  },
  '26': { lower: [-150, -45], upper: [100, 45], collider: box(-480, -80, 300, 80) },
  '31_1': { lower: [-57.5, -30], upper: [57.5, 30], collider: [[-180, 80], [-180, -90], [-20, -90], [150, 0], [150, 90]] },
  '31_2': { lower: [-80, -58], upper: [80, 58], collider: [[-255, 160], [-255, -170], [55, -170], [220, 25], [220, 170]] },
  '31_3': { lower: [-105, -85], upper: [105, 85], collider: [[-330, 240], [-330, -250], [130, -250], [290, 50], [290, 250]] },
};

/** A fish is about half as high as it is long, and may leave the pond by half of itself. */
function plain(radius: number): BrannTargeting {
  const [x, y] = [radius * 1.2, radius * 0.6];
  return { lower: [-x / 2, -y / 2], upper: [x / 2, y / 2], collider: box(-x, -y, x, y) };
}

const TARGETS: ReadonlyMap<string, BrannTargeting> = new Map([
  ...VOSK_SPECIES[38001]
    .filter(({ symbolId }) => symbolId !== GROWTH_SYMBOL)
    .map(({ symbolId, radius }) => [String(symbolId), plain(radius)] as const),
  ...Object.entries(MEASURED),
]);

/** Nothing for fish that no shot can be locked on. */
export function brannTargeting(type: number, level = 1): BrannTargeting | undefined {
  return TARGETS.get(type === GROWTH_SYMBOL ? `${type}_${clamp(level, 1, 3)}` : String(type));
}

/** Whether a point lies within a polygon: a line from it to the right crosses an odd number of edges. */
export function brannTapInside(x: number, y: number, polygon: readonly Corner[]): boolean {
  let isInside = false;
  let [beforeX, beforeY] = polygon.at(-1) ?? [0, 0];
  for (const [cornerX, cornerY] of polygon) {
    const crosses = cornerY > y !== beforeY > y;
    if (crosses && x < ((beforeX - cornerX) * (y - cornerY)) / (beforeY - cornerY) + cornerX) isInside = !isInside;
    [beforeX, beforeY] = [cornerX, cornerY];
  }
  return isInside;
}
