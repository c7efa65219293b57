import { multiplyInto } from '../../../v2/src/packages/model/space/matrix';
import type { Node } from '../node/node';
import type { Skeleton } from './mesh';
import { MeshRenderer, type PieceDraw } from './mesh-renderer';
import { worldMatrix } from './world-matrix';

const moved = new Float64Array(16);

/** Shows a mesh that hangs on the nodes of a skeleton, and goes where they go. */
export class SkinnedMeshRenderer extends MeshRenderer {
  skeleton: Skeleton | null = null;
  /** The skeleton's paths begin below it. */
  skinningRoot: Node | null = null;

  readonly #bones: (Node | null)[] = [];
  #boundTo: Skeleton | null = null;

  protected override bend({ piece, joints }: PieceDraw): void {
    const { skeleton, skinningRoot } = this;
    if (skeleton && skinningRoot && this.#boundTo !== skeleton) this.#bind(skeleton, skinningRoot);
    for (let i = 0; i < piece.joints.length; i++) {
      const joint = piece.joints[i]!;
      const bone = this.#bones[joint];
      const bind = skeleton?.inverseBind[joint];
      // A part whose bone is missing stays with the node.
      const matrix = bone && bind ? multiplyInto(worldMatrix(bone), bind, moved) : worldMatrix(this.node);
      for (let k = 0; k < 12; k++) joints[i * 12 + k] = matrix[(k & 3) * 4 + (k >> 2)]!;
    }
  }

  #bind(skeleton: Skeleton, root: Node): void {
    this.#boundTo = skeleton;
    this.#bones.length = 0;
    for (const path of skeleton.joints) this.#bones.push(root.getChildByPath(path));
  }
}
