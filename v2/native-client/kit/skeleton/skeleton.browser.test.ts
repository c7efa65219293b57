/*
 * Plays a small skeleton on a scene node and checks its drawn bounds, attachment points, events
 * and errors. The JSON and the atlas are decoded with a texture into an actor, which the tests
 * move on by ticks of known length.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { textureFrom } from '../../../../engine/texture';
import { decodeVexaSpine38, VexaSpine38 } from './index';

const ATLAS = '\nmark.png\nmark\n  xy: 0, 0\n  size: 20, 10\nring\n  xy: 0, 10\n  size: 40, 40\n';
/**
 * "In" starts the arm 20 above its rest at 30 and lets it sink within half a second, passing
 * "seen" halfway. "Loop" leaves the bones alone and fades the slot out.
 */
const MARK = {
  skeleton: { width: 60, height: 50 },
  bones: [{ name: 'root' }, { name: 'arm', parent: 'root', y: 30 }],
  slots: [{ name: 'mark', bone: 'arm', attachment: 'mark' }],
  skins: { default: { mark: { mark: { width: 20, height: 10 }, ring: { width: 40, height: 40 } } } },
  events: { seen: {} },
  animations: {
    In: { bones: { arm: { translate: [{ y: 20 }, { time: 0.5 }] } }, events: [{ time: 0.25, name: 'seen' }] },
    Loop: { slots: { mark: { color: [{ color: 'ffffffff' }, { time: 1, color: 'ffffff00' }] } } },
  },
};

function actor() {
  const canvas = new OffscreenCanvas(64, 64);
  canvas.getContext('2d')!.fillRect(0, 0, 64, 64);
  const textures = new Map([['mark.png', textureFrom(canvas.transferToImageBitmap())]]);
  const mark = new VexaSpine38(decodeVexaSpine38(JSON.stringify(MARK), ATLAS, textures));
  const told: string[] = [];
  mark.onEvent((event) => told.push(event));
  return { mark, told, box: () => mark.node.drawingBounds() };
}

test('a reticle comes in, goes round, and can be shown again from its start', () => {
  const { mark, told, box } = actor();
  expect([mark.designWidth, mark.animations(), mark.duration('In'), mark.duration('Out')]).toEqual([
    60,
    ['In', 'Loop'],
    0.5,
    0,
  ]);
  mark.play('In', false);
  mark.queue('Loop', true);
  // The arm is at 50 and the picture 10 high, so its upper edge is at 55, which is -55 with y
  // downwards. It is there before any tick, because play poses at once.
  expect(box()).toEqual({ x: -10, y: -55, width: 20, height: 10 });
  mark.tick(0.25);
  // Asking for what plays already changes nothing: the arm stays at 40, halfway down.
  mark.play('In', false);
  expect([box().y, mark.attachmentPoint('mark'), ...told]).toEqual([-45, { x: 0, y: -40, visible: true }, 'seen']);
  mark.play('In', false, true);
  expect(box().y).toBe(-55);
  mark.queue('Loop', true);
  mark.tick(1.5);
  // After half a second of "In", "Loop" has run for one. "arm" names a bone and no slot, so the
  // fading colour has no say in whether it shows.
  expect([mark.current, mark.attachmentPoint('arm')]).toEqual(['Loop', { x: 0, y: -30, visible: true }]);
  expect(() => mark.play('Out', false)).toThrow('NATIVE_SPINE38_ANIMATION: Out');
});

test('slots show what the client wants, or nothing', () => {
  const { mark, box } = actor();
  // Set before anything plays, and kept through later ticks, as the choice is applied again after
  // the animation has moved on.
  mark.setSlotAttachment('mark', 'ring');
  mark.play('In', true);
  mark.tick(0.5);
  expect(box().width).toBe(40);
  mark.hideSlot('mark');
  // Hiding takes effect with the next painting, so a tick of no length is needed.
  mark.tick(0);
  expect(box().width).toBe(0);
});

// The runtime is checked before the atlas is read, so the empty one fails first although the
// textures are missing there too. An undefined runtime falls back to the usual one.
test.each([
  { why: 'a page without a texture', textures: new Map(), code: 'NATIVE_SPINE38_TEXTURE: mark.png' },
  { why: 'a runtime that reads no text', runtime: {}, code: 'NATIVE_SPINE_RUNTIME_REQUIRED' },
])('$why is refused', ({ textures = new Map(), runtime, code }) => {
  expect(() => decodeVexaSpine38(MARK, ATLAS, textures, runtime)).toThrow(code);
});

test('an event may end the actor', () => {
  const { mark } = actor();
  new SceneNode().add(mark.node);
  mark.onEvent(() => mark.destroy());
  mark.play('In', false);
  // The tick passes the event at 0.25, whose handler destroys the node while the player is still
  // advancing. The actor must then stop before it draws.
  mark.tick(1);
  expect(mark.node.destroyed).toBe(true);
});
