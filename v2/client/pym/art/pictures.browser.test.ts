/*
 * Checks movies, bitmap labels, images and late pictures against one tiny pack that is installed
 * and loaded once before the tests. The pack is laid out so that positions and sizes can be worked
 * out by hand: a movie's frame is read from its drawing's left edge, a label's size from its
 * glyphs' boxes.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import type { PymLabelRecord, PymMovieClipRecord } from '../../../src/records/pym-art';
import { createDragonFish } from '../fish/dragon-fish';
import { dragonBitmapLabel, dragonNumber } from './bitmap-text';
import { dragonBackground, dragonImage, dragonImageFrame } from './images';
import { loadSourcePack } from './load-pack';
import { dragonMovie } from './movie';
import { FIGURE_ATLAS } from './testing/figure';
import { TinyPacks } from './testing/tiny-packs';

/**
 * The first entry lasts three frames, so 18 entries fill the 20. Frames 0 to 2 read as 0, and from
 * 3 on the x equals the frame counted from zero.
 */
const FRAMES = 20;
const region = { x: 0, y: 0, w: 10, h: 10 };
const files = {
  // Each frame lies one pixel further to the right, so that a picture's place tells its frame.
  Clips_json: {
    mc: {
      Fish: {
        frameRate: 10,
        frames: [{ res: 'a', duration: 3 }, ...Array.from({ length: FRAMES - 3 }, (_, i) => ({ res: 'a', x: i + 3 }))],
        labels: [
          { name: 'swim', frame: 1, end: FRAMES },
          { name: 'turn', frame: 5, end: 9 },
        ],
      },
    },
    res: { a: region },
  },
  Clips_png: FIGURE_ATLAS.image,
  Digits_fnt: { frames: { 1: { ...region, sourceW: 12 }, 2: { ...region, w: 8, offX: 3, sourceH: 20 } } },
  Digits_png: FIGURE_ATLAS.image,
  Sheet_json: { frames: { Coin: { ...region, offX: 2, offY: 4, sourceW: 30, sourceH: 40 }, Sea_png: region } },
  Sheet_png: FIGURE_ATLAS.image,
};
const sheet = { keys: [], json: 'Sheet.json' };
const tables = {
  ImageData: [{ id: 5, textureName: 'Sea' }],
  BattleBG: [{ imageID: 5 }, { imageID: 6 }, { imageID: 6 }],
};

beforeAll(async () => {
  new TinyPacks({
    files,
    tables,
    sheets: [
      { ...sheet, png: 'Lost.png' },
      { ...sheet, png: 'Sheet.png' },
    ],
    late: { Symbol_300_tex_png: [40, 20] },
  }).install();
  await loadSourcePack(7003);
});

const record = { jsonName: 'Clips', clipName: 'Fish' } as PymMovieClipRecord;
const frameOf = ({ node }: ReturnType<typeof dragonMovie>) => node.drawingBounds().x;

test('a movie goes round or stays at its end, and plays the frames of a label alone', () => {
  const movie = dragonMovie(record);
  expect(movie.durationMs).toBe(2000);
  // Times are absolute seconds, not steps: at 10 frames a second 0.35 shows frame 3, and 2.35
  // shows it again after one round of 2 seconds.
  const shown = (...seconds: number[]) => seconds.map((at) => (movie.tick(at), frameOf(movie)));
  expect(shown(0.25, 0.35, 1.95, 2.35)).toEqual([0, 3, 19, 3]);
  expect(movie.playLabel('sleep')).toBe(false);
  expect(shown(1.05)).toEqual([10]);
  // Labels count frames from 1, so 5 to 9 are the frames 4 to 8 here, and the label's time starts
  // anew.
  expect(movie.playLabel('turn')).toBe(true);
  expect(frameOf(movie)).toBe(4);
  expect(shown(0.45, 0.55)).toEqual([8, 8]);
  movie.playLabel('turn', true);
  expect(shown(0.45, 0.55)).toEqual([8, 4]);
  expect(() => dragonMovie({ ...record, clipName: 'Cat' })).toThrow('7001_MOVIE_MISSING Cat');
});

test('a hit moves a movie on by half of its label', () => {
  const movie = dragonMovie(record);
  movie.tick(0.35);
  // Frame 3 lies outside the label's frames 4 to 8, and the movie stays where it is.
  expect(movie.shiftHitFrame('turn', 2)).toBeUndefined();
  // Half of the 20 frames on from frame 3 is frame 13.
  expect(movie.shiftHitFrame('swim', 2)).toBeCloseTo(13.001 / 10);
  expect(frameOf(movie)).toBe(13);
});

test('a label fits its box around the origin and refuses characters that its font lacks; a number leaves them out', () => {
  const label = { name: 'Digits', width: 48, heigh: 60, scaleX: 4, scaleY: 4, letterSpacing: 2 } as PymLabelRecord;
  const node = dragonBitmapLabel('12', label);
  // The first glyph takes its source width 12, then come spacing 2 and width 8, which makes 22.
  // The box allows 48 / 22 across and 60 / 20 = 3 down; the smaller one wins, as it is also below
  // the label's own 4.
  expect([node.width, node.height, node.scaleX]).toEqual([22, 20, 48 / 22]);
  expect([node.x, node.y]).toEqual([-24, -20 * (24 / 22)]);
  // The second glyph starts at 14 and is drawn 3 further right, so the ink ends at 25, beyond the
  // measured 22.
  expect(node.drawingBounds()).toEqual({ x: 0, y: 0, width: 25, height: 10 });
  expect(dragonBitmapLabel('', label).scaleX).toBe(4);
  expect(() => dragonBitmapLabel('13', label)).toThrow('PYM_BUTTON_GLYPH_MISSING Digits:3');
  expect(dragonNumber('132', 'Digits').width).toBe(20);
  // Without a point 1.2 would read 12.
  expect(dragonNumber('1.2', 'Digits').width).toBe(23);
});

test('an image comes from the first sheet whose picture is there', () => {
  expect(dragonImageFrame('Coin')).toMatchObject({ width: 30, height: 40, offsetX: 2, offsetY: 4 });
  expect(dragonImage('Digits_png')?.width).toBe(40);
  expect(dragonImage('Nothing')).toBeUndefined();
  // Number 4 comes to the row with image 5, number 2 to one with image 6, which ImageData doesn't
  // have.
  expect(dragonBackground(4)).toBe(dragonImage('Sea'));
  expect(dragonBackground(2)).toBeUndefined();
});

test('a fish that comes before its late picture has it fetched, and tells that nobody sees it yet', async () => {
  const fish = createDragonFish('dragon7003_300', new SceneNode())!;
  expect(fish.lacksPicture).toBe(true);
  // The picture arrives asynchronously, so the state is polled.
  await vi.waitFor(() => expect(fish.lacksPicture).toBe(false));
});
