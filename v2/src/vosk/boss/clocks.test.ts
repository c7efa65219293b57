import { expect, test } from 'vitest';
import { projectPelkoBombPolygon, samplePelkoBombClock } from './bomb-clock';
import { samplePelkoBossClock } from './boss-clock';

// Authority, hosted page and native room each work these out for themselves and must agree.
test.each([
  { ms: 0, phase: 'prelude', clip: 'idle', index: -1, at: [-1960, 0, -500] },
  { ms: 5000, phase: 'bottom', clip: 'in', index: -1, at: [0, -1540, -500] },
  { ms: 6000, phase: 'bottom', clip: 'in', index: -1, at: [0, -756, -500] },
  // Sixty steps a second add up to a little less than three seconds: the clip needs one frame more.
  { ms: (481 * 1000) / 60, phase: 'bottom', clip: 'in', index: -1, at: [0, -756, -500] },
  { ms: (482 * 1000) / 60, phase: 'bottom', clip: 'roar', index: 0, at: [0, -756, -500] },
  { ms: 66_000, phase: 'exited', clip: 'out', index: 2, at: [2960, 0, -500] },
  { ms: 90_000, phase: 'exited', clip: 'out', index: 2, at: [2960, 0, -500] },
])('the boss after $ms ms', ({ ms, phase, clip, index, at }) => {
  const pose = samplePelkoBossClock(ms, true);
  expect(pose).toMatchObject({ phase, clip, sequenceIndex: index, elapsedMs: ms, frozen: true });
  expect(pose.root.position).toEqual(at);
});

test('the bomb tumbles, and its outline with it', () => {
  const pose = samplePelkoBombClock(0);
  expect(pose.rotation[3]).toBeCloseTo(Math.cos(0.025) ** 2, 12);
  const [corner] = projectPelkoBombPolygon([{ x: 100, y: 0 }], samplePelkoBombClock(1000));
  // A turn about the depth axis, seen through one about the width.
  const angle = 61 * 0.05;
  expect(corner!.x).toBeCloseTo(100 * Math.cos(angle), 6);
  expect(corner!.y).toBeCloseTo(-100 * Math.sin(angle) * Math.cos(angle), 6);
  expect(() => samplePelkoBombClock(-1)).toThrow('PELKO_BOMB_CLOCK');
  expect(() => samplePelkoBossClock(Number.NaN)).toThrow('PELKO_BOSS_CLOCK_TIME');
});
