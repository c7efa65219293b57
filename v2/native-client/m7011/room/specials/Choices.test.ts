/*
 * Checks which failures of a bonus choice reach the host. An outdated revision is swallowed, while
 * another code rejects the promise that was handed to run.
 */
import { expect, test, vi } from 'vitest';
import { DomainError } from '../../../../src/primitives';
import type { M7011Table } from '../M7011Table';
import { Choices } from './Choices';

test.each([
  { code: 'MIRROR_SPECIAL_REVISION', isTold: false },
  { code: 'REQUEST_TIMEOUT', isTold: true },
])('a choice that fails with $code is told: $isTold', async ({ code, isTold }) => {
  // Phase, revision and an expiry of 100 against a now of 50 pass every check, so the request is
  // really made.
  const special = { id: 'gold', revision: 1, phase: 'choice', expiresAt: 100 };
  const runs: Promise<unknown>[] = [];
  const link = { isCurrent: true, isBusy: false, isBound: true, request: () => Promise.reject(new DomainError(code)) };
  const specials = { get: () => special, choose: () => ({ operationId: 'one' }), result: vi.fn() };
  const host = { link, stop: vi.fn(), run: (work: Promise<unknown>) => runs.push(work) };
  const choices = new Choices({ now: 50, specials, host } as unknown as M7011Table, () => {});
  choices.choose(special, 2);
  const [told] = await Promise.allSettled(runs);
  expect(told!.status).toBe(isTold ? 'rejected' : 'fulfilled');
  // Either way the next choice must be possible again.
  expect(choices.isUnderWay).toBe(false);
});
