/*
 * Drives the sequence with moves that only write down what they were asked to show and keep their
 * callbacks. Nothing ends until `play` runs those callbacks, so a test can hit the bowls in the
 * middle of a movement. A `!` marks the step that is heard.
 */
import { beforeEach, expect, test } from 'vitest';
import { BowlSequence, type Opening } from './BowlSequence';

/** What the bowls show, and the ends of what they are showing. */
let shown: string[];
let ends: (() => void)[];
let bowls: BowlSequence<Opening>;

beforeEach(() => {
  shown = [];
  ends = [];
  const show = (text: string, ended: () => void) => {
    shown.push(text);
    ends.push(ended);
  };
  bowls = new BowlSequence<Opening>(
    {
      idle: () => {},
      upgrade: (side, level, isHeard, ended) => show(`${side} ${level}${isHeard ? '!' : ''}`, ended),
      open: (side, ended) => show(`${side} opens`, ended),
      comeBack: (side, ended) => show(`${side} back`, ended),
    },
    () => shown.push('prize'),
  );
});

/** All that moves comes to its end, and what follows it. */
function play(): string[] {
  // An end may begin the next step and add another callback, so this goes on until none is left.
  // The oldest ends first, which makes two moving bowls take turns.
  while (ends.length > 0) ends.shift()!();
  return shown.splice(0);
}

test('two quick hits fill a bowl by two levels', () => {
  bowls.grow('blue');
  bowls.grow('blue');
  expect(bowls.levels).toEqual([2, 0]);
  expect(play()).toEqual(['blue 1!', 'blue 2!']);
});

test('a bowl waits for the coins that fill it', () => {
  bowls.grow('green', true);
  expect(shown).toEqual([]);
  bowls.filled('green');
  expect(play()).toEqual(['green 1!']);
});

test('a bowl runs up to the top before it opens, and shows afterwards what it has got meanwhile', () => {
  bowls.setLevels([5, 3]);
  const opening = { opens: ['blue'] } as const;
  bowls.open(opening);
  bowls.grow('blue');
  bowls.grow('green');
  // Blue is to open and starts again from 0, so the hit after the opening makes it 1, though its
  // clips have yet to run from 5 to 7. Green goes from 3 to 4.
  expect(bowls.levels).toEqual([1, 4]);
  expect(play()).toEqual(['blue 6!', 'green 4', 'blue 7!', 'blue opens', 'prize']);
  bowls.grow('green');
  expect(shown).toEqual([]);
  bowls.close(opening);
  bowls.rest(false);
  expect(play()).toEqual(['blue back', 'green 5', 'blue 1!']);
});

test.each([
  { levels: [6, 5], heard: ['green 6!', 'green 7!'] },
  { levels: [5, 5], heard: ['blue 6!', 'blue 7!'] },
] as const)('two bowls open together, once, and the one with the longer way is heard: $levels', ({ levels, heard }) => {
  bowls.setLevels(levels);
  bowls.open({ opens: ['blue', 'green'] });
  const all = play();
  expect(all.filter((text) => text === 'prize')).toHaveLength(1);
  expect(all.slice(-3)).toEqual(['blue opens', 'green opens', 'prize']);
  expect(all.filter((text) => text.endsWith('!'))).toEqual(heard);
});

test('a full bowl grows no further, and clips of the last room end nothing in the next', () => {
  bowls.setLevels([7, 0]);
  bowls.grow('blue');
  bowls.grow('green');
  expect(bowls.levels).toEqual([7, 1]);
  bowls.setLevels([0, 0]);
  // The step of the old green bowl is still waiting to end here. It is shown once for each room,
  // but its end is ignored because another bowl has taken its place.
  bowls.grow('green');
  expect(play()).toEqual(['green 1!', 'green 1!']);
});
