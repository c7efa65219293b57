import type { VertexMesh } from '../../../engine/index';
import { MOST_JOINTS, packJoints, roomForJoints } from '../../../models';
import { bendInto } from '../../../v2/src/packages/model/motion/skin';
import { isMirror, multiplyInto, type Matrix4 } from '../../../v2/src/packages/model/space/matrix';
import type { Node } from '../node/node';
import { NORMAL_AT, TANGENT_AT, type DrawnPiece, type Skeleton } from './mesh';
import { MeshRenderer, type PieceDraw } from './mesh-renderer';
import { IN_THE_WORLD } from './solid';
import { worldMatrix } from './world-matrix';

const JOINTS = 'u_joints';

/** Shows a mesh that hangs on the nodes of a skeleton, and goes where they go. */
export class SkinnedMeshRenderer extends MeshRenderer {
  skeleton: Skeleton | null = null;
  /** The skeleton's paths begin below it. */
  skinningRoot: Node | null = null;

  #bones: readonly (Node | null)[] = [];
  #boundTo: Skeleton | null = null;
  /** By joint, from the resting mesh to the world. */
  #joints: Matrix4[] = [];
  /** For the graphics card, which bends what has no more joints than it has room for. */
  #numbers: ReadonlyMap<string, Float32Array> | undefined;
  /** Else vertices are bent for this renderer alone. */
  readonly #bent = new Map<DrawnPiece, VertexMesh>();

  override onDisable(): void {
    super.onDisable();
    for (const mesh of this.#bent.values()) mesh.destroy();
  }

  protected override bend(draws: readonly PieceDraw[]): void {
    const { skeleton, skinningRoot } = this;
    if (!skeleton || !skinningRoot) return;
    if (this.#boundTo !== skeleton) this.#bind(skeleton, skinningRoot);
    const home = worldMatrix(this.node);
    for (let i = 0; i < this.#joints.length; i++) {
      const bone = this.#bones[i];
      // A part whose bone is missing stays with the node.
      if (bone) multiplyInto(worldMatrix(bone), skeleton.inverseBind[i]!, this.#joints[i]!);
      else this.#joints[i]!.set(home);
    }
    // The bones may be mirrored where the node isn't.
    const mirrored = isMirror(this.#joints[0] ?? home);
    const packed = this.#numbers?.get(JOINTS);
    if (packed) packJoints(home, this.#joints, packed);
    for (const draw of draws) {
      if (!draw.piece.skin) continue;
      draw.mirrored = mirrored;
      draw.numbers = this.#numbers ?? IN_THE_WORLD;
      if (packed) {
        draw.piece.hangOn(this.#joints.length);
        draw.mesh = draw.piece.vertices;
        draw.material = draw.worn.bent;
      } else this.#bendHere(draw, home);
    }
  }

  #bendHere(draw: PieceDraw, home: Matrix4): void {
    const { piece } = draw;
    const bent = this.#bent.get(piece) ?? piece.copyVertices();
    this.#bent.set(piece, bent);
    draw.mesh = bent;
    const move = (offset: number, moves: 0 | 1) => {
      const place = { offset, stride: bent.stride, moves };
      bendInto(piece.vertices.vertices, bent.vertices, place, piece.skin!, this.#joints, home);
    };
    move(0, 1);
    move(NORMAL_AT, 0);
    if (piece.hasTangents) move(TANGENT_AT, 0);
    bent.upload();
  }

  #bind(skeleton: Skeleton, root: Node): void {
    this.#boundTo = skeleton;
    this.#bones = skeleton.joints.map((path) => root.getChildByPath(path));
    this.#joints = skeleton.joints.map(() => new Float64Array(16));
    const fits = this.#joints.length <= MOST_JOINTS;
    this.#numbers = fits ? new Map([...IN_THE_WORLD, [JOINTS, roomForJoints(this.#joints.length)]]) : undefined;
  }
}
