/*
 * Draws the boxes, headings and buttons that the backpack and its question share. Each takes a
 * picture that may be missing and falls back to a plain shape or to letters. boxButton() builds on
 * drawBox() and hands back a way to change its face later.
 */
import { SceneNode, type Color, type TextStyle } from '../../../../../engine/index';
import { around, drawSliced, type Insets, type Size, type Spot } from '../../../kit/controls/pictures';
import { takePresses } from '../../../kit/controls/presses';
import { centredText } from '../../../kit/controls/texts';
import { drawArt, type FrameArt } from '../../../kit/picture/frame-art';

export const TEXT: TextStyle = { bold: true, outline: { color: '#10202c', width: 4 } };

/**
 * For the backpack's board and the question alike, which use the same board picture at different
 * sizes.
 */
export const BOARD: { readonly borders: Insets; readonly fill: Color } = {
  borders: [35, 100, 35, 35],
  fill: '#12374ef4',
};
const BUTTON_BORDERS: Insets = [22, 0, 22, 0];

/** A box with borders of its own, or a plain one. */
export function drawBox(node: SceneNode, art: FrameArt | undefined, insets: Insets, size: Size, fill: Color): void {
  const box = around(size);
  if (art) drawSliced(node, art, insets, box);
  else node.draw.roundRect(box.x, box.y, box.width, box.height, 18, { fill, line: '#d4ae63', lineWidth: 3 });
}

/** A written word as the game draws it, at most so high; plain letters where it doesn't. */
export function drawnWord(
  parent: SceneNode,
  art: FrameArt | undefined,
  text: string,
  y: number,
  { height, most, size }: { readonly height: number; readonly most: number; readonly size: number },
): void {
  // The width follows the height. With a height of 92 and a most of 1.35, a picture 115 high is
  // drawn at 0.8, and one 50 high at 1.35 instead of 1.84.
  if (art) drawArt(parent.add(new SceneNode()), art, 0, y, Math.min(most, height / art.originalHeight));
  else centredText(parent, text, [560, size * 1.5], 0, y, { ...TEXT, size });
}

interface BoxButton {
  readonly caption: string;
  readonly at: Spot;
  readonly size: Size;
  readonly textSize: number;
  /**
   * Without it the button is a plain box in the fill colour.
   */
  readonly art?: FrameArt | undefined;
  readonly fill: Color;
  readonly click: () => void;
}

/**
 * The caller may dim the node, but the press area stays, so a click handler has to cope with a
 * press that has nothing to do.
 */
export function boxButton(
  parent: SceneNode,
  { caption, at, size, textSize, art, fill, click }: BoxButton,
): { readonly node: SceneNode; dress(art: FrameArt | undefined): void } {
  const node = parent.add(new SceneNode(caption)).at(...at);
  const dress = (face: FrameArt | undefined) => {
    // Takes away only the old face. The caption is a label of its own and stays, so dress() can be
    // called as often as needed.
    node.draw.clear();
    drawBox(node, face, BUTTON_BORDERS, size, fill);
  };
  dress(art);
  centredText(node, caption, size, 0, 0, { ...TEXT, size: textSize });
  takePresses(node, around(size), caption, { click });
  return { node, dress };
}
