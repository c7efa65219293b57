import type { Quat, Vec3 } from '../math';
import type { Node } from '../node/node';

interface Pose {
  readonly node: Node;
  readonly position: Vec3;
  readonly rotation: Quat;
  readonly scale: Vec3;
}

/** Leads the nodes below one from the pose in which they stand now into that of a clip. */
export class CrossFade {
  private readonly poses: Pose[] = [];
  private elapsed = 0;

  constructor(
    root: Node,
    private readonly seconds: number,
  ) {
    this.keep(root);
  }

  private keep(node: Node): void {
    const { position, rotation, scale } = node;
    this.poses.push({ node, position: position.clone(), rotation, scale: scale.clone() });
    for (const child of node.children) this.keep(child);
  }

  /** After the clip has shown its moment. False once it is over. */
  advance(seconds: number): boolean {
    this.elapsed += seconds;
    const share = this.elapsed / this.seconds;
    if (!(share < 1)) return false;
    for (const { node, position, rotation, scale } of this.poses) {
      if (!node.isValid) continue;
      node.setPosition(position.clone().lerp(node.position, share));
      node.setRotation(rotation.clone().lerp(node.rotation, share));
      node.setScale(scale.clone().lerp(node.scale, share));
    }
    return true;
  }
}
