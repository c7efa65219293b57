/*
 * Tests the download overlay's words and its cancel button on a real stage, then the arithmetic
 * behind cut frames and filled bars. Both tests share one stage, which is set up with a fake shell
 * and a `fetch` that rejects.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { stageIn } from '../../../client/src/ui/testStage';
import { assets, Label, type Stage } from '../../../engine/index';
import { FakeShell } from '../testing/FakeShell';
import { NativeDownload } from './NativeDownload';
import { cutFrame, leftShare } from './pictures';
import { progressWidth } from './pym-progress';

let stage: Stage;
beforeAll(async () => {
  new FakeShell();
  // Has to be stubbed before an overlay is made, because its constructor already asks for the
  // game's art.
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('offline')));
  stage = await stageIn(320, 180);
});
afterAll(() => {
  vi.unstubAllGlobals();
  stage.destroy();
});

test('a download tells how far it is, and nothing more once it was cancelled', async () => {
  const cancel = vi.fn(async () => false);
  const download = new NativeDownload(stage.root, 7001, '巨兽海湾', cancel);
  // Gathered once: the same label nodes are read again later, after their text has changed.
  const labels = [...stage.root.walk()].filter((node) => node instanceof Label);
  const status = labels.find(({ text }) => text === '正在读取游戏资源…')!;
  // Neither a total of 0 nor a received NaN may touch the words.
  download.progress(0, 0);
  download.progress(NaN, 10);
  expect(status.text).toBe('正在读取游戏资源…');
  download.progress(512, 1024);
  expect(status.text).toBe('正在下载并校验游戏资源… 50%');
  download.progress(1024, 1024);
  expect(status.text).toBe('正在校验游戏资源…');

  const press = () => labels.find(({ text }) => text === '取消')!.parent!.click();
  press();
  await vi.waitFor(() => expect(cancel).toHaveBeenCalledOnce());
  // The first press was refused, so the overlay must still take new words.
  download.setStatus('refused');
  expect(status.text).toBe('refused');
  cancel.mockResolvedValue(true);
  press();
  await vi.waitFor(() => expect(status.text).toBe('正在取消下载…'));
  download.progress(1, 2);
  expect(status.text).toBe('正在取消下载…');
  download.dispose();
  // Passes if words that come after the end don't throw.
  download.setStatus('late');
});

test('a frame is cut from its picture, turned or not, and never from beyond it', () => {
  const canvas = Object.assign(document.createElement('canvas'), { width: 100, height: 50 });
  const picture = assets.adopt('atlas', canvas);
  const size = (frame: object) => {
    // The frame ends exactly at the right edge, 60 + 40 = 100, so one pixel more is already too
    // far.
    const cut = cutFrame(picture, { x: 60, y: 0, w: 40, h: 50, ...frame });
    return cut && [cut.width, cut.height];
  };
  expect([size({}), size({ w: 41 }), size({ x: -1 }), size({ y: NaN })]).toEqual([
    [40, 50],
    undefined,
    undefined,
    undefined,
  ]);
  // Turned, 50 × 40 takes 40 × 50 pixels and fits. Unturned it would reach to 110.
  expect([size({ w: 50, h: 40, rotated: true }), size({ w: 50, h: 40 })]).toEqual([[50, 40], undefined]);
  // The cut covers 0.5 to 1 of the atlas, so its left half ends at 0.75.
  expect(leftShare(cutFrame(picture, { x: 50, y: 0, w: 50, h: 50 })!, 0.5)).toEqual([0.5, 0, 0.75, 0, 0.75, 1, 0.5, 1]);
  // For 0.5 it is round(311.5) - 10 = 302, and for 1 the 613 is capped at 604. A width below zero
  // means that nothing is drawn.
  expect([0, 0.01, 0.5, 1].map(progressWidth)).toEqual([-10, -4, 302, 604]);
});
