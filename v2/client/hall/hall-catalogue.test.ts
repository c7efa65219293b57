/*
 * Pins down the hall's catalogue: the order of the products, the bounds of its pages, and how an
 * icon is cut to fill a card of 163 by 130.
 */
import { expect, test } from 'vitest';
import { cataloguePage, HALL_PRODUCTS, hallIconArtwork } from './hall-catalogue';

test('the products stand in order, and each plays a game of its own', () => {
  // A gap, a duplicate or a swapped pair in the order fails here.
  expect(HALL_PRODUCTS.map(({ order }) => order)).toEqual(HALL_PRODUCTS.map((_, index) => index));
  expect(new Set(HALL_PRODUCTS.map(({ sourceId }) => sourceId)).size).toBe(HALL_PRODUCTS.length);
});

// Too high a page ends at the last one; a negative or broken number ends at the first.
test.each([
  { asked: 0, index: 0, first: 'fishing_00', count: 12 },
  { asked: 5, index: 1, first: 'fishing_12', count: HALL_PRODUCTS.length - 12 },
  { asked: -3, index: 0, first: 'fishing_00', count: 12 },
  { asked: 1.5, index: 0, first: 'fishing_00', count: 12 },
])('page $asked of the catalogue is $index', ({ asked, index, first, count }) => {
  const page = cataloguePage(asked);
  expect([page.index, page.pages, page.items[0]?.id, page.items.length]).toEqual([index, 2, first, count]);
});

// The larger ratio wins. For fishing_01 it is the width: 163 / 116 = 1.4052, so 130 / 1.4052 =
// 92.52 pixels of height remain. For fishing_00 it is the height: 130 / 108 = 1.2037.
test.each([
  { id: 'fishing_01', scale: 1.4052, source: [20, 2, 116, 92.52], badge: [0, 16.86, 78.69, 28.1] },
  { id: 'fishing_00', scale: 1.2037, source: [8.79, 2, 135.42, 108], badge: [0, 14.44, 67.41, 24.07] },
])('the icon of $id fills its card', ({ id, scale, source, badge }) => {
  const art = hallIconArtwork(id, 163, 130);
  const numbers = ({ x, y, width, height }: { x: number; y: number; width: number; height: number }) =>
    [x, y, width, height].map((value) => Math.round(value * 100) / 100);
  expect(art.scale).toBeCloseTo(scale, 4);
  expect(numbers(art.source)).toEqual(source);
  expect(numbers(art.badge!)).toEqual(badge);
});

// Here the smaller ratio wins: 130 / 136 × 146 = 139.56, which leaves 11.72 on either side.
test('one icon is shown whole', () => {
  const { destination, badge } = hallIconArtwork('fishing_12', 163, 130);
  expect(destination).toMatchObject({ x: expect.closeTo(11.72), y: 0, width: expect.closeTo(139.56), height: 130 });
  expect(badge).toBeUndefined();
});
