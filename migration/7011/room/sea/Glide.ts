import type { Mirror7011Point } from '../../../../v2/src/mirror7011/records';
import type { Node } from '../../page/engine/members';
import { turnTo } from '../../page/engine/places';

const GLIDE_MS = 100;

interface Pose {
  readonly position: Readonly<Mirror7011Point>;
  readonly rotationY: number;
}

/** Moves a node from where it is to where the authority has seen it last. */
export class Glide {
  private from: Readonly<Mirror7011Point>;
  private to: Readonly<Mirror7011Point>;
  private rotation: number;
  /** Where it is now. */
  place: Readonly<Mirror7011Point>;

  constructor(
    readonly node: Node,
    { position, rotationY }: Pose,
    private at: number,
  ) {
    this.from = this.to = this.place = position;
    this.rotation = rotationY;
    this.tick(at);
  }

  follow({ position, rotationY }: Pose, now: number): void {
    const { x, y, z } = this.to;
    if (position.x !== x || position.y !== y || position.z !== z) {
      this.from = this.place;
      this.to = position;
      this.at = now;
    }
    this.rotation = rotationY;
  }

  /** Something else has moved the node until now: the next way begins there. */
  takeOver(): void {
    const { x, y, z } = this.node.position;
    this.place = { x, y, z };
  }

  tick(now: number): void {
    const share = Math.min(1, Math.max(0, (now - this.at) / GLIDE_MS));
    const { from, to, node } = this;
    const at = (axis: keyof Mirror7011Point) => from[axis] + (to[axis] - from[axis]) * share;
    this.place = { x: at('x'), y: at('y'), z: at('z') };
    node.setPosition(this.place.x, this.place.y, this.place.z);
    turnTo(node, this.rotation);
  }
}
