/*
 * Runs the coins of a catch and the stacks beside the seat on blank art, with ages and times
 * passed in by hand instead of a clock. The catch tests follow one reward from its creation to its
 * expiry; the stack tests feed wins into a row and read the positions and opacity of its nodes.
 * Expected numbers come from the real game styles together with the timing constants.
 */
import { expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { MARL_GAMES } from '../../games';
import { blankMarlArt } from '../testing/blank-marl-art';
import { prepareMarlCatchCoins } from './MarlCatchCoins';
import { prepareMarlSeatCoinStack } from './MarlSeatCoinStack';

const place = { position: { x: 600, y: 300 }, scale: 1, walletAt: () => ({ x: 100, y: 700 }) };
const catching = { ...place, captured: true, forceMulti: 1, profitLogo: false };

// Arrival is 600 ms, plus 70 for each pair, plus 500 of flight. Ten coins make five pairs: 600 +
// 350 + 500 = 1450. Two coins count as two pairs, as four do: 600 + 140 + 500 = 1240.
test.each([
  { game: 5005, symbol: 3, amount: '1.00', arrives: 1240 },
  { game: 5001, symbol: 50, amount: '1.00', arrives: 1450 },
  { game: 5004, symbol: 50, amount: '1.00', arrives: undefined },
  { game: 5009, symbol: 1001, amount: '1.00', arrives: 1450 },
  { game: 5009, symbol: 8, forceMulti: 2, amount: '1', arrives: 1240, isCritical: true },
  { game: 5001, symbol: 8, forceMulti: 2, amount: '1.00', arrives: 1240 },
])('a fish $symbol of $game shows $amount', async ({ game, symbol, forceMulti = 1, amount, arrives, isCritical }) => {
  const { art, written } = blankMarlArt(game);
  const onCollect = vi.fn();
  const { create } = await prepareMarlCatchCoins(art, MARL_GAMES[game as MarlSourceId].coins);
  const reward = await create(symbol, '10000', true, { ...catching, forceMulti, onCollect });
  expect([Array.from(written.values()), reward.critical]).toEqual([[amount], !!isCritical]);
  for (let age = 0; age <= reward.expiry; age += 10) reward.draw(age);
  // The coins have arrived during the loop, so this second collect must not report them again.
  reward.collect();
  expect(onCollect.mock.calls).toEqual(arrives ? [[arrives]] : []);
});

const SAFE = { x: 0, y: 0, width: 1280, height: 720 };

async function stackRow() {
  const { art, written } = blankMarlArt(5005);
  const hud = new SceneNode();
  const stack = (await prepareMarlSeatCoinStack(art, MARL_GAMES[5005].coins.stack))(hud);
  return { stack, row: hud.children[0]!, written };
}

// With buttons 110 wide the row keeps 32 more from the edge: 1280 - 142 = 1138. A floor at 468
// lifts it by the gap of 16 to 452, above the 610 of the style.
test.each([
  { where: 'in the corner', corner: { isRight: false, buttons: 0, floor: 700 }, at: { x: 70, y: 610 } },
  { where: 'beside the buttons', corner: { isRight: true, buttons: 110, floor: 700 }, at: { x: 1138, y: 610 } },
  {
    where: 'above what belongs to the seat',
    corner: { isRight: false, buttons: 60, floor: 468 },
    at: { x: 92, y: 452 },
  },
])('won coins stand $where', async ({ corner, at }) => {
  const { stack, row } = await stackRow();
  stack.place(SAFE, corner);
  expect({ x: row.x, y: row.y }).toEqual(at);
});

test('the row of won coins stays where it is, however fast the player wins', async () => {
  const { stack, row } = await stackRow();
  stack.place(SAFE, { isRight: false, buttons: 0, floor: 700 });
  const places: number[] = [];
  for (let at = 0; at < 30_000; at += 50) {
    // A win every 200 ms is faster than the row can step, so several stacks must leave in one step
    // to keep it short.
    if (at % 200 === 0) stack.show('10000', 10_000, at);
    stack.draw(at);
    places.push(...row.children.map(({ x }) => x / 60));
  }
  expect([Math.min(...places), Math.max(...places) < 7]).toEqual([-1, true]);
});

test('stacks of coins leave one by one, never faster than the row moves', async () => {
  const { stack, row, written } = await stackRow();
  stack.place(SAFE, { isRight: true, buttons: 0, floor: 700 });
  const fading = () => row.children.filter(({ alpha }) => alpha < 1).length;
  // Each win is 100 times the bet and is cut to 20 coins. The fourth, at 300 ms, exceeds the three
  // that may stand, so the oldest starts to fade; the fifth comes too soon after that step for
  // another.
  for (let i = 0; i < 5; i++) stack.show('1000000', 10_000, i * 100);
  stack.draw(450);
  expect([row.children.length, fading(), row.children[2]!.x < 0]).toEqual([5, 1, true]);
  // 20 coins are the most, and their amount.
  expect([row.children[0]!.children.length, written.size]).toEqual([21, 5]);
  // Without new wins the rest leave at 800, 1500, 3000 and 4500 ms, and the last has faded by
  // 5500.
  for (let at = 500; at < 12_000; at += 50) stack.draw(at);
  expect(row.children).toHaveLength(0);
  stack.show('0', 10_000, 12_000);
  expect(row.children).toHaveLength(0);
});
