/*
 * Sets up the engine for a package in landscape, adds the font fallback and runs the game.
 */
import { setUpEngine } from '../../vosk-page/boot';
import type { VoskPackage } from '../../vosk-page/page';
import type { HostedEngine } from '../../vosk-page/game-engine';
import { installBrannFontFallback } from '../../vosk-page/font-fallback';

const SET_UP = { screen: { orientation: 'landscape' }, badPath: 'VOSK_LOCAL_SETTINGS' };

/** Starts the engine. The scripts of the game come with it. */
export async function bootOriginalTolmo(page: Window, descriptor: VoskPackage): Promise<HostedEngine> {
  const engine = await setUpEngine<HostedEngine>(page, descriptor, SET_UP);
  // Needs the engine that the set-up returns, and comes before `run` so that the fallback is there
  // when the game starts.
  installBrannFontFallback(engine, descriptor.sourceIds);
  engine.game.run();
  return engine;
}
