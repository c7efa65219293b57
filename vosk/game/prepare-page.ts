import { gameScripts, modules } from '../../hosted/engine/module-loader';
import type { VoskPackage } from '../../v2/client/vosk-tolmo-adapter/entry/page';

/**
 * Gives a hosted game's page its module system and says what it can show. The adapter has to come after this: it waits for
 * the client, and changes the game's scripts as they arrive.
 */
export function preparePage(descriptor: VoskPackage, fetchScripts: () => Promise<unknown>): void {
  Object.assign(window, { System: modules, VOSK_LOCAL_PACKAGE: descriptor });
  gameScripts.push(fetchScripts);
}
