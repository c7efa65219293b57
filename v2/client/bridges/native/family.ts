import type { MirrorCorvoRequest } from '../../../src/mirror-corvo/records';
import type { MirrorMarlRequest } from '../../../src/mirror-marl/records';
import type { Fields } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import type { HallRoom } from '../../../src/records/hall';
import type { RoomPageHost } from '../../hosts/RoomPageHost';

/** The answer to a request of a page, as its family's checks let it through. */
export interface NativeReply {
  readonly messages: readonly object[];
  readonly scope?: RoomScope;
  /** The world that the page has to draw, where the family tells of one. */
  readonly world?: object;
}

/** Sends each request of a page once, and hands out each reply once. */
export interface NativeRequests {
  readonly pending: number;
  execute(
    intent: unknown,
    send: (request: MirrorCorvoRequest | MirrorMarlRequest) => Promise<unknown>,
    scope?: RoomScope,
  ): Promise<NativeReply>;
  takeDelivery(operationId: string): boolean;
  close(): void;
}

/** What differs between the families whose pages choose and join their rooms with the game's own commands. */
export interface NativeFamily {
  /** Begins the types of all messages, and names the local room request that carries the page's. */
  readonly name: 'mirrorCorvo' | 'mirrorMarl';
  /** Begins the codes of the bridge's own refusals. */
  readonly codes: string;
  /** Of the element that holds the frame. */
  readonly elementId: string;
  address(sourceId: number): string;
  mount(root: HTMLElement, type: HallRoom, sourceId: number, hear: (message: unknown) => void): RoomPageHost;
  makeRequests(templateId: string): NativeRequests;
  /** Lets a list of pushed messages through, or refuses it with its code. */
  checkMessages(list: unknown): readonly object[];
  /** Whether the request comes from a connection that may send it; it may become the room's connection by it. */
  admits(stay: NativeStay, intent: Fields): boolean;
  /** Whether the request belongs to the entered room. */
  isInRoom(intent: Fields): boolean;
  /** Tells the page of a refusal that the game itself has to show. */
  refused(stay: NativeStay, intent: Fields, code: string): void;
  /** Takes what the page says beside its requests and errors. */
  hear(stay: NativeStay, message: Fields): void;
}

/** One stay on a page: from its lobby into a room and out again. */
export interface NativeStay {
  readonly family: NativeFamily;
  readonly host: RoomPageHost;
  readonly requests: NativeRequests;
  /** Of the room that the page was opened for. */
  readonly releaseId: string;
  readonly isCurrent: () => boolean;
  /** The page's connection that hears what happens in the room. */
  socketId: number | undefined;
  /** The Escape key leads out of the game's lobby until then. */
  readonly forgetEscape: () => void;
  /** The page's connections, where the family announces them. */
  readonly sockets: Set<unknown>;
  /** The page's requests that are under way, up to their last consequence here. */
  readonly answers: Set<Promise<void>>;
  isClosing: boolean;
  /** A shot refused for want of coins: the room is left once the page has shown that. */
  refusedShot?: { operationId: unknown; uid: string; bulletId: string };
}
