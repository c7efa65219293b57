/*
 * Drives tweens by hand with tweens.run, so that each frame has an exact length and no clock is
 * involved. The running tweens are shared by all tests, which is why they are stopped before each
 * one. Steps write words into the log, whose order shows what ran.
 */
import { beforeEach, expect, test } from 'vitest';
import { Vec3 } from '../math';
import { Node } from '../node/node';
import { Tween, tween } from './tween';
import { tweens } from './tweens';

let node: Node;
let log: string[];

beforeEach(() => {
  Tween.stopAll();
  node = new Node();
  log = [];
});

const say = (word: string) => () => log.push(word);

test('steps follow each other and take over what is left of a frame', () => {
  tween(node)
    .to(1, { position: new Vec3(10, 20), angle: 90 }, { easing: 'quadIn' })
    .call(say('there'))
    .by(1, { position: { x: -10 } })
    .start();
  // Half the time under quadIn is a quarter of the way: 2.5 of 10, 5 of 20 and 22.5 of 90.
  tweens.run(0.5);
  expect([node.position.x, node.position.y, node.angle]).toEqual([2.5, 5, 22.5]);
  // Half a second ends the first step; the other half passes through the call and takes x half of
  // its way from 10 to 0.
  tweens.run(1);
  expect([node.position.x, node.position.y, node.angle, log]).toEqual([5, 20, 90, ['there']]);
  tweens.run(1);
  expect(node.position.x).toBe(0);
});

test.each<{ what: string; run: () => void; said: string }>([
  { what: 'repeats', run: () => tween(node).delay(1).call(say('a')).repeat(2).start(), said: 'a a' },
  {
    what: 'repeats steps that take no time once a frame, not for ever',
    // A round that uses up no time ends the frame, so four frames say it four times.
    run: () => tween(node).call(say('a')).repeatForever().start(),
    said: 'a a a a',
  },
  {
    what: 'waits for the longest of parallel ones',
    // The second frame ends the longer one, and the step after the group still runs in that frame.
    run: () =>
      tween(node)
        .parallel(tween(node).delay(1).call(say('short')), tween(node).delay(2).call(say('long')))
        .call(say('end'))
        .start(),
    said: 'short long end',
  },
  {
    what: 'ends with its target',
    run: () =>
      tween(node)
        .delay(1)
        .call(say('a'))
        .call(() => node.destroy())
        .delay(1)
        .call(say('b'))
        .start(),
    said: 'a',
  },
  {
    what: 'ends when one of its own steps stops it',
    run: () =>
      tween(node)
        .call(say('a'))
        .call(() => Tween.stopAllByTarget(node))
        .call(say('b'))
        .start(),
    said: 'a',
  },
  {
    what: 'begins anew when one of its own steps starts it',
    // The first two calls start the tween again, which makes the round under way stop before "b".
    // At the third the log holds three words, so the round goes on to its end.
    run: () => {
      const again: Tween<Node> = tween(node)
        .call(say('a'))
        .call(() => log.length < 3 && again.start())
        .call(say('b'));
      again.start();
    },
    said: 'a a a b',
  },
])('a tween $what', ({ run, said }) => {
  run();
  for (let frame = 0; frame < 4; frame++) tweens.run(1);
  expect(log.join(' ')).toBe(said);
});
