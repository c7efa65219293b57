/*
 * Drives the dialog through touches and views, and reads the outcome from the fake panel, the
 * model and the messages sent. Each test starts with the dialog already open on the same view; the
 * fake tweens end at once, so results can be read right after each call.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { WdExchangeView } from '../../../../src/vosk/bridge';
import { FakePelkoGame } from '../../renderer/testing/FakePelkoGame';
import type { SpaceNode } from '../../renderer/testing/SpaceNode';
import { installPelkoExchangeUi, type PelkoExchangeDialog } from './ExchangeDialog';

/**
 * Each remainder unit is worth 20 hundredths of a coin: 12 coins and 2 units make 1240 hundredths,
 * shown as 12.4.
 */
const VIEW: WdExchangeView = {
  schema: 1,
  ratio: '1:5',
  bank: { wholeCoins: '12', remainderUnits: 2, version: 1 },
  credit: '60',
};

let game: FakePelkoGame;
let dialog: PelkoExchangeDialog;
const onChange = vi.fn();
const touch = (name: '_enterGameBtn' | '_exitGameBtn' | '_autoExchangeSencorZone') =>
  (game.exchange[name] as SpaceNode).touch();

beforeEach(() => {
  game = new FakePelkoGame();
  dialog = installPelkoExchangeUi(game.main, game.registry, onChange);
  dialog.present(VIEW, 'open');
});

test('the game’s own panel shows the bank, over its mask', () => {
  const { exchange, model, setting, mask } = game;
  expect(exchange).toMatchObject({ base: '1:5', _balance: 12.4, _credit: 60, _exchange: 0 });
  expect(model).toMatchObject({ _balance: 12.4, _betBase: '1:5', _exchangeRatio: 0.2 });
  // The panel has to be the last child, since later siblings are drawn over earlier ones.
  expect([setting.Balance, exchange.node.parent!.children.at(-1), mask.parent]).toEqual([
    12.4,
    exchange.node,
    exchange.node.parent,
  ]);
  expect([dialog.blocked(), onChange.mock.calls.length > 0]).toEqual([true, true]);
});

test('an exchange locks the panel until it is answered, and its amount until it is settled', () => {
  const { exchange, sent } = game;
  exchange._exchange = 25;
  touch('_enterGameBtn');
  expect(sent).toEqual([['fp.fpHandler.Exchange', { p: 25 }]]);
  dialog.present(VIEW, 'pending', '25');
  // Ignored while the request is pending, so the count of messages stays at 1.
  touch('_enterGameBtn');
  expect([sent.length, exchange.isEnabled(), exchange.removeOrAddListen.mock.lastCall]).toEqual([1, false, [0, false]]);
  // A mode that changes no state: the panel remains locked.
  dialog.present(VIEW, 'credit');
  expect(exchange.isEnabled()).toBe(false);
  dialog.present(VIEW, 'error', '25');
  exchange.removeOrAddListen.mockClear();
  // Cleared to prove that opening with a pending amount writes the 25 back.
  exchange._exchange = 0;
  dialog.present(VIEW, 'open', '25');
  // Two calls for one button: the end of the opening tween locks, and present locks again.
  expect([exchange._exchange, exchange.isEnabled(), exchange.removeOrAddListen.mock.calls.length]).toEqual([
    25,
    true,
    2,
  ]);
  dialog.present(VIEW, 'complete');
  expect([exchange._exchange, exchange.node.active, dialog.blocked()]).toEqual([0, false, false]);
  exchange.removeOrAddListen.mockClear();
  // Without an amount nothing is unsettled, so the amount buttons keep their listeners.
  dialog.present(VIEW, 'open');
  expect(exchange.removeOrAddListen).not.toHaveBeenCalled();
});

test('other touches: nothing to exchange, the way out, and the automatic exchange', () => {
  const { exchange, sent } = game;
  exchange._changeAuto = true;
  touch('_autoExchangeSencorZone');
  expect(exchange._changeAuto).toBe(false);
  exchange._exchange = 1.5;
  // Points are whole numbers, so half a point is refused before anything is sent.
  expect(() => touch('_enterGameBtn')).toThrow('WD_EXCHANGE_POINTS');
  exchange._exchange = 0;
  // Zero closes the panel instead of sending a request.
  touch('_enterGameBtn');
  expect([dialog.blocked(), sent]).toEqual([false, []]);
  touch('_exitGameBtn');
  expect(sent).toEqual([['fp.fpHandler.LeaveRoom', {}]]);
});

test('a bank that can’t be shown to the last digit changes nothing', () => {
  // With 4 units this makes 9007199254740980 hundredths, just within the largest safe integer,
  // 9007199254740991. One coin more, with 2 units, makes 9007199254741040 and is refused.
  const bank = { ...VIEW.bank, wholeCoins: '90071992547409' };
  dialog.present({ ...VIEW, bank: { ...bank, remainderUnits: 4 } });
  expect(() => dialog.present({ ...VIEW, bank: { ...bank, wholeCoins: '90071992547410' } })).toThrow('UNSAFE_DISPLAY');
  expect(() => dialog.present({ ...VIEW, ratio: '2:1' })).toThrow('PELKO_EXCHANGE_RATIO');
  // Both refusals come before the first write, so the earlier balance stands.
  expect(game.exchange._balance).toBe(90071992547409.8);
});

test('afterwards the panel is the game’s own', () => {
  dialog.dispose();
  // Ignored after disposal: the credit stays 60.
  dialog.present({ ...VIEW, credit: '1' }, 'open');
  touch('_exitGameBtn');
  game.exchange.openOrClose(true);
  expect([game.exchange._credit, game.sent, dialog.blocked()]).toEqual([60, [], false]);
  expect(vi.mocked(game.exchange.openOrClose)).toHaveBeenCalledWith(true);
});
