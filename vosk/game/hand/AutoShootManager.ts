import type { LockedFish, LockingShootManager } from '../../../v2/client/vosk-tolmo-adapter/hosted/aim';
import { Manager } from '../room/Manager';
import type { Fish } from '../sea/Fish';
import { FishManager } from '../sea/FishManager';
import { bestFish } from './fish-at';

/** A fish that the page lets go of is left alone for so long. */
const PASS_MS = 1000;

/** Fires by itself, and at one fish, when the player wants that. */
export class AutoShootManager extends Manager implements LockingShootManager {
  isLockMode = false;
  isAutoMode = false;
  /** Called when either mode has changed. */
  onModes: () => void = () => {};
  private readonly passedUntil = new WeakMap<Fish, number>();

  setAutoMode(on: boolean): void {
    this.isAutoMode = on;
    this.onModes();
  }

  setLockMode(on: boolean): void {
    this.isLockMode = on;
    if (!on) this.setLockFish(undefined);
    this.onModes();
  }

  /** Nothing when it is gone, or can't be locked any more. */
  getLockFish(): Fish | undefined {
    const fish = FishManager.getInstance().targetObjScript;
    return fish?.isLockable ? fish : undefined;
  }

  setLockFish(fish: LockedFish | undefined): void {
    FishManager.getInstance().setFishLockIcon(fish as Fish | undefined);
  }

  /** Locks the fish that automatic fire takes next. */
  lockNextFish(): Fish | undefined {
    const isFree = (fish: Fish) => (this.passedUntil.get(fish) ?? 0) <= Date.now();
    const next = bestFish(FishManager.getInstance().all.filter(isFree));
    this.setLockFish(next);
    return next;
  }

  cancelFishLockAndAutoByID(fishId: number): void {
    const { targetObjScript: fish } = FishManager.getInstance();
    if (fish?.fishID !== fishId) return;
    this.passedUntil.set(fish, Date.now() + PASS_MS);
    this.setLockFish(undefined);
  }
}
