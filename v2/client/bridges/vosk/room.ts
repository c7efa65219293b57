import { fail, type Fields } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import type { RoomRequest } from '../../../src/records/commands/room';
import type { WdExchangeView } from '../../../src/vosk/bridge';
import type { VoskAuthorityEnvelope, VoskBridgeInit } from '../../../src/vosk/records';
import type { PageMessage } from '../../hosts/dialects';
import type { VoskHost } from '../../hosts/VoskHost';

export type VoskShot = RoomRequest<'room.fire'>;

/** A first-family room that a page shows. */
export interface VoskRoom {
  readonly scope: RoomScope;
  /** False once the player has left this room, whatever still waits for an answer. */
  readonly isCurrent: () => boolean;
  readonly host: VoskHost;
  /** The members and the exchange view are kept as the room has them now. */
  init: VoskBridgeInit & { wdExchange?: WdExchangeView };
  /** An own shot awaits its answer. */
  isFiring: boolean;
  /** A shot whose answer never came: the next one is this again, so that it can't be paid twice. */
  unanswered?: VoskShot;
  /** By prop, the uses that are under way. */
  readonly propUses: Map<unknown, Promise<void>>;
  /** Of the last use that was asked for. */
  propSequence: number;
  /** The prop of that use, while nobody knows whether it counted. */
  unansweredProp?: unknown;
}

export const vosk = {
  room: undefined as VoskRoom | undefined,
  /** Envelopes of the entered room that came before its page was there. */
  early: [] as VoskAuthorityEnvelope[],
  /** For a look behind the scenes: these outlive the room. */
  lastMessage: undefined as Fields | undefined,
  errors: [] as Fields[],
};

const MOST_EARLY = 256;

export function keepEarly(envelope: VoskAuthorityEnvelope): void {
  if (vosk.early.length >= MOST_EARLY) fail('VOSK_ENTRY_QUEUE_LIMIT');
  vosk.early.push(envelope);
}

/** Answers the page, unless the room has changed while the answer was on its way. */
export function answer({ isCurrent, host }: VoskRoom, message: PageMessage): void {
  if (isCurrent()) host.receive(message);
}
