/*
 * Checks how the boss's title, his entry and his walk follow the lifecycle that the authority
 * tells. Each test opens a small game of mocks, feeds lifecycles to the sync with set, and then
 * starts or attaches the boss. The title's end and the clock are both moved by hand, so the order
 * of events is the test's own.
 */
import { expect, test, vi } from 'vitest';
import type { VoskSceneFish } from '../../../src/vosk/records';
import { FakeNode } from '../../vosk-page/testing/FakeNode';
import type { FishManager, GameMain, Message } from '../hosted/game';
import type { BossScript } from './boss-move';
import { installTolmoWdBossSync } from './boss-sync';

class Title {
  readonly checkGameShow = vi.fn();
}

/**
 * Makes a valid lifecycle of one cycle. Only the active phase has a course, and fields come last,
 * so a test can overwrite any value, even with undefined.
 */
const lifecycle = (phase: string, fields: object = {}) => ({
  cycleId: 'cycle_1',
  sourceId: 38002,
  origin: 'natural',
  phase,
  warningAt: 1,
  spawnAt: 2,
  entryEndsAt: 3,
  endsAt: 4,
  fishId: 'fish_9',
  generation: 9,
  ...(phase === 'active' && { pathIndex: 1, pathElapsedMs: 500, pathDurationsMs: [1000, 1000, 1000] }),
  ...fields,
});
const boss = {
  id: 'fish_9',
  generation: 9,
  vosk: { pathId: 300001, pathIDs: [], rotation: 0 },
} as unknown as VoskSceneFish;
const LOCAL_ID = 5;

/** A game that plays the boss's title and lets him in when it is over. */
function openGame() {
  const clock = { now: 0 };
  const title = new FakeNode('title', () => [new Title()]);
  // Holds what the latest title was given to call at its end. Until a title plays, ending it does
  // nothing.
  let titleEnd = () => {};
  const enters = vi.fn();
  const fishManager = {
    bonusComingWave: title,
    playBossComingWave: vi.fn((done: () => void) => void (titleEnd = done)),
  };
  const main = {
    isBossComing: true,
    // Looks the title up on the manager at each call, so a replacement put there for a while takes
    // effect.
    _onGetBossComing: (_message: Message) => fishManager.playBossComingWave(enters),
    _onGetFish: vi.fn(),
  };
  const sync = installTolmoWdBossSync(
    main as unknown as GameMain,
    fishManager as unknown as FishManager,
    (localId) => (localId === LOCAL_ID ? { fish: boss } : undefined),
    Title,
    () => clock.now,
  );
  return { clock, main, fishManager, sync, enters, endTitle: () => titleEnd() };
}

test('a boss enters once, and not before the authority has him in the field', () => {
  const { sync, enters, endTitle } = openGame();
  sync.set(lifecycle('entry'));
  sync.start(LOCAL_ID, boss);
  // The title is over while the boss is still in his entry phase, so he has to wait.
  endTitle();
  expect(enters).not.toHaveBeenCalled();
  sync.set(lifecycle('active'));
  // Neither the repeated news nor the second end of the title may let him in again.
  sync.set(lifecycle('active'));
  endTitle();
  expect(enters).toHaveBeenCalledTimes(1);
});

test('whoever comes late sees the boss without his title, and never one that is gone', () => {
  const { sync, enters, fishManager, main } = openGame();
  const { playBossComingWave } = fishManager;
  sync.set(lifecycle('active'));
  sync.start(LOCAL_ID, boss);
  expect(enters).toHaveBeenCalledTimes(1);
  // Whatever start did to skip the title, the manager has its own function back afterwards.
  expect(fishManager.playBossComingWave).toBe(playBossComingWave);
  expect(playBossComingWave).not.toHaveBeenCalled();
  sync.set(lifecycle('ended'));
  // The end of the boss reaches the game as a list of fish with nothing in it.
  expect(main._onGetFish).toHaveBeenCalledWith({ fs: [] });
  sync.start(LOCAL_ID, boss);
  expect(enters).toHaveBeenCalledTimes(1);
});

test('the boss walks as far as the authority lets him', () => {
  const { clock, sync } = openGame();
  const node = new FakeNode();
  // Returns false, while walk expects true, so the test notices if the script's own move is used.
  const own = vi.fn(() => false);
  const path = (y: number) => ({ allTime: 1000, getPositionByTime: (x: number) => ({ x, y, rotation: 30 }) });
  const script = { node, move: own, fishSpeed: 1, pathDataArr: [path(0), path(1), path(2)] } as unknown as BossScript;
  const places: number[][] = [];
  const walk = (now: number) => {
    clock.now = now;
    expect(script.move!(now)).toBe(true);
    places.push([node.position.x, node.position.y]);
  };

  sync.set(lifecycle('active'));
  sync.attach(script, LOCAL_ID);
  // The news says 500 ms on path 1 and came at 0, so at 60 he is at 560.
  walk(60);
  // The news is 5000 ms old but counts as 100, hence 600.
  walk(5000);
  sync.set(lifecycle('active', { pathElapsedMs: 980 }));
  // Entry comes before active in the same cycle, so this is stale and the walk goes on from 980.
  // With 100 ms more that is 1080, past the path's 1000, and he is held at 999.999.
  sync.set(lifecycle('entry'));
  walk(5100);
  // Received at 5100 and walked at 5100: no time has passed, so he stands at the start of path 2.
  sync.set(lifecycle('active', { pathIndex: 2, pathElapsedMs: 0 }));
  walk(5100);
  expect(places).toEqual([
    [560, 1],
    [600, 1],
    [999.999, 1],
    [0, 2],
  ]);
  expect(node.angle).toBe(-30);
  expect(own).not.toHaveBeenCalled();
  sync.dispose();
  // The script's own move is back, and its false shows it.
  expect(script.move!(1)).toBe(false);
});

// Each row breaks one rule: another source, a spawn at 0 before the warning at 1, a fish without
// its generation, and one duration instead of three.
test.each([
  ['VOSK_WD_BOSS_LIFECYCLE', lifecycle('active', { sourceId: 38003 })],
  ['VOSK_WD_BOSS_TIME', lifecycle('active', { spawnAt: 0 })],
  ['VOSK_INVALID_INTEGER', lifecycle('active', { generation: undefined })],
  ['VOSK_WD_BOSS_DURATIONS', lifecycle('active', { pathDurationsMs: [1000] })],
])('a lifecycle that can’t be is refused: %s', (code, value) => {
  expect(() => openGame().sync.set(value)).toThrow(code);
});
