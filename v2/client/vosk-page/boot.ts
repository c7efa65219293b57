import { requireValue } from '../../src/primitives';
import type { PageEngine } from './engine';
import { ENGINE, loaderOf } from './modules';
import type { VoskPackage } from './page';

const SETTINGS_PATH = /^src\/settings\.[a-z0-9]+\.json$/;

export interface EngineSetUp {
  /** The engine's own settings of the screen. */
  readonly screen: object;
  /** What the game begins with in place of its package's own scene; nothing where it is empty. */
  readonly launchScene?: string;
  readonly container?: HTMLElement;
  /** The code for settings that don't come with the package. */
  readonly badPath: string;
}

/** Sets the engine up. The scripts of the game come with it; it doesn't run yet. */
export async function setUpEngine<Engine extends PageEngine>(
  page: Window,
  { settingsPath }: VoskPackage,
  { screen, launchScene, container, badPath }: EngineSetUp,
): Promise<Engine> {
  requireValue(SETTINGS_PATH.test(settingsPath), badPath);
  const engine = (await loaderOf(page).import(ENGINE)) as unknown as Engine;
  // The client around the page halts the engine by this name.
  (page as { cc?: unknown }).cc ??= engine;
  await engine.game.init({
    debugMode: engine.DebugMode?.ERROR,
    settingsPath,
    ...(container && { container }),
    overrideSettings: {
      profiling: { showFPS: false },
      splashScreen: { totalTime: 0 },
      screen,
      ...(launchScene !== undefined && { launch: { launchScene } }),
    },
  });
  return engine;
}

export function stopEngine({ game, director }: PageEngine): void {
  game.pause();
  director.getScene()?.destroy();
}
