import { ENGINE } from '../../../v2/src/packages/script-ids';
import { gameScripts, modules } from '../../../hosted/engine/module-loader';
import { game } from '../../../hosted/engine';

interface GamePage {
  /** A page may lay the game out by itself. */
  readonly GameFrameLayout?: { bindTolmo?(engine: unknown): void };
}

/** Starts the game's own first scene. */
export async function startGame(page: Window): Promise<void> {
  const engine = await modules.import(ENGINE);
  gameScripts.push(() => import('../assets/main/framework/Main'));
  await game.init({
    settingsPath: 'src/settings.json',
    overrideSettings: { profiling: { showFPS: false }, screen: { orientation: 'landscape' } },
  });
  game.run();
  (page as GamePage).GameFrameLayout?.bindTolmo?.(engine);
}
