/*
 * Checks where the letters of a picture font land once the picture's clear border is cut off, and
 * how amounts are written. The layout cases share one small font and hold measurePictureText
 * against what drawPictureText leaves on a fresh node, so that measuring and drawing agree.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { blankArt } from '../testing/blank-art';
import { shortAmount, groupAmount } from './amount-text';
import { drawPictureText, measurePictureText } from './picture-font';

/** A picture of 100 by 40 pixels whose left 10 are cut off. "1" lies half in them, "0" wholly, "2" not at all. */
function font() {
  // The left trim becomes (100 - 90) / 2 + 5 = 10.
  const frame = { ...blankArt(90, 40), originalWidth: 100, offsetX: 5 };
  const glyph = (x: number, width: number) => ({
    rect: { x, y: 0, width, height: 40 },
    xOffset: 0,
    yOffset: 0,
    xAdvance: width,
  });
  return { frame, glyphs: { 48: glyph(0, 10), 49: glyph(0, 20), 50: glyph(20, 30) }, size: 40, lineHeight: 40 };
}

// "12" advances 20 + 30 = 50, so the pen starts at -25. "1" loses its first 10 pixels and begins
// at -15; "2" runs from -5 to 25. In "02" the unseen "0" still takes its 10, so "2" begins at -10.
test.each([
  { text: '12', size: 40, bounds: { minX: -15, minY: -20, maxX: 25, maxY: 20 } },
  { text: '12', size: 20, bounds: { minX: -7.5, minY: -10, maxX: 12.5, maxY: 10 } },
  { text: '02', size: 40, bounds: { minX: -10, minY: -20, maxX: 20, maxY: 20 } },
  { text: '0', size: 40, bounds: undefined },
  { text: '', size: 40, bounds: undefined },
])('"$text" at size $size is drawn around its middle', ({ text, size, bounds }) => {
  const node = new SceneNode();
  expect(measurePictureText(font(), text, size)).toEqual(bounds);
  expect(drawPictureText(node, font(), text, size)).toBe(true);
  if (bounds) expect(node.drawingBounds()).toMatchObject({ x: bounds.minX, width: bounds.maxX - bounds.minX });
});

test('a text with a letter that the font lacks is not drawn at all', () => {
  const node = new SceneNode();
  expect(drawPictureText(node, font(), '13', 40)).toBe(false);
  expect(node.drawingBounds()).toMatchObject({ width: 0 });
});

test.each([
  ['999', '999', '999'],
  ['100.50', '100.50', '100.50'],
  ['1000.10', '1,000.10', '1.0001K'],
  ['999999.5', '999,999.5', '999.9995K'],
  ['1000000', '1,000,000', '1M'],
  ['1234567890123', '1,234,567,890,123', '1,234.567890123G'],
])('%s coins read %s, or %s for short', (amount, grouped, short) => {
  expect(groupAmount(amount)).toBe(grouped);
  expect(shortAmount(amount)).toBe(short);
});
