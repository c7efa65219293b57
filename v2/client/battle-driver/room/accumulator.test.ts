/*
 * Presses collect four times against a fake battle and checks, by the operation ids it was sent,
 * which presses repeat a request and which start a new one.
 */
import { expect, test } from 'vitest';
import { DomainError } from '../../../src/primitives';
import { bindCalls, calls, state } from '../../main';
import { FakeBattle, snapshotOf } from '../testing/fake-battle';
import { collectAccumulator } from './accumulator';
import { install } from './install';

test('a collect whose fate is unknown is asked for again, not anew', async () => {
  const battle = new FakeBattle(7003);
  bindCalls({ roomAction: (method, body) => calls.rpc(method, body as never) });
  install(snapshotOf(7003, []));
  const answers = [
    () => Promise.reject(new DomainError('REQUEST_TIMEOUT')),
    () => Promise.reject(new DomainError('SOURCE_ACCUMULATOR_NOT_READY')),
    () => ({ balance: '7000', accumulator: { revision: 2 } }),
    () => ({ balance: '7000', accumulator: { revision: 2 } }),
  ];
  battle.answer = () => answers.shift()!();
  // Each press waits for the one before, and its rejection is swallowed so that the loop reaches
  // all four answers.
  for (let press = 0; press < 4; press++) await collectAccumulator().catch(() => {});
  const ids = battle.requests.map(({ body }) => body.operationId);
  // Each id is replaced by the place where it first occurs. The timeout leaves the first id in
  // use, so press two repeats it (0, 0); the definite refusal and then the success each lead to a
  // new id (2, 3).
  expect(ids.map((id) => ids.indexOf(id))).toEqual([0, 0, 2, 3]);
  expect(state.room!.members[0]).toMatchObject({ balance: '7000', accumulator: { revision: 2 } });
});
