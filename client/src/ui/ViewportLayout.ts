import { SceneNode, stage, type Color, type Rect, type Texture } from '../../../engine/index';
import { browserDocument } from '../platform/RuntimeHost';
import { coverWholeScreen, SafeAreaProbe } from './SafeAreaProbe';
import { coverRect, DESIGN, viewportGeometry, type Insets, type ViewportGeometry } from './ViewportGeometry';

export type { ViewportGeometry } from './ViewportGeometry';

type Apply = (geometry: ViewportGeometry) => void;

interface Binding {
  readonly node: SceneNode;
  readonly apply: Apply;
}

const FRAME: Rect = { x: 0, y: 0, ...DESIGN };
/** Stands in while no layout is active. */
const PLAIN: ViewportGeometry = { ...DESIGN, scale: 1, originX: 0, originY: 0, full: FRAME, safe: FRAME };

/** The layout made last, until it is disposed, lays out every screen. */
const current: { layout?: ViewportLayout } = {};

/** Keeps the design root fitted into the safe area, and lays out all nodes that are bound to it. */
export class ViewportLayout {
  geometry: ViewportGeometry = PLAIN;
  private readonly bindings = new Set<Binding>();
  private readonly probe: SafeAreaProbe | undefined;
  private readonly stopListening: () => void;
  private disposed = false;

  /** `hostInsets` goes before what the page says; it may give nothing. */
  constructor(
    readonly root: SceneNode,
    private readonly hostInsets?: () => Insets | undefined,
  ) {
    current.layout = this;
    root.name = 'fishing-design-space';
    if (browserDocument()) {
      coverWholeScreen();
      this.probe = new SafeAreaProbe(() => this.refresh());
    }
    this.stopListening = stage().on('resize', () => this.refresh());
    this.refresh();
  }

  refresh(): void {
    if (this.disposed) return;
    const { width, height, turn } = stage();
    this.geometry = viewportGeometry(width, height, this.hostInsets?.() ?? this.probe?.insets(turn));
    this.root.at(this.geometry.originX, this.geometry.originY).scale(this.geometry.scale);
    // A copy: layouts may bind further nodes, which are laid out right then.
    for (const binding of new Set(this.bindings)) {
      if (binding.node.destroyed) this.bindings.delete(binding);
      else if (this.bindings.has(binding)) binding.apply(this.geometry);
    }
  }

  /** Lays the node out now, on every change, and when it comes back to the stage. Returns what ends it. */
  bind(node: SceneNode, apply: Apply): () => void {
    const binding = { node, apply };
    const join = () => {
      if (this.disposed || node.destroyed) return;
      this.bindings.add(binding);
      apply(this.geometry);
    };
    const leave = () => void this.bindings.delete(binding);
    const off = [node.on('displayed', join), node.on('undisplayed', leave), leave];
    join();
    return () => off.forEach((end) => end());
  }

  dispose(): void {
    if (this.disposed) return;
    this.disposed = true;
    this.stopListening();
    this.bindings.clear();
    this.probe?.remove();
    if (current.layout === this) current.layout = undefined;
  }
}

/** Calls `apply` now and whenever the fit to the screen changes. Returns what ends it. */
export function onViewport(node: SceneNode, apply: Apply): () => void {
  if (current.layout) return current.layout.bind(node, apply);
  apply(PLAIN);
  return () => {};
}

/** Keeps the node as far from an edge of the safe area as it now is from that edge of the design frame. */
export function anchorViewport(
  node: SceneNode,
  h?: 'left' | 'right' | 'center',
  v?: 'top' | 'bottom' | 'middle',
): () => void {
  const { x, y } = node;
  return onViewport(node, ({ safe }) => {
    const dx = h === 'left' ? safe.x : h === 'right' ? safe.x + safe.width - DESIGN.width : 0;
    const dy = v === 'top' ? safe.y : v === 'bottom' ? safe.y + safe.height - DESIGN.height : 0;
    node.at(x + dx, y + dy);
  });
}

/** Anchors several children of one parent together, in a group that takes their place. */
export function anchorViewportGroup(
  parent: SceneNode,
  nodes: readonly SceneNode[],
  h?: 'left' | 'right' | 'center',
  v?: 'top' | 'bottom' | 'middle',
): SceneNode {
  const group = new SceneNode('viewport-edge-group').size(parent.width, parent.height);
  parent.add(group, Math.max(0, Math.min(...nodes.map((node) => parent.children.indexOf(node)))));
  for (const node of nodes) group.add(node);
  anchorViewport(group, h, v);
  return group;
}

/** The whole stage in the node's own coordinates. Turned nodes are not supported. */
export function localFullBounds(node: SceneNode, { full }: Pick<ViewportGeometry, 'full'>): Rect {
  const root = current.layout?.root;
  if (!root) return full;
  const one = root.toNode({ x: full.x, y: full.y }, node);
  const other = root.toNode({ x: full.x + full.width, y: full.y + full.height }, node);
  return {
    x: Math.min(one.x, other.x),
    y: Math.min(one.y, other.y),
    width: Math.abs(other.x - one.x),
    height: Math.abs(other.y - one.y),
  };
}

/** Ends the node's painting of the same kind, so that painting anew replaces it. */
const paintings = { background: new WeakMap<SceneNode, () => void>(), fill: new WeakMap<SceneNode, () => void>() };

function keepPainted(kind: keyof typeof paintings, node: SceneNode, paint: (full: Rect) => void): void {
  paintings[kind].get(node)?.();
  paintings[kind].set(
    node,
    onViewport(node, (geometry) => paint(localFullBounds(node, geometry))),
  );
}

/**
 * Covers the whole stage with a picture, drawn by the node itself. `width` and `height` are the proportions that it keeps;
 * tiled, it is repeated at its own size instead.
 */
export function paintViewportBackground(
  node: SceneNode,
  texture: Texture,
  width = texture.width,
  height = texture.height,
  uvs?: ArrayLike<number>,
  tiled = false,
): void {
  keepPainted('background', node, (full) => {
    if (tiled) return node.draw.clear().tile(texture, full.x, full.y, full.width, full.height);
    const cover = coverRect(width, height, full);
    return node.draw.clear().image(texture, cover.x, cover.y, cover.width, cover.height, { uvs });
  });
}

/** Covers the whole stage with a colour, drawn by the node itself. */
export function paintViewportFill(node: SceneNode, color: Color): void {
  keepPainted('fill', node, (full) => node.draw.clear().rect(full.x, full.y, full.width, full.height, { fill: color }));
}

/** Dims what lies below the node. The colour carries its alpha; callers may add its four channels, which say the same. */
export function paintViewportShade(node: SceneNode, color: Color, ..._channels: readonly number[]): void {
  paintViewportFill(node, color);
}
