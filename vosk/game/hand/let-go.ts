import * as hands from '../../../v2/src/hand/hand';
import { AutoShootManager } from './AutoShootManager';
import { TouchManager } from './TouchManager';

/** Ends the press that is under way: only a new one fires again. */
export function letGo(): void {
  hands.letGo(TouchManager.getInstance().hand);
}

/** Lets go of finger and fish. Automatic fire goes on; the lock waits for another fish. */
export function rest(): void {
  hands.rest(TouchManager.getInstance().hand);
}

/** Lets go of everything that fires. Lock mode stays on, and waits for another fish. */
export function stopFiring(): void {
  hands.stopFiring(TouchManager.getInstance().hand);
  AutoShootManager.getInstance().onModes();
}
