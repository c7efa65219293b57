/*
 * Checks the help's data against its skins, and the odds pages against the rules they come from.
 * The first test looks up each picture, page group and text that the model of three sources names,
 * then the layout's boxes. The other two pass rules through readPymHelpAuthority: one compares the
 * pages that currentPages makes of them, the other expects an error.
 */
import { expect, test } from 'vitest';
import { currentPages } from './current-rules';
import { readPymHelpAuthority } from './help-authority';
import { pymOriginalHelpLayout } from './help-layout';
import { helpImages, pymOriginalHelpModel } from './help-model';
import { pymOriginalHelpSource } from './PymOriginalHelpSource';

test.each([7001, 7003, 7004])('the help of %i has every page, text and picture that it names', (pack) => {
  const source = pymOriginalHelpSource(pack);
  const model = pymOriginalHelpModel(source);
  // Comparing the keys without a size to an empty list makes a failure print those keys.
  expect([...helpImages(source, model)].filter((key) => !source.sizes[key])).toEqual([]);
  for (const { id, view, title, pages } of model.tabs) {
    // The id stands on both sides so that a failure tells which tab it was.
    expect([id, title.length > 0, pages.length > 0]).toEqual([id, true, true]);
    for (const row of pages) {
      expect(source.skins[view].nodes).toHaveProperty(`group${row.id}`);
      // A 0 in a text column means no text, so such columns are dropped before the lookup.
      const texts = Object.entries(row).filter(([column, value]) => column.includes('I18n') && value);
      for (const [, text] of texts) expect(source.texts).toHaveProperty(String(text));
    }
  }
  // The view is 490 high in a body of 495, so centring puts it at (495 - 490) / 2 = 2.5.
  expect(pymOriginalHelpLayout(source.skins, (key) => source.sizes[key]!)).toMatchObject({
    body: { width: 900, height: 495 },
    list: { x: 0, y: 0, width: 200, height: 495 },
    view: { x: 200, y: 2.5, width: 700, height: 490 },
  });
});

/**
 * Basis points: 9650 is told as 96.50%, and the 9600 of a later case as 96%.
 */
const block = { sourceId: 7001, targetRtpBps: 9650 };
/**
 * Symbol 7 with its multiple of 8 is the eighth fish and ends a page; the ninth opens the next.
 */
const fish = Array.from({ length: 9 }, (_, i) => ({ symbolId: i, multiple: i + 1 }));

test.each([
  { why: 'no block', rules: undefined, pages: ['当前有效规则暂未提供。\n\n原版历史说明不作为本服赔率依据。'] },
  {
    why: 'a name, a span and one prize',
    rules: {
      ...block,
      fish: [
        { symbolId: 1, name: '金龙', multiple: 1, prizes: [20, 100, 50].map((multiple) => ({ multiple, weight: 1 })) },
        { symbolId: 2, multiple: 1, prizes: [{ multiple: 7, weight: 1 }] },
      ],
    },
    pages: [expect.stringContaining('返还率：96.50%'), '本服当前鱼种倍率\n\n金龙：20–100倍\n鱼种2：7倍'],
  },
  {
    why: 'more than a page holds',
    rules: { ...block, targetRtpBps: 9600, volatility: 'high', notes: ['一', '二', '三', '四'], fish },
    pages: [
      expect.stringMatching(/返还率：96%.*高波动.*三$/s),
      '四',
      expect.stringMatching(/鱼种7：8倍$/),
      '本服当前鱼种倍率\n\n鱼种8：9倍',
    ],
  },
])('the rules of this server are told for $why', ({ rules, pages }) => {
  expect(currentPages(rules && readPymHelpAuthority(rules, 7001))).toEqual(pages);
});

test.each([
  { why: "another game's", rules: { ...block, sourceId: 7003 } },
  { why: 'a return above 100 %', rules: { ...block, targetRtpBps: 10_001 } },
  { why: 'an unknown volatility', rules: { ...block, volatility: 'wild' } },
  { why: 'an endless multiple', rules: { ...block, fish: [{ symbolId: 1, multiple: Infinity }] } },
  {
    why: 'a prize without weight',
    rules: { ...block, fish: [{ symbolId: 1, multiple: 1, prizes: [{ multiple: 1 }] }] },
  },
  { why: 'an endless note', rules: { ...block, notes: ['x'.repeat(1201)] } },
  { why: 'no record', rules: null },
])('odds with $why are refused', ({ rules }) => {
  // Called without the guard of the test above, so that null reaches the reader.
  expect(() => readPymHelpAuthority(rules, 7001)).toThrow('PYM_HELP_AUTHORITY_INVALID');
});
