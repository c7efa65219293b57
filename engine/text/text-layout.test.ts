/*
 * Checks the lines, positions and sizes that layOutText returns, with no canvas or font. A made-up
 * advance replaces real letter widths, so each expected row follows from plain arithmetic. Every
 * case goes through one helper that lays changes over a shared frame and joins each line's pieces
 * into a string.
 */
import { expect, test } from 'vitest';
import { layOutText, type TextFrame } from './text-layout';

/** Letters half as wide as high, Chinese characters as wide as high. */
const advance = (part: string) => part.length * (part.charCodeAt(0) < 0x2000 ? 0.5 : 1);
/**
 * At size 10 a Latin letter takes 5 pixels and a Chinese one 10. The width of 100 matters only
 * once a case wraps, shrinks or shortens.
 */
const frame: TextFrame = { width: 100, height: 0, size: 10, leading: 0, wrap: false, overflow: 'visible' };
const lay = (text: string, changes: Partial<TextFrame>) => {
  const layout = layOutText(text, { ...frame, ...changes }, advance);
  return { ...layout, rows: layout.lines.map((line) => line.characters.join('')) };
};

// A width of 50 is 5 font sizes, or ten Latin letters. In the full stop case the fifth character
// overflows, but no break may precede it, so the line ends at the last allowed break, before 人.
test.each([
  { why: 'words stay whole', text: 'the quick brown fish', width: 50, rows: ['the quick', 'brown fish'] },
  { why: 'Chinese breaks anywhere', text: '捕鱼达人金币', width: 40, rows: ['捕鱼达人', '金币'] },
  { why: 'no line begins with a full stop', text: '捕鱼达人。金币', width: 40, rows: ['捕鱼达', '人。金币'] },
  { why: 'no line ends with an opening bracket', text: '捕鱼达（人）', width: 40, rows: ['捕鱼达', '（人）'] },
  { why: 'a long word breaks at the edge', text: 'a 12345678901234', width: 50, rows: ['a', '1234567890', '1234'] },
  { why: 'blanks inside a line are kept', text: 'a   b', width: 50, rows: ['a   b'] },
  { why: 'given line breaks hold', text: 'a\r\n\nb', width: 50, rows: ['a', '', 'b'] },
  { why: 'a character wider than the box has a line', text: '捕鱼', width: 5, rows: ['捕', '鱼'] },
])('wrapping: $why', ({ text, width, rows }) => {
  expect(lay(text, { width, wrap: true }).rows).toEqual(rows);
});

test('letters stand farther apart, and shrink with their distance', () => {
  // Spacing follows every letter but the last: 7 + 7 + 5 = 19.
  expect(lay('abc', { spacing: 2 })).toMatchObject({ width: 19, lines: [{ at: [0, 7, 14] }] });
  expect(lay('abcd 捕鱼', { spacing: 5, width: 45, wrap: true }).rows).toEqual(['abcd', '捕鱼']);
  // Spacing scales too: 21 letters and 20 gaps make 20.5 font sizes, which is 102.5 pixels at 5
  // but 92.25 at 4.5.
  expect(lay('x'.repeat(21), { spacing: 5, overflow: 'shrink' })).toMatchObject({ size: 4.5 });
});

test('a text that is too large shrinks until width and height fit', () => {
  expect(lay('x'.repeat(40), { overflow: 'shrink' })).toMatchObject({ size: 5, width: 100 });
  expect(lay('x', { overflow: 'shrink' }).size).toBe(10);
  expect(lay('a\nb\nc\nd', { overflow: 'shrink', height: 20 }).size).toBe(5);
  const paragraph = lay('捕鱼达人'.repeat(10), { overflow: 'shrink', wrap: true, height: 30, leading: 2 });
  expect(paragraph.height).toBeLessThanOrEqual(30);
  // At 7.5 only 13 characters fit a line, giving four lines and a height of 34.5; at 7 three lines
  // take 23.8.
  expect(paragraph.size).toBe(7);
});

// The ellipsis counts as a full font size here, so 18 letters and it fill 100 pixels.
test.each([
  { why: 'a long line', text: 'x'.repeat(30), changes: {}, rows: [`${'x'.repeat(18)}…`] },
  { why: 'a text that fits', text: 'x'.repeat(20), changes: {}, rows: ['x'.repeat(20)] },
  { why: 'lines below the box', text: 'aa\nbb\ncc', changes: { height: 25 }, rows: ['aa', 'bb…'] },
  {
    why: 'a paragraph',
    text: 'the quick brown fish swims on',
    changes: { width: 50, height: 20, wrap: true },
    rows: ['the quick', 'brown fi…'],
  },
])('an ellipsis ends $why', ({ text, changes, rows }) => {
  expect(lay(text, { overflow: 'ellipsis', ...changes }).rows).toEqual(rows);
});

test('words that run to the left are drawn in one piece, and are shortened by letters', () => {
  expect(lay('渔夫محمد علي 99!a', {}).lines[0]?.characters).toEqual(['渔', '夫', 'محمد علي 99', '!', 'a']);
  expect(lay('99 שלום', {}).lines[0]?.characters).toEqual(['9', '9', ' ', 'שלום']);
  // The single piece loses letters from its end, and the blank bared by this goes too: four
  // letters and the ellipsis take 30 pixels.
  expect(lay('محمد علي', { overflow: 'ellipsis', width: 35 }).rows).toEqual(['محمد…']);
});

test('letters that a sign joins are drawn in one piece', () => {
  expect(lay('नमस्ते ខ្មែរ ಕ್ಷಮೆ', {}).lines[0]?.characters.join('|')).toBe('न|म|स्ते| |ខ្មែ|រ| |ಕ್ಷ|ಮೆ');
});
