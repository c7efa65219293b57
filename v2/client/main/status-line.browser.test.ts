/*
 * Checks in a browser which text wins the one status line when passing texts, lasting words, a
 * button and a silent connection compete for it. Each test gets a new paragraph, but the module's
 * own variables live on between tests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { usePage } from './page';
import { LINE_UNSTEADY } from './player-texts';
import { leaveNotice, leaveWord, log, offerWayOn, tellSilence } from './status-line';

let line: HTMLElement;

beforeEach(() => {
  line = document.body.appendChild(document.createElement('p'));
  line.id = 'status';
  usePage(document);
});
afterEach(() => {
  vi.useRealTimers();
  line.remove();
});

test('the only way on stays until it is taken, whatever else there is to tell', () => {
  const taken: string[] = [];
  offerWayOn('大厅加载失败', '重试', () => taken.push('again'));
  log('本次累计返水 3 金币');
  // `textContent` includes the button's caption, so 重试 follows whichever text is shown.
  expect(line.textContent).toBe('本次累计返水 3 金币重试');
  log('');
  expect(line.textContent).toBe('大厅加载失败重试');
  line.querySelector('button')!.click();
  expect(taken).toEqual(['again']);
  expect(line.hidden).toBe(true);
});

test('the press that shows that a notice is read counts', async () => {
  const run = vi.fn();
  offerWayOn('大厅加载失败', '重试', run);
  leaveNotice('已结算离桌');
  // A real click begins with a pointer press, which already redraws the line for the notice. The
  // button must stay in place meanwhile, or the click would be lost.
  await userEvent.click(line.querySelector('button')!);
  expect(run).toHaveBeenCalledOnce();
});

test('a silent line is told of for as long as it is silent, and takes nothing away that is told', () => {
  vi.useFakeTimers();
  const shownAfter = (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000);
    return line.textContent;
  };
  leaveWord('本桌暂停中');
  tellSilence(true);
  expect(shownAfter(20)).toBe(LINE_UNSTEADY);
  tellSilence(false);
  expect(shownAfter(20)).toBe('本桌暂停中');
  tellSilence(true);
  log('正在结算');
  expect(shownAfter(20)).toBe(LINE_UNSTEADY);
  tellSilence(false);
  // No hiding time runs during the silence. It starts anew at its end, so the text is there after
  // 5 seconds and gone after 10, the limit being 6.5.
  expect([shownAfter(5), shownAfter(5)]).toEqual(['正在结算', '']);
});

test('a notice waits for its player, and then stays as long as he needs to read it', () => {
  vi.useFakeTimers();
  const shownAfter = (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000);
    return line.textContent;
  };
  leaveNotice('已结算离桌');
  expect(shownAfter(600)).toBe('已结算离桌');
  document.body.dispatchEvent(new KeyboardEvent('keydown', { bubbles: true }));
  expect([shownAfter(5), shownAfter(5)]).toEqual(['已结算离桌', '']);
  leaveNotice('已结算离桌');
  log('该场次已关闭');
  document.body.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  // The later text has replaced the notice, so the press doesn't bring the notice back, and the
  // text goes by its own timer.
  expect([shownAfter(5), shownAfter(5)]).toEqual(['该场次已关闭', '']);
});
