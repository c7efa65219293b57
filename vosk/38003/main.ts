/*
 * Queues a script that fetches and registers the game's modules when run.
 */
import { gameScripts } from '../../hosted/engine/module-loader';
import './package';

gameScripts.push(async () => {
  const { registerPelko } = await import('../pelko/modules');
  registerPelko();
});
