/*
 * Steps a `Frames` by hand: the numbers passed to `run` stand in for the clock, so a long pause is
 * just a larger number. Callbacks push words to `log`, and the expectations read order and count
 * from it. A fresh instance before each test keeps time and tasks from leaking over.
 */
import { beforeEach, expect, test } from 'vitest';
import { Frames } from './frames';
import type { SceneNode } from './node/node';

let frames: Frames;
let log: string[];
const owner = {};
const say = (word: string) => () => void log.push(word);

beforeEach(() => {
  frames = new Frames();
  log = [];
});

test('an error in one callback is reported and the others go on, now and in later frames', () => {
  const errors: unknown[] = [];
  frames.onError = (error) => errors.push(error);
  const fail = () => {
    throw new Error('broken');
  };
  frames.each(owner, fail);
  frames.after(owner, 0, fail);
  frames.each(owner, say('each'));
  frames.run(0);
  frames.run(16);
  expect(log).toEqual(['each', 'each']);
  // Two come from the frame callback, one per run, but a single one from the timer, which leaves
  // the set before its callback throws.
  expect(errors).toHaveLength(3);
});

test('an owner takes its callbacks along, when cleared within the frame and when it was destroyed', () => {
  const dying = { destroyed: false };
  // Clears before the two tasks of `other` have had their turn. They are in the frame's copied
  // list already, so `runAll` has to look them up in the set again.
  frames.each(owner, () => frames.clear(other));
  const other = {};
  frames.each(other, say('cleared'));
  frames.after(other, 0, say('cleared'));
  frames.each(dying, say('dying'));
  frames.run(0);
  dying.destroyed = true;
  frames.run(16);
  expect(log).toEqual(['dying']);
});

test('a timer counts from the moment it was set, not from a frame that lies far back', () => {
  frames.run(0);
  frames.after(owner, 100, say('after'));
  // The timer takes its start from this run, 5000, and so comes due at 5100.
  frames.run(5000);
  expect(log).toEqual([]);
  frames.run(5099);
  expect(log).toEqual([]);
  frames.run(5100);
  frames.run(9000);
  expect(log).toEqual(['after']);
});

test('timers survive a wall clock that is set back', () => {
  frames.run(1_000_000);
  frames.after(owner, 100, say('after'));
  // The step back to 10 counts as 0 ms. After the start at 1_000_016, 50 and 55 add up to 105,
  // past the 100 asked for.
  for (const now of [1_000_016, 10, 60, 115]) frames.run(now);
  expect(log).toEqual(['after']);
});

test('a repeating timer runs once after a long frame and keeps its distance', () => {
  frames.every(owner, 100, say('tick'));
  // Ticks at 100, 1000 and 1100: after the late one the next is due 100 later, and those missed
  // are dropped.
  for (const now of [0, 99, 100, 1000, 1050, 1099, 1100]) frames.run(now);
  expect(log).toHaveLength(3);
});

test('a zero timer that sets itself again runs once a frame', () => {
  const again = () => {
    log.push('again');
    // Added while the frame works through its copied list, so it waits for the next frame instead
    // of looping without end.
    frames.after(owner, 0, again);
  };
  frames.after(owner, 0, again);
  frames.run(0);
  expect(log).toHaveLength(1);
});

test('a tween waits, moves and ends exactly on its targets', () => {
  const node = { x: 0, alpha: 1, destroyed: false } as SceneNode;
  frames.tween(owner, node, { x: 100, alpha: 0 }, 200, { delay: 50, ease: (share) => share ** 2, done: say('done') });
  const seen: number[][] = [];
  // At 150 the share is (150 - 50) / 200 = 0.5, eased to 0.25: x goes from 20 to 40, alpha to
  // 0.75.
  for (const now of [0, 40, 150, 260, 300]) {
    if (now === 40) node.x = 20; // moved by others before the tween begins
    frames.run(now);
    seen.push([node.x, node.alpha]);
  }
  expect(seen).toEqual([
    [0, 1],
    [20, 1],
    [40, 0.75],
    [100, 0],
    [100, 0],
  ]);
  expect(log).toEqual(['done']);
});

test('a tween leaves a destroyed node alone and ends with `still`', () => {
  const gone = { x: 0, destroyed: false } as { x: number; destroyed: boolean } as SceneNode;
  const held = { x: 0, destroyed: false } as SceneNode;
  for (const node of [gone, held]) frames.tween(owner, node, { x: 100 }, 100, { done: say('done') });
  frames.run(0);
  frames.run(50);
  (gone as { destroyed: boolean }).destroyed = true;
  frames.still(held);
  frames.run(200);
  expect([gone.x, held.x]).toEqual([50, 50]);
  expect(log).toEqual([]);
});
