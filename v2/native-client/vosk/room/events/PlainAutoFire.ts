import type { VoskFishActor } from '../fish/FishActor';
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

  /** With the lock on it goes on to the most valuable fish: the higher its kind, the more it pays. */
  next(now: number): VoskFishActor | undefined {
    const { shoal, aim } = this.room;
    let best: VoskFishActor | undefined;
    for (const fish of shoal.actors.values()) {
      const isBetter = !best || fish.source.vosk.fishType > best.source.vosk.fishType;
      if (isBetter && aim.rules.aimAt(fish, now)) best = fish;
    }
    return best;
  }
}
