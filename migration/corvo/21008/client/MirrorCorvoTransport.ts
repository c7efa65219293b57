/*
 * Gives the game a connection class that posts its requests as plain messages and turns the
 * client's messages back into the library's events. A request is checked, reduced to plain fields
 * and numbered before it is posted. An incoming list is passed to the line with the given socket
 * number, which converts the bodies where the library has typed objects and calls its listeners.
 * All lines share one registry, one serial and one closed flag, held in the closure of the
 * factory.
 */
import { assertMirrorCorvoPublic } from '../../../../v2/src/mirror-corvo/bridge';
import { corvoGeometryVersion, CORVO_SOURCE_ID } from '../../../../v2/src/mirror-corvo/geometry';
import type { MirrorCorvoMessage } from '../../../../v2/src/mirror-corvo/records';
import { fail, requireValue, type Fields } from '../../../../v2/src/primitives';
import type { Constructor } from './engine';
import type { GameServerLine, GameServerListener } from '../../../shared/game-server';

/** As much of the game server's library as the page touches. */
export interface GameServerLibrary {
  readonly LoginRequest: Constructor<object>;
  readonly ExtensionRequest: Constructor<{ readonly _extCmd: string; readonly _params: object }>;
  readonly GSXObject: new () => TypedObject;
  readonly GSXEvent: Readonly<
    Record<
      | 'CONNECTION'
      | 'CONNECTION_LOST'
      | 'LOGIN'
      | 'LOGIN_ERROR'
      | 'EXTENSION_RESPONSE'
      | 'PUBLIC_MESSAGE'
      | 'PING_PONG',
      string
    >
  >;
}

/**
 * The library's keyed object: each put method fixes the type under which a value is stored.
 */
export interface TypedObject {
  putUtfString(key: string, value: string): void;
  putBool(key: string, value: boolean): void;
  putLong(key: string, value: number): void;
  putDouble(key: string, value: number): void;
  getKeysArray(): string[];
  get(key: string): unknown;
}

const NONCE = /^[0-9a-f]{16,64}$/;
/**
 * Letters, digits and underscores, so 'a-b' is refused.
 */
const COMMAND = /^\w{1,96}$/;
const MOST_LINES = 2;
/**
 * Counted for each event name of a line, not for the line as a whole.
 */
const MOST_LISTENERS = 64;
const MOST_MESSAGES = 1024;
const ZONE = 'CORVO_GAME_ZONE';

/** The plain form of what the library's objects hold. */
export function fromGsx(value: unknown): unknown {
  // Numbers, strings, booleans and null are plain already.
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map(fromGsx);
  // The methods are taken off the value, so they are called with it as their receiver below. An
  // object with keys is known by getKeysArray, a list by size; the keys are tried first.
  const { getKeysArray, get, size } = value as Partial<TypedObject & { size(): number }>;
  if (getKeysArray && get) {
    const fields = Object.fromEntries(getKeysArray.call(value).map((key) => [key, fromGsx(get.call(value, key))]));
    // Names alone: the values are looked at when the request leaves.
    assertMirrorCorvoPublic(Object.fromEntries(Object.keys(fields).map((key) => [key, null])));
    return fields;
  }
  if (size && get) return Array.from({ length: size.call(value) }, (_, i) => fromGsx(get.call(value, i as never)));
  // Other objects are refused rather than sent on half converted.
  return fail('MIRROR_CORVO_GSX_VALUE');
}

/** Only the first level has types; what lies deeper comes as JSON. */
export function toGsx({ GSXObject: Values }: GameServerLibrary, body: Fields): TypedObject {
  assertMirrorCorvoPublic(body);
  const values = new Values();
  for (const [key, value] of Object.entries(body)) {
    // The number 1 is put as a long and 2.5 as a double; null, lists and records become text, so
    // [1] arrives as '[1]'.
    if (typeof value === 'string') values.putUtfString(key, value);
    else if (typeof value === 'boolean') values.putBool(key, value);
    else if (typeof value !== 'number') values.putUtfString(key, JSON.stringify(value));
    else if (Number.isInteger(value)) values.putLong(key, value);
    else values.putDouble(key, value);
  }
  return values;
}

export interface MirrorCorvoTransport {
  /** The connection that the game makes, in place of the library's own. */
  readonly GameServer: new (config?: object) => GameServerLine;
  /**
   * How many connections are open; a lost or disconnected one no longer counts.
   */
  readonly active: number;
  receive(socketId: number, messages: readonly MirrorCorvoMessage[]): void;
  dispose(): void;
}

