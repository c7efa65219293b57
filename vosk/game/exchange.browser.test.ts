/*
 * Plays one exchange from the opening message to the answer, then checks that a shot without
 * credit brings the exchange back. The test itself speaks for the page around the game: it sends
 * the bank, reads the game's request and answers it.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { Button, director, Label } from '../../hosted/engine';
import { ExchangeUI } from './hud/ExchangeUI';
import type { CourtMain } from './main/CourtMain';
import { model } from './room/GameModel';
import { HostedPage } from './testing/HostedPage';

const BANK = { schema: 1, ratio: '2:1', bank: { wholeCoins: '101', remainderUnits: 2, version: 1 } };

let page: HostedPage;
beforeAll(() => {
  page = new HostedPage(38002);
});
afterAll(() => page.dispose());

const until = (check: () => void) => vi.waitFor(check, { timeout: 20_000, interval: 20 });

test('a room with a bank begins with the exchange of coins into points, and offers it again to who has none left', async () => {
  const { table } = page;
  const init = table.adapter.init(table.room.next());
  const { protocol, gameType, gamePack, roomId, epoch, ownSeat } = init;
  const own = init.members.find(({ seat }) => seat === ownSeat)!;
  // The opening message is sent by hand so that it can carry the bank.
  page.say({ ...init, wdExchange: { ...BANK, credit: own.balance } });
  await until(() => expect(page.says('vosk.bridge.ready')).toHaveLength(1));

  const ui = ExchangeUI.getInstance();
  expect(ui.exchangeNode.active).toBe(true);
  const press = (word: string) => {
    const words = ui.exchangeNode
      .getComponentsInChildren(Button)
      .filter(({ node }) => node.getComponentInChildren(Label)?.string === word);
    // Exactly one button may bear the word, and it must be enabled.
    expect(words.map(({ interactable }) => interactable)).toEqual([true]);
    words[0]!.click();
  };
  press('+10');
  press('全部');
  press('开始');
  // The last choice replaces the 10 instead of adding to it: 101 coins at 2:1 make 50 points and
  // leave 1 coin, which the answer below reports.
  await until(() => expect(page.says('vosk.intent.exchange')).toMatchObject([{ points: '50' }]));
  expect(ui.topMask.active).toBe(true);

  const { operationId } = page.says('vosk.intent.exchange')[0]!;
  const scope = { protocol, gameType, gamePack, roomId, epoch, ownSeat, operationId };
  const wdExchange = { ...BANK, bank: { wholeCoins: '1', remainderUnits: 2, version: 2 }, credit: own.balance };
  page.say({ type: 'vosk.bridge.exchange', ...scope, wdExchange });
  await until(() => expect(ui.exchangeNode.active).toBe(false));

  const main = director.getScene()!.getComponentInChildren('WDGameMain') as unknown as CourtMain;
  // With the credit faked as 0, the attempt to shoot has to open the exchange again.
  vi.spyOn(model, 'creditOf').mockReturnValue(0);
  main.sendShoot(90);
  expect(ui.exchangeNode.active).toBe(true);
  expect(page.says('vosk.bridge.error')).toEqual([]);
});
