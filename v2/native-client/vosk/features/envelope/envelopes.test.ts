/*
 * Checks against a faked clock that won envelopes open, choose and finish by themselves, and that
 * a second win waits for the first. The panel and the flight towards it are stubs with fixed
 * durations, so the times in the tests can be worked out. What the panel was last told to draw is
 * kept in one shared object, which is empty while no panel stands.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { playGames } from '../testing/openGames';

const drawn = vi.hoisted(() => ({ state: undefined as Record<string, unknown> | undefined }));
vi.mock('../../art/effects/envelope/panel', () => ({
  createVoskWendEnvelope: () => ({
    closeDuration: 300,
    // Copied, so that a state changed in place later can't alter what a test compares.
    draw: (_: number, state: Record<string, unknown>) => void (drawn.state = { ...state }),
    dispose: () => void (drawn.state = undefined),
  }),
}));
vi.mock('../../art/effects/envelope/flight', async () => {
  const { SceneNode } = await import('../../../../../engine/index');
  return { createVoskWendEnvelopeArrival: () => ({ node: new SceneNode(), duration: 700, draw: () => {} }) };
});

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

test.each([
  { firing: true, seconds: 11 },
  { firing: false, seconds: 26 },
])(
  'envelopes open by themselves after a while: $seconds s with automatic fire $firing',
  async ({ firing, seconds }) => {
    const games = await playGames(38002, { wendEnvelope: {} as never });
    const { battle, played } = games;
    if (firing) battle.features.autoFire.press();
    await games.capture(played.addFish(18, 900, 600), { sourceFeature: 'RedEnvelope' });
    // The stubbed flight takes 700 ms: after 600 nothing is drawn yet, and 100 more bring the
    // panel.
    await games.pass(600);
    expect(drawn.state).toBeUndefined();
    await games.pass(100);
    expect(drawn.state).toMatchObject({ seconds, canChoose: true, scores: ['2.00', '3.00', '5.00'] });
    // With 11 seconds this passes 10,800 ms, just short of the end of the countdown; the 400 ms
    // after it go past it.
    await games.pass(1000 * seconds - 200);
    expect(games.steps).toEqual([]);
    await games.pass(400);
    expect(games.steps).toEqual(['choose 0', 'choose 1', 'choose 2']);
    await games.pass(3100);
    expect(games.steps).toHaveLength(4);
    // They close, and what they held is paid before the cannon.
    expect(games.texts).toEqual(['+10']);
    await games.pass(400);
    expect(drawn.state).toBeUndefined();
  },
);

test('envelopes that come during another game open when it is over', async () => {
  const games = await playGames(38002, { wendEnvelope: {} as never });
  const { played } = games;
  const [first, second] = [played.addFish(18, 900, 600), played.addFish(18, 1000, 600)];
  await games.capture(first, { sourceFeature: 'RedEnvelope' });
  await games.capture(second, { sourceFeature: 'RedEnvelope' });
  // Long enough for the first game's flight, its 26 seconds and its closing, but too short for the
  // second game to take a step.
  await games.pass(32_000);
  expect(games.steps).toEqual(['choose 0', 'choose 1', 'choose 2', 'finish']);
  await games.pass(32_000);
  expect(games.steps).toHaveLength(8);
  expect(games.battle.isInGame).toBe(false);
});
