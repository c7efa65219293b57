/*
 * Registers small fake game classes with the fake loader and drives the start and the entry of a
 * game through their hooked forms. The fakes' own start and onLoad throw, so a test gets further
 * only when the hooks have taken their place. Time moves in two ways: settled lets pending
 * promises run, and playFrame fires the callback that waits for the end of a frame. What came of
 * it is read from the shared arrays started, emitted, asked and paths.
 */
import { describe, expect, test, vi } from 'vitest';
import { FakeNode } from '../../vosk-page/testing/FakeNode';
import type { TolmoGame } from '../games';
import { hookGame } from './testing/hook-game';

class Label {}
/**
 * The methods that take arguments give them back, so a test sees what the hooked version passed
 * on.
 */
class AchievementManager {
  isFirstLoadBundleComplete = false;
  lightCycleArr: unknown[] = Array.from({ length: 6 }, () => ({}));
  /**
   * The pools stay empty whatever is put into them: size is 0 and get yields nothing.
   */
  lightCyclePoolArr = this.lightCycleArr.map(() => ({ size: () => 0, get() {}, put() {} }));
  platformRequestCheck = () => ['ask', 1];
  itemAtlas = { getSpriteFrame: (name: string) => name === 'known' };
  voskMissingIcons: string[] = [];
  constructor(readonly node: FakeNode) {}
  hideBagBtn() {}
  hideTaskBtn() {}
  reCycleLightCycleNode() {}
  checkStandbyLightCycleNode(seat: number, level: number) {
    return [seat, level];
  }
  setFreeShotSprite(displayId: unknown) {
    return `shown ${String(displayId)}`;
  }
}

/** An engine whose frames the test plays, with one prefab: a panel or a game's root. */
function openEngine() {
  // Holds one callback. A second once before playFrame replaces the first, and playing again
  // without a new once repeats the same callback.
  let afterUpdate = () => {};
  const canvas = new FakeNode('Canvas');
  const splash = new FakeNode('BlackSplash');
  const paths: string[] = [];
  const bundle = (name: string) => ({
    load: (path: string, _type: unknown, done: (error: null, asset: object) => void) => {
      paths.push(`${name}/${path}`);
      done(null, {});
    },
  });
  const engine = {
    Label,
    Director: { EVENT_AFTER_UPDATE: 'after' },
    director: { once: (_event: string, callback: () => void) => void (afterUpdate = callback) },
    assetManager: {
      // Looks into paths at each call, so a test can make this one bundle fail by pushing 'broken'
      // even after the entry has begun.
      loadBundle: (name: string, done: (error: Error | null, asset?: object) => void) =>
        name === 'Brannock_Lang_cn' && paths.includes('broken') ? done(new Error('404')) : done(null, bundle(name)),
    },
    view: { setOrientation: vi.fn() },
    macro: { ORIENTATION_LANDSCAPE: 2 },
    // Ignores which prefab it is given. The new node carries a panel of its own.
    instantiate: () => new FakeNode('root', (node) => [new AchievementManager(node)]),
    find: (path: string) => ({ Canvas: canvas, 'Canvas/BlackSplash': splash })[path] ?? null,
  };
  return { engine, canvas, splash, paths, playFrame: () => afterUpdate() };
}

