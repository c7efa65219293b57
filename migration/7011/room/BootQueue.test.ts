/*
 * Checks, by the order of calls alone, which early messages the queue keeps and how the scope
 * undoes an aborted start.
 */
import { expect, test } from 'vitest';
import { Mirror7011BootQueue } from './BootQueue';
import { Mirror7011BootScope } from './BootScope';

const snapshot = (at: number) => ({ type: 'mirror7011.room.snapshot', snapshot: { at } });
const event = (at: number) => ({ type: 'mirror7011.room.event', event: { at } });
const stop = { type: 'mirror7011.stop' };

test('the newest state comes first, and only what happened after it', () => {
  const queue = new Mirror7011BootQueue();
  for (const message of [event(5), snapshot(4), stop, event(9), snapshot(6), event(6), snapshot(5)])
    queue.push(message);
  // Snapshot 6 drops event 5, which was held, and event 6, since an equal time counts as told;
  // snapshot 5 comes too late to replace it.
  expect(queue.drain()).toEqual([snapshot(6), stop, event(9)]);
  expect(queue.size).toBe(0);
  // The drain also forgot snapshot 6, so even events 0 to 6 count towards the 512.
  for (let at = 0; at < 512; at++) queue.push(event(at));
  expect(() => queue.push(stop)).toThrow('MIRROR7011_BOOT_QUEUE_LIMIT');
});

// What is owned after the abort is released at once, before the throw.
test('a start that is called off gives back what it had made, the newest first', () => {
  const controller = new AbortController();
  const scope = new Mirror7011BootScope(controller.signal);
  const released: string[] = [];
  scope.own(() => released.push('scene'));
  scope.own(() => released.push('sound'));
  controller.abort();
  expect(() => scope.own(() => released.push('late'))).toThrow('MIRROR7011_BOOT_ABORTED');
  scope.dispose();
  expect(released).toEqual(['sound', 'scene', 'late']);
});
