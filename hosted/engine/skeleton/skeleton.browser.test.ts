/*
 * Packs one small skeleton into a package, once as JSON and once as binary, and checks that a game
 * plays both forms alike. Each case writes a bundle, opens it again, runs the prefab in a scene,
 * then moves time by hand with playAll and measures what is painted. The expectations build on
 * each other: the time played, the events told and the animation that runs carry over from one to
 * the next.
 */
import { expect, test } from 'vitest';
import { BundleWriter, component, node, type Data } from '../../../v2/src/packages/write';
import { writeSkeletonBinary, type SkeletonDocument } from '../../../v2/src/skeleton';
import { Component, director, instantiate, Prefab, Scene, sp } from '..';
import { playAll } from '../animation/playing';
import { paintAll } from '../draw/renderable';
import { registerEngineClasses } from '../classes';
import { openWritten, plainPng } from '../testing/written-bundle';

/** A picture that jumps up, and tells so. */
const COIN: SkeletonDocument = {
  bones: [{ name: 'root' }, { name: 'coin', parent: 'root' }],
  slots: [{ name: 'coin', bone: 'coin', attachment: 'coin' }],
  skins: [
    { name: 'default', attachments: { coin: { coin: { width: 8, height: 8 } } } },
    { name: 'large', attachments: { coin: { coin: { width: 20, height: 20 } } } },
  ],
  events: { up: {} },
  animations: {
    rest: {},
    jump: { bones: { coin: { translate: [{}, { time: 1, y: 10 }] } }, events: [{ time: 0.5, name: 'up' }] },
  },
};
const ATLAS = '\ncoin.png\ncoin\n  xy: 0, 0\n  size: 8, 8\n';

test.each(['json', 'bin'])('a game plays the skeleton that its package has as %s', async (form) => {
  registerEngineClasses();
  const bundle = new BundleWriter(`Skeleton ${form}`);
  const fields = {
    _atlasText: ATLAS,
    textureNames: ['coin.png'],
    textures: [bundle.image('coin', await plainPng('#fff'))],
  };
  // The JSON form keeps the skeleton in a field of the asset. The binary form leaves that field
  // out and brings the bytes as a native file beside it.
  const data =
    form === 'json'
      ? bundle.asset('spine', 'sp.SkeletonData', { ...fields, _skeletonJson: COIN as Data })
      : bundle.asset('spine', 'sp.SkeletonData', fields, {
          native: { suffix: '.bin', bytes: writeSkeletonBinary(COIN) },
        });
  const player = component('sp.Skeleton', {
    _skeletonData: data,
    defaultSkin: 'large',
    defaultAnimation: 'jump',
    loop: false,
  });
  bundle.prefab('coin', node('coin', { components: [player] }));
  const opened = await openWritten(bundle);

  const coin = instantiate(await opened.read('coin', Prefab));
  const scene = new Scene();
  scene.addChild(coin);
  director.runScene(scene);
  const skeleton = coin.getComponent(sp.Skeleton)!;
  expect(skeleton).toBeInstanceOf(Component);
  const told: string[] = [];
  skeleton.setEventListener((event) => told.push(event));
  skeleton.setCompleteListener((animation) => told.push(`${animation} done`));
  const top = () => {
    paintAll();
    return coin.view.drawingBounds().y;
  };
  // Heights count downwards in the view, so a top above the node is negative. The large skin's
  // picture is 20 high around its bone: 20 / 2 gives -10.
  expect([skeleton.animation, top()]).toEqual(['jump', -10]);
  playAll(0.5);
  // Half of the one-second move to 10 lifts the coin by 5, from -10 to -15, and the event at 0.5
  // is told in the same step.
  expect([top(), ...told]).toEqual([-15, 'up']);
  playAll(1);
  // 1.5 seconds are played, more than the animation has. Without a loop it stays at its last key,
  // -10 - 10 = -20, and completes once.
  expect([top(), skeleton.isPlaying, ...told]).toEqual([-20, false, 'up', 'jump done']);
  expect(() => skeleton.setAnimation(0, 'fall')).toThrow('HOSTED_ANIMATION: fall');
  skeleton.setAnimation(0, 'rest', true);
  // The animation `rest` moves no bone, so the coin has to fall back to where it was set up and
  // not keep the height of the jump.
  expect(top()).toBe(-10);
  skeleton.setSkin('default');
  // The default skin's picture is 8 high, so its top lies 8 / 2 = 4 above the bone.
  expect(top()).toBe(-4);
});
