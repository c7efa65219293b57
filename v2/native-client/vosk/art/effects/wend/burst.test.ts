/*
 * Writes a small scene with one emitter, reads it back as the boss's burst and checks both the
 * picture at one moment and the settings that are refused.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../../../engine/index';
import { BundleWriter, component, node, vec2, type FieldValue } from '../../../../../src/packages/write';
import { VoskSourceArt } from '../../package/VoskSourceArt';
import { blankPng, useBundles } from '../../../../kit/testing/plain-package';
import { createVoskWendBossParticles, prepareVoskWendBossParticles } from './burst';

/**
 * The nodes carry the names that the reader looks for; another `group` makes the lookup fail. The
 * settings come last in the assignment, so a test can override each default.
 */
async function readBurst(settings: Record<string, FieldValue>, group = 'Particle_Group') {
  const bundle = new BundleWriter('Wendlow');
  const rect = { x: 0, y: 0, width: 100, height: 50 };
  const spriteFrame = bundle.frame('spark', bundle.image('sparks', blankPng(100, 50)), { rect });
  // The default rate of 20 over 0.5 seconds makes exactly 10 particles, the most that this
  // capacity allows.
  const emitter = component('cc.ParticleSystem2D', { spriteFrame, custom: true, totalParticles: 10 });
  Object.assign(emitter.fields, { rotationIsDir: true, duration: 0.5, emissionRate: 20, ...settings });
  const bubble = node('Particle2D_Bubble01', { at: [10, 20], components: [emitter] });
  const boss = node('bossComing', { children: [node(group, { at: [1, 2], children: [bubble] })] });
  bundle.prefab('prefab/Wendlow', node('Wendlow', { children: [boss] }));
  useBundles({ 'vosk/brann/assets/Wendlow': bundle });
  return prepareVoskWendBossParticles(await VoskSourceArt.open(38002));
}

test('a burst flies out as it was made, whatever the time it is drawn at', async () => {
  // Angle and speed have no spread, so the random numbers can't shift the path.
  const settings = { angle: 0, angleVar: 0, speed: 100, speedVar: 0, startSize: 40, endSize: 40, life: 1 };
  const spec = await readBurst({ ...settings, gravity: vec2(0, -20), emissionRate: 2 });
  const shown = new SceneNode();
  // Drawn once, straight at 1000 ms, without earlier steps. The age is then 0.5 seconds: 100 * 0.5
  // is 50 to the right, and -20 * 0.25 / 2 is 2.5 downwards. The size of 40 goes to the longer
  // side, which makes 40 by 20.
  createVoskWendBossParticles(shown, spec)(1000);
  // Born after half a second at (11, 22), y upwards. The picture keeps its shape.
  expect(shown.drawingBounds()).toEqual({ x: 11 + 50 - 20, y: -22 + 2.5 - 10, width: 40, height: 20 });
});

// A rate of 21 would give 10.5 particles where 10 are allowed, and a negative duration has no end.
// A value of the wrong kind is named by its key.
test.each([
  { settings: { emissionRate: 21 }, code: 'VOSK_WEND_BOSS_PARTICLE_EMISSION' },
  { settings: { duration: -1 }, code: 'VOSK_WEND_BOSS_PARTICLE_EMISSION' },
  { settings: { life: 'long' }, code: 'VOSK_WEND_BOSS_PARTICLE_VALUE: life' },
  { settings: {}, group: 'Other', code: 'VOSK_WEND_BOSS_PARTICLE' },
])('a burst is refused: $code', async ({ settings, group, code }) => {
  await expect(readBurst(settings, group)).rejects.toThrow(code);
});
