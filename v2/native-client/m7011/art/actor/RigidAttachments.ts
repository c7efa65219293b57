/*
 * Works out where plain prefab nodes stand while a clip plays, as matrices into the model's space.
 * Reading walks the prefab from the hammer root and gives each node a path and a resting pose. A
 * later lookup samples the clip for the node and the nodes above it and multiplies the results
 * from the root down. Matrices are kept until another clip or frame is asked for, so lookups
 * within one frame share their work.
 */
import { MIRROR7011_BONES } from '../../../../src/mirror7011/art/symbols';
import type { M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import {
  multiply,
  prefabChildren,
  sampleM7011Node,
  trs,
  type M7011Clip,
  type M7011NodePose,
  type Matrix4,
} from '../../../../src/packages/model';
import { KINDS } from '../../../../src/packages/kinds';
import { prefabNode } from '../../../../src/packages/model/prefab/prefab';
import { packed, type Fields } from '../../../../src/packages/model/records';
import { fail, requireValue } from '../../../../src/primitives';
import type { M7011Loader } from '../package/M7011Loader';
import { nodeNamed } from '../package/prefab-nodes';

interface RigidNode {
  /** Names from below the root, joined by "/". */
  readonly path: string;
  /**
   * Absent on direct children of the root, whose matrices start from the root's own pose.
   */
  readonly above?: RigidNode;
  readonly base: M7011NodePose;
}

const SAMPLE_RATE = 24;

const poseOf = ({ _lpos, _lrot, _lscale }: Fields): M7011NodePose => ({
  position: packed(_lpos, KINDS.vec3, 3) ?? [0, 0, 0],
  rotation: packed(_lrot, KINDS.quat, 4) ?? [0, 0, 0, 1],
  scale: packed(_lscale, KINDS.vec3, 3) ?? [1, 1, 1],
});

/** The hammer moves plain nodes and no bones: this says where they are. */
export class M7011RigidAttachments {
  private clip: M7011Clip | undefined;
  private frame = -1;
  private readonly known = new Map<string, Matrix4>();

  constructor(
    private readonly root: M7011NodePose,
    private readonly nodes: ReadonlyMap<string, RigidNode>,
  ) {}

  /** From the node's space into the model's; nothing without a clip or such a node. */
  attachment(clip: M7011Clip | undefined, ageMs: number, path: string): Matrix4 | undefined {
    const node = this.nodes.get(path);
    if (!clip || !node) return undefined;
    const rate = clip.sampleRate ?? SAMPLE_RATE;
    // Age is rounded down to a whole frame: at rate 24 and speed 1, 100 ms gives 2.4, so frame 2,
    // sampled at 2/24 s. A negative age counts as 0.
    const frame = Math.floor((Math.max(0, ageMs) * clip.speed * rate) / 1000);
    if (clip !== this.clip || frame !== this.frame) {
      this.known.clear();
      this.clip = clip;
      this.frame = frame;
    }
    return this.matrixOf(node, clip, frame / rate);
  }

  private matrixOf(node: RigidNode, clip: M7011Clip, seconds: number): Matrix4 {
    const known = this.known.get(node.path);
    if (known) return known;
    // Climbs until a node has none above it. The root is not sampled from the clip: it keeps its
    // resting pose.
    const above = node.above ? this.matrixOf(node.above, clip, seconds) : trs(this.root);
    const matrix = multiply(above, trs(sampleM7011Node(clip, node.path, seconds, node.base)));
    this.known.set(node.path, matrix);
    return matrix;
  }
}

export async function readM7011RigidAttachments(
  loader: M7011Loader,
  ref: M7011AssetRef,
): Promise<M7011RigidAttachments> {
  const document = await loader.prefab(ref);
  const root = nodeNamed(document, MIRROR7011_BONES.hammerRoot) ?? fail(`M7011_RIGID_ROOT:${ref.path}`);
  const nodes = new Map<string, RigidNode>();
  const seen = new Set<unknown>();
  const visit = (raw: unknown, above?: RigidNode): void => {
    const instance = document.resolve(raw);
    const node = prefabNode(document, instance);
    // An instance already visited is skipped, so a loop in the prefab cannot make the walk
    // endless.
    if (node?.kind !== 'cc.Node' || typeof node.data._name !== 'string' || seen.has(instance)) return;
    seen.add(instance);
    const path = above ? `${above.path}/${node.data._name}` : node.data._name;
    const own: RigidNode = { path, base: poseOf(node.data), ...(above && { above }) };
    // Of nodes with one path the first is kept.
    if (!nodes.has(path)) nodes.set(path, own);
    for (const child of prefabChildren(node.data)) visit(child, own);
  };
  // Starts below the root, so paths don't contain the root's name.
  for (const child of prefabChildren(root)) visit(child);
  requireValue(nodes.has(MIRROR7011_BONES.hammer), 'M7011_RIGID_HAMMER_HIERARCHY');
  return new M7011RigidAttachments(poseOf(root), nodes);
}
