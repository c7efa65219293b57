/*
 * Plays shots into the win display and reads the nodes beneath its root: their names are the texts
 * shown, their visibility tells what the player sees. A small pack is installed and loaded once
 * before the tests, since the display takes its tables from there. Time comes in only through the
 * arguments of play and tick.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { SceneNode, type Texture } from '../../../../engine/index';
import type { ShotEvent } from '../../battle-base/shot-event';
import { loadSourcePack } from '../art';
import { TinyPacks } from '../art/testing/tiny-packs';
import { setPymCreditScale } from '../PymCurrency';
import { PymRewardEffects } from './PymRewardEffects';

const LIFE = 1500;
const tables = {
  ScoreSet: [{ id: 0, MN_043: JSON.stringify([{ id: 1, strategy: 'General', elapsedTime: 0 }]) }],
  Score: [{ id: 1, bitmapDataIDBySelf: 1, bitmapDataIDByOther: 1 }],
  BitmapLabelData: [{ id: 1, name: 'own', width: 100, letterSpacing: 0 }],
};

afterAll(() => setPymCreditScale(1));
beforeAll(async () => {
  new TinyPacks({ tables }).install();
  await loadSourcePack(7003);
  setPymCreditScale(1000);
});

/**
 * Read through a callback by every display made here, so a test that sets it has to set it back.
 */
let covered = false;
function makeWins() {
  const parent = new SceneNode();
  const port = {
    number: (_: number, text: string) => new SceneNode(text).size(100, 20),
    board: () => ({}) as Texture,
    coin: () => undefined,
  };
  const wins = new PymRewardEffects(parent, undefined, port, () => covered);
  wins.setPack(7003);
  const [root] = parent.children;
  const shown = () => root!.children.filter(({ visible }) => visible);
  return { wins, shown, texts: () => root!.children.map(({ name }) => name) };
}

/**
 * Without captures the whole reward of 2500 appears as a sum, +2.5 at the scale of 1000.
 */
const event = (operationId: string, { captures = [] as object[], reward = 2500, seat = 0 } = {}) =>
  ({
    userId: 'me',
    seat,
    shot: { operationId, captures, reward, caught: true, totalAtMs: -5 },
  }) as unknown as ShotEvent;
const capture = {
  fishId: 'f',
  species: 'dragon7003_0',
  reward: 1500,
  x: 600,
  y: 300,
  payout: { multiple: 1 },
  waitForView: true,
};

test('a shot is shown once: at its fish, or as a sum at the cannon', () => {
  const { wins, texts } = makeWins();
  wins.play(event('a'), 'me', 0);
  wins.play(event('a'), 'me', 0);
  wins.play(event('b', { captures: [capture] }), 'me', 0);
  wins.play(event('c', { captures: [{ ...capture, species: 'dragon7003_1' }] }), 'me', 0);
  // The repeated 'a' adds nothing, 'b' shows its fish's 1500 without a plus, and the species of
  // 'c' gets no number.
  expect(texts()).toEqual(['+2.5', '1.5']);
});

test('a win that is due while something covers it plays its whole life afterwards', () => {
  const { wins, shown } = makeWins();
  covered = true;
  wins.play(event('a', { captures: [capture] }), 'me', 0);
  wins.tick(10 * LIFE);
  expect([wins.size, shown().length]).toEqual([1, 0]);
  covered = false;
  // Its life begins here at 30000 and not when it was due, so it is still there at 31499 and gone
  // at 31500.
  wins.tick(20 * LIFE);
  expect(shown()).toHaveLength(1);
  wins.tick(21 * LIFE - 1);
  expect(wins.size).toBe(1);
  wins.tick(21 * LIFE);
  expect(wins.size).toBe(0);
});

test("a sum stands on the field's side of its cannon, wherever the player sits", () => {
  const { wins, shown } = makeWins();
  const place = (seat: number, ownSeat: number) => {
    // Also makes the display forget the shot 'a', which would otherwise be shown only once.
    wins.clear();
    wins.setPerspective(ownSeat);
    wins.play(event('a', { seat }), 'me', 0);
    return shown()[0]!.y;
  };
  // The own cannon's sum is at 560 from either seat, and the one across at 160.
  expect([place(0, 0), place(2, 0), place(2, 2), place(0, 2)]).toEqual([560, 160, 560, 160]);
});

test('the oldest of too many wins give way', () => {
  const { wins, texts } = makeWins();
  for (let i = 1; i <= 70; i++) wins.play(event(`${i}`, { reward: i * 1000 }), 'me', 0);
  expect(wins.size).toBe(64);
  // Of 70 wins 64 stay, so the first 6 are gone and the seventh leads the list.
  expect(texts()[0]).toBe('+7');
});
