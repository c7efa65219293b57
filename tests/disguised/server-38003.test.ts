/*
 * Plays a round of 38003 on a hosted page whose modules register under other names. The mocks put
 * a simulated screen under the engine and wrap the registration; the test then holds a finger on
 * the screen and runs the table frame by frame until the seat has moved on.
 */
import { expect, test, vi } from 'vitest';
import { Fish1ConnectStrategy } from '../../vosk/pelko/room/services';
import { useHostedPage } from '../crossing/PageRoom';
import { PelkoPage } from '../crossing/PelkoPage';
import { screen } from '../crossing/screen';
import { Table } from '../crossing/table';
import { renameMethod } from './server-names';

vi.mock('../../engine/stage', async (original) => ({
  ...(await original<object>()),
  stage: () => screen,
  startStage: async () => screen,
}));
vi.mock('../../v2/client/hosts/whole-page', () => ({ showWhole: async () => {} }));
// The other names apply only while registerPelko runs, and end() puts the loader back. The helper
// is imported inside because vitest lifts mocks above the file's imports.
vi.mock('../../vosk/pelko/modules', async (original) => {
  const { registerPelko } = await original<{ registerPelko(): void }>();
  const { registerOtherwise } = await import('./server-names');
  return {
    registerPelko() {
      const end = registerOtherwise();
      registerPelko();
      end();
    },
  };
});
useHostedPage();

const PATIENCE_MS = 20_000;

test('38003 is played in the browser by a build for another server', async () => {
  renameMethod(Fish1ConnectStrategy, 'strategyConnectDataFromRoutes', 'strategyConnectDataFromHarbour');
  const page = new PelkoPage(0);
  const table = await Table.open({ sourceId: 38003, seed: 3, seatNumber: 2, oneWayMs: 20, page });
  const { balance } = table.seat.purse;
  screen.down({ x: 640, y: 300 });
  // Stops at sequence number 3 or after 20 seconds, whichever comes first. Running out of time
  // doesn't throw here; the next expectation does.
  for (const end = Date.now() + PATIENCE_MS; table.seat.lastSeq < 3 && Date.now() < end;) await table.frame();
  expect(table.seat.lastSeq).toBeGreaterThan(2);
  expect(table.seat.purse.balance).not.toBe(balance);
  expect([table.told, page.failures]).toEqual([[], []]);
});
