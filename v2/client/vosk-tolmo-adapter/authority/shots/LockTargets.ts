import { isRecord } from '../../../../src/primitives';
import { VOSK_LOCK_HINT } from '../../../../src/vosk/bridge';
import { fishKey, type FishIdentity } from '../../../../src/vosk/page/fish-key';
import { VoskLockSelection } from '../../../../src/vosk/page/lock-selection';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import type { FishTable } from '../fish/FishTable';
import type { PageRoom } from '../PageRoom';

/** The fish that the player locks his shots on. */
export class LockTargets {
  private readonly selection: VoskLockSelection;

  constructor(
    private readonly room: PageRoom,
    private readonly fish: FishTable,
  ) {
    this.selection = new VoskLockSelection(room.now);
  }

  observe(fish: VoskSceneFish): void {
    this.selection.observe(fish, fish.vosk);
  }

  forgetGone(): void {
    this.selection.prune(this.fish.has);
  }

  /** The fish to shoot at; nothing when it can't be locked now, and then the hosted game lets go of it. */
  take(localId: number): FishIdentity | undefined {
    const fish = this.fish.byLocalId(localId)?.fish;
    if (fish && this.selection.allows(fish)) return { id: fish.id, generation: fish.generation };
    this.room.renderer.clearSelection(localId);
    return undefined;
  }

  /** The authority has refused the fish. */
  refuse(target: unknown): void {
    const { id, generation } = isRecord(target) ? target : {};
    if (typeof id === 'string' && Number.isSafeInteger(generation)) {
      const fish = { id, generation: generation as number };
      const key = fishKey(fish);
      if (this.fish.has(key)) this.selection.reject(fish);
      const localId = this.fish.localId(key);
      if (localId !== undefined) this.room.renderer.clearSelection(localId);
    }
    this.room.notice(VOSK_LOCK_HINT);
  }
}
