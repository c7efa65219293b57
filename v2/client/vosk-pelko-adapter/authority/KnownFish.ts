import { requireValue } from '../../../src/primitives';
import { RecentMap } from '../../../src/projection/recent';
import { fishKey, type FishIdentity } from '../../../src/vosk/page/fish-key';
import { VoskLockSelection } from '../../../src/vosk/page/lock-selection';
import type { VoskSceneFish } from '../../../src/vosk/records';
import type { FishId } from '../hosted/fish';

const MOST_GONE = 4096;

/** The fish that the game shows, as the authority last told of them. */
export class KnownFish {
  private readonly shown = new Map<string, VoskSceneFish>();
  /** The last ones that left: a shot may fly on after a fish that is gone. */
  private readonly gone = new RecentMap<string, true>(MOST_GONE);
  readonly locks: VoskLockSelection;

  constructor(now: () => number) {
    this.locks = new VoskLockSelection(now);
  }

  isShown(fish: FishIdentity): boolean {
    return this.shown.has(fishKey(fish));
  }

  wasSeen(fish: FishIdentity): boolean {
    return this.isShown(fish) || this.gone.has(fishKey(fish));
  }

  byId(id: unknown): VoskSceneFish | undefined {
    for (const fish of this.shown.values()) if (fish.id === id) return fish;
    return undefined;
  }

  /** A fish keeps its kind and its way as long as it lives. */
  requireSame(fish: VoskSceneFish): void {
    const known = this.shown.get(fishKey(fish))?.vosk;
    if (!known) return;
    const { fishType, pathId, reverse } = fish.vosk;
    const isSame = known.fishType === fishType && known.pathId === pathId && known.reverse === reverse;
    requireValue(isSame, 'PELKO_GENERATION_MUTATION');
  }

  /** These are in the game now. */
  enter(rows: readonly VoskSceneFish[]): void {
    for (const fish of rows) {
      const key = fishKey(fish);
      this.shown.set(key, fish);
      this.locks.observe(fish, fish.vosk);
    }
  }

  /** These are gone, whatever their generation. */
  leave(ids: readonly FishId[]): void {
    const leaving = new Set(ids.map(String));
    for (const [key, { id }] of this.shown) {
      if (!leaving.has(String(id))) continue;
      this.shown.delete(key);
      this.gone.set(key, true);
    }
  }

  /** The fish that a complete list doesn't hold any more. */
  missingFrom(rows: readonly VoskSceneFish[]): FishId[] {
    const listed = new Set(rows.map(fishKey));
    return Array.from(this.shown)
      .filter(([key]) => !listed.has(key))
      .map(([, { id }]) => id);
  }

  /** Forgets refusals and waits of fish that are gone. */
  prune(): void {
    this.locks.prune((key) => this.shown.has(key));
  }
}
