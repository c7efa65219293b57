import { fishKey, type FishIdentity } from './fish-key';

/** How long it takes until a fish has started and can be seen. */
export interface FishDelays {
  readonly startsInMs?: number;
  readonly visibleInMs?: number;
}

/**
 * Which fish a player may lock his shots on: none that is still to come, and none that the authority has refused. A refusal
 * lasts until the fish is gone, or until a wait that is seen after it is over.
 */
export class VoskLockSelection {
  private readonly refused = new Set<string>();
  /** From when on a fish can be locked. */
  private readonly readyAt = new Map<string, number>();

  constructor(private readonly now: () => number) {}

  observe(fish: FishIdentity, { startsInMs = 0, visibleInMs = 0 }: FishDelays): void {
    const key = fishKey(fish);
    const delay = Math.max(startsInMs, visibleInMs);
    if (delay > 0) this.readyAt.set(key, this.now() + delay);
    else this.endWait(key);
  }

  /** Forgets the fish that are gone. */
  prune(isLive: (key: string) => boolean): void {
    for (const keys of [this.refused, this.readyAt]) {
      for (const key of keys.keys()) if (!isLive(key)) keys.delete(key);
    }
  }

  reject(fish: FishIdentity): void {
    this.refused.add(fishKey(fish));
  }

  allows(fish: FishIdentity): boolean {
    const key = fishKey(fish);
    const readyAt = this.readyAt.get(key);
    if (readyAt !== undefined) {
      if (this.now() < readyAt) return false;
      this.endWait(key);
    }
    return !this.refused.has(key);
  }

  private endWait(key: string): void {
    if (this.readyAt.delete(key)) this.refused.delete(key);
  }
}
