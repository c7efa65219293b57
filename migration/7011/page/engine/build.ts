import type { Point } from '../../../../v2/src/records/geometry';
import { cc } from './cc';
import type { BitmapFont, Label, Node, Picture } from './members';

type Sides = readonly [width: number, height: number];

const ORIGIN: Point = { x: 0, y: 0 };

/** Whoever sees the parent sees it, too. */
export function addNode(parent: Node, name: string, { x, y } = ORIGIN): Node {
  const node = new cc.Node(name);
  node.layer = parent.layer;
  node.setPosition(x, y);
  parent.addChild(node);
  return node;
}

export function setBox(node: Node, [width, height]: Sides): void {
  (node.getComponent(cc.UITransform) ?? node.addComponent(cc.UITransform)).setContentSize(width, height);
}

/** What fades a node with all that lies in it. */
export const opacityOf = (node: Node) => node.getComponent(cc.UIOpacity) ?? node.addComponent(cc.UIOpacity);

/** Fills a box of its own; in its natural size where none is given. */
export function addPicture(parent: Node, name: string, picture: Picture | null, at?: Point, size?: Sides): Node {
  const node = addNode(parent, name, at);
  const sprite = node.addComponent(cc.Sprite);
  if (size) {
    setBox(node, size);
    sprite.sizeMode = cc.Sprite.SizeMode.CUSTOM;
  }
  sprite.spriteFrame = picture;
  return node;
}

export interface Letters {
  readonly size: number;
  /** The text shrinks to fit into it. */
  readonly box: Sides;
  /** Width of a dark outline. */
  readonly outline?: number;
  readonly color?: readonly [red: number, green: number, blue: number];
}

/** Has a text written in letters that are drawn by hand. */
export function write(label: Label, font: BitmapFont): void {
  label.useSystemFont = false;
  label.font = font;
}

/** A text in the device's letters. */
export function addText(parent: Node, name: string, text: string, at: Point | undefined, letters: Letters): Label {
  const { size, box, outline = 0, color = [255, 255, 255] } = letters;
  const node = addNode(parent, name, at);
  setBox(node, box);
  const label = node.addComponent(cc.Label);
  label.overflow = cc.Label.Overflow.SHRINK;
  label.string = text;
  label.fontSize = size;
  label.isBold = true;
  label.color = new cc.Color(...color);
  label.enableOutline = outline > 0;
  label.outlineWidth = outline;
  label.outlineColor = new cc.Color(7, 22, 35);
  return label;
}
