import { requireValue } from '../../../src/primitives';
import type { HostedEngine } from '../hosted/engine';
import { ENGINE, loaderOf } from '../hosted/modules';
import { installBrannFontFallback } from '../syncs/font-fallback';
import type { VoskPackage } from './page';

const SETTINGS_PATH = /^src\/settings\.[a-z0-9]+\.json$/;

/** Starts the engine. The scripts of the game come with it. */
export async function bootOriginalTolmo(page: Window, { settingsPath, sourceIds }: VoskPackage): Promise<HostedEngine> {
  requireValue(SETTINGS_PATH.test(settingsPath), 'VOSK_LOCAL_SETTINGS');
  const engine = (await loaderOf(page).import(ENGINE)) as unknown as HostedEngine;
  await engine.game.init({
    debugMode: engine.DebugMode?.ERROR,
    settingsPath,
    overrideSettings: {
      profiling: { showFPS: false },
      splashScreen: { totalTime: 0 },
      screen: { orientation: 'landscape' },
    },
  });
  installBrannFontFallback(engine, sourceIds);
  engine.game.run();
  return engine;
}

export function stopEngine({ game, director }: HostedEngine): void {
  game.pause();
  director.getScene()?.destroy();
}
