import { idRange } from '../../numeric/id-range';
import type { Mirror7011Point } from '../records';
import type { Mirror7011Path } from './route';
import { MIRROR7011_BOUNDARY } from './sea';

const CROSSINGS = 48;
/** Far enough outside for the largest fish to be out of sight, also at the far end, where more of the sea is seen. */
const OUTSIDE = 300;

/** Between 0 and 1, spread evenly over the paths and never the same for two of them. */
const spread = (path: number, root: number) => (path * Math.sqrt(root)) % 1;

/** Large fish keep to the calm paths: they would turn too fast on the others. */
export const isCalm = (pathId: number) => pathId % 3 === 0;

/** From one side to the other, every second path from right to left. */
function crossing(id: number): Mirror7011Path {
  const { left, right } = MIRROR7011_BOUNDARY;
  const middle = -300 + 460 * spread(id, 2);
  const swing = isCalm(id) ? 80 : 360;
  const points = [3, 5, 7, 11].map((root, step) => ({
    x: Math.round(left - OUTSIDE + ((right - left + 2 * OUTSIDE) * step) / 3),
    y: Math.round(20 + 40 * spread(id, root + 6)),
    z: Math.round(middle + swing * (spread(id, root) - 0.5)),
  }));
  return { id, points: id % 2 === 0 ? points.slice().reverse() : points };
}

/** The boss comes from afar, circles before the cannons and leaves to a side. It takes so long for each tour. */
export const OMBREL_TOUR_MS = 48_000;

type Stop = readonly [x: number, y: number, z: number];

const OMBREL_TOURS: Readonly<Record<number, readonly Stop[]>> = {
  1001: [
    [490, 0, -640],
    [490, 50, -260],
    [860, 70, 60],
    [490, 60, 200],
    [120, 70, -40],
    [520, 60, -240],
    [1700, 40, -80],
  ],
  1002: [
    [-480, 0, -480],
    [140, 50, -280],
    [240, 70, 120],
    [720, 60, 180],
    [880, 70, -120],
    [420, 60, -200],
    [-740, 40, 60],
  ],
  1003: [
    [1460, 0, -480],
    [840, 50, -240],
    [420, 70, -60],
    [140, 60, 140],
    [560, 70, 200],
    [820, 60, -60],
    [460, 40, -960],
  ],
};

export const OMBREL_PATHS: readonly number[] = Object.keys(OMBREL_TOURS).map(Number);

/** Both pieces at a stop have the same heading there, so the boss turns without a jerk. */
function tour([id, stops]: [string, readonly Stop[]]): Mirror7011Path {
  const beside = (index: number, side: -1 | 1): Mirror7011Point => {
    const [before, stop, after] = [index - 1, index, index + 1].map(
      (near) => stops[Math.min(stops.length - 1, Math.max(0, near))]!,
    ) as [Stop, Stop, Stop];
    const along = (axis: 0 | 1 | 2) => Math.round(stop[axis] + (side * (after[axis] - before[axis])) / 6);
    return { x: along(0), y: along(1), z: along(2) };
  };
  const points = stops.flatMap(([x, y, z], index) => [
    ...(index > 0 ? [beside(index, -1)] : []),
    { x, y, z },
    ...(index < stops.length - 1 ? [beside(index, 1)] : []),
  ]);
  return { id: Number(id), points };
}

/** All ways through the sea, by id. The boss, and only he, takes the tours. */
export const MIRROR7011_PATHS: ReadonlyMap<number, Mirror7011Path> = new Map(
  [...idRange(1, CROSSINGS).map(crossing), ...Object.entries(OMBREL_TOURS).map(tour)].map((path) => [path.id, path]),
);
