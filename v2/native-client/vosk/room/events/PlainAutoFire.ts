import type { AutoFire } from '../joins';
import type { VoskPond } from '../VoskPond';

/** Keeps the trigger pulled: shots go where the player last pointed. */
export class PlainAutoFire implements AutoFire {
  readonly isChoosing = false;

  constructor(private readonly room: VoskPond) {
    const { hand } = room;
    // It also takes the place of a panel whose art can't be had.
    hand.rules = { ...hand.rules, automaticSeeks: false };
  }

  press(): void {
    const { hand, link } = this.room;
    if (!hand.isAutomatic && !link.canRequest) return;
    hand.isAutomatic = !hand.isAutomatic;
    this.room.paintControls();
  }

  stop(): void {}
}
