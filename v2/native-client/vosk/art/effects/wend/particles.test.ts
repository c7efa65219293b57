/*
 * Checks the emitter, and the boss burst that is read from a prefab, by what they draw at chosen
 * times. The emitter tests change a few values of one plain spec and look at how many images are
 * drawn, or how far their box reaches. The burst tests write a small bundle, open it as game
 * 38002, and either draw what was read or expect the read to fail with a code.
 */
import { expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../../../engine/index';
import { BundleWriter, component, node, vec2, type FieldValue } from '../../../../../src/packages/write';
import { VoskSourceArt } from '../../package/VoskSourceArt';
import { blankArt } from '../../testing/blank-art';
import { blankPng, useBundles } from '../../testing/plain-package';
import { createVoskWendBossParticles, prepareVoskWendBossParticles } from './burst';
import { createVoskWendEmitter, type VoskWendParticleSpec } from './WendEmitter';

const still = [0, 0] as const;
const clear = [255, 255, 255, 255] as const;

/**
 * These values leave the count to time alone: ten a second, lives of 100 s that outlast the latest
 * time drawn, and room for 1000. A duration of -1 sets no end, so 200 are drawn after 20 s.
 */
const bubbles: VoskWendParticleSpec = {
  frame: blankArt(),
  origin: { x: 0, y: 0 },
  scale: 1,
  duration: -1,
  rate: 10,
  capacity: 1000,
  life: [100, 0],
  angle: [0, 0],
  speed: [100, 0],
  startSize: [10, 0],
  endSize: [10, 0],
  startSpin: still,
  endSpin: still,
  radial: still,
  gravity: { x: 0, y: 0 },
  spread: { x: 0, y: 0 },
  startColor: clear,
  startColorVar: [0, 0, 0, 0],
  endColor: clear,
  endColorVar: [0, 0, 0, 0],
  rotationIsDir: false,
};

/** How many particles are drawn at each time. */
function countAt(spec: Partial<VoskWendParticleSpec>, ...times: number[]): number[] {
  const shown = new SceneNode();
  const image = vi.spyOn(shown.draw, 'image');
  const draw = createVoskWendEmitter(shown, { ...bubbles, ...spec });
  return times.map((ms) => {
    // One emitter serves all times of a row, so the calls of the draw before have to be forgotten.
    image.mockClear();
    draw(ms);
    return image.mock.calls.length;
  });
}

test.each([
  { why: 'one after the other, for ever', spec: {}, times: [1050, 20_050], counts: [10, 200] },
  { why: 'only for its time', spec: { duration: 2 }, times: [1050, 3000, 9000], counts: [10, 20, 20] },
  { why: 'until there are too many', spec: { capacity: 5 }, times: [1050], counts: [5] },
  { why: 'and lose those that have lived', spec: { life: [0.5, 0] as const }, times: [5050], counts: [5] },
  { why: 'anew from an earlier time', spec: {}, times: [5050, 250], counts: [50, 2] },
])('bubbles rise $why', ({ spec, times, counts }) => {
  const seen = countAt(spec, ...times);
  // A share of a particle may be due a moment sooner or later.
  for (const [i, count] of counts.entries()) expect(Math.abs(seen[i]! - count)).toBeLessThanOrEqual(1);
});

test('a bubble falls by its weight and is pushed away from where it began', () => {
  const reached = (spec: Partial<VoskWendParticleSpec>) => {
    const shown = new SceneNode();
    createVoskWendEmitter(shown, { ...bubbles, rate: 1, ...spec })(2500);
    const { x, y, width, height } = shown.drawingBounds();
    return { x: x + width, y: y + height };
  };
  const plain = reached({});
  // A bubble born after 1 s is 1.5 s old at 2500 ms, and a pull of 100 has moved it by 100 × 1.5²
  // / 2 = 112.5. Gravity counts y upwards and the drawing downwards, so -100 makes y grow.
  expect(reached({ gravity: { x: 0, y: -100 } }).y - plain.y).toBeGreaterThan(100);
  expect(reached({ radial: [100, 0] }).x - plain.x).toBeGreaterThan(100);
});

async function readBurst(settings: Record<string, FieldValue>, group = 'Particle_Group') {
  const bundle = new BundleWriter('Wendlow');
  const rect = { x: 0, y: 0, width: 100, height: 50 };
  const spriteFrame = bundle.frame('spark', bundle.image('sparks', blankPng(100, 50)), { rect });
  const emitter = component('cc.ParticleSystem2D', { spriteFrame, custom: true, totalParticles: 10 });
  // The settings come last and win over these defaults, which make 20 × 0.5 = 10 sparks, as many
  // as totalParticles allows.
  Object.assign(emitter.fields, { rotationIsDir: true, duration: 0.5, emissionRate: 20, ...settings });
  const bubble = node('Particle2D_Bubble01', { at: [10, 20], components: [emitter] });
  const boss = node('bossComing', { children: [node(group, { at: [1, 2], children: [bubble] })] });
  bundle.prefab('prefab/Wendlow', node('Wendlow', { children: [boss] }));
  useBundles({ 'vosk/brann/assets/Wendlow': bundle });
  return prepareVoskWendBossParticles(await VoskSourceArt.open(38002));
}

test('a burst flies out as it was made, whatever the time it is drawn at', async () => {
  const settings = { angle: 0, angleVar: 0, speed: 100, speedVar: 0, startSize: 40, endSize: 40, life: 1 };
  const spec = await readBurst({ ...settings, gravity: vec2(0, -20), emissionRate: 2 });
  const shown = new SceneNode();
  // Two a second for 0.5 s make a single spark, so the box is that of one picture. Its origin is
  // the sum of the group's (1, 2) and the node's (10, 20).
  createVoskWendBossParticles(shown, spec)(1000);
  // Born after half a second at (11, 22), y upwards. The picture keeps its shape.
  expect(shown.drawingBounds()).toEqual({ x: 11 + 50 - 20, y: -22 + 2.5 - 10, width: 40, height: 20 });
});

// In half a second, 21 a second would be 10.5 sparks where 10 are allowed; -1 would have no end.
test.each([
  { settings: { emissionRate: 21 }, code: 'VOSK_WEND_BOSS_PARTICLE_EMISSION' },
  { settings: { duration: -1 }, code: 'VOSK_WEND_BOSS_PARTICLE_EMISSION' },
  { settings: { life: 'long' }, code: 'VOSK_WEND_BOSS_PARTICLE_VALUE: life' },
  { settings: {}, group: 'Other', code: 'VOSK_WEND_BOSS_PARTICLE' },
])('a burst is refused: $code', async ({ settings, group, code }) => {
  await expect(readBurst(settings, group)).rejects.toThrow(code);
});
