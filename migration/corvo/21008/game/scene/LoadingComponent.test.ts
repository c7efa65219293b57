/*
 * Checks that a player isn't stuck on the loading scene when the pictures fail. The director and
 * the asset manager are spied on, and the server is replaced by a silent one, so the test itself
 * plays the part of the server by sending the lobby notification. It then lets time pass and
 * presses the button on the scene that was run.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { assetManager, director, Node, type Scene } from '../../../../../hosted/engine';
import { GSX } from '../../../../shared/game-server';
import { Facade, notify } from '../../../../shared/mvc';
import { GameDataProxy } from '../data/GameDataProxy';
import { GameServerProxy } from '../server/GameServerProxy';
import { LoadingComponent } from './LoadingComponent';

let shown: Scene | undefined;

beforeEach(() => {
  vi.useFakeTimers();
  shown = undefined;
  // `LoadingComponent` changes scenes only while the current one is called 'Loading'.
  vi.spyOn(director, 'getScene').mockReturnValue({ name: 'Loading' } as Scene);
  vi.spyOn(director, 'runScene').mockImplementation((scene) => void (shown = scene as Scene));
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const GameServer = class {
    addEventListener() {}
    connect() {}
  };
  vi.stubGlobal('GSX', { ...GSX, GameServer });
  vi.stubGlobal('closeGame', vi.fn());
  for (const proxy of [new GameDataProxy(), new GameServerProxy()]) Facade.getInstance().registerProxy(proxy);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test.each([
  { why: 'never come', read: () => new Promise(() => {}) },
  { why: 'are missing', read: () => Promise.reject(new Error('404')) },
])('a player whose pictures $why can leave', async ({ read }) => {
  // Both ways to read a picture get the same failure, so the outcome doesn't depend on which one
  // the loader takes.
  vi.spyOn(assetManager, 'getBundle').mockReturnValue({ read } as never);
  vi.spyOn(assetManager, 'readAsset').mockImplementation(read as never);
  new LoadingComponent().onLoad();
  notify('EV_SG_LOBBY_INFO', { roomInfo: {}, userPoint: 0, nickName: 'me' });
  // The first case never settles, so only the passing of time can end the wait. The async form
  // also lets promise callbacks run between timers.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(shown?.name).toBe('Lost');
  shown!.findByName('HomeBtn')!.emit(Node.EventType.TOUCH_END, undefined as never);
  expect(vi.mocked(globalThis as unknown as { closeGame(): void }).closeGame).toHaveBeenCalledOnce();
});
