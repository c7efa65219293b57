import type { AssetRecord } from '../../../src/packages';
import { componentsOf, prefabChildren, prefabNode } from '../../../src/packages/model/prefab/prefab';
import type { Fields } from '../../../src/packages/model/records';
import { fail } from '../../../src/primitives';
import { rootNode } from '../../kit/prefab/find-node';
import { vector } from '../../kit/prefab/values';

/** How a node stands in the lobby: y downwards from its middle, degrees clockwise. */
export interface LayoutPose {
  readonly x: number;
  readonly y: number;
  readonly scaleX: number;
  readonly scaleY: number;
  readonly rotation: number;
}

export interface LayoutNode {
  readonly name: string;
  /** From the lobby's root, whose own is empty. */
  readonly path: string;
  readonly pose: LayoutPose;
  readonly size?: { readonly width: number; readonly height: number };
}

/** A skeleton that stands somewhere in the lobby. */
export interface SkeletonPlace {
  readonly path: string;
  readonly pose: LayoutPose;
  /** The id of its data. */
  readonly asset: string;
  readonly animation?: string;
}

export interface SourceLayout {
  readonly nodes: readonly LayoutNode[];
  readonly skeletons: readonly SkeletonPlace[];
}

const UPRIGHT: LayoutPose = { x: 0, y: 0, scaleX: 1, scaleY: 1, rotation: 0 };

/** Where everything stands in a game's lobby. What is switched off there is left out. */
export function sourceLayout(document: AssetRecord, rootName: string): SourceLayout {
  const nodes: LayoutNode[] = [];
  const skeletons: SkeletonPlace[] = [];
  const seen = new Set<unknown>();

  const visit = (raw: unknown, above?: LayoutNode) => {
    const node = prefabNode(document, raw);
    const name = node?.data._name;
    const isOff = above && node?.data._active === false;
    if (node?.kind !== 'cc.Node' || typeof name !== 'string' || isOff || seen.has(document.resolve(raw))) return;
    seen.add(document.resolve(raw));
    const fields = node.data;
    const path = above ? (above.path ? `${above.path}/${name}` : name) : '';
    const pose = poseIn(above?.pose, fields);
    const [width = 0, height = 0] = vector(
      componentsOf(document, fields, 'cc.UITransform')[0]?.data._contentSize,
      [0, 0],
    );
    const placed = { name, path, pose, ...(width > 0 && height > 0 && { size: { width, height } }) };
    nodes.push(placed);
    const skeleton = componentsOf(document, fields, 'sp.Skeleton')[0]?.data;
    const asset = document.dependencies[skeleton?._skeletonData as number]?.uuid;
    if (asset) {
      const animation = skeleton?.defaultAnimation;
      skeletons.push({ path, pose, asset, ...(typeof animation === 'string' && { animation }) });
    }
    for (const child of prefabChildren(fields)) visit(child, placed);
  };

  visit(rootNode(document, rootName) ?? fail('找不到原版选场节点'));
  return { nodes, skeletons };
}

/** The document's y points up, and its angles turn the other way. The root stands in the middle wherever it has been. */
function poseIn(above: LayoutPose | undefined, { _lpos, _lscale, _euler }: Fields): LayoutPose {
  const [left = 0, up = 0] = above ? vector(_lpos, [0, 0]) : [];
  const [across = 1, down = 1] = vector(_lscale, [1, 1]);
  const [, , angle = 0] = vector(_euler, [0, 0, 0]);
  const { x, y, scaleX, scaleY, rotation } = above ?? UPRIGHT;
  const [sin, cos] = [Math.sin((rotation * Math.PI) / 180), Math.cos((rotation * Math.PI) / 180)];
  const [right, below] = [left * scaleX, -up * scaleY];
  return {
    x: x + right * cos - below * sin,
    y: y + right * sin + below * cos,
    scaleX: scaleX * across,
    scaleY: scaleY * down,
    rotation: rotation - angle,
  };
}
