import { isInteger, requireValue } from '../../src/primitives';
import type { HallRoom } from '../../src/records/hall';
import { normalVoskLobbyModel, publishedVoskLobbyModel, type VoskLobbyModel } from './lobby/model';
import type { VoskLobbyRoom } from './lobby/room';

export * from './lobby/model';
export * from './lobby/room';
export * from './lobby/sources';

export interface VoskLobbyHooks {
  /** The hall's rooms, read anew. */
  refresh(): Promise<readonly HallRoom[]>;
  /** Ends when the lobby has shown the choice. */
  animateSelection(visualSlot: number): Promise<unknown>;
  enter(room: VoskLobbyRoom): Promise<unknown>;
}

type Phase = 'browsing' | 'preparing' | 'entering' | 'entered' | 'disposed';

/**
 * Takes a player from a card to its room. The room is read anew before it is entered, so nobody enters on terms that
 * have changed while he looked at the lobby.
 */
export class VoskLobbySelection {
  private phase: Phase = 'browsing';

  constructor(
    private readonly model: VoskLobbyModel,
    private readonly hooks: VoskLobbyHooks,
  ) {}

  get state(): Phase {
    return this.phase;
  }

  disposed(): boolean {
    return this.phase === 'disposed';
  }

  /** False when it is too late: the room is being entered. */
  cancel(): boolean {
    if (this.phase === 'entering' || this.phase === 'entered') return false;
    this.phase = 'disposed';
    return true;
  }

  /** True when the player is in the room; false when there was nothing to enter, or he has gone back. */
  async select(visualSlot: number): Promise<boolean> {
    const shown = isInteger(visualSlot) ? this.model.cards[visualSlot]?.room : undefined;
    if (this.phase !== 'browsing' || !shown) return false;
    this.phase = 'preparing';
    try {
      return await this.enter(visualSlot, shown);
    } catch (error) {
      if (!this.disposed()) this.phase = 'browsing';
      throw error;
    }
  }

  private async enter(visualSlot: number, shown: VoskLobbyRoom): Promise<boolean> {
    const { model, hooks } = this;
    const rooms = await hooks.refresh();
    if (this.disposed()) return false;
    const rebuild = model.entryMode === 'published-slots' ? publishedVoskLobbyModel : normalVoskLobbyModel;
    const room = rebuild(model.source.sourceId, rooms).cards[visualSlot]?.room;
    requireValue(room && JSON.stringify(room) === JSON.stringify(shown), 'VOSK_LOBBY_ROOM_CHANGED');
    await hooks.animateSelection(visualSlot);
    if (this.disposed()) return false;
    this.phase = 'entering';
    await hooks.enter(room);
    this.phase = 'entered';
    return true;
  }
}
