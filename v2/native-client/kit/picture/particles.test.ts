/*
 * Plays particles on a bare node with settings that leave nothing to chance, then checks how many
 * are drawn at given times and how far they get. The function that `playParticles` returns draws
 * the state at a time in ms.
 */
import { expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { blankArt } from '../testing/blank-art';
import { playParticles, type ParticleArt } from './particles';

type Settings = ParticleArt['settings'];

const white = { r: 255, g: 255, b: 255, a: 255 };
const nothing = { r: 0, g: 0, b: 0, a: 0 };

/**
 * Every variance is zero, and a life of 100 s outlasts all the times tested, so a particle is lost
 * only where a case shortens its life.
 */
const BUBBLES: Settings = {
  duration: -1,
  emissionRate: 10,
  totalParticles: 1000,
  life: 100,
  lifeVar: 0,
  angle: 0,
  angleVar: 0,
  speed: 100,
  speedVar: 0,
  startSize: 10,
  startSizeVar: 0,
  endSize: 10,
  endSizeVar: 0,
  startSpin: 0,
  startSpinVar: 0,
  endSpin: 0,
  endSpinVar: 0,
  radialAccel: 0,
  radialAccelVar: 0,
  gravity: { x: 0, y: 0 },
  posVar: { x: 0, y: 0 },
  startColor: white,
  startColorVar: nothing,
  endColor: white,
  endColorVar: nothing,
  rotationIsDir: false,
};

const play = (node: SceneNode, settings: Partial<Settings>) =>
  playParticles(node, {
    frame: blankArt(),
    origin: { x: 0, y: 0 },
    scale: 1,
    settings: { ...BUBBLES, ...settings },
  });

/** How many particles are drawn at each time. */
function countAt(settings: Partial<Settings>, ...times: number[]): number[] {
  const shown = new SceneNode();
  const image = vi.spyOn(shown.draw, 'image');
  const draw = play(shown, settings);
  return times.map((ms) => {
    // Without this the count would add up the draws of earlier times.
    image.mockClear();
    draw(ms);
    return image.mock.calls.length;
  });
}

// At 10 a second, 1050 ms gives 10.5, so 10. A duration of 2 s stops at 20, and a life of 0.5 s
// leaves 5 at once. The last case goes back from 5050 to 250 ms with the same function.
test.each([
  { why: 'one after the other, for ever', spec: {}, times: [1050, 20_050], counts: [10, 200] },
  { why: 'only for its time', spec: { duration: 2 }, times: [1050, 3000, 9000], counts: [10, 20, 20] },
  { why: 'until there are too many', spec: { totalParticles: 5 }, times: [1050], counts: [5] },
  { why: 'and lose those that have lived', spec: { life: 0.5 }, times: [5050], counts: [5] },
  { why: 'anew from an earlier time', spec: {}, times: [5050, 250], counts: [50, 2] },
])('bubbles rise $why', ({ spec, times, counts }) => {
  const seen = countAt(spec, ...times);
  // A share of a particle may be due a moment sooner or later.
  for (const [i, count] of counts.entries()) expect(Math.abs(seen[i]! - count)).toBeLessThanOrEqual(1);
});

test('a bubble falls by its weight and is pushed away from where it began', () => {
  const reached = (settings: Partial<Settings>) => {
    const shown = new SceneNode();
    play(shown, { emissionRate: 1, ...settings })(2500);
    const { x, y, width, height } = shown.drawingBounds();
    // The right and lower edges of all that is drawn, so the particle that got furthest decides.
    return { x: x + width, y: y + height };
  };
  const plain = reached({});
  // A negative y in the settings pulls down, which is a larger y in the drawing. Comparing with
  // the plain run takes out size and speed.
  expect(reached({ gravity: { x: 0, y: -100 } }).y - plain.y).toBeGreaterThan(100);
  expect(reached({ radialAccel: 100 }).x - plain.x).toBeGreaterThan(100);
});
