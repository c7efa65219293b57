import type { RoomScope } from '../../../src/records/authority';
import type {
  VoskAuthorityEnvelope,
  VoskAuthorityPacket,
  VoskFeatureEvent,
  VoskSourceEnvelope,
  VoskSourceEvent,
} from '../../../src/vosk/records';
import type { VoskMemory } from './memory';
import type { VoskEvent, VoskRoomState } from './room-state';
import { StateRows } from './rows/state-rows';
import { header, scene, type SceneOptions } from './rows/scene';

/** Collects the packets for one state, in the order in which they are built: their revisions rise by one. */
export class Envelopes {
  readonly packets: VoskAuthorityPacket[] = [];
  readonly rows: StateRows;
  private readonly scope: RoomScope | undefined;

  constructor(
    readonly memory: VoskMemory,
    readonly room: VoskRoomState,
  ) {
    this.scope = memory.gateway.scope;
    this.rows = new StateRows(memory, room);
  }

  scene(options?: SceneOptions): void {
    this.add(scene(this.memory, this.room, this.rows, options));
  }

  /** Tells one event; `frontier` is the authority event whose balance its player has by then. */
  source(event: VoskSourceEvent, frontier?: VoskEvent): void {
    // An envelope takes the next revision, so nothing may fail after it.
    const { sessions } = this.rows;
    const envelope = this.envelope(event, frontier);
    envelope.sessions = sessions;
    this.add(envelope);
  }

  /** As `source`, for news that change nothing about the players. */
  notice(event: VoskSourceEvent): void {
    this.add(this.envelope(event));
  }

  private envelope(event: VoskSourceEvent, frontier?: VoskEvent): VoskSourceEnvelope {
    const { memory, room, rows } = this;
    const envelope = header(memory, room, rows.membersAfter(frontier)) as VoskSourceEnvelope;
    envelope.type = 'vosk.authority.source';
    envelope.event = event;
    envelope.at = typeof event.at === 'number' ? event.at : room.at;
    return envelope;
  }

  /** Tells what the features have queued; those with a grant of their own may wait. */
  features(includeNative = true): void {
    const { reveals, budgets, stages } = this.memory;
    this.tell(reveals.drain());
    if (!includeNative) return;
    this.tell(budgets.drain());
    this.tell(stages.drain());
  }

  private tell(events: readonly VoskFeatureEvent[]): void {
    const { roomId } = this.room;
    for (const event of events) this.source({ ...event, roomId });
  }

  private add(body: VoskAuthorityEnvelope): void {
    const { scope } = this;
    this.packets.push({ event: 'vosk.authority', body, ...(scope && { scope }) });
  }
}
