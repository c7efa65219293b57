/*
 * Checks that seat credits follow the authority's balances alone, that an exchange room enters
 * with its own ratio, and that an open exchange panel holds back fire.
 */
import { expect, test } from 'vitest';
import { openRoom } from '../testing/open-room';

test('seats show what the authority says they own, whatever the game counts', () => {
  const { game, renderer, init } = openRoom(14003);
  expect([...game.credits]).toEqual([
    [0, 100],
    [1, 100],
  ]);
  // A paid shot, which would lower the credit if the game's own counting were still on.
  renderer.launch({ seat: 0, bulletId: 1, weaponLevel: 0, rotation: 90, free: false });
  expect(game.credits.get(0)).toBe(100);
  renderer.balance({ ...init.members[0]!, balance: '12.3456' });
  expect(game.credits.get(0)).toBe(12.3456);
  expect(game.last('notify')).toBe('onUpdatePlayerCredit');
  renderer.removeSeat(1);
  expect([...game.credits.keys()]).toEqual([0]);
});

test('an exchange room has a ratio of its own, and nobody fires from behind its panel', () => {
  const bank = { wholeCoins: '5', remainderUnits: 0, version: 1 };
  const { game, renderer } = openRoom(38002, { wdExchange: { schema: 1, ratio: '4:1', bank, credit: '100' } });
  expect(game.last('_onEnterRoom')).toEqual({ sn: 0, r: '4:1', rl: 0 });
  // The costs 1 and 2 come back as base points. The other six weapons only have to be there.
  expect(game.last('_onGetWeaponScore')).toMatchObject({ s: [{ s: 1, bp: 1 }, { s: 2, bp: 2 }, ...Array(6).fill({})] });
  const exchangeNode = { active: true };
  Object.assign(game.main, { exchangeUI: { exchangeNode } });
  expect(renderer.canFire()).toBe(false);
  // The game holds this same object, so closing the panel here is seen at the next `canFire`.
  exchangeNode.active = false;
  expect(renderer.canFire()).toBe(true);
});
