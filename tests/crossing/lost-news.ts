import { expect, vi } from 'vitest';
import { stateFor } from '../../authority/rooms/state';
import { TEXTS } from '../../v2/client/battle-driver/texts';
import { friendly } from '../../v2/native-client/texts';
import { codeOf } from '../../v2/src/primitives';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import type { PageRoom } from './PageRoom';
import { Player } from './player';
import { Table } from './table';
import { trueTime } from './true-time';
import { catchOf, win } from './win';

/** After so long a silence nobody expects to hear the rest. */
const SILENCE_MS = 5000;
const FEW_SHOTS = 5;
/** He has played a game by then. The authority waits twice as long for him. */
const LONGEST_GAME_MS = 30_000;
const LONGEST_END_MS = 150_000;
/** Of what a room lists. */
const HOLDS_NO_CANNON: readonly string[] = ['marl-addition'];
const NEWS: readonly string[] = [TEXTS.aimYourself, TEXTS.outOfReach];

/** Whatever happens meanwhile, he is never told of it from the moment when `begins` first holds. */
async function miss(table: Table, begins: () => boolean, happens: () => Promise<unknown>): Promise<void> {
  const { played } = table;
  const authority = table['authority'];
  let first = played.lastEvent;
  let isSilent = false;
  const silence = vi.spyOn(authority, 'shows').mockImplementation(() => {
    isSilent ||= begins();
    if (!isSilent) first = played.lastEvent;
    return !isSilent;
  });
  await happens();
  silence.mockRestore();
  const last = played.lastEvent;
  const { say } = authority;
  authority.say = (message) => {
    const { events } = (message.body ?? {}) as Partial<AuthorityRoomState>;
    const told = events?.filter(({ eventSeq }) => eventSeq <= first || eventSeq > last);
    return say(told ? { ...message, body: { ...(message.body as object), events: told } } : message);
  };
}

export interface LostNews {
  readonly sourceId: number;
  /** The bonus game, and the kind of fish that brings it. */
  readonly show: string;
  readonly symbolId: number;
  /** In the browser. */
  readonly page?: PageRoom;
}

/** He never hears how a bonus game began, or how one ended: he plays on and wins again. */
export async function playsOn({ show, symbolId, ...place }: LostNews): Promise<void> {
  const table = await Table.open({ ...place, seed: 7, seatNumber: 2, oneWayMs: 60 });
  const { played, seat } = table;
  const player = new Player(table);
  const isInGame = () =>
    stateFor(played, seat, played.lastEvent).features.some(
      ({ sessionId, type }) => sessionId === seat.sessionId && !HOLDS_NO_CANNON.includes(type!),
    );
  const playUntil = async (isOver: () => boolean) => {
    const latest = trueTime() + LONGEST_GAME_MS;
    while (!isOver() && trueTime() < latest) await player.tap(1000);
    expect(isOver()).toBe(true);
  };
  const firesAgain = () => {
    const before = seat.lastSeq;
    return playUntil(() => seat.lastSeq > before + FEW_SHOTS && !isInGame());
  };

  // A page fires no more before it has seen what became of its shots.
  const hasWon = () => catchOf(table, symbolId) !== undefined;
  await miss(table, hasWon, async () => {
    await win(table, player, show, symbolId);
    await player.tap(SILENCE_MS);
  });
  await firesAgain();
  await win(table, player, show, symbolId);
  await player.tap(1000);
  const atOnce = () => true;
  await miss(table, atOnce, async () => {
    await playUntil(() => !isInGame());
    await player.tap(SILENCE_MS);
  });
  await firesAgain();
  await win(table, player, show, symbolId);
  await firesAgain();
  const latest = trueTime() + LONGEST_END_MS;
  do await player.rest();
  while (table.view.units() !== seat.purse.balance && trueTime() < latest);
  expect(table.view.units()).toBe(seat.purse.balance);
  const failures = (place.page?.failures ?? []).map((failure) => friendly(codeOf(failure, '')));
  expect([...table.told, ...failures].filter((words) => !NEWS.includes(words))).toEqual([]);
}
