import { fail, requireValue } from '../../primitives';
import type { Point } from '../../records/geometry';
import { PELKO_BOSS_PATH } from './path-table';

/*
 * Ways of fish as game scripts write them: points, each with the seconds that the fish takes from there to the next. A way
 * that is swum backwards takes the same time.
 */

export interface PelkoPathNode extends Point {
  readonly time: number;
  readonly rotate?: number;
}

export interface PelkoPathDefinition {
  readonly pathId: number;
  readonly type: number;
  readonly index: number;
  readonly NodeData: readonly PelkoPathNode[];
}

export interface PreparedPathNode {
  readonly sourceNodeIndex: number;
  readonly position: Point & { readonly z: 0 };
  /** To the next node; 0 for the last one. */
  readonly durationSeconds: number;
  /** When the fish comes by. */
  readonly duringTimeSeconds: number;
  readonly authoredRotate?: number;
}

export interface PreparedPelkoPath {
  readonly sourceId: 38003;
  readonly pathId: number;
  readonly pathType: number;
  readonly reverse: boolean;
  readonly totalSeconds: number;
  /** In the order in which they are swum. */
  readonly nodes: readonly PreparedPathNode[];
  /** The boss moves by a script of its own; its path only names it. */
  readonly rendering: 'boss-script-required' | 'path-position';
}

export interface PelkoSegmentFact {
  /** From the node before. */
  readonly segmentVector: Point & { readonly z: 0 };
  readonly tangentRadians: number;
  readonly tangentDegrees: number;
}

export interface PelkoPathSample extends PelkoSegmentFact {
  readonly coordinateSpace: 'original-path';
  readonly pathTimeSeconds: number;
  readonly position: Point & { readonly z: 0 };
  readonly fromNodeIndex: number;
  readonly toNodeIndex: number;
  /** Above 1 for a fish that has passed the end: it swims on straight. */
  readonly segmentFraction: number;
  readonly isAway: boolean;
  readonly rendering: PreparedPelkoPath['rendering'];
}

const isCount = (value: number) => Number.isSafeInteger(value) && value >= 0;

function finite(values: object): void {
  for (const [name, value] of Object.entries(values))
    requireValue(value === undefined || Number.isFinite(value), `PELKO_PATH_NONFINITE ${name}`);
}

export function preparePelkoPath(definition: PelkoPathDefinition, reverse = false): PreparedPelkoPath {
  const { pathId, type, index, NodeData: data } = definition;
  requireValue([pathId, type, index].every(isCount), 'PELKO_PATH_ID');
  requireValue(data.length >= 2, 'PELKO_PATH_MINIMUM_TWO_NODES');
  for (const [i, { x, y, time, rotate }] of data.entries()) {
    finite({ x, y, time, rotate });
    requireValue(time > 0 || (time === 0 && i === data.length - 1), 'PELKO_PATH_NONPOSITIVE_SEGMENT');
  }
  const order = reverse ? data.slice().reverse() : data;
  let totalSeconds = 0;
  const nodes = order.map(({ x, y, time, rotate }, i): PreparedPathNode => {
    const next = order[i + 1];
    // A segment's time stands at the end where the path was drawn from.
    const durationSeconds = next ? (reverse ? next.time : time) : 0;
    const duringTimeSeconds = totalSeconds;
    totalSeconds += durationSeconds;
    return {
      sourceNodeIndex: reverse ? data.length - 1 - i : i,
      position: { x, y, z: 0 },
      durationSeconds,
      duringTimeSeconds,
      ...(rotate !== undefined && { authoredRotate: rotate }),
    };
  });
  finite({ totalSeconds });
  const rendering = pathId === PELKO_BOSS_PATH ? 'boss-script-required' : 'path-position';
  return { sourceId: 38003, pathId, pathType: type, reverse, totalSeconds, nodes, rendering };
}

const segmentFacts = new WeakMap<PreparedPelkoPath, readonly PelkoSegmentFact[]>();

/** How the way leads to a node. Reckoned once for all nodes of a path. */
export function segmentFact(path: PreparedPelkoPath, index: number): PelkoSegmentFact {
  let facts = segmentFacts.get(path);
  if (!facts) {
    facts = path.nodes.map(({ position }, i) => {
      const from = path.nodes[Math.max(0, i - 1)]!.position;
      const segmentVector = { x: position.x - from.x, y: position.y - from.y, z: 0 } as const;
      const tangentRadians = Math.atan2(segmentVector.y, segmentVector.x);
      return { segmentVector, tangentRadians, tangentDegrees: (tangentRadians * 180) / Math.PI };
    });
    segmentFacts.set(path, facts);
  }
  return facts[index] ?? fail('PELKO_PATH_ID');
}

export function samplePelkoPath(path: PreparedPelkoPath, pathTimeSeconds: number): PelkoPathSample {
  finite({ pathTimeSeconds });
  requireValue(pathTimeSeconds >= 0, 'PELKO_PATH_NEGATIVE_TIME');
  const { nodes, totalSeconds, rendering } = path;
  const fromNodeIndex = lastBegun(nodes, pathTimeSeconds);
  const toNodeIndex = fromNodeIndex + 1;
  const from = nodes[fromNodeIndex]!;
  const fact = segmentFact(path, toNodeIndex);
  const segmentFraction = (pathTimeSeconds - from.duringTimeSeconds) / from.durationSeconds;
  return {
    coordinateSpace: 'original-path',
    pathTimeSeconds,
    position: {
      x: from.position.x + fact.segmentVector.x * segmentFraction,
      y: from.position.y + fact.segmentVector.y * segmentFraction,
      z: 0,
    },
    ...fact,
    fromNodeIndex,
    toNodeIndex,
    segmentFraction,
    isAway: pathTimeSeconds > totalSeconds,
    rendering,
  };
}

/** The last node that the fish has come by, but never the path's last one. */
function lastBegun(nodes: readonly PreparedPathNode[], seconds: number): number {
  let low = 0;
  let high = nodes.length - 1;
  while (high - low > 1) {
    const middle = (low + high) >> 1;
    if (nodes[middle]!.duringTimeSeconds <= seconds) low = middle;
    else high = middle;
  }
  return low;
}
