/*
 * Plays the backpack through presses at fixed points of the stage and reads back the texts on it.
 * The art holds no pictures, so the plain shapes and captions are what gets tested. One test
 * follows a use from question to answer, the other covers an empty list and a refused use.
 */
import { expect, test, vi } from 'vitest';
import { Hand } from '../testing/hand';
import { showVoskBackpack } from './backpack';
import type { BackpackItem } from '../../../../src/vosk/backpack';

const things = (count: number): BackpackItem[] =>
  Array.from({ length: count }, (_, i) => ({ id: `${i}`, display_id: `kind ${i}`, title: `thing ${i}` }));

/**
 * The details stand at (360, 10) from the middle of the stage and the button 210 below that: 960 +
 * 360 and 540 + 10 + 210.
 */
const USE = [1320, 760] as const;
const [CONFIRM, CANCEL] = [
  [850, 648],
  [1070, 648],
] as const;
/**
 * The pager is at 960 - 226 + 274 and 540 + 318; the first cell at 960 - 490 and 540 - 200.
 */
const [NEXT, FIRST_CELL] = [
  [1008, 858],
  [470, 340],
] as const;

function open(items: readonly BackpackItem[], onUse: (id: string) => Promise<readonly BackpackItem[] | undefined>) {
  const hand = new Hand();
  const art = { item: async () => undefined };
  showVoskBackpack(hand.room, { art, items, onUse, onClose: () => {} });
  return hand;
}

test('the last thing of the last page is used once, and the pages follow', async () => {
  const used: string[] = [];
  // Replaced when a use begins, so the test decides when the answer comes.
  let answer = (_: BackpackItem[]) => {};
  const hand = open(things(13), (id) => {
    used.push(id);
    return new Promise((resolve) => (answer = resolve));
  });
  // Thirteen things make two pages. The second press on the pager has to stay on the last one.
  hand.pressAll(NEXT, NEXT, FIRST_CELL);
  expect(hand.texts()).toEqual(expect.arrayContaining(['2 / 2', 'thing 12']));
  // The cancelled question uses nothing, the confirmed one uses thing 12, and the third round
  // falls into the wait for the answer, when no question opens.
  hand.pressAll(USE, CANCEL, USE, CONFIRM, USE, CONFIRM);
  expect(used).toEqual(['12']);
  // With twelve left, the selection moves from 12 to 11 and the page from the second to the only
  // one.
  answer(things(12));
  await vi.waitFor(() => expect(hand.texts()).toContain('thing 11'));
  expect(hand.texts()).not.toContain('2 / 2');
  expect(hand.shots).toBe(0);
});

test('an empty backpack says so and uses nothing; a failed use leaves everything as it was', async () => {
  const onUse = vi.fn(() => Promise.reject(new Error('KEEL_REFUSED')));
  const empty = open([], onUse);
  expect(empty.texts()).toEqual(expect.arrayContaining(['未获得任何道具', '--']));
  // No question opens without an entry, so the second press has nothing to confirm.
  empty.pressAll(USE, CONFIRM);
  expect(onUse).not.toHaveBeenCalled();

  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const hand = open(things(2), onUse);
  const before = hand.texts();
  hand.pressAll(USE, CONFIRM);
  await vi.waitFor(() => expect(log).toHaveBeenCalledWith('[voskBackpack] use failed', '0', 'KEEL_REFUSED'));
  // A refusal is logged and the list isn't refreshed, so the texts stay the same.
  expect(hand.texts()).toEqual(before);
});
