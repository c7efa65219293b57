/*
 * Plays 38001 in its own page through two wins in a row, then counts shots. Each turn of the first
 * loop runs one frame, names the game whose fish is wanted, and turns a flying shot towards that
 * fish by writing straight into the authority's room.
 */
import { expect, test, vi } from 'vitest';
import { carriersOf } from '../../v2/src/vosk/carriers';
import { PageRoom, useHostedPage } from './PageRoom';
import { screen } from './screen';
import { FRAME_MS, Table } from './table';

vi.mock('../../engine/stage', async (original) => ({
  ...(await original<object>()),
  stage: () => screen,
  startStage: async () => screen,
}));
vi.mock('../../v2/client/hosts/whole-page', () => ({ showWhole: async () => {} }));
useHostedPage();

const NEAR_MS = 30;
const SEA = { x: 640, y: 300 };
const PRESS_MS = 500;
const PATIENCE_MS = 60_000;
const PLAY_MS = 30_000;

test('who wins a laser in 38001 by a shot that flew when he won a lightning fires on after both', async () => {
  const page = new PageRoom(0);
  const habits = ['gives a second bonus game to bullets in flight'] as const;
  const table = await Table.open({ sourceId: 38001, seed: 3, seatNumber: 3, oneWayMs: NEAR_MS, page, habits });
  const { seat, played, neighbours } = table;
  neighbours.areIdle = true;
  const carrier = (game: string) =>
    [...played.fish.values()].find(({ species }) => carriersOf(38001, game).includes(species.symbolId));
  const isWon = (game: string) =>
    played.events.some(({ sessionId, sourceFeature }) => sessionId === seat.sessionId && sourceFeature === game);
  /** He holds his finger down, and now and then presses anew. */
  const play = async (presses = true) => {
    // The remainder falls below one frame's length about once in 500 ms, so the finger lifts and
    // lands again twice a second.
    if (presses && Date.now() % PRESS_MS < FRAME_MS) {
      screen.up(SEA);
      screen.down(SEA);
    }
    await table.frame();
  };
  for (const latest = Date.now() + PATIENCE_MS; !isWon('Laser') && Date.now() < latest;) {
    // He hasn't aimed the first one yet.
    const isSecond = isWon('Lightning');
    await play(!isSecond);
    // Laser's fish is called first and Lightning's only while one swims, so the second target is
    // there when the first game is won.
    const next = isSecond || !carrier('Laser') ? 'Laser' : 'Lightning';
    Object.assign(played, { show: next.toLowerCase() });
    const flying = [...played.shots].filter((shot) => shot.seat === seat);
    // Two shots must be in flight: the first takes the Lightning, and another is left for the
    // Laser.
    const isTime = isSecond || (next === 'Lightning' && flying.length > 1);
    if (isTime) Object.assign(flying[0] ?? {}, { target: carrier(next) });
  }
  // The loop also ends when its minute is over, so both wins are checked before shots are counted.
  expect([isWon('Lightning'), isWon('Laser')]).toEqual([true, true]);
  Object.assign(played, { show: undefined });
  const before = seat.lastSeq;
  for (const end = Date.now() + PLAY_MS; Date.now() < end;) await play();
  expect(page.failures).toEqual([]);
  expect(seat.lastSeq - before).toBeGreaterThan(20);
});
