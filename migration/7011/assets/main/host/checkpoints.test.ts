/*
 * Pins down two promises of the reports: a checkpoint with its status is written once but may be
 * tried again after a failed write, and the reports' listeners run ahead of the game's own. The
 * first test uses a bare reporter whose writer can refuse, the second starts `Main` with its real
 * work replaced by spies.
 */
import { expect, test, vi } from 'vitest';
import { Main, MainMediator } from '../framework/Main';
import { notify } from '../framework/mvc';
import { AdaptiveViewport } from '../util/CanvasUtil';
import { CheckPointKeywordEnum, CheckPointReporter, CheckPointStatusEnum } from './checkpoints';
import { WebEvent } from './events';

const { BundleBatch1, WebInit } = CheckPointKeywordEnum;
const { Done, Fail } = CheckPointStatusEnum;

test('a checkpoint is reported once, and again after a report that didn’t get through', () => {
  const sent: Record<string, unknown>[] = [];
  let isOpen = false;
  const reporter = new CheckPointReporter((_type, record) => {
    if (!isOpen) throw new Error('no page');
    sent.push(record as Record<string, unknown>);
  });
  reporter.setUserContext('name@one@two', 'COIN');
  // An id without '@' and an empty currency bring nothing new, so 'two' and 'COIN' stay.
  reporter.setUserContext('name', '');
  // The writer throws here, yet number 1 is used up, which is why the first record sent has
  // sequence 2.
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
  const heard: string[] = [];
  vi.spyOn(AdaptiveViewport, 'start').mockReturnValue();
  vi.spyOn(MainMediator.prototype, 'start').mockReturnValue();
  vi.spyOn(MainMediator.prototype, 'onWebInitDone').mockImplementation(() => void heard.push('the game loads'));
  vi.spyOn(CheckPointReporter.prototype, 'report').mockImplementation((checkPoint) => void heard.push(checkPoint));
  new Main().onLoad();
  notify(WebEvent.ON_INIT_DONE);
  expect(heard).toEqual([WebInit, 'the game loads']);
});
