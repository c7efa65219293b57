import type { HostedPath } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import type { Point } from '../../../v2/src/records/geometry';
import { rotationFor } from '../../../v2/src/vosk/facing';
import { toDegrees } from '../../../v2/src/vosk/numbers';
import { model } from '../room/GameModel';

/** A point of a way, and the milliseconds from there to the next one. The last one's don't count. */
export type PathNode = Point & { readonly time: number };

export interface PathPose extends Point {
  /** How far the picture is turned. Degrees, clockwise. */
  readonly rotation: number;
}

/** The way of a fish across the sea, in straight stretches. */
export class FishPath implements HostedPath {
  readonly allTime: number;
  private readonly nodes: readonly PathNode[];

  constructor(nodes: readonly PathNode[], reverse = false) {
    this.nodes = reverse ? reversed(nodes) : nodes;
    this.allTime = this.nodes.slice(0, -1).reduce((sum, { time }) => sum + time, 0);
  }

  /** Nothing past the end. */
  getPositionByTime(ms: number): PathPose | undefined {
    if (ms > this.allTime) return undefined;
    const { nodes } = this;
    let left = Math.max(0, ms);
    let index = 0;
    while (index < nodes.length - 2 && left >= nodes[index]!.time) left -= nodes[index++]!.time;
    const [from, to] = [nodes[index]!, nodes[index + 1]!];
    const share = from.time > 0 ? left / from.time : 0;
    const [dx, dy] = [to.x - from.x, to.y - from.y];
    return {
      x: from.x + dx * share,
      y: from.y + dy * share,
      rotation: -toDegrees(rotationFor(model.sourceId, Math.atan2(dy, dx))),
    };
  }
}

/** Each stretch keeps its time. */
const reversed = (nodes: readonly PathNode[]): PathNode[] =>
  nodes
    .slice()
    .reverse()
    .map(({ x, y }, index) => ({ x, y, time: nodes[nodes.length - 2 - index]?.time ?? 0 }));
