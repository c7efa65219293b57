import { ENGINE } from '../../../v2/src/packages/script-ids';
import { gameScripts, modules } from '../../../hosted/engine/module-loader';
import { game } from '../../../hosted/engine';

interface GamePage {
  /** A page may lay the game out by itself. */
  readonly GameFrameLayout?: { bindTolmo?(engine: unknown): void };
}

const FINGERS = ['pointerdown', 'pointermove', 'pointerup', 'pointercancel'] as const;

/** One finger plays: what others do meanwhile is ignored. Listens before the engine does. */
function heedOneFinger(page: Window): void {
  const ignore = (event: PointerEvent) => event.isPrimary || event.stopImmediatePropagation();
  for (const type of FINGERS) page.addEventListener(type, ignore, { capture: true });
}

/** Starts the game's own first scene. */
export async function startGame(page: Window): Promise<void> {
  heedOneFinger(page);
  game.frameRate = 60;
  const engine = await modules.import(ENGINE);
  gameScripts.push(() => import('../assets/main/framework/Main'));
  const options = {
    // For engines of packages: ours has no other mode, and no picture before the game.
    debugMode: (engine.DebugMode as { readonly ERROR: number } | undefined)?.ERROR,
    settingsPath: 'src/settings.json',
    overrideSettings: {
      profiling: { showFPS: false },
      splashScreen: { totalTime: 0 },
      screen: { exactFitScreen: false, orientation: 'landscape' },
    },
  };
  await game.init(options);
  game.run();
  (page as GamePage).GameFrameLayout?.bindTolmo?.(engine);
}
