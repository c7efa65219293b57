/*
 * Checks the fit of the design frame into the safe area, and the scaling of pictures, with plain
 * numbers and no page.
 */
import { expect, test } from 'vitest';
import { coverRect, viewportGeometry } from './ViewportGeometry';

// In the first row each side gives up the least margin of 8: 1264 by 704 remain, the height is the
// tighter fit, and originX is 8 + (1264 - 1251.56) / 2 = 14.22. In the last row 600 is cut to 1280
// / 4 = 320 and -5 raised to 8, which leaves 952.
test.each([
  {
    why: 'the design size keeps a margin',
    size: [1280, 720] as const,
    fit: { scale: 704 / 720, originX: 14.2222, originY: 8, safe: [-6.3636, 0, 1292.7273, 720] },
  },
  {
    why: 'a long phone gains room at both ends',
    size: [2340, 1080] as const,
    fit: { scale: 1064 / 720, originX: 224.2222, originY: 8, safe: [-146.3158, 0, 1572.6316, 720] },
  },
  {
    why: 'a tablet gains room above and below',
    size: [1024, 768] as const,
    fit: { scale: 0.7875, originX: 8, originY: 100.5, safe: [0, -117.4603, 1280, 954.9206] },
  },
  {
    why: 'covered sides are left free',
    size: [1920, 1080] as const,
    insets: { left: 44, right: 44, top: 0, bottom: 21 },
    fit: { scale: 1.43125, originX: 44, originY: 18.25, safe: [0, -7.1616, 1280, 734.3231] },
  },
  {
    why: 'insets stay within reason, and a stage without a size counts as the design size',
    size: [NaN, 0] as const,
    insets: { left: 600, right: -5, top: NaN },
    fit: { scale: 952 / 1280, originX: 320, originY: 92.25, safe: [0, -113.2773, 1280, 946.5546] },
  },
])('$why', ({ size: [width, height], insets, fit }) => {
  const { scale, originX, originY, safe, full } = viewportGeometry(width, height, insets);
  const found = [scale, originX, originY, safe.x, safe.y, safe.width, safe.height];
  const wanted = [fit.scale, fit.originX, fit.originY, ...fit.safe];
  wanted.forEach((value, index) => expect(found[index]).toBeCloseTo(value, 3));
  expect(full.x * scale + originX).toBeCloseTo(0);
  // NaN is falsy, so the last row expects the design width.
  expect(full.width * scale).toBeCloseTo(width || 1280);
});

test('a picture covers its bounds and stays centred', () => {
  const bounds = { x: 10, y: 20, width: 200, height: 100 };
  // Scale 2 makes the square 200 high, 50 too much at each end: y is 20 - 50 = -30.
  expect(coverRect(100, 100, bounds)).toEqual({ x: 10, y: -30, width: 200, height: 200 });
  expect(coverRect(400, 100, bounds)).toEqual({ x: -90, y: 20, width: 400, height: 100 });
});
