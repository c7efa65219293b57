import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AccountBook } from './accounts/account-book';
import { Arcade } from './arcade';
import { allGames } from './games';
import { seededRandom } from './random';

const WELCOME = 10_000_000;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('a room that breaks down takes nobody in and lets its players go with their money', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue();
  const clock = () => Date.now();
  const book = await AccountBook.open({ clock, welcomeUnits: WELCOME });
  const [game] = allGames();
  const { gameId, contentVersion, revision, tiers } = game!.published;
  const breakDown = () => {
    throw new Error('broken');
  };
  const rules = { ...game!.rules, features: [() => ({ step: breakDown, after: breakDown })] };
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

  expect(arcade.leave(anna).after).toBe(WELCOME);
  expect(book.startPlay(anna.seat.player.userId, 'next').balance).toBe(WELCOME);
  arcade.close();
  expect(report).toHaveBeenCalled();
});
