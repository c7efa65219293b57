// In this order: the adapter looks at the page as soon as it is there.
import './package';
import '../../v2/client/vosk-pelko-adapter';
import { gameScripts } from '../../hosted/engine/module-loader';

gameScripts.push(async () => {
  const { registerPelko } = await import('../pelko/modules');
  registerPelko();
});
