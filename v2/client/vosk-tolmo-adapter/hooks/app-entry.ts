/*
 * Replaces the game's entry point and brings the game up in its room with the player's name, id
 * and credit already filled in. The engine is imported and registered first. Then, depending on
 * whether the room's spec names a scene, either the scene manager changes to that game or the root
 * node is loaded from its bundle and hung under the canvas. Both ways are asynchronous, and a
 * rejection from either ends in room.fail.
 */
import type { ModuleHook } from '../../vosk-page/module-hook';
import { ENGINE, exported, virtual } from '../../vosk-page/modules';
import { VOSK_DISPLAY_RATIO } from '../entry/room-entry';
import type { EngineComponent, HostedEngine } from '../../vosk-page/game-engine';
import type { PlayerInfo } from '../hosted/game';
import { loadBundle, loadNode } from '../../vosk-page/loading';
import type { HookedRoom } from './HookedRoom';

interface AppEntry extends EngineComponent {
  initI18n(): unknown;
}

interface GameConfig {
  gameType: number;
  isNoGameLobby(): boolean;
  readonly userInfo: PlayerInfo;
}

interface SceneManager {
  initBundle(done: () => void): void;
  changeScene(gameType: number, index: number): void;
}

/** What lies over everything at first. The game's managers have their one object in either place. */
interface Loading {
  readonly instance?: EngineComponent | null;
  getInstance?(): EngineComponent | null | undefined;
}

type FishGameInfo = PlayerInfo & { init(): void; gameType: string; lang: string };

/** The game begins in its room: nobody logs in, and no lobby is shown. */
export const appEntryHook = (room: HookedRoom): ModuleHook => ({
  module: 'AppEntry',
  members: {
    // The game's own onLoad is not called, which is why openPrefab has to call initI18n itself.
    // The method returns at once and loading goes on in the background, so the catch is what makes
    // a failure known.
    onLoad: () =>
      function (this: AppEntry) {
        open(room, this).catch((error: unknown) => room.fail('VOSK_ORIGINAL_ROOT_LOAD_FAILED', error));
      },
  },
});

async function open(room: HookedRoom, entry: AppEntry): Promise<void> {
  const module = await room.loader.import(ENGINE);
  // Code that holds just the registry can reach the engine from here on.
  room.registry.set(ENGINE, module);
  const engine = module as unknown as HostedEngine;
  engine.view.setOrientation(engine.macro.ORIENTATION_LANDSCAPE);
  await (room.spec.scene ? openScene(room) : openPrefab(room, engine, entry));
}

async function openScene({ registry, game, own, credit }: HookedRoom): Promise<void> {
  const config = exported<GameConfig>(registry, 'GameConfig');
  // A number here, whereas FishGameInfo in openPrefab takes the same game as text.
  config.gameType = game;
  config.isNoGameLobby = () => false;
  Object.assign(config.userInfo, { account: own.displayName, userTag: String(own.visualId), credit });
  const scenes = exported<{ readonly instance: SceneManager }>(registry, 'SceneManager').instance;
  // initBundle reports through a callback; wrapping it in a promise keeps changeScene from running
  // before the bundle is there.
  await new Promise<void>((resolve) => scenes.initBundle(resolve));
  scenes.changeScene(game, 0);
}

async function openPrefab(room: HookedRoom, engine: HostedEngine, entry: AppEntry): Promise<void> {
  const { registry, game, own, credit, spec } = room;
  const info = exported<FishGameInfo>(registry, 'FishGameInfo');
  // Runs before the assignment, so nothing that init sets can overwrite the values below.
  info.init();
  Object.assign(info, {
    gameType: String(game),
    lang: 'cn',
    isAutoExchange: false,
    hadMission: false,
    ratio: VOSK_DISPLAY_RATIO,
    ratioValue: 1,
    currentRoomIndex: 0,
    ratiosArr: [VOSK_DISPLAY_RATIO],
    account: own.displayName,
    id: own.visualId,
    credit,
  });
  // Texts, language and the language bundle are all in place before the root node is loaded and
  // enters the canvas.
  await entry.initI18n();
  exported<{ language: string }>(registry, 'LocalizedUI').language = 'cn';
  await loadBundle(engine, `${spec.bundle}_Lang_cn`);
  const root = await loadNode(engine, await loadBundle(engine, spec.bundle), spec.root);
  engine.find('Canvas')!.addChild(root);
  root.setPosition(0, 0);
  const splash = engine.find('Canvas/BlackSplash');
  if (splash) splash.active = false;
  // A game without a Loading module, or one whose module has no instance yet, has no layer to hide
  // and is simply left as it is.
  const loading = registry.has(virtual('Loading')) ? exported<Loading>(registry, 'Loading') : undefined;
  const layer = loading?.instance ?? loading?.getInstance?.();
  if (layer) layer.node.active = false;
}
