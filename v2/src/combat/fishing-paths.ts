import rows from '../../config/fishing-paths.json';
import type { Point } from '../records/geometry';

/** A named path of the first generation. It may begin and end outside the 1280x720 world. */
export interface FishPathRecord {
  readonly key: string;
  /** At least two. */
  readonly points: readonly Point[];
  /** Of the straight spans between the points, not of the curve through them. */
  readonly length: number;
}

function pathRecord([key, pairs]: [string, number[][]]): FishPathRecord {
  const points = pairs.map(([x, y]) => ({ x: x!, y: y! }));
  const spans = points.slice(1).map((to, i) => Math.hypot(to.x - points[i]!.x, to.y - points[i]!.y));
  return { key, points, length: spans.reduce((sum, span) => sum + span, 0) };
}

export const FISHING_PATHS: readonly FishPathRecord[] = Object.entries(rows).map(pathRecord);

const byKey = new Map(FISHING_PATHS.map((path) => [path.key, path]));

export const fishingPath = (key: string): FishPathRecord | undefined => byKey.get(key);
