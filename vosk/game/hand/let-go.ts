import { AutoShootManager } from './AutoShootManager';
import { TouchManager } from './TouchManager';

/** Ends the press that is under way: only a new one fires again. */
export function letGo(): void {
  TouchManager.getInstance().isDown = false;
}

/** Lets go of everything that fires. Lock mode stays on, and waits for another fish. */
export function stopFiring(): void {
  const modes = AutoShootManager.getInstance();
  modes.setAutoMode(false);
  modes.setLockFish(undefined);
  letGo();
}
