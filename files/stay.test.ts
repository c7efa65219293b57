/*
 * Checks what leaving a game does to readings under way or asked for later, and when kept art is
 * freed. Both tests write to the same module state, so in file order the second finds game 1
 * already chosen.
 */
import { expect, test } from 'vitest';
import { fateOf } from './file-fate';
import { beginStay, endStay, isLeft, keepArt, readInStay } from './stay';

test('what hasn’t come when the player leaves a game counts as lost, and comes at his next visit', async () => {
  const begun: AbortSignal[] = [];
  const never = (life: AbortSignal) => {
    begun.push(life);
    return new Promise<string>(() => {});
  };
  const fate = (reading: Promise<unknown>) => reading.catch(fateOf);
  beginStay(1);
  const coming = fate(readInStay('carp', never));
  endStay();
  expect([await coming, begun[0]!.aborted]).toEqual(['FILE_LOST', true]);
  // The stay's signal is aborted already, so `join` throws before it begins a read, and `begun`
  // stays at one.
  expect([await fate(readInStay('pike', never)), begun.length]).toEqual(['FILE_LOST', 1]);
  beginStay(1);
  expect(await readInStay('carp', async () => 'fish')).toBe('fish');
});

test('a game’s art is kept while the player is in the hall or comes back, and freed once when he chooses another', () => {
  const freed: string[] = [];
  const free = () => void freed.push('carp');
  beginStay(1);
  keepArt(free);
  keepArt(free);
  endStay();
  beginStay(1);
  expect([freed, isLeft(1)]).toEqual([[], false]);
  beginStay(2);
  beginStay(1);
  expect([freed, isLeft(1), isLeft(2)]).toEqual([['carp'], false, true]);
});
