import { expect, test, vi } from 'vitest';
import { release, speciesOf } from '../../authority/families/vosk/newcomers';
import { carrierRows } from '../../v2/src/vosk/carriers';
import { CALM_PATHS } from '../../v2/src/vosk/paths/path-table';
import { PageRoom, useHostedPage } from './PageRoom';
import { screen } from './screen';
import { Table } from './table';

vi.mock('../../engine/stage', async (original) => ({
  ...(await original<object>()),
  stage: () => screen,
  startStage: async () => screen,
}));
vi.mock('../../v2/client/hosts/whole-page', () => ({ showWhole: async () => {} }));
// An empty sea, but for the fish that the test puts there.
vi.mock('../../authority/rooms/shoals', () => ({ fillRoom() {}, stepFish() {} }));
/** What each fish brings. */
const brought = vi.hoisted(() => new WeakMap<object, object>());
// Our authority gives a player one game at a time. Others give all that he wins.
vi.mock('../../authority/families/vosk/bonuses', async (original) => ({
  ...(await original<object>()),
  bonusOf: (_room: unknown, fish: object) => brought.get(fish),
  takesCannon: () => false,
  prizeOf: (_room: unknown, _bonus: unknown, prize: object) => ({ ...prize, worth: 0 }),
}));

useHostedPage();

const MIDDLE = { x: 640, y: 360 };
/** By then a fish of the first calm path is there. */
const TO_MIDDLE_MS = 14_500;
const TAP_MS = 500;
/** Both games, each with its end. */
const LONGEST_MS = 45_000;
/** More than those that were under way when he won. */
const FIRES_AGAIN = 12;

const WHEEL = { kind: 'Roulette', paid: 'capture' };
const PURSE = { kind: 'Secret', paid: 'stages' };

test('who wins two wheels at once in 14003, or a wheel and a purse, plays both and fires again', async () => {
  const page = new PageRoom(0);
  const table = await Table.open({ sourceId: 14003, seed: 3, oneWayMs: 50, page });
  const { seat, played: room } = table;
  const symbols = new Map<string, number>(carrierRows(14003).map(([kind, [symbol]]) => [kind, symbol!]));
  const tap = async () => {
    screen.down(MIDDLE);
    for (const end = Date.now() + TAP_MS; Date.now() < end;) await table.frame();
    screen.up(MIDDLE);
  };
  const silent: string[] = [];
  for (const pair of [
    [WHEEL, WHEEL],
    [WHEEL, PURSE],
  ]) {
    for (const bonus of pair) {
      const species = speciesOf(room, symbols.get(bonus.kind)!);
      brought.set(release(room, species, CALM_PATHS[0]!, room.now - TO_MIDDLE_MS), bonus);
    }
    while (room.fish.size > 0) await tap();
    const before = seat.lastSeq;
    for (const end = Date.now() + LONGEST_MS; Date.now() < end && seat.lastSeq < before + FIRES_AGAIN;) await tap();
    if (seat.lastSeq < before + FIRES_AGAIN) silent.push(pair.map(({ kind }) => kind).join());
  }
  expect([silent, page.failures]).toEqual([[], []]);
});
