import type { Node } from '../../../../hosted/engine';
import type { Mirror7011Point } from '../../../../v2/src/mirror7011/records';

const GLIDE_MS = 100;

interface Pose {
  readonly position: Readonly<Mirror7011Point>;
  readonly rotationY: number;
}

/** Moves a node from where it is to where the authority has seen it last. */
export class Glide {
  private from: Mirror7011Point;
  private to: Readonly<Mirror7011Point>;
  private rotation: number;

  constructor(
    readonly node: Node,
    { position, rotationY }: Pose,
    private at: number,
  ) {
    this.from = { ...position };
    this.to = position;
    this.rotation = rotationY;
    this.tick(at);
  }

  follow({ position, rotationY }: Pose, now: number): void {
    const { x, y, z } = this.to;
    if (position.x !== x || position.y !== y || position.z !== z) {
      const { position: here } = this.node;
      this.from = { x: here.x, y: here.y, z: here.z };
      this.to = position;
      this.at = now;
    }
    this.rotation = rotationY;
  }

  tick(now: number): void {
    const share = Math.min(1, Math.max(0, (now - this.at) / GLIDE_MS));
    const { from, to, node } = this;
    node.setPosition(
      from.x + (to.x - from.x) * share,
      from.y + (to.y - from.y) * share,
      from.z + (to.z - from.z) * share,
    );
    node.setRotationFromEuler(0, this.rotation, 0);
  }
}
