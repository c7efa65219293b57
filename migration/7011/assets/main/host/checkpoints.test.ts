import { expect, test } from 'vitest';
import { REGISTRATIONS } from '../framework/all-modules';
import { CheckPointKeywordEnum, CheckPointMediator, CheckPointReporter, CheckPointStatusEnum } from './checkpoints';
import { LogStoreMediator } from './logs';

const { BundleBatch1 } = CheckPointKeywordEnum;
const { Done, Fail } = CheckPointStatusEnum;

test('a checkpoint is reported once, and again after a report that didn’t get through', () => {
  const sent: Record<string, unknown>[] = [];
  let isOpen = false;
  const reporter = new CheckPointReporter((_type, record) => {
    if (!isOpen) throw new Error('no page');
    sent.push(record as Record<string, unknown>);
  });
  reporter.setUserContext('name@one@two', 'COIN');
  reporter.setUserContext('name', '');
  reporter.report(BundleBatch1, Done);
  isOpen = true;
  reporter.report(BundleBatch1, Done, { elapsedMs: 0 });
  reporter.report(BundleBatch1, Done);
  reporter.report(BundleBatch1, Fail, { errorMessage: 'x'.repeat(1000) });
  expect(sent).toMatchObject([
    { status: 'done', sequence: 2, elapsedMs: 0, branch: 'two', currency: 'COIN' },
    { status: 'fail', sequence: 3, errorMessage: 'x'.repeat(300) },
  ]);
});

test('reports hear of everything before those who act on it', () => {
  const mediators = Object.values(REGISTRATIONS).flatMap(({ mediator }) => mediator ?? []);
  expect(mediators.slice(0, 2)).toEqual([LogStoreMediator, CheckPointMediator]);
});
