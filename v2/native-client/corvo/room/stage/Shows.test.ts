/*
 * Checks how long a two-second show lasts when frames are slow. A frame counts for at most 0.25
 * seconds of play, so with frames of 5 seconds it takes about eight of them, some 40 seconds.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { Shows } from './Shows';

test.each([
  { why: 'as long at 6 frames a second as at 60', frameMs: 1000 / 6, lasts: [2000, 2200] },
  { why: 'over more than one frame where each is a stall', frameMs: 5000, lasts: [35_000, 45_000] },
])('a show of two seconds goes on $why', ({ frameMs, lasts: [least = 0, most] }) => {
  const shows = new Shows();
  let isOver = false;
  let now = 0;
  shows.begin(now);
  shows.add(new SceneNode('show'), { seconds: 2, ended: () => (isOver = true) });
  while (!isOver) {
    shows.begin((now += frameMs));
    shows.tick();
  }
  expect(now).toBeGreaterThanOrEqual(least);
  expect(now).toBeLessThanOrEqual(most!);
});
