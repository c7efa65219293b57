import type { RecoveredEffectClip, RecoveredTracks } from '../records/motion';
import type { OriginalPanelClip, OriginalPanelNode, OriginalPanelSpec } from '../records/panel';
import type { RecoveredSpriteFrame } from '../records/sprite';
import { colour, type Rgb } from './nodes';

/** What sets a panel's node apart from a visible group with its anchor in its middle. */
export interface PanelParts {
  anchor?: readonly [ax: number, ay: number];
  scale?: number | readonly [sx: number, sy: number];
  alpha?: number;
  hidden?: boolean;
  picture?: RecoveredSpriteFrame;
  text?: readonly [text: string, size: number];
  rightAligned?: boolean;
  colour?: Rgb;
  particle?: string;
}

/** A node with the nodes on it. Panels are written as trees and stored as lists. */
export interface PanelTree {
  readonly id: number;
  readonly name: string;
  readonly at: readonly [x: number, y: number];
  readonly size: readonly [width: number, height: number];
  readonly parts: PanelParts;
  readonly children: readonly PanelTree[];
}

export const part = (
  id: number,
  name: string,
  at: PanelTree['at'],
  size: PanelTree['size'],
  parts: PanelParts = {},
  children: readonly PanelTree[] = [],
): PanelTree => ({ id, name, at, size, parts, children });

/** The list of a panel's nodes, each under the id of its parent. `coloured` nodes carry colour and text alignment. */
export function panelNodes(tree: PanelTree, coloured = false, parent = -1): OriginalPanelNode[] {
  return [panelNode(tree, parent, coloured), ...tree.children.flatMap((child) => panelNodes(child, coloured, tree.id))];
}

function panelNode({ id, name, at, size, parts }: PanelTree, parent: number, coloured: boolean): OriginalPanelNode {
  const { anchor: [ax, ay] = [0.5, 0.5], scale = 1, picture, text, particle } = parts;
  const [sx, sy] = typeof scale === 'object' ? scale : [scale, scale];
  const [x, y] = at;
  const [w, h] = size;
  return {
    id,
    name,
    parent,
    x,
    y,
    w,
    h,
    ax,
    ay,
    sx,
    sy,
    rotation: 0,
    alpha: parts.alpha ?? 1,
    active: !parts.hidden,
    ...(picture && { frame: picture.uuid }),
    ...(text && { fontSize: text[1], label: text[0] }),
    ...(coloured && { color: colour(parts.colour) }),
    ...(coloured && text && { align: parts.rightAligned ? 2 : 1 }),
    ...(particle && { particle }),
  };
}

export interface PanelMotion {
  /** Seconds of clip time, and how many pass in a real second. */
  duration: number;
  speed?: number;
  sample?: number;
  repeats?: boolean;
  node: number;
  props: RecoveredTracks;
}

type Motions = Readonly<Record<string, PanelMotion>>;

/** How a panel binds its clips to its nodes. */
export function panelClips(panel: string, motions: Motions): Record<string, OriginalPanelClip> {
  const bound = Object.entries(motions).map(([name, { node, repeats }]) => {
    const clip: OriginalPanelClip = { key: `${panel}:${name}`, node, wrapMode: repeats ? 2 : 1 };
    return [name, clip] as const;
  });
  return Object.fromEntries(bound);
}

/** The clips that a panel binds. Each moves one node and starts with that node's own layout. */
export function panelEffects(
  panel: string,
  { source, nodes }: OriginalPanelSpec,
  folder: string,
  motions: Motions,
): Record<string, RecoveredEffectClip> {
  const effects = Object.entries(motions).map(([name, { duration, speed = 1, sample = 24, node: id, props }]) => {
    const node = nodes.find((candidate) => candidate.id === id);
    if (!node) throw new Error(`PANEL_CLIP_NODE_MISSING ${panel}:${name}`);
    const clip: RecoveredEffectClip = {
      name: `${panel}:${name}`,
      duration,
      speed,
      sample,
      sourcePrefab: source,
      sourceClip: `${folder}/${name}.anim`,
      nodes: [{ ...restPose(node), frames: [], props }],
    };
    return [clip.name, clip] as const;
  });
  return Object.fromEntries(effects);
}

const restPose = ({ name, x, y, sx, sy, rotation, alpha, active, ax, ay, frame }: OriginalPanelNode) => ({
  name,
  parent: -1,
  container: true,
  x,
  y,
  scaleX: sx,
  scaleY: sy,
  rotation,
  alpha,
  active,
  anchorX: ax,
  anchorY: ay,
  trimmed: true,
  ...(frame !== undefined && { initialFrame: frame }),
});

/** Keys spread evenly over a clip. */
export const evenKeys = (duration: number, ...values: readonly number[]) =>
  values.map((value, index) => ({ frame: (duration * index) / (values.length - 1), value }));
