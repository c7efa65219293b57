import { attachAccessibleButton } from '../../../../../client/src/ui/AccessibleButton';
import { Label, SceneNode, type Color } from '../../../../../engine/index';
import { drawVoskArt, type VoskFrameArt } from '../../art';

const HEIGHT = 72;
const WIDTH = 116;
const TEXT_BOX = 380;

/** A line of text in the room, its middle at x and its top at y. */
export function label(
  parent: SceneNode,
  text: string,
  x: number,
  y: number,
  size = 28,
  color: Color = '#fff2b3',
): Label {
  const outline = { color: '#071623', width: 4 };
  const node = new Label(text, { size, color, outline, bold: true, align: 'center', width: TEXT_BOX });
  node.input = 'off';
  return parent.add(node).at(x - TEXT_BOX / 2, y);
}

export interface ButtonSpot {
  /** Its middle. */
  readonly x: number;
  readonly y: number;
  readonly width?: number;
  /** Drawn in place of the caption. */
  readonly art?: VoskFrameArt | undefined;
}

/** A button of the room itself, where its game's art has none. No press gets through to the pond. */
export function button(
  parent: SceneNode,
  caption: string,
  { x, y, width = WIDTH, art }: ButtonSpot,
  press: () => void,
): SceneNode {
  const node = parent
    .add(new SceneNode(caption))
    .at(x - width / 2, y - HEIGHT / 2)
    .size(width, HEIGHT);
  node.input = 'box';
  if (art) {
    const scale = Math.min(width / art.originalWidth, HEIGHT / art.originalHeight, 1);
    drawVoskArt(node, art, width / 2, HEIGHT / 2, scale);
  } else {
    node.draw.roundRect(0, 0, width, HEIGHT, 13, { fill: '#0a324ee6', line: '#d4ae63', lineWidth: 2 });
    label(node, caption, width / 2, 17, 27);
  }
  node.on('down', (event) => event.stop());
  node.on('click', (event) => {
    event.stop();
    press();
  });
  attachAccessibleButton(node, caption);
  return node;
}
