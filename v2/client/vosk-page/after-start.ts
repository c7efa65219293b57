import { requireValue } from '../../src/primitives';
import type { PageEngine } from './engine';
import { ENGINE, type ModuleLoader } from './modules';

/**
 * Runs a step when all components of the game have started: at the end of the engine's next frame. A game that is gone by
 * then needs no more steps.
 */
export async function afterTolmoComponentsStarted(
  loader: ModuleLoader,
  main: { readonly node?: { readonly isValid: boolean } },
  step: () => void | Promise<void>,
): Promise<void> {
  const { director, Director } = (await loader.import(ENGINE)) as unknown as PageEngine;
  const event = Director?.EVENT_AFTER_UPDATE;
  requireValue(typeof director?.once === 'function' && event, 'VOSK_TOLMO_LIFECYCLE_UNAVAILABLE');
  await new Promise<void>((resolve, reject) => {
    director.once(event, () => {
      if (main.node && !main.node.isValid) return resolve();
      try {
        resolve(step());
      } catch (error) {
        reject(error);
      }
    });
  });
}
