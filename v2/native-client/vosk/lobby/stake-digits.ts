import { SceneNode } from '../../../../engine/index';
import type { DigitFrames } from '../../kit/controls/FrameDigits';
import { drawArt } from '../../kit/picture/frame-art';

const WIDEST = 230;
/** Of a character without a picture, as a share of a digit's height. */
const BLANK = 0.55;

/** Writes stakes in the lobby's own digits. They have no hyphen, so a bar stands in. */
export function drawStakeDigits(parent: SceneNode, text: string, x: number, y: number, digits: DigitFrames): void {
  const blank = (digits['0']?.originalHeight ?? 0) * BLANK;
  const characters = Array.from(text, (character) => ({
    character,
    art: digits[character],
    width: digits[character]?.originalWidth ?? blank,
  }));
  const total = characters.reduce((sum, { width }) => sum + width, 0);
  const node = parent
    .add(new SceneNode('stake'))
    .at(x, y)
    .scale(Math.min(1, WIDEST / total));
  let pen = -total / 2;
  for (const { character, art, width } of characters) {
    if (art) drawArt(node, art, pen + width / 2, 0);
    else if (character === '-') node.draw.rect(pen + 0.18 * width, -2, 0.64 * width, 4, { fill: '#ffffff' });
    pen += width;
  }
}
