/*
 * Holds three adapters of a hosted game to what they may change in it: the restored countdown, the
 * guarded reset at a game's end, and the exchange panel. Plain objects with only the members an
 * adapter touches take the game's place, and their fields and recorded calls are compared
 * afterwards. The reset test collects callbacks instead of waiting for a clock, so it decides
 * itself who owns the game when they fire.
 */
import { expect, test, vi } from 'vitest';
import { guardNativeEndReset } from './end-reset';
import { presentWdExchange, type ExchangeMode } from './exchange-panel';
import { restoreNativeFreeTimer } from './free-timer';
import type { GameMain, PlayerInfo } from './game';

test('the game’s countdown of free bullets ends with the authority’s', () => {
  const setFreeBulletBarWidth = vi.fn();
  const main = { CD_TIME: [0, 0], startTime: [0, 0], setFreeBulletBarWidth } as unknown as GameMain;
  // Of a span of 120 000 ms, 30 000 are left, so 90 000 have passed by 200 000 and the start has
  // to be 110 000. The bar gets the same quarter: 0.25 × 0.83333 = 0.2083325.
  restoreNativeFreeTimer(main, 1, 30_000, 200_000);
  expect(main).toMatchObject({ CD_TIME: [0, 120_000], startTime: [0, 110_000] });
  expect(setFreeBulletBarWidth).toHaveBeenCalledWith(expect.closeTo(0.2083325), 1);
  // One millisecond more than the whole span can't be left.
  expect(() => restoreNativeFreeTimer(main, 1, 120_001)).toThrow('VOSK_FREE_CLOCK');
  expect(() => restoreNativeFreeTimer({} as GameMain, 1, 1)).toThrow('VOSK_FREE_TIMER_CONTRACT');
});

test('the reset at a game’s end spares the game that has begun by then', () => {
  const put: (() => void)[] = [];
  const timer = { setTimeout: (callback: () => void, _seconds: number) => put.push(callback) };
  const native = timer.setTimeout;
  const game = { customBonusGameType: 4, unlockShootByBonus: vi.fn() };
  const other = vi.fn();
  let isOwner = true;
  const end = () => {
    timer.setTimeout(() => {
      game.customBonusGameType = 0;
      game.unlockShootByBonus();
    }, 1);
    timer.setTimeout(() => other(), 1);
    throw new Error('torn');
  };
  // The end fails after it has put both callbacks. The timer still has to get its own `setTimeout`
  // back, and the callbacks stay guarded.
  expect(() => guardNativeEndReset(timer, () => isOwner, end)).toThrow('torn');
  expect(timer.setTimeout).toBe(native);
  isOwner = false;
  // Ownership is asked when a callback fires, not when it is put: the same reset is held back now
  // and runs in the second round. The unrelated callback runs regardless.
  for (const callback of put) callback();
  expect([game.customBonusGameType, other.mock.calls.length]).toEqual([4, 1]);
  isOwner = true;
  for (const callback of put) callback();
  expect(game.customBonusGameType).toBe(0);
});

const VIEW = {
  schema: 1,
  ratio: '2:1',
  bank: { wholeCoins: '9', remainderUnits: 4, version: 1 },
  credit: '12',
} as const;

/** An open panel that notes which of its methods were called. */
function panelOf(main: object = {}) {
  const calls: string[] = [];
  const fields = { exchangeNode: { active: true }, topMask: { active: true }, _creditToExchange: 0 };
  // A name in `fields` yields its value; other names yield a function that notes its call. Writes
  // reach `fields`, as there is no `set` trap.
  const exchangeUI = new Proxy(fields, {
    get: (target, name: keyof typeof fields) =>
      name in target ? target[name] : (value: unknown) => calls.push(value === undefined ? name : `${name} ${value}`),
  });
  return {
    calls,
    fields,
    game: { isSendExchange: true, exchangeUI, ...main } as unknown as GameMain,
    info: {} as PlayerInfo,
  };
}

test.each<[ExchangeMode, string | undefined, string[]]>([
  ['open', '5', ['showUI', 'setExchangeCreditNumber 5', 'setUserMoneyNumber 9.8', 'setCurrentCreditNumber 12']],
  ['complete', undefined, ['hideUI', 'setCurrentCreditNumber 12', 'setUserMoneyNumber 9.8']],
  // An exchange is on its way: the panel keeps what it shows.
  ['sync', undefined, ['setCurrentCreditNumber 12', 'setUserMoneyNumber 9.8']],
  ['credit', undefined, ['setCurrentCreditNumber 12', 'setUserMoneyNumber 9.8']],
])('the exchange panel on "%s"', (mode, pending, calls) => {
  const panel = panelOf();
  presentWdExchange(panel.game, panel.info, VIEW, mode, pending);
  expect(panel.info).toMatchObject({ balance: 9.8, credit: 12, ratio: '2:1', ratioValue: 0.5 });
  // `toEqual` fixes the order too, and rules out further calls.
  expect(panel.calls).toEqual(['setRatio 2:1', ...calls, 'setAutoQuickBtnInteractable false']);
});

test('a failed exchange gives the panel back, a bank that it can’t show is refused', () => {
  const { game, info, fields } = panelOf();
  presentWdExchange(game, info, VIEW, 'error');
  expect([game.isSendExchange, fields.topMask.active]).toEqual([false, false]);
  // In hundredths this is 9007199254741000, just above `Number.MAX_SAFE_INTEGER`,
  // 9007199254740991.
  const bank = { ...VIEW.bank, wholeCoins: '90071992547410' };
  expect(() => presentWdExchange(game, info, { ...VIEW, bank })).toThrow('WD_BANK_UNSAFE_DISPLAY');
  expect(() => presentWdExchange({} as GameMain, info, VIEW)).toThrow('WD_EXCHANGE_UI_REQUIRED');
});
