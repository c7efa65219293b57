/*
 * Checks which texts the drawn fonts take, and when a label changes from plain letters to a drawn
 * font. The engine's asset source is replaced by one that answers with a tiny font, so the real
 * loading and parsing run without files. Fonts stay in the shared `assets`, so after each test the
 * source is put back and the fonts used are released; otherwise a later test would find them
 * loaded and its load counts would be wrong.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { assets, Label } from '../../../../engine';
import { applyOriginalLabelFont, originalFontSupports, setOriginalNumber } from './OriginalBitmapFont';
import { ORIGINAL_LABEL_FONTS } from './OriginalTypographyData';

const { source } = assets;
const bytes = vi.fn<(url: string) => Promise<ArrayBuffer>>();

/**
 * Code 49 is the digit 1, the one glyph here.
 */
const FONT = `info face="n" size=32
common lineHeight=32
char id=49 x=0 y=0 width=0 height=0 xoffset=0 yoffset=0 xadvance=20 page=0`;

beforeEach(() => {
  bytes.mockReset().mockImplementation(async () => new TextEncoder().encode(FONT).buffer);
  assets.source = { bytes };
});
afterEach(() => {
  assets.source = source;
  for (const key of ['vip', 'gold', 'charm']) assets.release(`fishing/typography/${key}.fnt`);
});

const settled = () => new Promise((resolve) => setTimeout(resolve, 10));

// `common` has no comma, `gold` has a plus but no minus, and the blank in `12 345` passes although
// `vip` lists digits alone.
test.each([
  ['common', '1,234', false],
  ['gold', '+500', true],
  ['gold', '-500', false],
  ['charm', '-500', true],
  ['vip', '12 345', true],
  ['charm', '—', false],
] as const)('the %s font draws %s: %s', (key, value, drawn) => {
  expect(originalFontSupports(key, value)).toBe(drawn);
});

test('labels share one font and show plain letters until it has come', async () => {
  const [one, other, plain] = [new Label(), new Label(), new Label()];
  setOriginalNumber(one, '11', 'vip');
  setOriginalNumber(other, '1', 'vip');
  // An empty text asks for no font, so `gold` isn't loaded.
  setOriginalNumber(plain, '', 'gold');
  expect([one.text, one.bitmapFont]).toEqual(['11', undefined]);
  await settled();
  expect([one, other, plain].map(({ bitmapFont }) => bitmapFont !== undefined)).toEqual([true, true, false]);
  const font = one.bitmapFont;
  setOriginalNumber(one, '11', 'vip');
  expect(one.bitmapFont).toBe(font);
  // `vip` has no comma, so the label goes back to plain letters at once.
  setOriginalNumber(one, '1,1', 'vip');
  await settled();
  expect(one.bitmapFont).toBeUndefined();
  expect(bytes).toHaveBeenCalledOnce();
});

test('only the last request counts, and a failed font is asked for again', async () => {
  const label = new Label();
  setOriginalNumber(label, '1', 'vip');
  // The text no longer equals the request's value, so the font that arrives is dropped.
  label.text = 'changed';
  await settled();
  expect(label.bitmapFont).toBeUndefined();
  bytes.mockRejectedValueOnce(new Error('offline'));
  setOriginalNumber(label, '1', 'gold');
  await settled();
  expect(label.bitmapFont).toBeUndefined();
  // The same text and font again: this gets through because the failed load deleted the request.
  setOriginalNumber(label, '1', 'gold');
  await settled();
  expect(label.bitmapFont).toBeDefined();
});

test('labels of a recorded panel take the font that it names', async () => {
  const label = new Label('1');
  // Node 11 names `charm`, node 33 Arial.
  applyOriginalLabelFont(label, 'hallTop', 11);
  await settled();
  expect(label.bitmapFont).toBeDefined();
  applyOriginalLabelFont(label, 'hallTop', 33);
  expect([label.bitmapFont, label.style.overflow]).toEqual([undefined, 'shrink']);
  const all = Object.values(ORIGINAL_LABEL_FONTS).flatMap((panel) => Object.values(panel));
  const having = (test: (label: (typeof all)[number]) => boolean) => all.filter(test).length;
  expect([all.length, having(({ wrap }) => wrap)]).toEqual([170, 54]);
  // Together 170. The single 1 is node 156 of `mode_goddess`, and the seven 3s are six essays and
  // node 205 of `hallMain`.
  expect([0, 1, 2, 3].map((mode) => having(({ overflow }) => overflow === mode))).toEqual([93, 1, 69, 7]);
});
