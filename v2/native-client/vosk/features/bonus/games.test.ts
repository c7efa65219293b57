/*
 * Plays whole bonus games against a pretended table and checks the steps that were sent, the texts
 * on the screen and whether the room still counts as being in a game. A game begins with a caught
 * fish or a direct grant, then touches and passing time drive it on. Where the authority's answer
 * matters, a test changes the table's room by hand and lets some time pass before it looks again.
 * The clock is faked, so the order of touches and waits is part of what is tested.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clip } from '../../room/testing/openRoom';
import { playGames } from '../testing/openGames';

beforeEach(() => {
  // With a faked clock, waits such as the 15,100 ms below take no real time, and they end at the
  // same point in each run.
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

const pack = { clip: clip(12), font: undefined, authored: true, holdMs: 4200, textHint: true };
const MIDDLE_PURSE = [950, 830] as const;

test('the player picks a purse when the pack is open, and the pack closes by itself', async () => {
  const games = await playGames(14003, { secretPack: pack });
  await games.capture(games.played.addFish(27, 900, 600), { sourceFeature: 'Secret' });
  await games.press(...MIDDLE_PURSE);
  // The touch came before the 4200 ms of `holdMs` were over, so it must not count as a pick. The
  // same touch after them does.
  expect(games.steps).toEqual([]);
  await games.pass(4200);
  await games.press(...MIDDLE_PURSE);
  expect(games.steps).toEqual(['choose 3']);
  await games.pass(1000);
  // What the others would have held, in their order.
  expect(games.texts).toEqual(expect.arrayContaining(['8', '6', '4', '10', '2']));
  // Together with the 1000 ms above, this is about 9900 ms after the pick and still too early to
  // close. The next 200 ms bring the 'finish'.
  await games.pass(8900);
  expect(games.steps).toEqual(['choose 3']);
  await games.pass(200);
  expect([games.steps, games.battle.isInGame]).toEqual([['choose 3', 'finish'], false]);
  expect(games.texts).toEqual(['+10']);
});

test('a player who doesn’t pick gets a purse, and nothing is fired meanwhile', async () => {
  const games = await playGames(14003, { secretPack: pack });
  await games.capture(games.played.addFish(27, 900, 600), { sourceFeature: 'Secret' });
  games.played.touch('down', 900, 300);
  await games.pass(15_100);
  // Which purse it is stays open, but there must be exactly one step: no second pick, and no
  // 'finish' yet.
  expect(games.steps).toEqual([expect.stringMatching(/^choose [0-3]$/)]);
  expect(games.played.count('room.fire')).toBe(0);
});

test('a pack stays open until the authority has paid it, and the purse tells of that afterwards', async () => {
  const games = await playGames(14003, { secretPack: pack });
  const { table } = games.played;
  const { room } = table;
  // Granted without a fish, so that the test itself decides when the authority has paid.
  table.grant({ type: 'vosk-choice', sourceFeature: 'Secret', sourceSymbolId: 27, capturedFish: [] });
  await games.pass(4400);
  const { purse } = games.battle;
  const before = purse.shown;
  // The new balance is there while the pack is still open. The purse must hold it back, or it
  // would give the prize away.
  room.players[0]!.balanceUnits = '1100000';
  await games.press(...MIDDLE_PURSE);
  await games.pass(11_000);
  expect([games.steps, purse.shown]).toEqual([['choose 3'], before]);
  // The game is gone from the open ones and stands among the completed ones: this is how the table
  // says that it was paid. Then 'finish' may go out, and 1,100,000 units are shown as 110.
  room.features = [];
  room.family.completedFeatures = [{ grantId: 'grant_1', sessionId: 'session_0', paidUnits: '100000' }];
  await games.pass(200);
  expect([games.steps, purse.shown]).toEqual([['choose 3', 'finish'], '110']);
});

const peer = { start: clip(), keep: clip(), end: clip() };

test.each([
  { mark: 'secret', sourceFeature: 'Secret', art: { secretPack: { ...pack, peer } } },
  { mark: 'wheel', sourceFeature: 'Roulette', art: { roulette: { peer: clip(60) } as never } },
])('who leaves takes along the $mark at his cannon', async ({ mark, art, sourceFeature }) => {
  const games = await playGames(14003, art);
  const { table, root } = games.played;
  // The mark is looked for by name in the whole tree, so the test doesn't depend on the layer it
  // hangs in.
  const isMarked = () => [...root.walk()].some(({ name }) => name === mark);
  const game = { type: 'vosk-choice', sourceFeature, sourceSymbolId: 27, capturedFish: [] };
  // Session and seat are another player's: it is his mark that is looked for, not a panel of the
  // player's own.
  table.grant({ ...game, sessionId: 'session_1', seat: 1 });
  await games.pass(3000);
  expect(isMarked()).toBe(true);
  // He leaves and his game goes with him, so no end of the game is told that could clear the mark
  // away.
  Object.assign(table.room, { players: [table.room.players[0]], features: [] });
  await games.pass(1200);
  expect(isMarked()).toBe(false);
});

test('a finger that is held through free shots fires no paid one after them', async () => {
  const games = await playGames(14003);
  const { played, battle } = games;
  const { room } = played.table;
  played.table.grant({ type: 'free-magazine', nativeWeaponType: 127 });
  await games.pass(100);
  played.touch('down', 900, 600);
  await games.pass(300);
  // No state tells of the first one: it may have come back unseen.
  expect([games.steps, battle.isInGame]).toEqual([['shoot', 'shoot'], true]);
  room.features = [];
  room.family.completedFeatures = [{ grantId: 'grant_1', sessionId: 'session_0', paidUnits: '100000' }];
  await games.pass(1000);
  // The finger was never lifted. Moving it must not take up fire again, which is why the panel
  // lets go of what is held when the last game is over.
  played.touch('move', 900, 500);
  expect([battle.isInGame, played.count('room.fire')]).toEqual([false, 0]);
});

test('a bonus that was paid with its capture holds nobody up', async () => {
  const games = await playGames(14003);
  await games.capture(games.played.addFish(13, 900, 600), { sourceFeature: 'Money' });
  games.played.touch('down', 900, 300);
  await games.pass(100);
  // The amount appears once, from the capture, and the game's end adds no second one. The shot
  // goes out because a game whose reward is 'included' never becomes the current one.
  expect([games.texts, games.played.count('room.fire')]).toEqual([['+10'], 1]);
});

test.each(['before', 'after'])('no word of a target that is refused %s it lies over a bonus game', async (when) => {
  const games = await playGames(14003);
  const { played, battle } = games;
  const { request } = played.gateway;
  let refuse = (_: Error) => {};
  // Shots are left hanging, and `refuse` becomes the way to turn the latest one down. Other
  // requests go through as usual.
  played.gateway.request = (method, body) =>
    method === 'room.fire' ? new Promise((_, reject) => (refuse = reject)) : request(method, body);
  const answer = async () => {
    refuse(new Error('VOSK_LOCK_UNAVAILABLE'));
    await played.settle();
  };
  const fish = played.addFish(27, 900, 600);
  await games.pass(50);
  battle.hand.isLocking = true;
  played.touch('down', 900, 600);
  // Refused before, the word is there already and has to be cleared when the game opens. Refused
  // after, it must not come up at all.
  if (when === 'before') await answer();
  await games.capture(fish, { sourceFeature: 'Roulette' });
  if (when === 'after') await answer();
  expect([battle.isInGame, played.told.at(-1) ?? '']).toEqual([true, '']);
});

test('a bonus game without pictures can be played on a plain panel', async () => {
  const games = await playGames(14003);
  await games.capture(games.played.addFish(27, 900, 600), { sourceFeature: 'Roulette' });
  expect(games.texts).toEqual(expect.arrayContaining(['轮盘', '开始']));
  for (const round of [1, 2]) {
    // The start button lies at y 216 in the box and the closing one at 237, hence the 21 between
    // the touches at 525 and 546.
    await games.press(960, 525);
    expect(games.steps.at(-1)).toBe('spin');
    // Longer than the 1150 ms after which the plain panel reveals by itself, so each round adds
    // two steps: 'spin' and 'reveal'.
    await games.pass(1300);
    expect(games.steps).toHaveLength(2 * round);
  }
  await games.press(960, 546);
  expect(games.steps.at(-1)).toBe('finish');
  expect(games.texts).toEqual(['+10']);
});

test.each([14003, 38001] as const)('a bomb of game %i that is paid already goes off three times', async (game) => {
  const games = await playGames(game, {
    effects: new Map([
      ['bomb-jump', clip()],
      ['bomb', clip()],
    ]),
  });
  await games.capture(games.played.addFish(29, 900, 600), { sourceFeature: 'Bomb' });
  // Here the player has to start the bomb. In the other game nobody presses, and yet the same
  // 'spin' is expected first.
  if (game === 14003) await games.press(960, 525);
  await games.pass(5000);
  expect(games.steps).toEqual(['spin', 'resolve', 'resolve', 'resolve', 'finish']);
  expect(games.battle.isInGame).toBe(false);
});

test('the laser is aimed with the next touch, and its beam goes out with it', async () => {
  const games = await playGames(38001, { effects: new Map([['laser', clip()]]) });
  const { played, battle } = games;
  const laser = { grantId: 'laser', nativeWeaponType: 128, type: 'beam', remaining: 1 };
  played.touch('down', 300, 600);
  const grant = played.table.grant(laser);
  await games.pass(1000);
  // The finger that has won it is still down.
  expect([games.texts, games.steps]).toEqual([['激光 · 点击鱼场瞄准'], []]);
  played.touch('up', 300, 600);
  played.touch('down', 900, 600);
  await played.settle();
  expect(played.last('room.vosk.action')).toMatchObject({ op: 'aim', aimX: 900, aimY: 600 });
  // Another touch before the state that tells of it.
  played.touch('up', 900, 600);
  await games.pass(300);
  played.touch('down', 500, 700);
  await games.pass(50);
  // The touch at 500, 700 must not aim again, though no state has told of the first aim yet.
  expect(games.steps).toEqual(['aim']);
  // Now the authority tells of the beam. Its direction of 1, 0 points along the x axis, which
  // gives the rotation of 0 below.
  Object.assign(grant, { active: true, direction: { x: 1, y: 0 }, expiresAt: played.table.room.at + 4000 });
  await games.pass(100);
  const beam = () => battle.layers.fx.child('laser');
  expect(beam()?.rotation).toBeCloseTo(0);
  // The beam ends long before its 4000 ms are over, and its picture has to go at once rather than
  // wait for `expiresAt`.
  played.table.room.features = [];
  played.table.room.happen('beam', { grantId: 'laser', reward: '100000' });
  await games.pass(100);
  expect(beam()).toBeUndefined();
});
