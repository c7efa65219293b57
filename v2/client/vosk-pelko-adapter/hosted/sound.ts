import type { ModuleRegistry } from '../../vosk-page/modules';
import { exportOf } from './modules';

/** Plays one of the game's sounds, unless the player has switched them off. */
export function playSound(registry: ModuleRegistry, key: string): void {
  const sounds = exportOf(registry, 'SoundsManager')?.getInstance?.();
  if (sounds && !sounds._isMute) sounds.play(key);
}
