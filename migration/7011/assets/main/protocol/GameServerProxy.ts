import { script } from '../../../../../hosted/engine/script';
import {
  ExtensionRequest,
  GSXEvent,
  GSXObject,
  LoginRequest,
  type GameServerLine,
  type GSXValues,
} from '../../../../shared/game-server';
import { BaseProxy, notify, type EventName } from '../framework/mvc';
import { tables } from '../tables/TableProxy';
import { Logger } from '../util/Logger';
import { GameServerEvent } from './events';
import type { ServerRoom } from './ProtocolProxy';
import { receivers } from './receivers';

/** Where the game's server is. What logs the player in is no part of it: everybody may see this. */
export interface GameServerConfig {
  readonly host: string;
  readonly zone: string;
  readonly useSSL: boolean;
  readonly isWSBinary: boolean;
}

/** A page brings the line with it. Without one there is no server. */
interface GamePage {
  readonly GSX?: { readonly GameServer: new (config: GameServerConfig) => GameServerLine };
}

/** The server's answer to it is "heartbeat". */
const KEEP_ALIVE = 'GEN_HEARTBEAT';

/**
 * The game's line to its server. A page may put its own in its place: it replaces the methods by their names, and hands messages
 * to `onExtensionResponse` and `onPublicMessage`.
 */
export class GameServerProxy extends BaseProxy {
  static override readonly NAME = 'GameServerProxy';

  gsxConfig: GameServerConfig | undefined;
  gsx: unknown;
  isNotConnect = true;
  room: ServerRoom | undefined;
  interval: ReturnType<typeof setInterval> | undefined;
  #login: object = {};
  #line: GameServerLine | undefined;
  #askedAt: number | undefined;

  /** The login's values stay here, and go to the server alone. */
  setConfig(config: GameServerConfig, login: object): void {
    this.gsxConfig = config;
    this.#login = login;
  }

  /** For a page that puts itself in the server's place. */
  sendNotification(name: string, body?: unknown): void {
    notify(name as EventName, body);
  }

  connect(): void {
    notify(GameServerEvent.ON_CS_CONNECTION_DONE, this.gsxConfig);
    this.initGSXGameServer();
    if (this.#line) this.#line.connect();
    else notify(GameServerEvent.ON_SC_CONNECTION_FAIL);
  }

  initGSXGameServer(): void {
    const { GSX } = globalThis as GamePage;
    const line = GSX && new GSX.GameServer(this.gsxConfig!);
    this.#line = line;
    const listen = <Event>(name: string, take: (event: Event) => void) =>
      // A line that was left has nothing more to say.
      line?.addEventListener(name, (event) => this.#line === line && take(event as Event));
    const connected = (isNotConnect: boolean, event: EventName, body?: unknown) => {
      this.isNotConnect = isNotConnect;
      notify(event, body);
    };
    listen(GSXEvent.CONNECTION, ({ success = true }: { readonly success?: boolean }) =>
      connected(!success, success ? GameServerEvent.ON_SC_CONNECTION_DONE : GameServerEvent.ON_SC_CONNECTION_FAIL),
    );
    listen(GSXEvent.CONNECTION_LOST, (event) => {
      clearInterval(this.interval);
      connected(true, GameServerEvent.ON_SC_CONNECTION_LOST, event);
    });
    listen(GSXEvent.LOGIN, (event) => {
      this.enableKeepAlive();
      notify(GameServerEvent.ON_SC_LOGIN_DONE, event);
    });
    listen(GSXEvent.LOGIN_ERROR, () => notify(GameServerEvent.ON_SC_LOGIN_FAIL));
    listen(GSXEvent.ROOM_JOIN, ({ room }: { readonly room: ServerRoom }) => {
      this.room = room;
      notify(room.isGame ? GameServerEvent.ON_SC_ROOM_JOIN_DONE : GameServerEvent.ON_SC_LOBBY_JOIN_DONE, { room });
    });
    listen(GSXEvent.ROOM_JOIN_ERROR, () =>
      notify(this.room ? GameServerEvent.ON_SC_ROOM_JOIN_ERROR : GameServerEvent.ON_SC_LOBBY_JOIN_ERROR),
    );
    listen(GSXEvent.EXTENSION_RESPONSE, (event: ExtensionResponse) => this.onExtensionResponse(event));
    listen(GSXEvent.PUBLIC_MESSAGE, (event: PublicMessage) => this.onPublicMessage(event));
  }

  login(): void {
    this.#line?.send(new LoginRequest(this.#login));
    notify(GameServerEvent.ON_CS_LOGIN_DONE);
  }

  disconnect(): void {
    const line = this.#line;
    this.#line = undefined;
    this.isNotConnect = true;
    this.room = undefined;
    clearInterval(this.interval);
    line?.disconnect();
    notify(GameServerEvent.ON_CS_DISCONNECT_DONE);
  }

  sendExtensionRequest(command: string, parameters: GSXObject): void {
    this.#line?.send(new ExtensionRequest(command, parameters));
  }

  enableKeepAlive(): void {
    clearInterval(this.interval);
    const seconds = tables().getConfigTableData().keepAliveDelay;
    this.interval = setInterval(() => this.onTimerProgressKeepAlive(), 1000 * seconds);
  }

  onTimerProgressKeepAlive(): void {
    this.#askedAt = performance.now();
    this.sendExtensionRequest(KEEP_ALIVE, new GSXObject());
  }

  onExtensionResponse({ cmd, params }: ExtensionResponse): void {
    if (cmd === 'heartbeat') this.onHeartbeat();
    else this.receive(cmd, params);
    notify(GameServerEvent.ON_SC_EXTENSION_DONE, cmd);
  }

  /** Some servers send it unasked, which tells nothing of the line. */
  private onHeartbeat(): void {
    if (this.#askedAt === undefined) return;
    notify(GameServerEvent.ON_PING_PONG_DONE, { lagValue: performance.now() - this.#askedAt });
    this.#askedAt = undefined;
  }

  onPublicMessage({ message, data }: PublicMessage): void {
    this.receive(message, data);
    notify(GameServerEvent.ON_SC_PUBLIC_DONE, message);
  }

  /** A message that can't be read costs the player that message and nothing else. */
  private receive(command: string, data: GSXValues): void {
    try {
      receivers[command]?.(data);
    } catch {
      Logger.e(`The server's ${command} can't be read`, this);
    }
  }
}

interface ExtensionResponse {
  readonly cmd: string;
  readonly params: GSXValues;
}

interface PublicMessage {
  readonly message: string;
  readonly data: GSXValues;
}

script('GameServerProxy', { GameServerProxy });
