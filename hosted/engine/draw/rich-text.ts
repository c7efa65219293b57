/*
 * Turns a marked text into rows of small stage nodes, one for each stretch of equal looks or
 * picture, and gives the node's box the size of the result. `lateUpdate` compares the fields with
 * those last laid out and asks for a repaint, which comes before the next frame is drawn. Painting
 * then rebuilds all rows if something differs, and otherwise just moves their holder to the box's
 * corner.
 */
import { Label as Text, SceneNode, type TextStyle } from '../../../engine/index';
import { boxOf } from '../node/ui-transform';
import { BitmapFont, TTFFont, type Font } from './fonts';
import { HorizontalTextAlignment, VerticalTextAlignment } from './label';
import { readMarkedText, wordsOf, type Run } from '../../../v2/src/packages/marked-text';
import { paintWhole } from './pictures';
import { Renderable } from './renderable';
import type { SpriteAtlas } from './sprite-frame';

/** A piece of a line, as wide as it is drawn. */
interface Piece {
  readonly node: SceneNode;
  readonly width: number;
  readonly height: number;
}

/**
 * `add` keeps the width equal to the sum of the pieces' widths, so pieces have to come in through
 * it.
 */
interface Line {
  readonly pieces: Piece[];
  width: number;
}

/**
 * Each field that the layout depends on has to be here, or its change goes unnoticed. The colour's
 * setter asks for a repaint by itself.
 */
const STYLE = [
  'string',
  'fontSize',
  'lineHeight',
  'maxWidth',
  'horizontalAlign',
  'verticalAlign',
  'font',
  'fontFamily',
  'imageAtlas',
] as const;

/** Shows a text whose parts have looks of their own, with pictures among them. Its box follows the text. */
export class RichText extends Renderable {
  /** See `readMarkedText` for its marks. */
  string = '';
  fontSize = 40;
  /** From line to line; 0 is the font's size. */
  lineHeight = 0;
  /** Longer lines are wrapped; 0 wraps none. */
  maxWidth = 0;
  horizontalAlign: number = HorizontalTextAlignment.LEFT;
  /** Of smaller words and pictures within their line. */
  verticalAlign: number = VerticalTextAlignment.CENTER;
  font: Font | null = null;
  fontFamily = 'Arial';
  /** Has the pictures that the text names. */
  imageAtlas: SpriteAtlas | null = null;

  #lines: SceneNode | undefined;
  /**
   * Values of the last layout in the order of `STYLE`, then the tint. Empty, it differs from any
   * state and forces a new layout.
   */
  #shown: unknown[] = [];

  override onEnable(): void {
    super.onEnable();
    // When a hidden node shows again the old holder is still there and is kept.
    this.#lines ??= this.node.view.addUnder(new SceneNode('rich text'));
  }

  protected override clear(): void {
    if (this.#lines) this.node.view.removeUnder(this.#lines);
    this.#lines?.destroy();
    this.#lines = undefined;
    this.#shown = [];
  }

  override lateUpdate(): void {
    // Fonts and atlases are compared by identity, so a change inside one of them isn't seen here.
    if (STYLE.some((name, i) => this[name] !== this.#shown[i])) this.changed();
  }

  protected paint(): void {
    const shown = [...STYLE.map((name) => this[name]), this.color.tint];
    const holder = this.#lines;
    if (!holder) return;
    if (shown.some((value, i) => value !== this.#shown[i])) {
      this.#shown = shown;
      holder.destroyChildren();
      this.#layOut(holder);
    }
    // Read after the layout, which may have resized the box and so moved its corner.
    const { area } = boxOf(this.node);
    holder.at(area.x, area.y);
  }

  #layOut(holder: SceneNode): void {
    // There is a line from the start, so even an empty text has a box one line high.
    const lines: Line[] = [{ pieces: [], width: 0 }];
    for (const run of readMarkedText(this.string)) {
      if ('isBreak' in run) lines.push({ pieces: [], width: 0 });
      else if ('image' in run) add(lines, this.maxWidth, this.#picture(run.image));
      else this.#write(lines, run);
    }
    const step = this.lineHeight || this.fontSize;
    const width = this.maxWidth || Math.max(...lines.map((line) => line.width));
    for (const [row, line] of lines.entries()) {
      // The alignments 0, 1 and 2 are halves of the free space: a line of 10 in a width of 40
      // begins at 0, 15 or 30.
      let x = ((width - line.width) * this.horizontalAlign) / 2;
      for (const { node, width: own, height } of line.pieces) {
        holder.add(node).at(x, row * step + ((step - height) * this.verticalAlign) / 2);
        x += own;
      }
    }
    boxOf(this.node).setContentSize(width, lines.length * step);
  }

  /** One label for as much of the text as fits into the line. */
  #write(lines: Line[], run: Run & { readonly text: string }): void {
    const style: TextStyle = {
      font: this.font instanceof TTFFont ? this.font.family : this.fontFamily,
      size: run.size ?? this.fontSize,
      bold: run.bold ?? false,
      color: run.color ?? this.color.tint,
      ...(run.outline && { outline: { color: run.outline.color, width: run.outline.width * 2 } }),
    };
    // Serves for measuring too; only pieces handed to `add` end up in the holder.
    const label = (text: string): Piece => {
      const node = new Text(text, style);
      if (this.font instanceof BitmapFont) node.bitmapFont = this.font.face(0);
      return { node, width: node.textWidth, height: node.textHeight };
    };
    if (!this.maxWidth) return add(lines, 0, label(run.text));
    let text = '';
    for (const word of wordsOf(run.text)) {
      const left = this.maxWidth - lines.at(-1)!.width;
      // Blanks at the end don't count, so a word whose letters just fit stays on the line.
      const isFull = label((text + word).trimEnd()).width > left;
      // A word wider than a whole line stays on an empty one, as breaking before it would only
      // leave a blank line.
      if (isFull && (text || lines.at(-1)!.pieces.length)) {
        // The limit is 0 because the break is already decided here; blanks at the end could
        // otherwise push the piece down.
        if (text) add(lines, 0, label(text));
        lines.push({ pieces: [], width: 0 });
        text = '';
      }
      text += word;
    }
    if (text) add(lines, 0, label(text));
  }

  #picture(name: string): Piece {
    const node = new SceneNode(name);
    const frame = this.imageAtlas?.getSpriteFrame(name);
    const { texture } = frame ?? {};
    // A name without a picture takes no room, and the rest of the text is laid out as usual.
    if (!frame || !texture) return { node, width: 0, height: 0 };
    // The size includes clear borders that were cut off, and `paintWhole` leaves room for them.
    const { width, height } = frame.originalSize;
    paintWhole(node.draw, { frame, texture, area: { x: 0, y: 0, width, height }, style: {} }, false);
    return { node, width, height };
  }
}

function add(lines: Line[], limit: number, piece: Piece): void {
  let line = lines.at(-1)!;
  // With a limit of 40, a picture of 10 after 35 pixels goes to a new line. On an empty line it
  // stays, however wide.
  if (limit && line.pieces.length && line.width + piece.width > limit) lines.push((line = { pieces: [], width: 0 }));
  line.pieces.push(piece);
  line.width += piece.width;
}
