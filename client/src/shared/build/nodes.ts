import type {
  OriginalColor,
  OriginalNodeClip,
  OriginalNodeClipRef,
  OriginalNodeEvent,
  OriginalNodeLabel,
  OriginalNodeSpec,
  OriginalNodeWidget,
} from '../records/look';
import type { RecoveredSpriteFrame } from '../records/sprite';
import { lookId } from './lookId';

export type Rgb = readonly [red: number, green: number, blue: number];

export const colour = ([r, g, b]: Rgb = [255, 255, 255]): OriginalColor => ({ __type__: 'cc.Color', r, g, b, a: 255 });

/** A clip with the id that nodes bind it by. */
export interface NamedClip extends OriginalNodeClip {
  readonly id: string;
}

export const namedClip = (name: string, clip: OriginalNodeClip): NamedClip => ({ id: lookId(`clip/${name}`), ...clip });

export function clipMap(clips: Readonly<Record<string, NamedClip>>): Record<string, OriginalNodeClip> {
  return Object.fromEntries(Object.values(clips).map(({ id, ...clip }) => [id, clip]));
}

/** Distances to the parent's edges, or offsets from its middle (right and up). */
export interface Edges {
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
  centreX?: number;
  centreY?: number;
}

export interface Text {
  /** The label's own number where it isn't the node's id plus one. */
  id?: number;
  text: string;
  size: number;
  /** Line height; the font size where none is given, `null` for none at all. */
  line?: number | null;
  align?: 0 | 1 | 2;
  valign?: 0 | 1 | 2;
  wrap?: boolean;
}

/** What sets a node apart from a visible, white, unscaled holder in the middle of its parent. */
export interface NodeParts {
  at?: readonly [x: number, y: number];
  anchor?: readonly [ax: number, ay: number];
  scale?: number | readonly [sx: number, sy: number];
  angle?: number;
  alpha?: number;
  colour?: Rgb;
  hidden?: boolean;
  picture?: RecoveredSpriteFrame;
  /** How the picture fills the box; simple where nothing is said. */
  fill?: 'sliced' | 'bar';
  untrimmed?: boolean;
  text?: Text;
  edges?: Edges;
  mask?: boolean;
  press?: string | readonly [handler: string, data: string];
  /** Clips that start with the node. */
  plays?: readonly { readonly id: string }[];
  /** Clips that wait for their call. */
  holds?: readonly { readonly id: string }[];
}

const DRAW_TYPES = { simple: 0, sliced: 1, bar: 3 } as const;

export function node(
  id: number,
  name: string,
  [w, h]: readonly [width: number, height: number],
  parts: NodeParts = {},
  children: readonly OriginalNodeSpec[] = [],
): OriginalNodeSpec {
  const [x, y] = parts.at ?? [0, 0];
  const [ax, ay] = parts.anchor ?? [0.5, 0.5];
  const [sx, sy] = typeof parts.scale === 'object' ? parts.scale : [parts.scale ?? 1, parts.scale ?? 1];
  const { picture } = parts;
  return {
    id,
    name,
    x,
    y,
    w,
    h,
    ax,
    ay,
    sx,
    sy,
    angle: parts.angle ?? 0,
    alpha: parts.alpha ?? 1,
    color: colour(parts.colour),
    active: !parts.hidden,
    z: 0,
    draw: picture ? [{ frame: picture.uuid, type: DRAW_TYPES[parts.fill ?? 'simple'], trimmed: !parts.untrimmed }] : [],
    ...(parts.text && { label: label(id, parts.text) }),
    ...(parts.edges && { widget: widget(id, parts.edges) }),
    mask: parts.mask ?? false,
    events: parts.press ? [event(parts.press)] : [],
    clips: [...clipRefs(parts.plays, true), ...clipRefs(parts.holds, false)],
    children,
  };
}

function event(press: NonNullable<NodeParts['press']>): OriginalNodeEvent {
  const [handler, data] = typeof press === 'string' ? [press, ''] : press;
  return { handler, data };
}

const clipRefs = (clips: readonly { readonly id: string }[] = [], auto: boolean): OriginalNodeClipRef[] =>
  clips.map(({ id }) => ({ id, auto }));

function label(node: number, { id = node + 1, text, size, line = size, ...rest }: Text): OriginalNodeLabel {
  const { align = 1, valign = 1, wrap = false } = rest;
  return { id, text, size, ...(line !== null && { line }), align, valign, wrap, font: 'Arial' };
}

const FLAGS = { top: 1, centreY: 2, bottom: 4, left: 8, centreX: 16, right: 32 } as const;

function widget(id: number, edges: Edges): OriginalNodeWidget {
  const { left, right, top, bottom, centreX, centreY } = edges;
  const flags = Object.entries(FLAGS).filter(([edge]) => edges[edge as keyof Edges] !== undefined);
  return {
    __type__: 'cc.Widget',
    _name: '',
    _objFlags: 0,
    node: { __id__: id },
    _enabled: true,
    isAlignOnce: true,
    _target: null,
    _alignFlags: flags.reduce((sum, [, bit]) => sum + bit, 0),
    _left: left ?? 0,
    _right: right ?? 0,
    _top: top ?? 0,
    _bottom: bottom ?? 0,
    _verticalCenter: centreY ?? 0,
    _horizontalCenter: centreX ?? 0,
    _isAbsLeft: true,
    _isAbsRight: true,
    _isAbsTop: true,
    _isAbsBottom: true,
    _isAbsHorizontalCenter: true,
    _isAbsVerticalCenter: true,
    _originalWidth: 0,
    _originalHeight: 0,
  };
}

/** A node and everything below it, a node before its children. */
export function everyNode(root: OriginalNodeSpec): OriginalNodeSpec[] {
  return [root, ...root.children.flatMap(everyNode)];
}
