import { expect, test, vi } from 'vitest';
import { stateFor } from '../../authority/rooms/state';
import { TEXTS } from '../../v2/client/battle-driver/texts';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { Player } from './player';
import { screen } from './screen';
import { Table } from './table';
import { trueTime } from './true-time';
import { useVirtualPage } from './virtual-page';
import { win } from './win';

vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

/** After so long a silence nobody expects to hear the rest. */
const SILENCE_MS = 5000;
const FEW_SHOTS = 5;
/** He has played a game by then. The authority waits twice as long for him. */
const LONGEST_GAME_MS = 30_000;
const LONGEST_END_MS = 150_000;
const NEWS: readonly string[] = [TEXTS.aimYourself, TEXTS.outOfReach];

/** Whatever happens meanwhile, he is never told of it. */
async function miss(table: Table, happens: () => Promise<unknown>): Promise<void> {
  const { played } = table;
  const authority = table['authority'];
  const first = played.lastEvent;
  const silence = vi.spyOn(authority, 'shows').mockReturnValue(false);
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

test.each([
  [38001, 'laser', 28],
  [5009, 'wheel', 21],
  [7003, 'draw', 103],
  [7011, 'gold', 101],
  [21008, 'gauss', 203],
])(
  'in %i he plays on and wins again, though he never hears how a %s began or ended',
  async (sourceId, show, symbolId) => {
    const table = await Table.open({ sourceId, seed: 7, seatNumber: 2, oneWayMs: 60 });
    const { played, seat } = table;
    const player = new Player(table);
    /** Games that hold no cannon aren't listed there. */
    const isInGame = () =>
      stateFor(played, seat, played.lastEvent).features.some(({ sessionId }) => sessionId === seat.sessionId);
    const playUntil = async (isOver: () => boolean) => {
      const latest = trueTime() + LONGEST_GAME_MS;
      while (!isOver() && trueTime() < latest) await player.tap(1000);
      expect(isOver()).toBe(true);
    };
    const firesAgain = () => {
      const before = seat.lastSeq;
      return playUntil(() => seat.lastSeq > before + FEW_SHOTS && !isInGame());
    };

    await miss(table, async () => {
      await win(table, player, show, symbolId);
      await player.tap(SILENCE_MS);
    });
    await firesAgain();
    await win(table, player, show, symbolId);
    await player.tap(1000);
    await miss(table, async () => {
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
    expect(table.told.filter((words) => !NEWS.includes(words))).toEqual([]);
  },
);
