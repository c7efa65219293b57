import { expect, test } from 'vitest';
import { isOffered } from './claims';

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
