import { afterTolmoComponentsStarted } from '../../vosk-page/after-start';
import type { Patch } from '../../vosk-page/module-hook';
import { ENGINE } from '../../vosk-page/modules';
import type { PelkoMain } from '../hosted/game';
import type { HookedGame } from './HookedGame';

/** The game's own last step would log in to its server. Instead the page takes the component over once it is ready. */
export const startMain =
  (game: HookedGame): Patch =>
  () =>
    function (this: PelkoMain) {
      this.setLocalDebugMode(false);
      this.playSound?.();
      start(game, this).catch((error: unknown) => {
        const message = error instanceof Error ? error.message : String(error);
        game.emit({ type: 'vosk.bridge.error', code: 'PELKO_MAIN_INIT', message });
      });
    };

async function start({ loader, registry, onMain }: HookedGame, main: PelkoMain): Promise<void> {
  registry.set(ENGINE, await loader.import(ENGINE));
  await afterTolmoComponentsStarted(loader, main, () => onMain(main, registry));
}
