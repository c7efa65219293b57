/*
 * Checks how the plane is fitted into views, that points survive the way there and back, and where
 * controls may lie.
 */
import { expect, test } from 'vitest';
import { mirrorCorvoCanonicalToCss, mirrorCorvoCssToCanonical, mirrorCorvoFit, mirrorCorvoUiBounds } from './plane';

test.each([
  { why: 'a plain screen', view: [1920, 1080], scale: 2, left: 0, top: 0, portrait: false },
  { why: 'a wide phone', view: [2400, 1080], scale: 2, left: 240, top: 0, portrait: false },
  { why: 'an upright phone', view: [1080, 1920], scale: 1.125, left: 0, top: 656.25, portrait: true },
] as const)('$why shows all of the plane, and points find their way back', ({ why: _, view, ...fit }) => {
  const [width, height] = view;
  expect(mirrorCorvoFit(width, height)).toMatchObject(fit);
  // The plane's y runs up, so 540 is its upper edge and this is its upper left corner.
  expect(mirrorCorvoCanonicalToCss({ x: 0, y: 540 }, width, height)).toEqual({ x: fit.left, y: fit.top });
  const there = mirrorCorvoCanonicalToCss({ x: 700, y: 90 }, width, height);
  const { x, y } = mirrorCorvoCssToCanonical(there, width, height);
  expect([x, y]).toEqual([expect.closeTo(700), expect.closeTo(90)]);
});

test('controls keep off notches, and no view is none', () => {
  const notch = { left: 44, right: 44, top: 0, bottom: 21 };
  const wide = { x: 120, y: 0 };
  // At scale 2 a view pixel is half a unit: left is -120 + (44 + 8) / 2 = -94, and bottom is (21 +
  // 8) / 2 = 14.5.
  expect(mirrorCorvoUiBounds(wide, 2, notch)).toEqual({ left: -94, right: 1054, bottom: 14.5, top: 536 });
  expect(() => mirrorCorvoFit(0, 100)).toThrow('MIRROR_CORVO_VIEWPORT');
});
