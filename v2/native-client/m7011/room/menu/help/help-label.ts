import { Label, type SceneNode, type TextStyle } from '../../../../../../engine/index';
import { numberOr } from '../../../../../src/packages/model/records';
import { rgba } from '../../../../kit/prefab/values';
import type { HelpNode } from './read-help';

const SIDES = ['left', 'center', 'right'] as const;
const HEIGHTS = ['top', 'middle', 'bottom'] as const;

/** A colour as prefabs keep it. */
function colorOf(value: unknown, otherwise: string): string {
  if (!Array.isArray(value)) return otherwise;
  const [red, green, blue] = rgba(value);
  return `#${[red, green, blue].map((byte) => Math.round(byte!).toString(16).padStart(2, '0')).join('')}`;
}

/** Writes a text over a node's box, as the prefab says. Marks in it are left out. */
export function mountHelpLabel(parent: SceneNode, spec: HelpNode, content: string): Label {
  const { text = {}, markup, width: boxWidth, height: boxHeight, anchorX, anchorY } = spec;
  const words = content.replace(/<[^>]*>/g, '').replaceAll('\\n', '\n');
  const size = numberOr(text._fontSize, markup ? 20 : 40);
  const lineHeight = numberOr(text._lineHeight, size);
  const most = numberOr(text._maxWidth, 0);
  const width = markup && most > 0 ? most : boxWidth;
  const wrap = markup || (numberOr(text._overflow, 0) !== 0 && text._enableWrapText !== false);
  const style: TextStyle = {
    size,
    bold: text._isBold === true,
    color: colorOf(markup ? text._fontColor : text._color, '#ffffff'),
    align: SIDES[numberOr(text._horizontalAlign, markup ? 0 : 1)] ?? 'center',
    valign: HEIGHTS[numberOr(text._verticalAlign, 1)] ?? 'middle',
    wrap,
    leading: Math.max(0, lineHeight - size),
    ...(text._enableOutline === true && {
      outline: { width: numberOr(text._outlineWidth, 1), color: colorOf(text._outlineColor, '#000000') },
    }),
  };
  const label = new Label(words, { ...style, width, height: boxHeight || words.split('\n').length * lineHeight });
  label.input = 'off';
  return parent.add(label).at(-width * anchorX, -boxHeight * anchorY);
}
