/*
 * Plays whole arcades on fake timers to see that a failure in one part of a room costs no player
 * his money. Rules of a real game are partly replaced by ones that throw, players enter through a
 * real account book, and time is then moved on by hand so that the room's interval beats. What
 * counts afterwards is the purse, the book and who shares a room with whom.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AccountBook } from './accounts/account-book';
import { award } from './accounts/purse';
import { Arcade } from './arcade';
import { allGames } from './games';
import { seededRandom } from './random';
import type { GameRules, Seat } from './rooms/room';

const WELCOME = 10_000_000;
const PRIZE = 500;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const [game] = allGames();
const { gameId, contentVersion, revision, tiers } = game!.published;
/**
 * The first two bets of the first tier; the second test tells its two players' shots apart by
 * them.
 */
const [power, higher] = tiers[0]!.betUnits.map(Number) as [number, number];
const shot = { seq: 1, aim: { x: 640, y: 300 }, mode: 'normal', weapon: undefined } as const;
const order = { ...shot, power, targetFishId: undefined, targetGeneration: undefined };

const breakDown = () => {
  throw new Error('broken');
};

/** An arcade with rooms of these rules, and a way in. */
async function openArcade(rules: Partial<GameRules>) {
  // Reads the faked date at each call, so it moves together with the faked interval that beats the
  // rooms.
  const clock = () => Date.now();
  const book = await AccountBook.open({ clock, welcomeUnits: WELCOME });
  const games = [{ ...game!, rules: { ...game!.rules, ...rules } }];
  const arcade = new Arcade({ games, book, clock, random: seededRandom(1) });
  const enter = (account: string, roomMoved = () => {}) => {
    const registration = { operationId: account, account, nickname: account, password: '' };
    const player = book.register(registration, { salt: '', key: '' });
    const request = { gameId, tierId: 'beginner', expectedContentVersion: contentVersion, expectedRevision: revision };
    return arcade.enter(player, request, { roomMoved, seatTaken() {} });
  };
  return { book, arcade, enter };
}

test('a room that breaks down takes nobody in and lets its players go with all that is theirs', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue();
  // Listed before the sound feature below, so the test also shows that a failure in one doesn't
  // keep the next from its turn.
  const broken = () => ({ step: breakDown, after: breakDown, leave: breakDown });
  // It owes every player what his shots have put aside.
  const sound = () => {
    let saved = 0;
    return {
      after: () => void (saved += PRIZE),
      owes: () => saved,
      leave({ purse }: Seat) {
        award(purse, saved);
        // From here the purse holds the money; left in place, it would be owed a second time.
        saved = 0;
      },
    };
  };
  // The shot meets no fish, wherever they swim.
  const { arcade, book, enter } = await openArcade({ features: [broken, sound], canHit: () => false });

  const anna = enter('anna');
  arcade.fire(anna, order);
  // Long enough for the shot to end without a hit, which returns the stake and puts 500 aside
  // once.
  vi.advanceTimersByTime(6000);
  const boris = enter('boris');
  expect(boris.room).not.toBe(anna.room);
  // The books know what he would get, were the process killed now.
  expect(book.current(anna.seat.player.userId)).toMatchObject({ balance: WELCOME, owed: PRIZE });

  expect(arcade.leave(anna).after).toBe(WELCOME + PRIZE);
  // A new stay starts from what the last one was settled with, 10,000,500 units.
  expect(book.startPlay(anna.seat.player.userId, 'next').balance).toBe(WELCOME + PRIZE);
  arcade.close();
  expect(report).toHaveBeenCalled();
  report.mockRestore();
});

test('a shot that can’t be played gives its stake back, and the others at the table play on', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue();
  // Throws for the higher bet alone; for any other it is false, so Boris's shot flies on without
  // hitting.
  const canHit: GameRules['canHit'] = (_, weapon) => weapon.power === higher && breakDown();
  const { arcade, enter } = await openArcade({ canHit });
  const seen = vi.fn();
  const [anna, boris] = [enter('anna'), enter('boris', seen)];
  expect(boris.room).toBe(anna.room);
  arcade.fire(anna, { ...order, power: higher });
  arcade.fire(boris, order);
  vi.advanceTimersByTime(4000);
  expect(anna.seat.purse).toMatchObject({ balance: WELCOME, held: 0 });
  // Anna's shot is gone while Boris's still flies, though both were fired at the same moment.
  expect(boris.room.shots.size).toBe(1);
  expect(seen.mock.calls.length).toBeGreaterThan(50);
  expect(arcade.fire(boris, { ...order, seq: 2 })).toMatchObject({ seq: 2 });
  arcade.close();
  expect(report).toHaveBeenCalledOnce();
  report.mockRestore();
});
