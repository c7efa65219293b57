/*
 * Lets several askers join one key and checks when the shared reading begins, lives on and is
 * aborted; `ask` gives each its own player signal, and `begun` holds the reads that were really
 * begun.
 */
import { expect, test } from 'vitest';
import { SharedReadings } from './shared-readings';

test('who calls off is gone at once and takes it from nobody; with the last the reading ends, and the next begins anew', async () => {
  const begun: { give: (text: string) => void; life: AbortSignal }[] = [];
  const readings = new SharedReadings<string>();
  const ask = () => {
    const player = new AbortController();
    const read = (life: AbortSignal) => new Promise<string>((give) => begun.push({ give, life }));
    const answer = readings.join('carp', read, player.signal).catch(() => 'gone');
    return { answer, leave: () => player.abort() };
  };
  const [first, second] = [ask(), ask()];
  first.leave();
  expect([await first.answer, begun.length, begun[0]!.life.aborted]).toEqual(['gone', 1, false]);
  begun[0]!.give('fish');
  expect(await second.answer).toBe('fish');

  // The first reading left the map when its last waiter was served, so this one begins anew as
  // `begun[1]`.
  const last = ask();
  last.leave();
  expect([await last.answer, begun[1]!.life.aborted]).toEqual(['gone', true]);
  const next = ask();
  begun[2]!.give('better fish');
  expect(await next.answer).toBe('better fish');
});
