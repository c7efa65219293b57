/*
 * Breaks a player's line in mid-game and follows his money into the hall and on to a new seat,
 * then lets a login lapse. The first test keeps hold of the old seat and room, since the table
 * shows the new ones once he sits down again.
 */
import { expect, test, vi } from 'vitest';
import { Player } from './player';
import { screen } from './screen';
import { Table } from './table';
import { useVirtualPage } from './virtual-page';

vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

const PLAY_MS = 5000;
/** The hall has looked three times by then. */
const LONGEST_WAIT_MS = 7000;
const LONGEST_END_MS = 20_000;
const NIGHT_MS = 13 * 3600_000;

test.each([38001, 5001, 21008, 7011])(
  'whose line breaks in %i finds his balance in the hall, and plays on beside the seat that is being closed',
  async (sourceId) => {
    const habits = ['closes seats slowly', 'tells each settlement once', 'has names of its own for refusals'] as const;
    const table = await Table.open({ sourceId, seed: 3, oneWayMs: 60, habits });
    table.neighbours.sitDown(1);
    await new Player(table).tap(PLAY_MS);
    const { seat: old, played } = table;

    expect(await table.loseLine()).toBeLessThan(LONGEST_WAIT_MS);
    await table.sitDown();
    const { seat } = table;
    // He must come back to the same room while his old seat is still listed there; otherwise the
    // two seats would never have stood side by side.
    expect([table.played.id, played.seats.includes(old)]).toEqual([played.id, true]);
    const player = new Player(table);
    await player.tap(PLAY_MS);
    const latest = Date.now() + LONGEST_END_MS;
    // Rests at least once, then until the units shown match the purse or 20 seconds are over; the
    // expectation below decides which it was.
    do await player.rest();
    while (table.view.units() !== seat.purse.balance && Date.now() < latest);
    expect(seat.lastSeq).toBeGreaterThan(5);
    expect(table.view.units()).toBe(seat.purse.balance);
    expect(table.told).toEqual([]);
  },
);

test('whose login has lapsed hears of it, whatever the authority calls that', async () => {
  const table = await Table.open({
    sourceId: 5001,
    seed: 3,
    oneWayMs: 60,
    habits: ['has names of its own for refusals'],
  });
  await table.leave();
  const { session } = table;
  const ended = vi.spyOn(session, 'onEnded');
  // The argument is read while the spy still calls through, so the clock jumps 13 hours ahead and
  // then stands still.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + NIGHT_MS);
  await expect(session.refreshWallet()).rejects.toThrow('AUTH_REQUIRED');
  expect(ended).toHaveBeenCalledOnce();
});
