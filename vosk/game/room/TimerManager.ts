import type { TimerManager as HostedTimer } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { Manager } from './Manager';

/** The game's own clock: it rests while the game does. */
export class TimerManager extends Manager implements HostedTimer {
  setTimeout(callback: () => void, seconds: number): void {
    // Each is its own, also when the same function waits twice.
    this.scheduleOnce(() => callback(), seconds);
  }
}

/** Looked up for each wait: the page around the game changes how long some last. */
export const after = (seconds: number, callback: () => void): void =>
  TimerManager.getInstance().setTimeout(callback, seconds);
