/*
 * Checks the wallets through a port that returns plain nodes for pictures, so that number calls
 * can be counted. Two seats are fed in, the player's own at world seat 2, and the results are read
 * back as display seats and texts.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { Label, SceneNode, type Texture } from '../../../../engine/index';
import { battleViewport } from '../../battle-base/BattleLayout';
import { setPymCreditScale } from '../PymCurrency';
import { PymMoneyHud, type PymMoneySeat } from './PymMoneyHud';

const seats: PymMoneySeat[] = [
  { seat: 2, userId: 'me', balanceAtoms: '12500' },
  { seat: 1, userId: 'other', balanceAtoms: 5000 },
];

function makeHud(pack = 7003) {
  const parent = new SceneNode();
  const port = {
    number: vi.fn((_: number, text: string) => new SceneNode(text).size(100, 20)),
    // A released picture: it can't be drawn without a page.
    board: () => ({ width: 200, height: 44, destroyed: true }) as Texture,
    coin: () => undefined,
  };
  const hud = new PymMoneyHud(parent, port);
  // Makes 12500 read 12.5 and 5000 read 5. The scale is shared by the whole module, hence the
  // reset to 1 after all tests.
  setPymCreditScale(1000);
  hud.setPack(pack);
  const update = (rows: readonly PymMoneySeat[]) => hud.update({ ownUserId: 'me', ownSeat: 2, seats: rows });
  const names = () => [...parent.walk()].flatMap((node) => (node instanceof Label ? node.text : []));
  return { hud, parent, port, update, names };
}

afterAll(() => setPymCreditScale(1));

test('each player has a wallet where he is seen, until he leaves', () => {
  const { hud, update, names } = makeHud();
  update(seats);
  // A player at the upper edge sees the table flipped.
  expect(hud.evidence()).toEqual([
    { displaySeat: 1, value: '12.5' },
    { displaySeat: 2, value: '5' },
  ]);
  expect(names()).toEqual(['自己', '玩家']);
  update(seats.slice(0, 1));
  expect(hud.evidence()).toHaveLength(1);
  hud.setPack(7004);
  // The new pack has rebuilt the wallet from the kept input. An update without input only hides
  // the wallets, so value and name can still be read.
  hud.update();
  expect([hud.evidence(), names()]).toEqual([[{ displaySeat: 1, value: '12.5' }], ['自己']]);
});

test('a wallet is drawn anew only when its balance changes', () => {
  const { hud, port, update, parent } = makeHud();
  update(seats);
  const wallet = parent.children[0]!.children[0]!;
  const { x } = wallet;
  const safe = { x: -200, y: 0, width: 1680, height: 720 };
  hud.setViewport(safe, battleViewport(safe));
  expect(wallet.x).not.toBe(x);
  // Once for each of the two wallets, and not again for the move.
  expect(port.number).toHaveBeenCalledTimes(2);
});

// 9007199254740993 is above the largest integer that a number holds exactly, so it's refused and
// not rounded.
test.each(['-5', '1.5', '', '9007199254740993', -1, 0.5])('a balance of %j is never shown', (balanceAtoms) => {
  const { update } = makeHud();
  expect(() => update([{ seat: 0, userId: 'me', balanceAtoms }])).toThrow('PYM_MONEY_AMOUNT_INVALID');
});
