import {
  Animation,
  Color,
  Label,
  Node,
  Overflow,
  Sprite,
  UITransform,
  type Component,
  type SpriteFrame,
} from '../engine';
import type { Point } from '../../v2/src/records/geometry';

/** [width, height] */
export type Size = readonly [width: number, height: number];

const ORIGIN: Point = { x: 0, y: 0 };

export function addNode(parent: Node, name: string, at: Point = ORIGIN): Node {
  const node = new Node(name);
  node.setPosition(at.x, at.y);
  parent.addChild(node);
  return node;
}

/** A component that has to know something before it begins. */
export function addComponentWith<Type extends Component>(
  node: Node,
  type: new () => Type,
  fields: Partial<Type>,
): Type {
  return node.attach(Object.assign(new type(), fields));
}

export function setBox(node: Node, [width, height]: Size, anchor: Point = { x: 0.5, y: 0.5 }): UITransform {
  const box = node.getComponent(UITransform) ?? node.addComponent(UITransform);
  box.setContentSize(width, height);
  box.setAnchorPoint(anchor);
  return box;
}

/** A picture that fills a box of its own; its natural size where none is given. */
export function addPicture(parent: Node, name: string, frame: SpriteFrame | null, at?: Point, size?: Size): Node {
  const node = addNode(parent, name, at);
  const sprite = node.addComponent(Sprite);
  if (size) {
    setBox(node, size);
    sprite.sizeMode = Sprite.SizeMode.CUSTOM;
  }
  sprite.spriteFrame = frame;
  return node;
}

export function colorOf(hex: string): Color {
  const [red = 255, green = 255, blue = 255] = (hex.match(/[\da-f]{2}/gi) ?? []).map((byte) => parseInt(byte, 16));
  return new Color(red, green, blue);
}

export interface TextLook {
  readonly size?: number;
  /** "#rrggbb" */
  readonly color?: string;
  /** The text shrinks to fit into it. */
  readonly box?: Size;
  /** Width of a dark outline. */
  readonly outline?: number;
  readonly align?: 'left' | 'center';
}

export function addText(parent: Node, name: string, text: string, at?: Point, look: TextLook = {}): Label {
  const { size = 30, color = '#ffffff', box, outline = 0, align = 'center' } = look;
  const node = addNode(parent, name, at);
  const label = node.addComponent(Label);
  label.string = text;
  label.fontSize = size;
  label.isBold = true;
  label.color = colorOf(color);
  label.enableOutline = outline > 0;
  label.outlineWidth = outline;
  label.outlineColor = colorOf('#071623');
  if (align === 'left') label.horizontalAlign = Label.HorizontalAlign.LEFT;
  if (box) {
    label.overflow = Overflow.SHRINK;
    setBox(node, box, { x: align === 'left' ? 0 : 0.5, y: 0.5 });
  }
  return label;
}

/** Plays a clip of one of these names wherever the tree has it. Gives its length in seconds, 0 where it has none. */
export function playMotion(node: Node, ...names: readonly string[]): number {
  let seconds = 0;
  for (const animation of node.getComponentsInChildren(Animation)) {
    const state = names.map((name) => animation.getState(name)).find((found) => found !== null);
    if (!state) continue;
    animation.play(state.name);
    seconds = Math.max(seconds, state.duration / (state.speed || 1));
  }
  return seconds;
}

/** The first node of that name on or below another one. */
export const nodeNamed = (node: Node, name: string): Node | undefined => node.findByName(name) ?? undefined;
