/*
 * Runs the host layer in a real page, first as a page and then as the app, which a global marks.
 * Subscriptions, storage, visibility and spoken status must each switch with that mark. The last
 * test follows the timing of spoken sums on a page's element.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { startStage, type Stage } from '../../../engine/index';
import { attachAccessibleButton } from '../ui/AccessibleButton';
import { SemanticStatus } from './BrowserSemantics';
import { browserDocument, hostDocumentEvents, hostStorage, hostWindowEvents, isHidden } from './RuntimeHost';

/**
 * The mark is read anew at each call, so setting or deleting it switches the already imported
 * module between page and app.
 */
const host = globalThis as { HarnelNative?: unknown; HarnelNativeStorage?: unknown };
let stage: Stage | undefined;

afterEach(() => {
  stage?.destroy();
  stage = undefined;
  vi.restoreAllMocks();
  // Left in place, it would leave the next test's status without an element.
  delete host.HarnelNative;
  delete host.HarnelNativeStorage;
});

test('in a page, subscriptions go to its window and document as they are', () => {
  const [blurred, changed] = [vi.fn(), vi.fn()];
  hostWindowEvents.addEventListener('blur', blurred, { once: true });
  hostDocumentEvents.addEventListener('visibilitychange', changed);
  // The second round must reach neither listener: `once` has used up the first, and the second was
  // removed after its first call.
  for (let times = 0; times < 2; times++) {
    window.dispatchEvent(new Event('blur'));
    document.dispatchEvent(new Event('visibilitychange'));
    hostDocumentEvents.removeEventListener('visibilitychange', changed);
  }
  expect(blurred).toHaveBeenCalledOnce();
  expect(changed).toHaveBeenCalledOnce();
});

test('in the app, the stage stands for window and document, and the page stays untouched', async () => {
  host.HarnelNative = {};
  host.HarnelNativeStorage = { getItem: () => 'kept' };
  const [key, changed] = [vi.fn(), vi.fn()];
  // No stage runs yet, so this subscription is dropped, not kept for later; the same listener has
  // to be added again below.
  hostWindowEvents.addEventListener('keydown', key);
  stage = await startStage({ autoStart: false });
  // Counted after the stage has started, so that whatever its start adds doesn't matter.
  const elements = document.querySelectorAll('*').length;
  attachAccessibleButton(stage.root, 'shop').setPressed(true);
  new SemanticStatus().textContent = 'hall';
  hostWindowEvents.addEventListener('keydown', key);
  // A listener already held for its type is skipped, so one key press still makes one call.
  hostWindowEvents.addEventListener('keydown', key);
  hostDocumentEvents.addEventListener('visibilitychange', changed);

  // Only a code is given, so `key` is empty and 27 is looked up as Escape.
  window.dispatchEvent(new KeyboardEvent('keydown', { keyCode: 27 }));
  expect(key.mock.calls).toEqual([[expect.objectContaining({ type: 'keydown', key: 'Escape', repeat: false })]]);
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  expect(changed).toHaveBeenCalledWith({ type: 'visibilitychange' });
  expect([isHidden(), browserDocument(), hostStorage(true).getItem('x')]).toEqual([true, undefined, 'kept']);
  hostWindowEvents.removeEventListener('keydown', key);
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'a' }));
  expect(key).toHaveBeenCalledOnce();
  expect(document.querySelectorAll('*').length).toBe(elements);
});

test('sums are told at once and then every few seconds, a new screen always at once', () => {
  vi.useFakeTimers();
  const status = new SemanticStatus();
  const told = () => status.element!.textContent;
  status.textContent = 'hall';
  status.followSums('9 coins');
  expect(told()).toBe('9 coins');
  // 8 starts the wait and 7 only replaces the value, so the element lags behind `textContent`
  // until the timer fires.
  for (const sum of [8, 7]) status.followSums(`${sum} coins`);
  expect([told(), status.textContent]).toEqual(['9 coins', '7 coins']);
  vi.advanceTimersByTime(5000);
  expect(told()).toBe('7 coins');
  status.followSums('6 coins');
  // Setting the text directly cancels the waiting timer, so the 6 is never told.
  status.textContent = 'hall';
  vi.advanceTimersByTime(5000);
  expect(told()).toBe('hall');
  status.remove();
  vi.useRealTimers();
});
