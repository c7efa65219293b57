import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AccountBook } from './accounts/account-book';
import { award } from './accounts/purse';
import { Arcade } from './arcade';
import { allGames } from './games';
import { seededRandom } from './random';
import type { Seat } from './rooms/room';

const WELCOME = 10_000_000;
const PRIZE = 500;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('a room that breaks down takes nobody in and lets its players go with all that is theirs', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue();
  const clock = () => Date.now();
  const book = await AccountBook.open({ clock, welcomeUnits: WELCOME });
  const [game] = allGames();
  const { gameId, contentVersion, revision, tiers } = game!.published;
  const breakDown = () => {
    throw new Error('broken');
  };
  const broken = () => ({ step: breakDown, after: breakDown, leave: breakDown });
  // It owes every player what his shots have put aside.
  const sound = () => {
    let saved = 0;
    return { after: () => void (saved += PRIZE), leave: ({ purse }: Seat) => award(purse, saved) };
  };
  // The shot meets no fish, wherever they swim.
  const rules = { ...game!.rules, features: [broken, sound], canHit: () => false };
  const arcade = new Arcade({ games: [{ ...game!, rules }], book, clock, random: seededRandom(1) });
  const enter = (account: string) => {
    const registration = { operationId: account, account, nickname: account, password: '' };
    const player = book.register(registration, { salt: '', key: '' });
    const request = { gameId, tierId: 'beginner', expectedContentVersion: contentVersion, expectedRevision: revision };
    return arcade.enter(player, request, { roomMoved() {}, seatTaken() {} });
  };

  const anna = enter('anna');
  const power = Number(tiers[0]!.betUnits[0]);
  const order = { seq: 1, power, aim: { x: 640, y: 300 }, mode: 'normal' } as const;
  arcade.fire(anna, { ...order, weapon: undefined, targetFishId: undefined, targetGeneration: undefined });
  vi.advanceTimersByTime(200);
  const boris = enter('boris');
  expect(boris.room).not.toBe(anna.room);

  expect(arcade.leave(anna).after).toBe(WELCOME + PRIZE);
  expect(book.startPlay(anna.seat.player.userId, 'next').balance).toBe(WELCOME + PRIZE);
  arcade.close();
  expect(report).toHaveBeenCalled();
});
