/*
 * Packs small drawn pictures and checks the result from outside: frames must rebuild their sources
 * byte for byte, twins must share a frame, and the sheet must stay compact.
 */
import { expect, test } from 'vitest';
import { packSheet } from './sheet';
import { picture } from './picture';

test('every picture can be put together again from the sheet', () => {
  const dot = (w: number, h: number, colour: string, x: number, y: number) =>
    picture(w, h, (pen) => {
      pen.fillStyle = colour;
      pen.fillRect(x, y, 3, 2);
    });
  // `green` and `greenAgain` have equal size and pixels, so they end in one place; `red` checks
  // the offsets, its frame holding offX 30 and offY 5.
  const pictures = {
    red: dot(40, 12, '#ff0000', 30, 5),
    green: dot(9, 30, '#00ff00', 0, 0),
    blue: dot(3, 2, '#0000ff', 0, 0),
    greenAgain: dot(9, 30, '#00ff00', 0, 0),
  };
  const { image, frames } = packSheet(pictures);
  for (const [name, canvas] of Object.entries(pictures)) {
    const { x, y, w, h, offX, offY, sourceW, sourceH } = frames[name]!;
    expect([w, h]).toEqual([3, 2]);
    const again = picture(sourceW, sourceH, (pen) => pen.drawImage(image, x, y, w, h, offX, offY, w, h));
    expect(again.data().equals(canvas.data())).toBe(true);
  }
  expect(frames['greenAgain']).toEqual(frames['green']);
});

test.each([5, 7, 12, 23])('%i pictures leave little room free', (count) => {
  // The square moves by `i`, since pictures that look the same would be packed only once.
  const pictures = Array.from({ length: count }, (_, i) => [
    `${i}`,
    picture(60, 40, (pen) => pen.fillRect(i, 0, 9, 9)),
  ]);
  const { width, height } = packSheet(Object.fromEntries(pictures), { trim: false }).image;
  // The gaps count too: 62 × 42 is already 8.5% more than 60 × 40.
  expect(width * height).toBeLessThan(count * 60 * 40 * 1.2);
});
