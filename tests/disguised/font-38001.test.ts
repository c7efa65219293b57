/*
 * Opens a table of 38001 on a hosted page, then asks the engine's own .ttf loader for a font in a
 * folder of the package. The loader has to answer with a system family instead of an error.
 */
import { expect, test, vi } from 'vitest';
import { assetManager } from '../../hosted/engine';
import { PageRoom, useHostedPage } from '../crossing/PageRoom';
import { screen } from '../crossing/screen';
import { Table } from '../crossing/table';

vi.mock('../../engine/stage', async (original) => ({
  ...(await original<object>()),
  stage: () => screen,
  startStage: async () => screen,
}));
vi.mock('../../v2/client/hosts/whole-page', () => ({ showWhole: async () => {} }));
useHostedPage();

const FOLDER = 'assets/Brannock/native/38/3833a380-39d8-48e2-b851-d77bf2ca39bb.2d106/';

test('in 38001 a font that the package names and doesn’t hold is one of the system’s, whatever it is called', async () => {
  const page = new PageRoom(0);
  await Table.open({ sourceId: 38001, seed: 3, seatNumber: 1, oneWayMs: 20, page });
  const done = vi.fn();
  assetManager.downloader._downloaders['.ttf']!(`${FOLDER}Harbour.ttf`, {}, done);
  // Nothing is awaited, so the answer has to come at once and just once. The null stands for no
  // error.
  expect(done.mock.calls).toEqual([[null, 'sans-serif']]);
});
