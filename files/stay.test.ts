import { expect, test } from 'vitest';
import { fateOf } from './file-fate';
import { beginStay, endStay, readInStay } from './stay';

test('what hasn’t come when the player leaves a game counts as lost, and comes at his next visit', async () => {
  const begun: AbortSignal[] = [];
  const never = (life: AbortSignal) => {
    begun.push(life);
    return new Promise<string>(() => {});
  };
  const fate = (reading: Promise<unknown>) => reading.catch(fateOf);
  beginStay();
  const coming = fate(readInStay('carp', never));
  endStay();
  expect([await coming, begun[0]!.aborted]).toEqual(['FILE_LOST', true]);
  expect([await fate(readInStay('pike', never)), begun.length]).toEqual(['FILE_LOST', 1]);
  beginStay();
  expect(await readInStay('carp', async () => 'fish')).toBe('fish');
});