/** Carries the game's requests to the client around the page, and what comes back to the game's listeners. */
export function createMirrorCorvoGameServer(
  api: GameServerLibrary,
  post: (message: Fields) => void,
  nonce: string,
): MirrorCorvoTransport {
  requireValue(NONCE.test(nonce), 'MIRROR_CORVO_NONCE');
  const { GSXEvent, ExtensionRequest: Extension, LoginRequest: Login } = api;
  const lines = new Map<number, ParentLine>();
  // Counts every attempt to make a line, so a socket number is never used twice.
  let made = 0;
  // Shared by all lines, so no two requests of one transport get the same operationId.
  let serial = 0;
  let closed = false;

  class ParentLine implements GameServerLine {
    /**
     * Taken before the constructor's body checks the limit, so a refused line uses up a number:
     * with 1 and 2 open, the refused one takes 3 and the next gets 4.
     */
    readonly socketId = ++made;
    readonly config = { host: 'parent', port: 0, zone: ZONE, useSSL: false };
    readonly lastJoinedRoom = null;
    isConnected = false;
    private disposed = false;
    private readonly listeners = new Map<string, { callback: GameServerListener; context: unknown }[]>();

    constructor(_config?: object) {
      // Lines leave the map when they are disposed, which makes room for new ones.
      requireValue(!closed && lines.size < MOST_LINES, 'MIRROR_CORVO_SOCKET_LIMIT');
      lines.set(this.socketId, this);
    }

    addEventListener(name: string, callback: GameServerListener, context?: unknown): void {
      if (this.disposed) return;
      const known = this.listeners.get(name) ?? [];
      // The same callback may be added again with another context, but the same pair is heard
      // once.
      if (known.some((each) => each.callback === callback && each.context === context)) return;
      requireValue(known.length < MOST_LISTENERS, 'MIRROR_CORVO_LISTENER_LIMIT');
      // A new array instead of a push, so a dispatch that is under way keeps to the list it began
      // with.
      this.listeners.set(name, [...known, { callback, context }]);
    }

    removeEventListener(name: string, callback: GameServerListener): void {
      // Removes the callback under every context it was added with.
      const left = this.listeners.get(name)?.filter((each) => each.callback !== callback);
      if (left) this.listeners.set(name, left);
    }

    private dispatch(name: string, event: Fields): void {
      for (const { callback, context } of this.listeners.get(name) ?? []) callback.call(context, event);
    }

    connect(): void {
      if (this.disposed || this.isConnected) return;
      this.isConnected = true;
      // The event waits for a microtask, so listeners that are added right after connect() still
      // hear it.
      queueMicrotask(() => this.dispatch(GSXEvent.CONNECTION, { success: true }));
    }

    send(request: object): void {
      requireValue(this.isConnected && !this.disposed, 'MIRROR_CORVO_SOCKET_CLOSED');
      const message = messageOf(request);
      assertMirrorCorvoPublic(message);
      // Raised after the checks, so that a refused request uses up no number.
      serial += 1;
      const operationId = `corvo_${nonce}_${serial}`;
      post({ type: 'mirrorCorvo.request', socketId: this.socketId, operationId, ...message });
    }

    /** The client around the page measures the line itself. */
    enableLagMonitor(): void {}

    disconnect(): void {
      if (this.disposed) return;
      // The client is told before the line goes; the game's own listeners get no CONNECTION_LOST
      // for a disconnect that it asked for.
      post({ type: 'mirrorCorvo.disconnect', socketId: this.socketId });
      this.dispose();
    }

    receive(message: MirrorCorvoMessage): void {
      // What arrives before connect() or after the end is dropped.
      if (!this.isConnected) return;
      assertMirrorCorvoPublic(message);
      const { kind, command, body = {} } = message;
      switch (kind) {
        case 'login':
          return this.dispatch(GSXEvent.LOGIN, body);
        case 'loginError':
          return this.dispatch(GSXEvent.LOGIN_ERROR, body);
        case 'extension':
          // Answers and public messages carry the library's typed object; the other kinds pass the
          // plain body on.
          return this.dispatch(GSXEvent.EXTENSION_RESPONSE, { cmd: command, params: toGsx(api, body) });
        case 'public':
          return this.dispatch(GSXEvent.PUBLIC_MESSAGE, { message: command, data: toGsx(api, body) });
        case 'ping':
          return this.dispatch(GSXEvent.PING_PONG, body);
        case 'lost':
          // The listeners must hear of the loss first, because dispose clears them.
          this.dispatch(GSXEvent.CONNECTION_LOST, body);
          return this.dispose();
        default:
          return fail('MIRROR_CORVO_MESSAGE_UNSUPPORTED');
      }
    }

    dispose(): void {
      // May run more than once: disposing again changes nothing.
      this.disposed = true;
      this.isConnected = false;
      this.listeners.clear();
      lines.delete(this.socketId);
    }
  }

  function messageOf(request: object): Fields {
    if (request instanceof Extension) {
      const { _extCmd: command, _params: params } = request;
      // Tested here because the command comes from the game and is posted as it stands.
      requireValue(typeof command === 'string' && COMMAND.test(command), 'MIRROR_CORVO_COMMAND');
      return { kind: 'extension', command, body: fromGsx(params) };
    }
    // Whatever is neither an extension nor a login request of this library is refused.
    requireValue(request instanceof Login, 'MIRROR_CORVO_REQUEST_UNSUPPORTED');
    // Names and passwords that the game may have stay with it.
    const body = { gameId: CORVO_SOURCE_ID, geometryVersion: corvoGeometryVersion };
    return { kind: 'login', command: 'login', body };
  }

  return {
    GameServer: ParentLine,
    get active() {
      return lines.size;
    },
    receive(socketId, messages) {
      // The length is checked before the first message is delivered, so a list of 1025 is refused
      // as a whole.
      const isList = Array.isArray(messages) && messages.length <= MOST_MESSAGES;
      requireValue(isList, 'MIRROR_CORVO_MESSAGE_LIMIT');
      // The line is looked up anew for each message, because a 'lost' in the middle takes it out
      // of the map; the messages after it, like those for an unknown number, are dropped.
      for (const message of messages) lines.get(socketId)?.receive(message);
    },
    dispose() {
      // Set first, so that no new line can be made from here on. The lines end without posting a
      // disconnect.
      closed = true;
      for (const line of lines.values()) line.dispose();
    },
  };
}
