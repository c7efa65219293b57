/*
 * Pins down how a display id becomes a picture name, how a heap of items becomes sorted entries,
 * and how the seconds left become text.
 */
import { expect, test } from 'vitest';
import { backpackEntries, itemSpriteName, remainText } from './backpack';

/**
 * No picture exists here for 10x20, so an id that asks for it falls back to the cheapest one
 * ending in x20: 2x20 wins over 5x20.
 */
const PICTURES = new Set(['item_freebullet_5x20', 'item_freebullet_2x20', 'item_freebullet_10x30']);

test.each([
  ['Laser_Bomb', 'item_bomb', 'item_bomb'],
  ['FREE 10 x 30', 'item_freebullet_10x30', 'item_freebullet_10x30'],
  ['FREE 10x20', 'item_freebullet_10x20', 'item_freebullet_2x20'],
  ['FREE 20', undefined, 'item_freebullet_2x20'],
  ['FREE 0', undefined, undefined],
  ['Ticket 5x20', undefined, undefined],
])('the picture of %s', (displayId, exact, inPackage) => {
  expect(itemSpriteName(displayId)).toBe(exact);
  expect(itemSpriteName(displayId, PICTURES)).toBe(inPackage);
});

test('things of one kind are one entry, and the first to expire is the one that is used', () => {
  const item = (id: string, displayId: string, expires = 0) => ({ id, display_id: displayId, expired_time: expires });
  // At time 500 the item that expires at 500 is already gone, and the one with an empty id is
  // skipped. Two of 10x20 remain, and the one for 600 lends the entry its id.
  const items = [
    item('odd', 'Ticket'),
    item('bomb', 'Bomb_1_20', 900),
    item('later', 'FREE 10x20', 800),
    item('gone', 'FREE 10x20', 500),
    item('sooner', 'FREE 10x20', 600),
    item('cheaper', 'FREE 2x20', 900),
    item('', 'Wheel'),
  ];
  const entries = backpackEntries(items, 500);
  expect(entries.map(({ id, count }) => `${id} ${count}`)).toEqual(['cheaper 1', 'sooner 2', 'bomb 1', 'odd 1']);
  expect(entries[2]!.frame).toBe('item_frame3');
});

test.each([
  [0, '--'],
  [9007199254740, '长期有效'],
  [100.5, '已过期'],
  [100 + 3723, '剩余 01:02:03'],
  [100 + 86400 + 7384, '剩余 1天02:03:04'],
])('a thing that expires at %d has', (expires, text) => {
  expect(remainText(expires, 100)).toBe(text);
});
