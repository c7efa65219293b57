/*
 * Draws a bet as picture glyphs on a board picture, scaled down to fit and centred. The board is
 * painted on the root and the digits on a child node, so a new text redraws just the digits, while
 * a change of owner redraws both. The pack's control art must be loaded first, since the
 * constructor paints the board at once and throws without it.
 */
import { SceneNode } from '../../../../engine/index';
import { fail, requireValue } from '../../../src/primitives';
import { crop } from '../art/crops';
import { controlArt, controlPicture } from './control-art';
import { controlNames } from './control-names';
import { fitImage } from './fit-image';

/** What the digits leave free of the board, across and down. */
const MARGIN = { x: 16, y: 8 } as const;

/** The board with a seat's bet. The player's own looks different from the others'. */
export class PymNativeBetDisplay {
  readonly root = new SceneNode('PymNativeBetDisplay');
  private readonly digits = this.root.add(new SceneNode());
  private own: boolean;
  private value = '';

  constructor(
    parent: SceneNode,
    private readonly pack: number,
    { own = true, width = 106, height = 38 } = {},
  ) {
    this.own = own;
    this.root.size(width, height);
    this.root.input = 'off';
    // Reads the root's size and the own flag, so both must be set before this.
    this.drawBoard();
    parent.add(this.root);
  }

  get text(): string {
    return this.value;
  }

  setOwn(own: boolean): void {
    if (own === this.own) return;
    this.own = own;
    this.drawBoard();
    this.drawDigits();
  }

  setPower(value: number): void {
    requireValue(Number.isFinite(value) && value >= 0, 'PYM_BET_DISPLAY_INVALID');
    this.setText(String(value));
  }

  setText(text: string): void {
    if (text === this.value) return;
    this.value = text;
    this.drawDigits();
  }

  dispose(): void {
    this.root.destroy();
  }

  private drawBoard(): void {
    const { root, pack } = this;
    const { ownBoard, peerBoard } = controlNames(pack);
    root.draw.clear();
    fitImage(root, controlPicture(pack, this.own ? ownBoard : peerBoard).texture, root.width, root.height);
  }

  private drawDigits(): void {
    const { root, digits, pack } = this;
    digits.draw.clear();
    const { ownFont, peerFont } = controlNames(pack);
    const { frames, page } = controlArt(pack).fonts.get(this.own ? ownFont : peerFont)!;
    // Looks up each glyph before drawing the first: a missing character throws while the digits
    // are cleared, so no partial number shows.
    const glyphs = [...this.value].map((character) => frames[character] ?? fail('PYM_BET_GLYPH_MISSING'));
    let width = 0;
    let height = 0;
    for (const { x, y, w, h, offX = 0, offY = 0, sourceW = w, sourceH = h } of glyphs) {
      // The offsets place the glyph's picture within its source box, and the next glyph starts
      // after the width of that box, not of the picture.
      digits.draw.image(crop(page, x, y, w, h), width + offX, offY);
      width += sourceW;
      height = Math.max(height, sourceH);
    }
    // Two glyphs of 100 by 30 on a 106 by 38 board give 90 / 200 = 0.45 across and 30 / 30 = 1
    // down, so the scale is 0.45. The floor of 1 keeps empty text from dividing by zero.
    const room = [(root.width - MARGIN.x) / Math.max(1, width), (root.height - MARGIN.y) / Math.max(1, height)];
    const scale = Math.min(1, ...room);
    digits.scale(scale).at((root.width - width * scale) / 2, (root.height - height * scale) / 2);
  }
}
