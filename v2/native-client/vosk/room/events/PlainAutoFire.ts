import type { AutoFire } from '../joins';
import type { VoskPond } from '../VoskPond';

/** Keeps the trigger pulled: shots go where the player last aimed. */
export class PlainAutoFire implements AutoFire {
  isOn = false;
  readonly isChoosing = false;
  readonly aimsItself = false;

  constructor(private readonly room: VoskPond) {}

  press(): void {
    if (!this.isOn && !this.room.link.canRequest) return;
    this.isOn = !this.isOn;
    this.room.paintControls();
  }

  stop(): void {
    this.isOn = false;
  }

  fires(): boolean {
    return this.isOn;
  }
}
