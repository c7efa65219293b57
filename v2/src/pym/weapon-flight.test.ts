/*
 * Checks the corner points of a shot's path, and the limit on its bounces.
 */
import { expect, test } from 'vitest';
import { weaponFlight } from './weapon-flight';

const at = (x: number, y: number) => ({ x, y });

// Speed times six seconds is the length flown: 200 gives 1200 units, 700 up to the top edge and
// 500 back down.
test.each([
  { why: 'up to its end', from: at(640, 700), aim: at(640, 0), speed: 100, path: [at(640, 700), at(640, 100)] },
  {
    why: 'back from the top',
    from: at(640, 700),
    aim: at(640, 0),
    speed: 200,
    path: [at(640, 700), at(640, 0), at(640, 500)],
  },
  {
    why: 'back from a corner',
    from: at(1180, 620),
    aim: at(1280, 720),
    speed: 50,
    path: [at(1180, 620), at(1280, 720), at(1167.868, 607.868)],
  },
  {
    why: 'back into the field',
    from: at(640, 730),
    aim: at(640, 740),
    speed: 5,
    path: [at(640, 730), at(640, 730), at(640, 700)],
  },
  { why: 'nowhere without an aim', from: at(5, 5), aim: at(5, 5), speed: 200, path: [at(5, 5)] },
])('a shot flies $why', ({ from, aim, speed, path }) => {
  expect(weaponFlight(from, aim, { speed, bounces: 16 })).toEqual(path);
});

test('a shot ends at the edge after its last bounce', () => {
  expect(weaponFlight(at(640, 700), at(640, 0), { speed: 1e5, bounces: 0 })).toHaveLength(2);
  // Bounces are capped at 128, which makes 129 segments and, with the muzzle, 130 points. The
  // speed is high enough that the length doesn't run out first.
  expect(weaponFlight(at(640, 700), at(640, 0), { speed: 1e5, bounces: 500 })).toHaveLength(130);
});
