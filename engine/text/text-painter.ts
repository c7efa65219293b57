import type { BitmapFont } from './bitmap-font';
import type { Color } from '../color';
import type { Drawing } from '../drawing';
import type { TextLayout } from './text-layout';
import type { FullTextStyle } from './text-style';
import type { Texture } from '../texture';
import { typeface } from './typeface';

/** Where the base line lies in a line: Chinese characters then fill it, and digits stand in its middle. */
const BASE_LINE = 0.87;
/** Letters smaller than this, in screen pixels, are painted at quarters of a pixel, so that they stand evenly. */
const SMALL = 48;

type Box = { width: number; height: number };
type Put = (texture: Texture, x: number, y: number, scale: number, tint?: Color) => void;

/** Draws a text letter by letter. `sharpness` is the number of screen pixels across one pixel of the drawing. */
export function paintText(
  drawing: Drawing,
  layout: TextLayout,
  style: FullTextStyle,
  box: Box,
  sharpness: number,
  bitmapFont?: BitmapFont,
): void {
  const put = style.overflow === 'hidden' ? putWithin(drawing, cutEdges(layout, box)) : putWhole(drawing);
  const top = (box.height - layout.height) * { top: 0, middle: 0.5, bottom: 1 }[style.valign];
  const left = { left: 0, center: 0.5, right: 1 }[style.align];
  const placed = layout.lines.map((line, row) => ({
    ...line,
    left: (box.width - line.width) * left,
    top: top + row * layout.lineStep,
  }));
  if (bitmapFont) return paintBitmap(put, placed, layout.size / bitmapFont.size, bitmapFont);
  const { outline, shadow, color } = style;
  const paint = (lines: readonly PlacedLine[], ink: Ink) => paintPlain(put, lines, layout.size, style, sharpness, ink);
  // All shadows and outlines first: none may cover the letter beside it.
  if (shadow) {
    const ink = { color: shadow.color, blur: shadow.blur };
    const fallen = placed.map((line) => ({ ...line, left: line.left + shadow.x, top: line.top + shadow.y }));
    if (outline?.width) paint(fallen, { ...ink, outline: outline.width });
    paint(fallen, ink);
  }
  if (outline?.width) paint(placed, { color: outline.color, outline: outline.width });
  paint(placed, { color });
}

/** Of the letters' bodies, or of their outlines alone where those have a width. */
interface Ink {
  readonly color: Color;
  readonly outline?: number;
  readonly blur?: number;
}

interface PlacedLine {
  readonly characters: readonly string[];
  readonly at: readonly number[];
  readonly left: number;
  readonly top: number;
}

function paintBitmap(put: Put, lines: readonly PlacedLine[], scale: number, font: BitmapFont): void {
  for (const { characters, at, left, top } of lines)
    for (const [index, character] of characters.entries()) {
      const letter = font.letter(character);
      if (letter) put(letter.texture, left + at[index]! + letter.left * scale, top + letter.top * scale, scale);
    }
}

function paintPlain(
  put: Put,
  lines: readonly PlacedLine[],
  fontSize: number,
  { font, bold }: FullTextStyle,
  sharpness: number,
  { color, outline = 0, blur = 0 }: Ink,
): void {
  const size = Math.round(fontSize * sharpness * 4) / 4;
  const stroke = outline ? Math.max(1, Math.round(outline * sharpness * 2) / 2) : 0;
  const letters = typeface(font, bold).letters(size, stroke, Math.round(blur * sharpness));
  for (const { characters, at, left, top } of lines) {
    // Whole screen pixels within the label, so that a label that lies on them is as sharp as the page's own text.
    const start = Math.round(left * sharpness);
    const base = Math.round((top + fontSize * BASE_LINE) * sharpness);
    for (let index = 0; index < characters.length; index++) {
      const x = at[index]! * sharpness;
      const quarters = size < SMALL ? Math.round(x * 4) : Math.round(x) * 4;
      const letter = letters.get(characters[index]!, quarters & 3);
      if (!letter) continue;
      const pixel = start + (quarters >> 2) + letter.left;
      put(
        letter.texture,
        pixel / sharpness,
        (base + letter.top) / sharpness,
        1 / sharpness,
        letter.colored ? undefined : color,
      );
    }
  }
}

interface Edges {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** Only sides that the text overflows cut: a tail that hangs below a line which fits stays whole. */
function cutEdges(layout: TextLayout, { width, height }: Box): Edges {
  const tooWide = layout.width > width + 0.01;
  const tooHigh = layout.height > height + 0.01;
  return {
    left: tooWide ? 0 : -Infinity,
    right: tooWide ? width : Infinity,
    top: tooHigh ? 0 : -Infinity,
    bottom: tooHigh ? height : Infinity,
  };
}

function putWhole(drawing: Drawing): Put {
  return (texture, x, y, scale, tint) =>
    void drawing.image(texture, x, y, texture.width * scale, texture.height * scale, tint ? { tint } : undefined);
}

function putWithin(drawing: Drawing, edges: Edges): Put {
  return (texture, x, y, scale, tint) => {
    const [width, height] = [texture.width * scale, texture.height * scale];
    const left = Math.max(x, edges.left);
    const top = Math.max(y, edges.top);
    const right = Math.min(x + width, edges.right);
    const bottom = Math.min(y + height, edges.bottom);
    if (left >= right || top >= bottom) return;
    const [u0 = 0, v0 = 0, , , u1 = 1, v1 = 1] = texture.uvs;
    const [uLeft, uRight] = [left, right].map((at) => u0 + ((at - x) / width) * (u1 - u0)) as [number, number];
    const [vTop, vBottom] = [top, bottom].map((at) => v0 + ((at - y) / height) * (v1 - v0)) as [number, number];
    const uvs = [uLeft, vTop, uRight, vTop, uRight, vBottom, uLeft, vBottom];
    drawing.image(texture, left, top, right - left, bottom - top, { uvs, tint });
  };
}
