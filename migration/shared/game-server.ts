/*
 * What hosted games know of their game server: typed objects, requests and the names of events. The connection itself is the
 * page's, which carries everything to the client around it.
 */

/** What a message holds, as its reader sees it: each getter gives nothing where there is no such value. */
export interface GSXValues {
  containsKey(key: string): boolean;
  isNull(key: string): boolean;
  get(key: string): unknown;
  getInt(key: string): unknown;
  getLong(key: string): unknown;
  getDouble(key: string): unknown;
  getBool(key: string): unknown;
  getUtfString(key: string): unknown;
  getByteArray(key: string): unknown;
  getIntArray(key: string): unknown;
}

/** Values by name, each of a type of its own. */
export class GSXObject implements GSXValues {
  private readonly values = new Map<string, unknown>();

  readonly getInt = this.get;
  readonly getLong = this.get;
  readonly getDouble = this.get;
  readonly getBool = this.get;
  readonly getUtfString = this.get;
  readonly getByteArray = this.get;
  readonly getIntArray = this.get;

  putUtfString(key: string, value: string): void {
    this.values.set(key, value);
  }

  putBool(key: string, value: boolean): void {
    this.values.set(key, value);
  }

  /** 32 bits. */
  putInt(key: string, value: number): void {
    this.values.set(key, Math.trunc(value));
  }

  putLong(key: string, value: number): void {
    this.values.set(key, Math.trunc(value));
  }

  putDouble(key: string, value: number): void {
    this.values.set(key, value);
  }

  getKeysArray(): string[] {
    return [...this.values.keys()];
  }

  containsKey(key: string): boolean {
    return this.values.has(key);
  }

  isNull(key: string): boolean {
    return this.values.get(key) === null;
  }

  get(key: string): unknown {
    return this.values.get(key);
  }
}

/** Values by number. */
export class GSXArray {
  private readonly values: unknown[] = [];

  add(value: unknown): void {
    this.values.push(value);
  }

  size(): number {
    return this.values.length;
  }

  get(index: number): unknown {
    return this.values[index];
  }
}

/** A game in a page of ours logs in without a word: the page's client knows who the player is. */
export class LoginRequest {
  constructor(readonly login?: object) {}
}

export class ExtensionRequest {
  constructor(
    readonly _extCmd: string,
    readonly _params = new GSXObject(),
  ) {}
}

export const GSXEvent = {
  CONNECTION: 'connection',
  CONNECTION_LOST: 'connectionLost',
  LOGIN: 'login',
  LOGIN_ERROR: 'loginError',
  ROOM_JOIN: 'roomJoin',
  ROOM_JOIN_ERROR: 'roomJoinError',
  EXTENSION_RESPONSE: 'extensionResponse',
  PUBLIC_MESSAGE: 'publicMessage',
  PING_PONG: 'pingPong',
} as const;

/** The library as its games find it on their page. */
export const GSX = { GSXObject, GSXArray, LoginRequest, ExtensionRequest, GSXEvent };

export type GameServerLibrary = typeof GSX;

export interface GameServerListener {
  (this: unknown, event: Record<string, unknown>): void;
}

/** A game's line to its server. */
export interface GameServerLine {
  readonly socketId: number;
  readonly isConnected: boolean;
  addEventListener(name: string, callback: GameServerListener, context?: unknown): void;
  removeEventListener(name: string, callback: GameServerListener): void;
  connect(): void;
  send(request: LoginRequest | ExtensionRequest): void;
  enableLagMonitor(enabled: boolean, seconds?: number): void;
  disconnect(): void;
}
