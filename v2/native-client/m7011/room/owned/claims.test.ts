/*
 * Checks which bowls count as offered and what a claim does after a refusal. The second test runs
 * the real Claims against a small table whose clock moves only when a job is asked for, so the
 * waiting takes no real time. Once that clock is past the silence, the table swaps its offer for
 * the one under test.
 */
import { expect, test, vi } from 'vitest';
import type { M7011Table } from '../M7011Table';
import type { Choices } from '../specials/Choices';
import { Claims, isOffered } from './claims';

/**
 * The dual route opens both bowls, yet a budget of '0' closes the second, hence [true, false] for
 * this offer as it stands.
 */
const offer = {
  claimId: 'c1',
  claimRevision: 2,
  claimRoute: 'dual',
  faBudgetUnits: '500',
  caiBudgetUnits: '0',
} as const;

test.each([
  ['nothing is known', undefined, [false, false]],
  ['nothing is offered', { faBudgetUnits: '500', caiBudgetUnits: '500' }, [false, false]],
  ['both, but one is empty', offer, [true, false]],
  ['both', { ...offer, caiBudgetUnits: '7' }, [true, true]],
  ['one of them', { ...offer, claimRoute: 'cai', caiBudgetUnits: '7' }, [false, true]],
] as const)('bowls to choose: %s', (_, state, expected) => {
  expect([isOffered(state, 0), isOffered(state, 1)]).toEqual(expected);
});

const fa = { claimId: 'c1', claimRevision: 2, claimRoute: 'fa', faBudgetUnits: '500', caiBudgetUnits: '7' };

/** Some authorities are silent for so long. */
const REST_MS = 3500;

// The third column lists the revisions sent. With a dual offer the retry stops before sending
// because the route is no longer 'fa', so just 2 goes out; with a new revision on the same route 2
// is followed by 3.
test.each([
  ['asked which one he wants when the other is full, too', { ...fa, claimRevision: 3, claimRoute: 'dual' }, [2], true],
  ['given it when it is offered anew', { ...fa, claimRevision: 3 }, [2, 3], false],
  ['told why when nothing has changed', fa, [2], false],
])('whose bowl is refused is %s', async (_, next, sent, mustChoose) => {
  const send = vi.fn<(claim: { expectedRevision: number }) => Promise<boolean>>();
  send.mockRejectedValueOnce(new Error('REFUSED')).mockResolvedValue(true);
  let answer: Promise<unknown> = Promise.resolve();
  let now = 0;
  const table = {
    owned: fa,
    model: { stateAt: now },
    canClaim: true,
    host: { link: { settled: async () => {} }, run: (work: Promise<unknown>) => void (answer = work) },
    // Claims looks every 100 ms, so the 36th look brings the clock to 3600, the first value above
    // 3500, and the new offer appears together with a new state time.
    job(ms: number, step: () => void) {
      now += ms;
      if (now > REST_MS) Object.assign(table, { owned: next, model: { stateAt: now } });
      step();
    },
  };
  const claims = new Claims(table as unknown as M7011Table, { send, nextId: () => 'o1' } as unknown as Choices);
  claims.take(0);
  const outcome = await answer.catch(String);
  expect(outcome).toBe(next === fa ? 'Error: REFUSED' : undefined);
  expect(send.mock.calls.map(([{ expectedRevision }]) => expectedRevision)).toEqual(sent);
  expect(claims.mustChoose).toBe(mustChoose);
});
