/*
 * Plays whole games on a fake clock and checks when a caught fish leaves, when its prize is told
 * and who hears it. Most tests send a capture through `playGames`, move time on with `games.pass`
 * and then read the shoal, the texts or the purse. The test of the boss's coins calls `WEND_CATCH`
 * directly instead.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { VOSK_CARRIERS } from '../../../../src/vosk/carriers';
import type { VoskHit } from '../../../../src/vosk/records';
import { clip } from '../../room/testing/openRoom';
import { playGames, type PlayedGames } from '../testing/openGames';
import { WEND_CATCH } from './wend-catch';

// The clock starts at 1,000,000 and moves only when a test passes time, so the delays can be
// checked to within a few steps.
beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

/** How long a fish is still seen. */
async function msInPond(games: PlayedGames): Promise<number> {
  // Looks every 50 ms, so a time is known only to the next step. A fish that is still there after
  // 5000 ms counts as Infinity and breaks the upper bound of its row.
  for (let ms = 0; ms < 5000; ms += 50) {
    if (games.battle.shoal.actors.size === 0) return ms;
    await games.pass(50);
  }
  return Infinity;
}

// The two rows of game 38001 differ only in their reward, which lies below and above what counts
// as big. The boss stays 1900 ms under the blasts and sinks for 1300 ms, 3200 in all, which its
// bounds enclose.
test.each([
  { why: 'goes at once in game 38001', game: 38001, units: '100000', least: 0, most: 50 },
  { why: 'turns round in game 38001 when it is worth much', game: 38001, units: '200000', least: 1200, most: 1350 },
  { why: 'is seen for a moment in game 14003', game: 14003, units: '200000', least: 200, most: 350 },
  { why: 'sinks slowly if it was a boss', game: 38002, symbol: 22, units: '200000', least: 3000, most: 3300 },
] as const)('a caught fish $why', async ({ game, symbol = 9, units, least, most }) => {
  const games = await playGames(game);
  await games.capture(games.played.addFish(symbol, 900, 600), { reward: units });
  const ms = await msInPond(games);
  expect([ms >= least, ms <= most]).toEqual([true, true]);
  expect(games.played.told).toEqual([]);
});

test('a great capture of game 38001 pays after its fish has turned round, also without pictures of coins', async () => {
  const coins = vi.fn(() => ({ node: new SceneNode(), duration: 900, draw() {} }));
  const paid: unknown[] = [];
  for (const art of [{ prizeCoins: { throw: coins } }, {}]) {
    const games = await playGames(38001, art);
    await games.capture(games.played.addFish(9, 900, 600), { reward: '200000' });
    await games.pass(1200);
    paid.push(coins.mock.calls.length, games.texts);
    await games.pass(200);
    paid.push(coins.mock.calls.length, games.texts);
  }
  // Four readings for each round: calls and texts at 1200 ms, then again at 1400 ms, with the spin
  // of 1300 ms ending between them. Both rounds share the mock, so the calls of the second round
  // are still the 1 of the first. Without pictures the amount comes as text.
  expect(paid).toEqual([0, [], 1, [], 1, [], 1, ['+20']]);
  expect(coins).toHaveBeenCalledWith(expect.anything(), expect.objectContaining({ amount: '20', showNumber: false }));
});

test('the coins of a boss of game 38002 are heard by its catcher alone', async () => {
  const throws = () => ({ node: new SceneNode(), duration: 900, draw() {} });
  const games = await playGames(38002, { prizeCoins: { throw: throws, jumpSound: 'coins' } });
  const { battle } = games;
  const [fishType] = VOSK_CARRIERS[38002].Boss;
  // `throwCoins` takes `play` from the room only when it runs, so the spy sees its sound.
  const play = vi.spyOn(battle, 'play');
  const heard = [];
  for (const seat of [0, 1]) {
    // No fish is handed over: the blasts and the coins need only the point. The coins come after
    // 1900 ms, within the 2000 passed below.
    WEND_CATCH.take({ fishType } as VoskHit, undefined, { x: 900, y: 600 }, 0, seat, battle);
    await games.pass(2000);
    heard.push([battle.seats.isOwn(seat), play.mock.calls.flat().filter((sound) => sound === 'coins').length]);
    play.mockClear();
  }
  expect(heard).toEqual([
    [true, 1],
    [false, 0],
  ]);
});

test('the wheel of game 38002 turns before it pays, and nothing follows a player who has left', async () => {
  const wheel = { wendWheel: { clips: new Map([[4, clip(4)]]) } };
  const games = await playGames(38002, wheel);
  const { purse } = games.battle;
  // The balance already holds the prize of 10, but the purse has to stay at 100 until the wheel
  // has stopped.
  games.played.table.room.players[0]!.balanceUnits = '1100000';
  await games.capture(games.played.addFish(21, 900, 600), { sourceFeature: 'WendWheel' });
  await games.pass(3800);
  expect([games.texts, purse.shown]).toEqual([[], '100']);
  await games.pass(500);
  expect([games.texts, purse.shown]).toEqual([['+10'], '110']);
  await games.pass(1000);
  await games.capture(games.played.addFish(21, 900, 600), { sourceFeature: 'WendWheel' });
  // The player leaves while the second wheel turns. The 5000 ms that follow are longer than the
  // 4300 in which the first one paid.
  games.battle.link.phase = 'departed';
  await games.pass(5000);
  expect(games.texts).toEqual([]);
});

test('a range shot explodes where it was aimed, and its fish go a moment later', async () => {
  const blast = { clips: [clip(), clip(), clip(), clip()], delay: 600 };
  const games = await playGames(38002, { wendRange: [blast, blast, blast] });
  const { played, battle } = games;
  const { table } = played;
  const fish = played.addFish(3, 900, 600);
  await games.pass(50);
  const shot = { nativeWeaponType: 8, vosk: { attackMode: 'aim-rectangle' } };
  table.launch(1, shot);
  // The table drops the fish before the impact is told, yet the pond must go on showing it until
  // the blast is over.
  table.room.removeFish(fish);
  table.room.happen('impact', { shotSeq: 1, captured: true, fishId: fish.id, symbolId: 3, reward: '100000' });
  // With a delay of 600 the prize is still untold at 500 ms and told at 700.
  await games.pass(500);
  expect([battle.shoal.actors.size, games.texts]).toEqual([1, []]);
  await games.pass(200);
  expect(games.texts).toEqual(['+10']);
});
