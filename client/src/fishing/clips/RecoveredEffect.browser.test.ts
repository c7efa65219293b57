/*
 * Draws a small clip, a cloth on a pole, on a stage of 100 by 100 and checks its pixels and the
 * state of its nodes. The tests share the library, while each gets a new stage and starts without
 * the picture, which `loadFlag` supplies where it is needed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { assets, SceneNode, type Stage } from '../../../../engine';
import { effectNode } from '../../shared/build/motion';
import type { RecoveredMotionLibrary } from '../../shared/records/motion';
import { stageIn } from '../../ui/testStage';
import { RecoveredEffect } from './RecoveredEffect';

let stage: Stage;
beforeEach(async () => {
  stage = await stageIn(100, 100);
});
afterEach(() => {
  stage.destroy();
  assets.release('test/flag.png');
});

/** Stored turned: upright it is 20 wide and 10 high, red on the left and blue on the right. */
function loadFlag(): void {
  const sheet = Object.assign(document.createElement('canvas'), { width: 30, height: 30 });
  const pen = sheet.getContext('2d')!;
  pen.fillStyle = '#ff0000';
  pen.fillRect(5, 5, 10, 10);
  pen.fillStyle = '#0000ff';
  pen.fillRect(5, 15, 10, 10);
  assets.adopt('test/flag.png', sheet);
}

const flag = { uuid: 'test-flag', name: 'flag', url: 'test/flag.png', origin: 'test', offsetX: 0, offsetY: 0 };

/**
 * At speed 0.85 the clip's 1.25 seconds last 1.25 / 0.85, about 1.4706 seconds. The cloth turns
 * from 0 to 90 degrees by clip time 1, then takes a frame that `sprites` lacks.
 */
const library: RecoveredMotionLibrary = {
  sprites: { 'test-flag': { ...flag, x: 5, y: 5, width: 20, height: 10, rotated: true } },
  effects: {
    wave: {
      name: 'wave',
      duration: 1.25,
      speed: 0.85,
      sample: 24,
      nodes: [
        effectNode('pole', -1, { container: true, x: 50, y: 50 }),
        effectNode('cloth', 0, {
          initialFrame: 'test-flag',
          frames: [{ at: 1, frame: 'unknown' }],
          props: {
            rotation: [
              { frame: 0, value: 0 },
              { frame: 1, value: 90 },
            ],
          },
        }),
      ],
    },
  },
};

const colorAt = (x: number, y: number) => [...stage.pixels({ x, y, width: 1, height: 1 })].slice(0, 3);

test('a clip paints once its picture has come, upright, and again only when that changes', () => {
  const effect = new RecoveredEffect('wave', stage.root, library);
  const cloth = effect.nodeByName('cloth')!;
  const paint = vi.spyOn(cloth.draw, 'image');
  effect.draw(0);
  expect(cloth.draw.empty).toBe(true);
  loadFlag();
  // The last draw is back at 0, since moments may come in any order. All lie before clip time 1,
  // so the sprite stays the same and one painting serves every pose.
  for (const seconds of [0, 0.5, 0.2, 0]) effect.draw(seconds);
  expect(paint).toHaveBeenCalledOnce();
  // Upright, the cloth covers x 40 to 60 and y 45 to 55 around the pole. Painted as stored, 10 by
  // 20, it would miss x 42 and cover the point at y 42.
  expect([colorAt(42, 50), colorAt(58, 50), colorAt(50, 42)]).toEqual([
    [255, 0, 0],
    [0, 0, 255],
    [0, 0, 0],
  ]);
  // Sprite and node are the same records as before, so only the destroyed texture can tell the
  // effect to paint again.
  assets.release('test/flag.png');
  loadFlag();
  effect.draw(0);
  expect(colorAt(42, 50)).toEqual([255, 0, 0]);
});

test('a clip shows until its end, whatever was drawn before', () => {
  const effect = new RecoveredEffect('wave', stage.root, library);
  const cloth = effect.nodeByName('cloth')!;
  // 1.471 * 0.85 is just over 1.25, so the clip has ended; 1.47 * 0.85 is 1.2495, so it still
  // shows.
  effect.draw(1.471);
  expect(effect.root.visible).toBe(false);
  effect.draw(1.47);
  // The last picture is none that the library has.
  expect([effect.root.visible, cloth.visible, effect.starAttachment.visible]).toEqual([true, false, true]);
  effect.draw(0.5 / 0.85);
  expect([cloth.visible, cloth.rotation]).toEqual([true, 45]);
  // A value that isn't finite is skipped, so x keeps the 0 of the last draw.
  effect.setNodeLayout('cloth', { x: NaN, y: 7 });
  expect([cloth.x, cloth.y]).toEqual([0, 7]);
  effect.dispose();
  effect.dispose();
  // Drawing after disposal must return early instead of posing destroyed nodes.
  effect.draw(0);
  expect(() => new RecoveredEffect('none', stage.root, library)).toThrow('Unknown original effect');
  expect(stage.root.children).toEqual([]);
});

test('nothing of a clip takes the pointer', () => {
  const effect = new RecoveredEffect('wave', new SceneNode(), library);
  expect([effect.root, ...effect.nodes].every(({ input }) => input === 'off')).toBe(true);
});
