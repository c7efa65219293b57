import type { LockedFish, LockingShootManager } from '../../../v2/client/vosk-tolmo-adapter/hosted/aim';
import * as hands from '../../../v2/src/hand/hand';
import { Manager } from '../room/Manager';
import type { Fish } from '../sea/Fish';
import { FishManager } from '../sea/FishManager';
import { fishOf, lockableFish, quarryOf } from './lockable-fish';
import { TouchManager } from './TouchManager';

/** What the player has switched on: automatic fire, and the lock on a fish. */
export class AutoShootManager extends Manager implements LockingShootManager {
  /** Called when either mode has changed. */
  onModes: () => void = () => {};

  private get hand(): hands.Hand {
    return TouchManager.getInstance().hand;
  }

  get isLockMode(): boolean {
    return this.hand.isLocking;
  }

  get isAutoMode(): boolean {
    return this.hand.isAutomatic;
  }

  setAutoMode(on: boolean): void {
    this.hand.isAutomatic = on;
    // The lock would go on with the fish that automatic fire has found.
    if (!on) hands.forget(this.hand);
    this.onModes();
  }

  setLockMode(on: boolean): void {
    this.hand.isLocking = on;
    if (!on) hands.forget(this.hand);
    this.onModes();
  }

  /** The fish that shots follow, under its mark. Nothing when it is gone, or can't be locked any more. */
  getLockFish(): Fish | undefined {
    const followed = hands.follow(this.hand, lockableFish, performance.now());
    const fish = followed && fishOf(followed.fish);
    FishManager.getInstance().setFishLockIcon(fish);
    return fish;
  }

  setLockFish(fish: LockedFish | undefined): void {
    if (fish) hands.choose(this.hand, quarryOf(fish as Fish));
    else hands.forget(this.hand);
    FishManager.getInstance().setFishLockIcon(fish as Fish | undefined);
  }

  /** The page around the game says that no shot can be locked on the fish. */
  cancelFishLockAndAutoByID(fishId: number): void {
    hands.refuse(this.hand, { id: fishId }, performance.now());
  }
}