/**
 * A timer fires after the queued promise callbacks and those that they queue in turn, so one await
 * gets through a chain that waits for nothing else.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

function startGame(sourceId: TolmoGame, hasPanel: boolean) {
  const stage = openEngine();
  const room = hookGame(sourceId, {}, stage.engine);
  class Main {
    node = new FakeNode();
    achievementNodeOut = hasPanel ? new FakeNode() : undefined;
    achievementMsg: AchievementManager | undefined;
    connector: { sendMessage(route: string, payload: object): void } | undefined;
    init = vi.fn();
    start() {
      throw new Error('logs in');
    }
  }
  room.loader.script('AchievementManager', AchievementManager);
  // The module name has to fit the game, because the hooks are looked up by it. Main's own start
  // would throw in this function.
  const main = new (room.loader.script(
    { 14003: 'QuillvaneGameMain', 38001: 'BNGameMain', 38002: 'WDGameMain' }[sourceId],
    Main,
  ))();
  main.start();
  return { ...stage, ...room, main };
}

describe('a game that has started', () => {
  test('is handed on after its first frame, and asks the authority from then on', async () => {
    const { main, started, playFrame, hooks, controller, asked } = startGame(14003, false);
    await settled();
    // By now init has run, but the game is held back until the end of a frame.
    expect([main.init.mock.calls.length, started]).toEqual([1, []]);
    playFrame();
    expect(started).toEqual([main]);
    // The controller comes only after the game has been handed on, and the connector still reaches
    // it.
    hooks.setController(controller);
    main.connector!.sendMessage('shoot', { r: 90 });
    expect(asked).toEqual([['legacy', 'shoot', { r: 90 }]]);
  });

  test('is dropped when it is gone by then', async () => {
    const { main, started, emitted, playFrame } = startGame(14003, false);
    await settled();
    // Destroyed between init and the frame, the game is neither handed on nor reported as a
    // failure.
    main.node.destroy();
    playFrame();
    await settled();
    expect([started, emitted]).toEqual([[], []]);
  });

  test('gets its panel first, with lights for the upper weapons', async () => {
    const { main, started, playFrame } = startGame(38002, true);
    await settled();
    playFrame();
    await settled();
    playFrame();
    await settled();
    // Two frames aren't enough while isFirstLoadBundleComplete is false.
    expect(started).toEqual([]);
    const panel = main.achievementMsg!;
    panel.isFirstLoadBundleComplete = true;
    // waitFor tries again until the expectation holds, so the test doesn't depend on how often the
    // flag is looked at.
    await vi.waitFor(() => expect(started).toEqual([main]));
    expect(panel.platformRequestCheck()).toEqual(['none', -1]);
    // Level 7 becomes 5, the last index of the six lights, while 9 is refused rather than clamped.
    expect(panel.checkStandbyLightCycleNode(1, 7)).toEqual([1, 5]);
    expect(() => panel.checkStandbyLightCycleNode(1, 9)).toThrow('VOSK_INVALID_INTEGER');
  });

  test('tells why it failed', async () => {
    const { main, emitted } = startGame(38001, true);
    main.init.mockImplementation(() => {
      throw new Error('no cannon');
    });
    main.start();
    await settled();
    // The array must match in length too, so just one failure is told although start has been
    // called twice.
    expect(emitted).toMatchObject([{ code: 'VOSK_ORIGINAL_MAIN_FAILED', message: 'no cannon' }]);
  });
});

test('the panel notes the pictures that the game lacks', async () => {
  const { main, loader, playFrame } = startGame(38001, true);
  loader.script('BackpackItem', { getSpriteFrameName: (id: string) => ({ name: id }) });
  await settled();
  playFrame();
  await settled();
  const panel = main.achievementMsg!;
  expect([panel.setFreeShotSprite(3), panel.setFreeShotSprite('known')]).toEqual([undefined, 'shown known']);
  // The 34 calls name icon 0 to icon 32, the last one twice. With the 3 from before that makes 34
  // different names; the list keeps 32, so 3 and icon 0 have dropped out and icon 1 is first. Had
  // the repeat counted, it would be icon 2.
  for (let index = 0; index < 34; index++) panel.setFreeShotSprite(`icon ${Math.min(index, 32)}`);
  expect([panel.voskMissingIcons.length, panel.voskMissingIcons[0]]).toEqual([32, 'icon 1']);
});

describe('the entry', () => {
  class AppEntry {
    initI18n = vi.fn();
    onLoad() {
      throw new Error('reads the address bar');
    }
  }

  test('opens the scene of 14003 in the room', async () => {
    const { engine } = openEngine();
    const { loader, init } = hookGame(14003, {}, engine);
    const config = loader.script('GameConfig', { gameType: 0, isNoGameLobby: () => true, userInfo: {} });
    const scenes = { initBundle: (done: () => void) => done(), changeScene: vi.fn() };
    loader.script('SceneManager', { instance: scenes });
    new (loader.script('AppEntry', AppEntry))().onLoad();
    await settled();
    expect(scenes.changeScene.mock.calls).toEqual([[14003, 0]]);
    const { displayName, visualId } = init.members[0]!;
    expect(config.userInfo).toMatchObject({ account: displayName, userTag: String(visualId) });
    expect(config.isNoGameLobby()).toBe(false);
  });

  // Returns without waiting, so a caller can still change what the engine does before the bundles
  // are loaded.
  function openPrefab() {
    const stage = openEngine();
    const room = hookGame(38001, {}, stage.engine);
    const info = room.loader.script('FishGameInfo', { init: vi.fn() } as Record<string, unknown>);
    room.loader.script('LocalizedUI', { language: '' });
    new (room.loader.script('AppEntry', AppEntry))().onLoad();
    return { ...stage, ...room, info };
  }

  test('puts the prefab of the others on the canvas', async () => {
    const { canvas, splash, paths, info } = openPrefab();
    await settled();
    // Only a bundle's load writes to paths. Opening the language bundle leaves no trace here.
    expect(paths).toEqual(['Brannock/prefab/Brannock']);
    expect(canvas.children.map(({ name }) => name)).toEqual(['root']);
    expect([splash.active, info.gameType, info.ratio]).toEqual([false, '38001', '1:1']);
  });

  test('tells when a game can’t be loaded', async () => {
    const { paths, emitted } = openPrefab();
    paths.push('broken');
    await settled();
    expect(emitted).toMatchObject([{ code: 'VOSK_ORIGINAL_ROOT_LOAD_FAILED', message: '404' }]);
  });
});
