import { expect, vi } from 'vitest';
import { TEXTS } from '../../v2/client/battle-driver/texts';
import { friendly } from '../../v2/native-client/texts';
import { codeOf } from '../../v2/src/primitives';
import type { HabitName } from '../matches/habits';
import type { PageRoom } from './PageRoom';
import { Player } from './player';
import { Table } from './table';
import { trueTime } from './true-time';
import { win } from './win';

/** He plays what he has won. */
const PLAY_MS = 6000;
/** What he has won may hold his cannon for so long. */
const LONGEST_GAME_MS = 30_000;
const FEW_SHOTS = 5;
const LONGEST_END_MS = 150_000;
/** For longer than his client asks for the same step. */
const BUSY_MS = 6000;
/** What he may read meanwhile. */
const NEWS: readonly string[] = [TEXTS.aimYourself, TEXTS.outOfReach, friendly('SERVER_BUSY')];

const OTHER_HABITS: readonly HabitName[] = [
  'leaves gaps in its event numbers',
  'numbers events by seat',
  'has times with fractions',
  'shows its rooms rarely',
  'refuses some bonus steps in passing',
  'ends seats without a word and goes on showing the room',
  'has names of its own for refusals',
  'tells no more than it must',
  'writes nil for what is absent',
];

export interface Play {
  readonly sourceId: number;
  /** The bonus games that he wins, and the kind of fish that brings each. */
  readonly games: readonly (readonly [show: string, symbolId: number])[];
  /** In the browser. */
  readonly page?: PageRoom;
}

/** An authority with other habits lets him play what he wins, fire on, and come home with his money when it ends his seat. */
export async function keepsFire({ games, ...play }: Play): Promise<void> {
  const faults = vi.spyOn(console, 'error').mockReturnValue();
  const table = await Table.open({ ...play, seed: 5, seatNumber: 2, oneWayMs: 60, habits: OTHER_HABITS });
  table['authority'].busyForMs = BUSY_MS;
  const player = new Player(table);
  const { purse } = table.seat;
  const settle = async () => {
    const latest = trueTime() + LONGEST_END_MS;
    do await player.rest();
    while (table.view.units() !== purse.balance && trueTime() < latest);
  };
  for (const [show, symbolId] of games) {
    await win(table, player, show, symbolId);
    await player.tap(PLAY_MS);
  }
  await settle();
  const before = table.seat.lastSeq;
  const latest = trueTime() + LONGEST_GAME_MS;
  while (table.seat.lastSeq <= before + FEW_SHOTS && trueTime() < latest) await player.tap(1000);
  const shots = table.seat.lastSeq - before;
  await settle();
  const inRoom = { shown: table.view.units(), booked: purse.balance };
  const failures = (play.page?.failures ?? []).map((failure) => friendly(codeOf(failure, '')));
  const inHall = await table.loseSeat();

  expect(shots).toBeGreaterThan(FEW_SHOTS);
  expect([...player.noticed]).toEqual([]);
  expect([...table.told, ...failures].filter((words) => !NEWS.includes(words))).toEqual([]);
  expect(inRoom.shown).toBe(inRoom.booked);
  expect(inHall.shown).toBe(inHall.booked);
  expect(faults.mock.calls).toEqual([]);
}
