/*
 * Turns a help node's text settings into labels. mountHelpText is for fixed words and places each
 * word of marked text itself, since its runs differ in colour and weight; words without marks go
 * to mountHelpLabel, which makes one label and returns it so that its text can be changed. Both
 * take style, line height and width from looksOf.
 */
import { Label, type SceneNode, type TextStyle } from '../../../../../../engine/index';
import { readMarkedText, wordsOf } from '../../../../../src/packages/marked-text';
import { numberOr } from '../../../../../src/packages/model/records';
import { rgba } from '../../../../kit/prefab/values';
import type { HelpNode } from './read-help';
import { hexOf } from '../../../../../src/primitives';

const SIDES = ['left', 'center', 'right'] as const;
const HEIGHTS = ['top', 'middle', 'bottom'] as const;

/** A colour as prefabs keep it. */
function colorOf(value: unknown, otherwise: string): string {
  if (!Array.isArray(value)) return otherwise;
  const [red, green, blue] = rgba(value);
  return `#${hexOf([red, green, blue].map((byte) => Math.round(byte!)))}`;
}

/** Writes a text over a node's box, as the prefab says. */
export function mountHelpText(parent: SceneNode, spec: HelpNode, content: string): void {
  const words = content.replaceAll('\\n', '\n');
  // Markup without a < has a single look, so one label that wraps by itself will do.
  if (!spec.markup || !words.includes('<')) return void mountHelpLabel(parent, spec, words);
  const { style, width, lineHeight } = looksOf(spec);
  const [left, top] = [-width * spec.anchorX, -spec.height * spec.anchorY];
  let [x, y] = [0, 0];
  const feed = () => ([x, y] = [0, y + lineHeight]);
  for (const run of readMarkedText(words)) {
    if ('isBreak' in run) feed();
    if (!('text' in run)) continue;
    const { color = style.color, bold = style.bold } = run;
    for (const word of wordsOf(run.text)) {
      const label = new Label(word, { ...style, color, bold, wrap: false, align: 'left', valign: 'top' });
      label.input = 'off';
      // A word wider than the whole box stays on the line that it starts, as a feed at x 0 would
      // only leave an empty line.
      if (x > 0 && x + label.textWidth > width) feed();
      parent.add(label).at(left + x, top + y);
      x += label.textWidth;
    }
  }
}

/** The same for a text of one look that may change. */
export function mountHelpLabel(parent: SceneNode, spec: HelpNode, words: string): Label {
  const { style, width, lineHeight } = looksOf(spec);
  const { height: boxHeight, anchorX, anchorY } = spec;
  // A box of height 0 takes its height from the lines: three lines of 30 make 90.
  const label = new Label(words, { ...style, width, height: boxHeight || words.split('\n').length * lineHeight });
  label.input = 'off';
  return parent.add(label).at(-width * anchorX, -boxHeight * anchorY);
}

function looksOf({ text = {}, markup, width: boxWidth }: HelpNode) {
  const size = numberOr(text._fontSize, markup ? 20 : 40);
  const lineHeight = numberOr(text._lineHeight, size);
  const most = numberOr(text._maxWidth, 0);
  // Numbers outside the two lists fall back to the centre. Leading is what the line height adds to
  // the size: 30 for size 20 gives 10, and it is never below 0.
  const style = {
    size,
    bold: text._isBold === true,
    color: colorOf(markup ? text._fontColor : text._color, '#ffffff'),
    align: SIDES[numberOr(text._horizontalAlign, markup ? 0 : 1)] ?? 'center',
    valign: HEIGHTS[numberOr(text._verticalAlign, 1)] ?? 'middle',
    wrap: markup || (numberOr(text._overflow, 0) !== 0 && text._enableWrapText !== false),
    leading: Math.max(0, lineHeight - size),
    ...(text._enableOutline === true && {
      outline: { width: numberOr(text._outlineWidth, 1), color: colorOf(text._outlineColor, '#000000') },
    }),
  } satisfies TextStyle;
  return { style, lineHeight, width: markup && most > 0 ? most : boxWidth };
}
