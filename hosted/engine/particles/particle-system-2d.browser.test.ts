/*
 * Takes a flat particle system the whole way: writes a package, reads its prefab back, puts it
 * into a scene and ticks the director by hand. What the stage shows is then compared as rows of
 * letters.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Stage } from '../../../engine/index';
import { letterStage, seen } from '../../../engine/testing/pictures';
import { BundleWriter, flatParticles, node } from '../../../v2/src/packages/write';
import { director, game, instantiate, ParticleSystem2D, Prefab, Scene } from '..';
import { openWritten, plainPng } from '../testing/written-bundle';

let stage: Stage;
beforeAll(async () => {
  stage = await letterStage();
  await game.init({ stage, overrideSettings: { screen: { designResolution: { width: 80, height: 60 } } } });
});
afterAll(() => stage.destroy());

test('bubbles of a package rise from their node while they are told to', async () => {
  const bundle = new BundleWriter('bubbles');
  const picture = bundle.frame('bubble', bundle.image('bubble', await plainPng('#ffffff')), {
    rect: { x: 0, y: 0, width: 8, height: 8 },
  });
  // With no spread in any setting and one bubble at most, its place follows from time alone: 10
  // units a second upwards, for 2.5 seconds.
  const bubbles = flatParticles({
    picture,
    rate: 10,
    most: 1,
    life: [2.5, 0],
    angle: [90, 0],
    speed: [10, 0],
    size: [
      [10, 0],
      [10, 0],
    ],
    colours: ['#00ff00ff', '#00ff00ff'],
  });
  bundle.prefab('Bubbles', node('Bubbles', { at: [25, 5], components: [bubbles] }));
  const scene = new Scene();
  director.runScene(scene);
  const made = instantiate(await (await openWritten(bundle)).read('Bubbles', Prefab));
  scene.addChild(made);
  const system = made.getComponent(ParticleSystem2D)!;
  const after = (seconds: number) => {
    for (let i = 0; i < seconds * 10; i++) director.tick(0.1);
    return seen(stage);
  };
  // From 5 up, about 12 more leaves it some 43 below the top of the 60 high design: the fifth row.
  expect(after(1.2)).toEqual(['', '', '', '', '..g']);
  expect(after(1)).toEqual(['', '', '', '..g']);
  system.stopSystem();
  // The bubble has outlived its 2.5 seconds, and no other follows.
  expect(after(1)).toEqual([]);
  system.resetSystem();
  expect(after(0.4)).toEqual(['', '', '', '', '', '..g']);
});
