/*
 * Writes a win as a bitmap-font label that pops up, and reckons how much room such a text takes.
 * The measuring creates no node, so a caller can choose a place with it before calling `popScore`.
 */
import type { M7011ScoreLabel, M7011ScoreStyle } from '../../../../v2/src/mirror7011/art';
import type { Point } from '../../../../v2/src/records/geometry';
import { addNode, setBox, write } from '../../page/engine/build';
import { cc } from '../../page/engine/cc';
import type { BitmapFont, Node } from '../../page/engine/members';

/** How a seat's wins are written. */
export interface ScoreArt {
  readonly font: BitmapFont;
  readonly label: M7011ScoreLabel;
  readonly style: M7011ScoreStyle;
}

/** A win that pops up and stays. */
export function popScore(parent: Node, name: string, text: string, at: Point, { font, label, style }: ScoreArt): Node {
  const node = addNode(parent, name, at);
  setBox(node, [280, 100]);
  const words = node.addComponent(cc.Label);
  write(words, font);
  words.fontSize = label.fontSize;
  words.lineHeight = label.lineHeight;
  words.spacingX = label.spacing;
  words.string = text;
  // Starts from nothing, overshoots to 1.5 and settles at the style's own scale after 0.39 seconds
  // in all. A caller that measures for the peak has to pass 1.5 as the scale.
  node.setScale(0, 0);
  const { scaleSingle: rest } = style;
  cc.tween(node)
    .to(0.23, { scale: { x: 1.5, y: 1.5 } })
    .to(0.16, { scale: { x: rest, y: rest } })
    .start();
  return node;
}

/** The room that a text takes on the screen. */
export function mirror7011ScoreSize(
  font: BitmapFont,
  { fontSize, lineHeight, spacing }: Pick<M7011ScoreLabel, 'fontSize' | 'lineHeight' | 'spacing'>,
  text: string,
  scale: number,
): { width: number; height: number } {
  // A font size of 0 also falls back to 58, which keeps the division by `native` below away from
  // zero.
  const size = fontSize || 58;
  const native = font.fntConfig?.fontSize || size;
  // A glyph advancing 30 in a font made at 60 takes 20 at size 40; a letter the font lacks is
  // reckoned as 0.65 of the size, here 26. Spacing counts only between letters, and an empty text
  // gets none.
  const advance = Array.from(text, (letter) => {
    const glyph = font.fntConfig?.fontDefDictionary?.[letter.charCodeAt(0)];
    return glyph ? (glyph.xAdvance * size) / native : size * 0.65;
  }).reduce((sum, width) => sum + width, Math.max(0, text.length - 1) * spacing);
  return { width: Math.max(size, advance) * scale + 8, height: Math.max(size, lineHeight) * scale + 8 };
}
