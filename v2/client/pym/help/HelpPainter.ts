import { ActionButton } from '../../../../client/src/ui/Theme';
import { Label, SceneNode, type Rect } from '../../../../engine/index';
import type { PymImageFrame } from '../art';
import { pymHelpRect, type HelpRect } from './help-layout';
import {
  imageKey,
  type HelpNode,
  type HelpProps,
  type HelpRow,
  type HelpSkin,
  type PymHelpSource,
  type Size,
} from './help-record';
import { PLAIN_PICTURES } from './plain-pictures';

const hex = (color: number) => `#${color.toString(16).padStart(6, '0')}`;

/** Which of a page's columns a picture shows, by the beginning of its name. */
const IMAGE_COLUMNS = ['contentImage', 'noteImage', 'titleImage'] as const;
const TEXT_COLUMNS = [
  ['titleLabel', 'title118nID'],
  ['contentLabel', 'contentI18nID'],
  ['rtpLabel', 'contentI18nIDByRTP'],
] as const;

/** Draws nodes of the help's skins. */
export class HelpPainter {
  /** Frames that have been drawn, in the order of their first use. */
  readonly usedFrames = new Set<string>();

  constructor(
    private readonly source: PymHelpSource,
    private readonly frame: (key: string) => PymImageFrame | undefined,
  ) {}

  has(key: string): boolean {
    return this.frame(key) !== undefined;
  }

  /** A picture's size before its empty edges were cut off. */
  sizeOf(key: string): Size {
    return this.frame(key) ?? this.source.sizes[key] ?? { width: 0, height: 0 };
  }

  /** A picture at its node's place, drawn plainly where the pack lacks it. Without a key there is nothing to draw. */
  picture(parent: SceneNode, props: HelpProps, size: Size, key = props.source): SceneNode | undefined {
    if (!key) return undefined;
    const frame = this.frame(key);
    const whole = this.sizeOf(key);
    const rect = pymHelpRect(props, size, whole);
    const node = placed(parent, new SceneNode(`OriginalHelpImage:${key}`), rect);
    node.alpha = props.alpha ?? 1;
    node.visible = props.visible !== false;
    if (!frame) {
      PLAIN_PICTURES[key]?.(node.draw, rect.width, rect.height);
      return node;
    }
    const { texture, offsetX, offsetY } = frame;
    const [across, down] = [rect.width / whole.width, rect.height / whole.height];
    node.draw.image(texture, offsetX * across, offsetY * down, texture.width * across, texture.height * down);
    this.usedFrames.add(key);
    return node;
  }

  text(parent: SceneNode, props: HelpProps, text: string, size: Size): Label {
    const { size: fontSize = 30, textColor = 0xffffff, strokeColor = 0, stroke = 0, textAlign, verticalAlign } = props;
    const natural = { width: props.width ?? size.width, height: props.height ?? 2 * fontSize };
    const { width, height, ...place } = pymHelpRect(props, size, natural);
    const label = new Label(text, {
      name: props.name ?? 'OriginalHelpLabel',
      width,
      height,
      font: 'Microsoft YaHei',
      size: fontSize,
      bold: props.bold,
      color: hex(textColor),
      // Their strokes are measured outside of the letters.
      outline: { color: hex(strokeColor), width: 2 * stroke },
      align: textAlign,
      valign: verticalAlign,
      leading: props.lineSpacing,
      wrap: true,
      overflow: 'shrink',
    });
    label.alpha = props.alpha ?? 1;
    label.visible = props.visible !== false;
    return placed(parent, label, { width, height, ...place });
  }

  /** A button that shows only what is drawn into it. */
  button(parent: SceneNode, caption: string, { x, y, width, height }: Rect, action: () => void): ActionButton {
    const button = new ActionButton(parent, caption, x, y, width, action, false, height);
    bare(button);
    return button;
  }

  /** Draws a node of a page with all that it holds. `missing` hears of the page's own pictures that can't be drawn. */
  node(
    parent: SceneNode,
    skin: HelpSkin,
    key: string,
    row: HelpRow,
    size: Size,
    missing: (imageId: number) => void,
  ): void {
    const node = skin.nodes[key];
    if (!node) return;
    const name = node.props.name ?? key;
    if (node.type === 'eui.Label') {
      this.text(parent, { ...node.props, name }, this.textFor(name, node, row), size);
    } else if (node.type === 'eui.Image') {
      const imageId = imageFor(name, row);
      const frame = imageId > 0 ? imageKey(this.source, imageId) : node.props.source;
      if (frame && this.has(frame)) this.picture(parent, node.props, size, frame);
      else if (imageId > 0) missing(imageId);
    } else {
      const rect = { ...pymHelpRect(node.props, size, size), scaleX: 1, scaleY: 1 };
      const group = placed(parent, new SceneNode(name), rect);
      for (const child of node.children ?? []) this.node(group, skin, child, row, rect, missing);
    }
  }

  private textFor(name: string, { props }: HelpNode, row: HelpRow): string {
    const known = TEXT_COLUMNS.find(([prefix]) => name.startsWith(prefix))?.[1];
    const textId = Number(row[known ?? name.replace(/Label$/, 'I18nID')] ?? 0);
    return textId > 0 ? (this.source.texts[textId] ?? '') : (props.text ?? '');
  }
}

function imageFor(name: string, row: HelpRow): number {
  const column = IMAGE_COLUMNS.find((prefix) => name.startsWith(prefix));
  return column ? Number(row[`${column}ID`] ?? 0) : 0;
}

function placed<Node extends SceneNode>(parent: SceneNode, node: Node, rect: HelpRect): Node {
  const { x, y, width, height, scaleX, scaleY } = rect;
  node.at(x, y).size(width, height).scale(scaleX, scaleY);
  node.input = 'through';
  return parent.add(node);
}

/** Takes a button's own look off. */
export function bare({ node, label }: ActionButton): void {
  node.draw.clear();
  node.hitArea = { x: 0, y: 0, width: node.width, height: node.height };
  label.visible = false;
}
