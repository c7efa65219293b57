/*
 * What hosted games know of their game server: typed objects, requests and the names of events. The connection itself is the
 * page's, which carries everything to the client around it.
 */

/** Values by name, each of a type of its own. */
export class GSXObject {
  private readonly values = new Map<string, unknown>();

  putUtfString(key: string, value: string): void {
    this.values.set(key, value);
  }

  putBool(key: string, value: boolean): void {
    this.values.set(key, value);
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

/** Who the player is, the page's client knows better. */
export class LoginRequest {}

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
  EXTENSION_RESPONSE: 'extensionResponse',
  PUBLIC_MESSAGE: 'publicMessage',
  PING_PONG: 'pingPong',
} as const;

export type GSXEventName = (typeof GSXEvent)[keyof typeof GSXEvent];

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
