/*
 * Runs a minimal bonus view on a real stage to check when its button is drawn. The clock is a
 * variable that the test sets before each `tick`, and the picture's bytes are held back until
 * `load`, so both conditions can be changed one at a time.
 */
import { expect, test } from 'vitest';
import { Assets, SceneNode, type Texture } from '../../../../../engine/index';
import { letterStage } from '../../../../../engine/testing/pictures';
import type { SourceBonusState } from '../../../../src/records/pym-bonus';
import { BonusView } from './BonusView';

const PLACE = { x: 100, y: 100, width: 120, height: 80 };

/** A game with one thing to choose. */
class OneChoice extends BonusView {
  readonly evidence = {};
  picture: Texture | undefined;

  protected override enter(): void {
    const { x, y, width, height } = PLACE;
    // Drawn over the same rectangle as the button, because the view looks for a picture at the
    // button's middle.
    this.content.add(new SceneNode()).draw.image(this.picture, x, y, width, height);
    this.offer(this.content, '选择', PLACE);
  }
  protected override play(age: number): void {
    this.proceed(age);
  }
  get seen(): boolean {
    // The label is shown and hidden together with the drawn button, so it stands for both.
    return this.choices[0]!.label.visible;
  }
}

test('what can be chosen is seen as a button until its picture comes', async () => {
  const stage = await letterStage();
  const canvas = new OffscreenCanvas(12, 8);
  canvas.getContext('2d')!.fillRect(0, 0, 12, 8);
  const assets = new Assets();
  assets.source = { bytes: async () => (await canvas.convertToBlob()).arrayBuffer() };
  assets.expect('envelope.png', 12, 8);

  let now = 0;
  const state = { id: 'a', packId: 7003, code: 'SF_38', sessionId: 'me', stage: -1, revision: 1, at: 0, done: false };
  const view = new OneChoice(stage.root, state as SourceBonusState, {
    own: () => 'me',
    action: () => Promise.reject(new Error('UNUSED')),
    stop: () => {},
    fail: () => {},
    clock: () => now,
    interactive: () => true,
  });
  view.picture = assets.texture('envelope.png');
  const seenAt = (time: number) => {
    now = time;
    view.tick();
    return view.seen;
  };
  // Nothing can be chosen yet.
  expect([seenAt(0), seenAt(1000)]).toEqual([false, true]);
  // From here on the texture has its picture, and the next tick hides the button though it can
  // still be pressed.
  await assets.load(['envelope.png']);
  expect(seenAt(1016)).toBe(false);
  view.dispose();
  stage.destroy();
});
