import { SceneNode } from '../../../../../engine/index';
import { drawPictureText, type PictureFont } from '../../../kit/picture/picture-font';
import type { Spot } from '../../../kit/controls/pictures';

/** A text in the game's own letters. It shrinks to its room, and is drawn again only when it changes. */
export class PaintedNumber {
  readonly node: SceneNode;
  private shown = '';

  constructor(
    parent: SceneNode,
    private readonly font: PictureFont,
    private readonly room: number,
    at: Spot = [0, 0],
  ) {
    this.node = parent.add(new SceneNode('number')).at(...at);
  }

  show(text: string): void {
    if (text === this.shown) return;
    this.shown = text;
    this.node.draw.clear();
    const { font, room } = this;
    const letters = [...text].filter((letter) => font.glyphs[letter.charCodeAt(0)]);
    const width = letters.reduce((sum, letter) => sum + font.glyphs[letter.charCodeAt(0)]!.xAdvance, 0);
    if (width > 0) drawPictureText(this.node, font, letters.join(''), font.size * Math.min(1, room / width));
  }
}
