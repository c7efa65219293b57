import { ColorMatrixFilter, Label as Text } from '../../../engine/index';
import { Color } from '../math';
import { boxOf } from '../node/ui-transform';
import { BitmapFont, TTFFont, type Font } from './fonts';
import { Renderable } from './renderable';

export const Overflow = {
  /** The node's box follows the text. */
  NONE: 0,
  CLAMP: 1,
  SHRINK: 2,
  /** The text is wrapped, and the box follows its height. */
  RESIZE_HEIGHT: 3,
} as const;
export const HorizontalTextAlignment = { LEFT: 0, CENTER: 1, RIGHT: 2 } as const;
export const VerticalTextAlignment = { TOP: 0, CENTER: 1, BOTTOM: 2 } as const;

const ALIGN = ['left', 'center', 'right'] as const;
const VALIGN = ['top', 'middle', 'bottom'] as const;
const OVERFLOW = ['visible', 'hidden', 'shrink', 'visible'] as const;

const shown = new Set<Label>();

/** Brings all texts up to date. Comparing a few fields a frame is cheaper than an accessor for each of them. */
export function followLabels(): void {
  for (const label of shown) label.follow();
}

const STYLE = [
  'font',
  'useSystemFont',
  'fontFamily',
  'fontSize',
  'lineHeight',
  'isBold',
  'overflow',
  'enableWrapText',
  'horizontalAlign',
  'verticalAlign',
  'spacingX',
  'enableOutline',
  'outlineColor',
  'outlineWidth',
] as const;

/** Shows a text in the node's box. */
export class Label extends Renderable {
  static readonly Overflow = Overflow;
  static readonly HorizontalAlign = HorizontalTextAlignment;
  static readonly VerticalAlign = VerticalTextAlignment;

  string = '';
  font: Font | null = null;
  /** Draws with `fontFamily`, whatever the font is. */
  useSystemFont = false;
  fontFamily = 'Arial';
  fontSize = 40;
  /** From line to line; 0 is the font's size. */
  lineHeight = 0;
  isBold = false;
  overflow: number = Overflow.NONE;
  enableWrapText = false;
  horizontalAlign: number = HorizontalTextAlignment.CENTER;
  verticalAlign: number = VerticalTextAlignment.CENTER;
  /** Pixels after each letter of a bitmap font. */
  spacingX = 0;
  enableOutline = false;
  outlineColor: Readonly<Color> = Color.BLACK;
  outlineWidth = 2;

  #text: Text | undefined;
  readonly #styled = new Map<(typeof STYLE)[number], unknown>();
  #tint = '';

  override onEnable(): void {
    super.onEnable();
    this.#text ??= this.node.view.addUnder(new Text());
    shown.add(this);
  }

  override onDisable(): void {
    shown.delete(this);
    super.onDisable();
  }

  protected override clear(): void {
    if (this.#text) this.node.view.removeUnder(this.#text);
    this.#text = undefined;
  }

  protected paint(): void {
    this.follow();
  }

  follow(): void {
    const text = this.#text;
    if (!text) return;
    text.text = this.string;
    if (this.#restyled()) this.#restyle(text);
    const box = boxOf(this.node);
    const inBox = this.overflow === Overflow.CLAMP || this.overflow === Overflow.SHRINK;
    // The stage's text takes its own size for a side of 0.
    text.width = this.overflow === Overflow.NONE ? 0 : box.width;
    text.height = inBox ? box.height : 0;
    if (!inBox) box.setContentSize(text.width, text.height);
    text.at(box.area.x, box.area.y);
  }

  #restyled(): boolean {
    let changed = this.#tint !== this.color.tint;
    this.#tint = this.color.tint;
    for (const name of STYLE) {
      if (this.#styled.get(name) === this[name]) continue;
      this.#styled.set(name, this[name]);
      changed = true;
    }
    return changed;
  }

  #restyle(text: Text): void {
    const { font, fontSize, lineHeight, overflow, enableOutline } = this;
    const plain = this.useSystemFont || !font;
    const tint = this.color.tint;
    text.restyle({
      font: !plain && font instanceof TTFFont ? font.family : this.fontFamily,
      size: fontSize,
      bold: this.isBold,
      color: tint,
      outline: { color: this.outlineColor.tint, width: enableOutline ? this.outlineWidth * 2 : 0 },
      align: ALIGN[this.horizontalAlign],
      valign: VALIGN[this.verticalAlign],
      leading: lineHeight ? lineHeight - fontSize : 0,
      wrap: overflow === Overflow.RESIZE_HEIGHT || (this.enableWrapText && overflow !== Overflow.NONE),
      overflow: OVERFLOW[overflow],
    });
    const drawn = !plain && font instanceof BitmapFont ? font : undefined;
    text.bitmapFont = drawn?.face((this.spacingX * drawn.fontSize) / fontSize);
    // The stage leaves letters that are drawn by hand in their own colours.
    text.filters = drawn && tint !== '#ffffff' ? [new ColorMatrixFilter(tinted(this.color))] : undefined;
  }
}

/** A colour matrix that multiplies. */
const tinted = ({ r, g, b }: Readonly<Color>) => {
  const rows = [r / 255, g / 255, b / 255, 1];
  return rows.flatMap((share, row) => Array.from({ length: 5 }, (_, column) => (column === row ? share : 0)));
};
