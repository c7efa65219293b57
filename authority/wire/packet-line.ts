import { encodeFrame, type AuthorityMessage } from '../../v2/keel-client/wire-v4';
import type { AuthorityRoomState } from '../../v2/src/records/authority';

/** A client refuses to have more than 32 packets waiting; a slow one gets fewer states instead. */
const MOST_WAITING = 16;

export interface Wire {
  send(data: Uint8Array): void;
  readonly bufferedAmount: number;
}

/** Packets on their way to one client, and what it has acknowledged. */
export class PacketLine {
  private last = 0;
  private acknowledged = 0;
  private readonly states: { packet: number; event: number }[] = [];
  /** The last room event that the client has surely been shown. */
  shownEvent = 0;

  constructor(private readonly wire: Wire) {}

  get isFree(): boolean {
    return this.last - this.acknowledged < MOST_WAITING && this.wire.bufferedAmount < 500_000;
  }

  send(...messages: AuthorityMessage[]): void {
    this.wire.send(encodeFrame({ seq: ++this.last, messages }));
  }

  /** Pushes a room's state behind the messages. */
  sendState(state: AuthorityRoomState, ...messages: AuthorityMessage[]): void {
    this.send(...messages, { event: 'room', body: state });
    this.states.push({ packet: this.last, event: state.events.at(-1)?.eventSeq ?? this.shownEvent });
  }

  acknowledge(packet: number): void {
    this.acknowledged = Math.min(this.last, Math.max(this.acknowledged, packet));
    while (this.states.length > 0 && this.states[0]!.packet <= this.acknowledged) {
      this.shownEvent = this.states.shift()!.event;
    }
  }

  /** A new room counts its events anew; states of the old one say nothing about it. */
  startRoom(event: number): void {
    this.states.length = 0;
    this.shownEvent = event;
  }
}
