/*
 * Checks the small background life of the sea in three layers: which particle files count as
 * bubbles, how a burst moves, and when the places of a sea take their turns. The first two need
 * nothing but a config and a key. The third runs the scheduler from `sea()` on small tables and
 * fake art, with the time handed in on each call, so no clock is involved and the expected numbers
 * can be worked out by hand.
 */
import { expect, test } from 'vitest';
import { SceneNode, type Texture } from '../../../../../engine/index';
import type { PymMovieActor, PymParticleSource } from '../../art';
import { bubbleConfig } from './bubble-source';
import { BubbleMotion } from './bubble-motion';
import { PymBackgroundParticles } from './PymBackgroundParticles';

const VARYING = {
  lifespan: 2000,
  speed: 40,
  emitAngle: 270,
  radialAcceleration: 0,
  tangentialAcceleration: 0,
  startAlpha: 1,
  endAlpha: 0,
  startRotation: 0,
  endRotation: 0,
  startSize: 8,
  endSize: 16,
};
const WHITE = { startRed: 255, startGreen: 255, startBlue: 255, endRed: 255, endGreen: 255, endBlue: 255 };
/**
 * Each name in `VARYING` also gets a `Variance` field, here 3, because the emitter reads both. A
 * lifespan of 2000 shared by 20 particles means one bubble every 100 ms.
 */
const config = {
  ...VARYING,
  ...WHITE,
  ...Object.fromEntries(Object.keys(VARYING).map((name) => [`${name}Variance`, 3])),
  emitterType: 0,
  blendFactorSource: 'one',
  blendFactorDestination: 'oneMinusSourceAlpha',
  maxParticles: 20,
  emitter: { x: 0, y: 0 },
  emitterVariance: { x: 9, y: 0 },
  gravity: { x: 0, y: -10 },
};
/**
 * `more` is spread last, so `{ speedVariance: undefined }` leaves the key in place but takes its
 * number away.
 */
const source = (more: object = {}, row: object = {}) =>
  ({
    row: { jsonName: 'GP_Bubble', scale: 1, ...row },
    config: { ...config, ...more },
  }) as unknown as PymParticleSource;

test.each([
  { why: 'bubbles', valid: true },
  { why: 'too many of them', more: { maxParticles: 65 } },
  { why: 'coloured ones', more: { endBlue: 200 } },
  { why: 'light that adds up', more: { blendFactorDestination: 'one' } },
  { why: 'a file that lacks a number', more: { speedVariance: undefined } },
  { why: 'other particles', row: { jsonName: 'GP_Coin' } },
])('the emitter takes $why: $valid', ({ more, row, valid = false }) => {
  expect(bubbleConfig(source(more, row)) !== undefined).toBe(valid);
});

test('the key alone decides where bubbles are, however time is cut', () => {
  const after = (key: string, ...times: readonly number[]) => {
    // Emission stops at 1000 ms, so bubbles leave at 0, 100 and so on up to 900: ten in all. They
    // live about 2000 ms, so the ten are still there at 1500.
    const motion = new BubbleMotion(bubbleConfig(source())!, 1000, key);
    for (const time of times) motion.advance(time);
    return motion.bubbles.map(({ x, y, age }) => [x, y, age]);
  };
  expect(after('a', 100, 900, 1500)).toEqual(after('a', 1500));
  expect(after('a', 1500)).not.toEqual(after('b', 1500));
  expect(after('a', 1500).length).toBeGreaterThan(5);
});

const bubbles = [1, 2].map((id) => ({ id, particleDataID: 1, lifeTime: 600 }));
/**
 * The second place of sea 1 waits 0.05 s, which is 50 ms and under the shortest period of 100, so
 * just the first place gets turns. Its effect names particle 3, which `ParticleFX` doesn't have.
 */
const tables = {
  BattleBGConfig: [{ randomEffectTimer: 2, randomMin: 4, randomMax: 9, bgEffectID: 8 }],
  BattleBG: [
    { id: 1, effectID_1: 7, effectWaitTime_1: 1, effectX_1: 90, effectY_1: 30, effectID_2: 7, effectWaitTime_2: 0.05 },
    { id: 2 },
  ],
  Effect: [
    { id: 7, particleFXIDArray: [1, 2, 3], particleFXElapsedTimeArray: [0, 300] },
    { id: 8, movieClipFXIDArray: [1] },
  ],
  ParticleFX: bubbles,
  MovieClipFX: [{ id: 1, movieClipDataID: 5, scale: 1 }],
  MovieClipData: [{ id: 5, jsonName: 'BattleMC_mc', clipName: 'SS_BG_FX' }],
};

function sea() {
  const keys: string[] = [];
  const layer = new SceneNode();
  const actor = () => ({ node: new SceneNode(), tick() {}, dispose() {} });
  const particles = new PymBackgroundParticles(
    layer,
    {
      tables: () => tables,
      particleSource: () => ({ texture: undefined as unknown as Texture }) as PymParticleSource,
      movie: () => ({ ...actor(), durationMs: 3000 }) as unknown as PymMovieActor,
      // The key is noted before the actor is handed back, so `keys` shows which bursts were really
      // made, in order.
      bubbles: (_source, _fx, key) => (keys.push(key), actor()),
    },
    () => 0.5,
  );
  return { particles, keys, layer };
}

test('after a long gap only the latest turn of a place plays, as far as it has come', () => {
  const { particles, keys, layer } = sea();
  particles.configure(7003, 1, 0);
  particles.tick(999);
  expect(particles.emitted).toBe(0);
  particles.tick(1000);
  // 90 and 30 in the table become 120 and 40 in the 1280 x 720 frame. The second burst starts 300
  // ms into the turn, so its node is there but hidden.
  expect(layer.children.map(({ x, y, visible }) => [x, y, visible])).toEqual([
    [120, 40, true],
    [120, 40, false],
  ]);
  // The latest turn began at 11000. Its first burst ended at 11600, while the second runs from
  // 11300 to 11900 and is the one still active.
  particles.tick(11_800);
  // The first burst of that turn is over already.
  expect(keys).toEqual(['7003:1:1:1000', '7003:1:1:1000', '7003:1:1:11000']);
  expect([particles.active, particles.disposed, particles.skippedPeriods, particles.unsupported]).toEqual([
    1, 2, 10, 2,
  ]);
});

test('the lights of 7004 keep their rhythm when the sea changes, and there are never too many', () => {
  const { particles, layer } = sea();
  // With `random` at 0.5 the period is 4 + round(0.5 * 4) = 6 seconds for both lights, so both are
  // due at 6000.
  particles.configure(7004, 1, 0);
  particles.tick(6000);
  expect([particles.active, layer.children[0]!.x]).toEqual([2, 480 * (4 / 3)]);
  particles.configure(7004, 2, 6000);
  // The clips last 3000 ms, so those of 6000 are gone by now, and the next turn is due at 12000.
  particles.tick(11_999);
  expect([particles.active, particles.configurations]).toEqual([0, 2]);
  particles.tick(12_000);
  const movie = { row: {} as never, scale: 1, delay: 0 };
  // Two lights have just started, so 14 of these 20 still fit under the limit of 16 and 6 are
  // counted as overflow.
  for (let i = 0; i < 20; i++) particles.playMovie(movie, 12_000, 12_000);
  expect([particles.active, particles.overflow]).toEqual([16, 6]);
});
