import type { LockedFish, LockingShootManager } from '../../../v2/client/vosk-tolmo-adapter/hosted/aim';
import { Manager } from '../room/Manager';
import type { Fish } from '../sea/Fish';
import { FishManager } from '../sea/FishManager';

/** Fires by itself, and at one fish, when the player wants that. */
export class AutoShootManager extends Manager implements LockingShootManager {
  isLockMode = false;
  isAutoMode = false;
  /** Called when either mode has changed. */
  onModes: () => void = () => {};

  setAutoMode(on: boolean): void {
    this.isAutoMode = on;
    this.onModes();
  }

  setLockMode(on: boolean): void {
    this.isLockMode = on;
    if (!on) this.setLockFish(undefined);
    this.onModes();
  }

  /** Nothing when it is gone, or can't be hit any more. */
  getLockFish(): Fish | undefined {
    const fish = FishManager.getInstance().targetObjScript;
    return fish?.getIsCanAttack() ? fish : undefined;
  }

  setLockFish(fish: LockedFish | undefined): void {
    FishManager.getInstance().setFishLockIcon(fish as Fish | undefined);
  }

  cancelFishLockAndAutoByID(fishId: number): void {
    if (FishManager.getInstance().targetObjScript?.fishID === fishId) this.setLockFish(undefined);
  }
}
