/*
 * Checks that a winking shot is hidden just while it has a target, and that losing the target ends
 * that hidden flight. The second table starts from a map with one flight, `a`, and compares the
 * map's size, the count of disposals and the node together, so a refusal must leave all three
 * untouched.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { pymWinkVisible, replacePymWinkFlight } from './PymWinkPresentation';

test.each([
  { movement: 'wink', target: 'fish', visible: false },
  { movement: 'wink', target: '', visible: true },
  { movement: 'wink', target: undefined, visible: true },
  { movement: 'normal', target: 'fish', visible: true },
])('a "$movement" shot at "$target": visible $visible', ({ movement, target, visible }) => {
  expect(pymWinkVisible(movement, target)).toBe(visible);
});

test.each([
  { why: 'lost its target', lost: 'a', replaced: true },
  { why: 'flies in sight', lost: 'a', flies: 'normal', replaced: false },
  { why: 'is not named', lost: 'b', replaced: false },
  { why: 'has no new flight', lost: 'a', projectiles: [], replaced: false },
  { why: 'winks on', lost: 'a', movement: 'wink', replaced: false },
])('of a shot that $why, the old flight ends: $replaced', (row) => {
  // A row gives only what departs from the case that succeeds. Where `b` is lost, the projectiles
  // include it but no flight has that id, so nothing ends.
  const { lost, replaced, flies = 'wink', movement = 'normal', projectiles = [{ id: 'a' }, { id: 'b' }] } = row;
  let ended = 0;
  const shot = { node: new SceneNode(), animation: { dispose: () => ended++ }, pymMovement: flies };
  const flying = new Map([['a', shot]]);
  const mechanic = { pymMovement: movement, pymTargetLost: { projectileId: lost } };
  expect(replacePymWinkFlight({ mechanic, projectiles }, flying)).toBe(replaced);
  expect([flying.size, ended, shot.node.destroyed]).toEqual(replaced ? [0, 1, true] : [1, 0, false]);
});
