import { fail, requireValue } from '../../../primitives';
import type { AssetRecord } from '../../import-document';
import { KINDS } from '../../kinds';
import { prefabChildren } from '../prefab/prefab';
import { list, ofKind, packed, type Fields } from '../records';
import type { M7011NodePose } from '../space/matrix';

export interface M7011Bone {
  /** Names from below the skin's root, joined by "/". */
  readonly path: string;
  /** The parent's place in the list, which comes first; -1 for the root itself. */
  readonly parent: number;
  readonly base: M7011NodePose;
}

/** What a skinned model hangs on. */
export interface M7011Rig {
  readonly bones: readonly M7011Bone[];
  /** By joint: its bone. */
  readonly jointIndices: readonly number[];
  /** By joint: the way from the resting mesh into the bone, sixteen numbers by column. */
  readonly inverseBind: readonly Float64Array[];
  readonly root: M7011NodePose;
}

const DEEPEST = 30;

/** What a "cc.Skeleton" says, by joint. */
export interface M7011Skeleton {
  /** Paths from the skin's root. */
  readonly joints: readonly string[];
  readonly inverseBind: readonly Float64Array[];
}

export function readSkeleton(skeleton: AssetRecord): M7011Skeleton {
  const { _joints, _bindposes } = skeleton.fields(skeleton.instances[0])?.data ?? {};
  const joints = list(_joints).map(String);
  const binds = list(list(_bindposes)[0]);
  requireValue(joints.length && joints.length === binds.length, 'M7011_SKIN_SKELETON');
  const matrix = (bind: unknown) => packed(bind, KINDS.matrix, 16) ?? fail('M7011_SKIN_BIND');
  return { joints, inverseBind: binds.map((bind) => Float64Array.from(matrix(bind))) };
}

/** `rootRef` names the node that the skin hangs on. */
export function readM7011Rig(prefab: AssetRecord, skeleton: AssetRecord, rootRef: unknown): M7011Rig {
  const { joints, inverseBind } = readSkeleton(skeleton);

  const rootInstance = prefab.resolve(rootRef);
  const root = ofKind(prefab.fields(rootInstance), 'cc.Node') ?? fail('M7011_SKIN_ROOT');
  const bones: M7011Bone[] = [];
  const places = new Map<string, number>();
  const seen = new Set<unknown>([rootInstance]);

  const visit = (raw: unknown, parent: number, above: string, depth: number): void => {
    const instance = prefab.resolve(raw);
    const node = ofKind(prefab.fields(instance), 'cc.Node')?.data;
    if (!node || depth > DEEPEST || seen.has(instance) || typeof node._name !== 'string') return;
    seen.add(instance);
    const path = above ? `${above}/${node._name}` : node._name;
    const place = bones.push({ path, parent, base: poseOf(node) }) - 1;
    places.set(path, place);
    for (const child of prefabChildren(node)) visit(child, place, path, depth + 1);
  };
  for (const child of prefabChildren(root.data)) visit(child, -1, '', 1);
  // Some nodes know their parent and are missing from its list.
  if (joints.some((joint) => !places.has(joint))) {
    for (const instance of prefab.instances) {
      const parent = ofKind(prefab.fields(instance), 'cc.Node')?.data._parent;
      if (parent !== undefined && parent !== null && prefab.resolve(parent) === rootInstance)
        visit(instance, -1, '', 1);
    }
  }
  return {
    bones,
    jointIndices: joints.map((joint) => places.get(joint) ?? fail(`M7011_SKIN_JOINT:${joint}`)),
    inverseBind,
    root: poseOf(root.data),
  };
}

function poseOf({ _lpos, _lrot, _lscale }: Fields): M7011NodePose {
  return {
    position: packed(_lpos, KINDS.vec3, 3) ?? [0, 0, 0],
    rotation: packed(_lrot, KINDS.quat, 4) ?? [0, 0, 0, 1],
    scale: packed(_lscale, KINDS.vec3, 3) ?? [1, 1, 1],
  };
}
