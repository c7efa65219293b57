/*
 * Checks the two particle players and the pose of a bone with made-up emitters, so no package has
 * to be loaded. All emitters share one art, whose timing the expected numbers rest on. The tests
 * count or inspect the children of the players' nodes after each draw instead of comparing
 * pictures.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { fromEuler, M7011Camera, type M7011Clip, type M7011ParticleMaterialSpec } from '../../../../src/packages/model';
import { UNMOVED } from '../../../../src/packages/model/space/transform';
import { ORIGIN } from '../../../../src/packages/model/space/vector';
import { plainColor, type EmitterArt } from '../../../../src/packages/particles';
import { painted } from '../testing/picture';
import type { M7011EmitterArt } from './emitter-art';
import { M7011BattleEmitters } from './M7011BattleEmitters';
import { M7011EmbeddedParticles } from './M7011EmbeddedParticles';
import { bonePose, standing } from './pose';

const always = (value: number) => () => value;
const AXES = [always(1), always(1), always(1)] as const;
/**
 * Particles are born for 1 second at 30 a second and live 0.5, so the last are gone by 1.5
 * seconds. Changing these numbers moves the times expected below.
 */
const art: EmitterArt = {
  render: 0,
  align: 2,
  worldSimulation: true,
  worldScale: false,
  velocityScale: 1,
  lengthScale: 1,
  duration: 1,
  delay: 0,
  births: [],
  speed: 1,
  loop: false,
  cap: 100,
  rate: always(30),
  distanceRate: always(0),
  life: always(0.5),
  gravity: always(0),
  startSpeed: always(0),
  startSize: AXES,
  startRotation: [always(0), always(0), always(0)],
  startColor: plainColor([255, 255, 255, 255]),
  flatStartColor: true,
};
const material = { technique: 0, tint: [1, 1, 1, 1] } as unknown as M7011ParticleMaterialSpec;
const emitter = (name: string, extra = false): M7011EmitterArt => ({
  name,
  art,
  transform: UNMOVED,
  local: UNMOVED,
  extra,
  enabled: true,
  texture: painted(),
  material,
});
const camera = new M7011Camera({ x: 0, y: 0, z: 320 }, fromEuler(ORIGIN), 90, 1, 1000);

test('a burst plays as long as anything is left of it, without what the player doesn’t want', () => {
  // The limit of 5000 ms lies far beyond the last check, so it is the draining that ends the
  // burst.
  const player = new M7011BattleEmitters([emitter('spark'), emitter('glow', true)], {
    duration: 5000,
    stopWhenDrained: true,
  });
  const burst = player.burst(ORIGIN);
  const shown = () => burst.node.children.map(({ visible }) => visible);
  // The last argument admits the extra emitter, `glow`, which is the second child.
  burst.draw(camera, 500, false);
  expect(shown()).toEqual([true, false]);
  burst.draw(camera, 600, true);
  expect(shown()).toEqual([true, true]);
  // Births ended at 1000, but the last particles live until about 1500: the burst still stands at
  // 1300 and is gone at 1700.
  burst.draw(camera, 1300, false);
  expect(burst.node.destroyed).toBe(false);
  burst.draw(camera, 1700, false);
  expect(burst.node.destroyed).toBe(true);
});

const clip = (path: string): M7011Clip => ({
  duration: 1,
  speed: 1,
  tracks: new Map(),
  events: [],
  particles: [{ path, begin: 100, end: 300 }],
});

test('a clip switches its emitters on and off, and they live their lives out', () => {
  const player = new M7011EmbeddedParticles(
    new Map([
      ['spark', emitter('spark')],
      ['EX/glow', emitter('glow', true)],
    ]),
  );
  const attached = player.attach(new SceneNode());
  const bones: string[] = [];
  let frame = 0;
  const run = (playing: M7011Clip | undefined, age: number, extras = true) => {
    const bone = (path: string) => {
      bones.push(path);
      return undefined;
    };
    // The frame clock moves on by 100 with each call, whatever age the clip is given, so the clip
    // can jump while the particles age evenly.
    attached.draw(camera, (frame += 100), age, ORIGIN, 0, playing, bone, extras);
    return attached.node.children.length;
  };
  const sparks = clip('Hand/spark');
  const ages = Array.from({ length: 11 }, (_, i) => i * 100);
  // The clip switches on at 100 and off at 300. What was born last lives 500 ms more, so the node
  // is there up to 700 and gone at 800.
  expect(ages.map((age) => run(sparks, age))).toEqual([0, 1, 1, 1, 1, 1, 1, 1, 0, 0, 0]);
  // These two runs, at frames 1200 and 1300, put new sparks in the air for the change of clip.
  run(sparks, 200);
  run(sparks, 250);
  // Another clip begins: what has flown stays a little.
  expect([run(undefined, 0), run(undefined, 100)]).toEqual([1, 1]);
  const glow = clip('Root/Arm/glow');
  // The first 1 is the old spark alone, as extras are withheld. At frame 1700 it is still flying
  // when the glow joins it, which makes 2.
  expect([run(glow, 150, false), run(glow, 150)]).toEqual([1, 2]);
  // For an extra emitter, the bone asked for has `EX` in place of the emitter's own name.
  expect(bones).toContain('Root/Arm/EX');
});

test('a bone’s matrix becomes its place in the world', () => {
  // A quarter turn about the upright axis, twice as large, one up.
  const matrix = Float64Array.of(0, 0, -2, 0, 0, 2, 0, 0, 2, 0, 0, 0, 0, 1, 0, 1);
  // The last four numbers of the matrix hold the bone's place, (0, 1, 0). It lies on the axis of
  // the body's turn, so the body only adds its x of 5.
  const { p, q, s } = bonePose(matrix, standing({ x: 5, y: 0, z: 0 }, 90));
  expect(p).toEqual({ x: 5, y: 1, z: 0 });
  expect(s).toEqual({ x: 2, y: 2, z: 2 });
  // Both turns make a half.
  expect(Math.abs(q[1])).toBeCloseTo(1);
});
