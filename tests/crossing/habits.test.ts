import { expect, test, vi } from 'vitest';
import { TEXTS } from '../../v2/client/battle-driver/texts';
import type { HabitName } from '../matches/habits';
import { Player } from './player';
import { screen } from './screen';
import { Table } from './table';
import { useVirtualPage } from './virtual-page';
import { win } from './win';

vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

/** He plays what he has won. */
const PLAY_MS = 6000;
const LONGEST_END_MS = 150_000;
const NEWS: readonly string[] = [TEXTS.aimYourself, TEXTS.outOfReach];

const OTHER_HABITS: readonly HabitName[] = [
  'leaves gaps in its event numbers',
  'shows its rooms rarely',
  'has names of its own for refusals',
  'tells no more than it must',
  'writes nil for what is absent',
];

/** A bonus game, and the kind of fish that brings it. */
type Game = readonly [show: string, symbolId: number];

test.each<{ readonly sourceId: number; readonly games: readonly Game[] }>([
  {
    sourceId: 38001,
    games: [
      ['freespin', 27],
      ['laser', 28],
    ],
  },
  { sourceId: 38002, games: [['redenvelope', 18]] },
  { sourceId: 38003, games: [['lightning', 22]] },
  { sourceId: 5004, games: [['freeze', 26]] },
  {
    sourceId: 5009,
    games: [
      ['free-shots', 106],
      ['beam', 51],
    ],
  },
  { sourceId: 21008, games: [['gauss', 203]] },
  {
    sourceId: 7011,
    games: [
      ['gold', 101],
      ['free-shots', 200],
    ],
  },
  {
    sourceId: 7003,
    games: [
      ['weapon', 200],
      ['draw', 103],
    ],
  },
])('who plays $sourceId keeps his fire and his money when the authority has other habits', async (play) => {
  const { sourceId, games } = play;
  const faults = vi.spyOn(console, 'error').mockReturnValue();
  const table = await Table.open({ sourceId, seed: 5, seatNumber: 2, oneWayMs: 60, habits: OTHER_HABITS });
  const player = new Player(table);
  const { purse } = table.seat;
  const settle = async () => {
    const latest = Date.now() + LONGEST_END_MS;
    do await player.rest();
    while (table.view.units() !== purse.balance && Date.now() < latest);
  };
  for (const [show, symbolId] of games) {
    await win(table, player, show, symbolId);
    await player.tap(PLAY_MS);
  }
  await settle();
  const before = table.seat.lastSeq;
  await player.tap(PLAY_MS);
  const shots = table.seat.lastSeq - before;
  await settle();
  const inRoom = { shown: table.view.units(), booked: purse.balance };
  const inHall = await table.leave();

  expect(shots).toBeGreaterThan(5);
  expect([[...player.noticed], table.told.filter((words) => !NEWS.includes(words))]).toEqual([[], []]);
  expect(inRoom.shown).toBe(inRoom.booked);
  expect(inHall.shown).toBe(inHall.booked);
  expect(faults.mock.calls).toEqual([]);
});
