/*
 * Builds the room board from a tiny pack and checks what it hangs up and when the signal shows.
 * The pack is made with gaps on purpose: a font of two characters and a word for one tier, so that
 * each missing part can be seen to cost only itself or the whole board.
 */
import { beforeAll, expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { loadSourcePack } from '../art';
import { FIGURE_ATLAS } from '../art/testing/figure';
import { TinyPacks } from '../art/testing/tiny-packs';
import { pymGame } from '../games';
import { OmbrelRoomHud } from './OmbrelRoomHud';

const TITLE = pymGame(7001).title!;

const region = { x: 0, y: 0, w: 10, h: 10 };
/** Frames lie one pixel further to the right each, so that the picture's place tells the level. */
const levels = [0, 1, 2, 3].map((x) => ({ res: 'bars', x }));

beforeAll(async () => {
  // The font knows only `1` and `-`, and the sheet holds the word of `beginner` alone.
  new TinyPacks({
    files: {
      Signal_json: { mc: { Signal: { frameRate: 30, frames: levels } }, res: { bars: region } },
      Signal_png: FIGURE_ATLAS.image,
      Range_fnt: { frames: { 1: region, '-': region } },
      Range_png: FIGURE_ATLAS.image,
      Sheet_json: { frames: { Game_Table_BG: region, Battle_UI_Room01_FNT_cn: region } },
      Sheet_png: FIGURE_ATLAS.image,
    },
    sheets: [{ keys: [], json: 'Sheet.json', png: 'Sheet.png' }],
    tables: {
      RoomInfoConfig: [{ id: 1, betRangeLabelResID: 1 }],
      BitmapLabelData: [{ id: 1, name: 'Range', width: 90, heigh: 20, scaleX: 1, scaleY: 1, letterSpacing: 0 }],
      MovieClipData: [{ id: 901, jsonName: 'Signal', clipName: 'Signal' }],
    },
  }).install();
  await loadSourcePack(7003);
});

function makeTitle() {
  const parent = new SceneNode();
  const title = new OmbrelRoomHud(parent);
  // Read anew at each call, since `show` destroys the old children before it adds others.
  return { title, parts: () => parent.children[0]!.children };
}

// The range runs from the lowest to the highest bet whatever their order: 11, 1, 111 give 1-111. A
// bet of 0 fails the check for whole numbers from 1.
test.each([
  { why: 'its range', powers: [11, 1, 111], parts: ['1-111', 'Signal'] },
  { why: 'a single bet', powers: [1, 1], parts: ['1', 'Signal'] },
  { why: 'no range where the font lacks a digit', powers: [1, 2], parts: ['Signal'] },
  { why: 'no range for a bad bet', powers: [1, 0], parts: ['Signal'] },
])('the board shows $why', ({ powers, parts }) => {
  const made = makeTitle();
  made.title.show('beginner', TITLE, powers);
  expect([made.title.visible, made.parts().map(({ name }) => name)]).toEqual([true, parts]);
  // No word for this tier, so the board shown just before must vanish too.
  made.title.show('advanced', TITLE, powers);
  expect(made.title.visible).toBe(false);
});

test('the signal tells how fast the line answers, for five seconds', () => {
  const { title, parts } = makeTitle();
  title.show('beginner', TITLE);
  const [signal] = parts();
  expect(signal!.visible).toBe(false);
  const level = (rtt: number) => {
    title.showSignal(rtt, 1000);
    return signal!.drawingBounds().x;
  };
  // The level counts the limits 400, 600 and 800 that lie above the time: 399 is below all three,
  // 400 only below two.
  expect([0, 399, 400, 600, 800].map(level)).toEqual([3, 3, 2, 1, 0]);
  // Shown at 1000 for 5000 ms, the signal goes at exactly 6000.
  title.tick(5999);
  expect(signal!.visible).toBe(true);
  title.tick(6000);
  expect(signal!.visible).toBe(false);
});
