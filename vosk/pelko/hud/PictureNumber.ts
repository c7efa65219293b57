/*
 * Draws a text as a centred row of pictures, one for each character, and scales the whole row down
 * when it is too wide. Setting `text` rebuilds the row only when the text differs, so callers may
 * set it every frame.
 */
import { UIOpacity, type Node } from '../../../hosted/engine';
import { addNode, addPicture } from '../../../hosted/kit/nodes';
import type { Point } from '../../../v2/src/records/geometry';
import type { PELKO_DIGITS } from '../../../v2/src/vosk/pelko-art/frames';
import { pictureOf } from '../art';

type Digits = keyof typeof PELKO_DIGITS;

/** A number in pictures of digits around its node, which shrinks to fit its width. */
export class PictureNumber {
  readonly node: Node;
  private shown = '';

  constructor(
    parent: Node,
    at: Point,
    private readonly digits: Digits,
    private readonly width: number,
    private readonly scale = 1,
  ) {
    this.node = addNode(parent, 'number', at);
  }

  set text(text: string) {
    if (text === this.shown) return;
    this.shown = text;
    this.node.destroyAllChildren();
    const frames = Array.from(
      text,
      // The cannons' digits have neither comma nor point.
      (character) => pictureOf(`digit.${this.digits}.${character}`) ?? pictureOf(`digit.balance.${character}`),
    );
    const total = frames.reduce((sum, frame) => sum + (frame?.originalSize.width ?? 0), 0);
    // For a width of 60 and a scale of 0.9, a row 50 wide keeps 0.9, while one 120 wide shrinks to
    // 0.5. An empty row counts as 1 wide, which avoids dividing by zero.
    const scale = Math.min(this.scale, this.width / (total || 1));
    let x = -total / 2;
    for (const frame of frames) {
      const { width = 0 } = frame?.originalSize ?? {};
      // `x` is the left edge of the next digit and pictures are placed by their centre, hence the
      // half width.
      addPicture(this.node, 'digit', frame, { x: x + width / 2, y: 0 });
      x += width;
    }
    this.node.setScale(scale, scale);
  }

  get opacity(): UIOpacity {
    return this.node.getComponent(UIOpacity) ?? this.node.addComponent(UIOpacity);
  }
}
