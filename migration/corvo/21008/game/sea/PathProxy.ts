import type { Node } from '../../../../../hosted/engine';
import { GameProxy } from '../../../../shared/mvc';
import type { Vector3 } from '../../../../../v2/src/mirror-corvo/source';

export interface RoutePoint extends Vector3 {
  /** Seconds from the route's start at speed 1. */
  readonly elapsedTime: number;
  /** Since the point before. */
  readonly durationTime: number;
  /** Until the route's end. */
  readonly reverseElapsedTime: number;
}

export class RouteData {
  id = 0;
  points: RoutePoint[] = [];
  runningTime = 0;
}

interface Travel {
  readonly route: RouteData;
  readonly speed: number;
  elapsed: number;
}

/** A short way beside the screen, for whoever has no other. */
const HOME: RouteData = {
  id: 0,
  points: [
    { x: -400, y: 270, z: 0, elapsedTime: 0, durationTime: 0, reverseElapsedTime: 1 },
    { x: -401, y: 270, z: 0, elapsedTime: 1, durationTime: 1, reverseElapsedTime: 0 },
  ],
  runningTime: 1,
};

/** The ways that fish swim. */
export class PathProxy extends GameProxy {
  static override readonly NAME = 'PathProxy';

  readonly routeList: RouteData[] = [HOME];
  private readonly travels = new Map<Node, Travel>();

  getRouteDataByPathID(id: number): RouteData | undefined {
    return this.routeList.find((route) => route.id === id);
  }

  /** Sends a node on its way, from one of the route's points on. */
  move(node: Node, route: RouteData, speed: number, from: number): void {
    const elapsed = route.points[Math.max(0, from - 1)]?.elapsedTime ?? 0;
    this.travels.set(node, { route, speed, elapsed });
    this.step(node, 0);
  }

  stop(node: Node): void {
    this.travels.delete(node);
  }

  /** False once the node is at the end of its way. */
  step(node: Node, seconds: number): boolean {
    const travel = this.travels.get(node);
    if (!travel) return true;
    travel.elapsed += seconds * travel.speed;
    const { points } = travel.route;
    const next = points.findIndex(({ elapsedTime }) => elapsedTime > travel.elapsed);
    const [from, to] = [points[next - 1], points[next]];
    if (!from || !to) return false;
    const share = (travel.elapsed - from.elapsedTime) / to.durationTime;
    const { x, y, z } = from;
    node.setPosition(x + (to.x - x) * share, y + (to.y - y) * share, z + (to.z - z) * share);
    return true;
  }
}
