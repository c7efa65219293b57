/*
 * Checks which columns of a group a language selects, and that a shuffled round repeats no line.
 */
import { expect, test } from 'vitest';
import { linesOf, Voices } from './voices';

/**
 * The 0 stands for an empty column and is left out, so the default lines are 11 and 13.
 */
const GROUP = { id: 3, soundIDDefault1: 11, soundIDCN1: 21, soundIDDefault2: 0, soundIDCN2: 22, soundIDDefault3: 13 };

test.each([
  { language: 'cn', lines: [21, 22] },
  { language: 'en', lines: [11, 13] },
  // Every column has "ID" in its name.
  { language: 'id', lines: [11, 13] },
])('a group speaks $language', ({ language, lines }) => {
  expect(linesOf(GROUP, language)).toEqual(lines);
});

test('each line is heard once before any comes again', () => {
  const voices = new Voices([1, 2, 3]);
  // The order within a round is random, so it is sorted before comparing.
  const round = () => [voices.next(), voices.next(), voices.next()].toSorted();
  expect([round(), round()]).toEqual([
    [1, 2, 3],
    [1, 2, 3],
  ]);
  expect(new Voices([]).next()).toBeUndefined();
});
