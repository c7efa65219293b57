/*
 * Carries messages between the game and a TableServer on the same page, with a delay each way.
 * Extension requests go to the table's handle; what the table tells comes back through emit to the
 * listeners registered under the event's name. Both directions look at isConnected when the delay
 * ends, so a message that arrives while the line is closed is dropped.
 */
import {
  ExtensionRequest,
  GSXEvent,
  type GameServerLine,
  type GameServerListener,
  type LoginRequest,
} from '../../../shared/game-server';
import { mirror7011GsxFields } from '../../bridge/gsx-fields';
import { TableServer, type TableOptions, type Tell } from './TableServer';

/** Milliseconds that a message is on its way. */
const WAY = 30;

/** A game's line to a server that lives on its page. */
export class ScriptedGameServer implements GameServerLine {
  readonly socketId = 1;
  isConnected = false;
  readonly table: TableServer;
  private readonly listeners: { readonly name: string; readonly callback: GameServerListener }[] = [];

  constructor(private readonly options: TableOptions) {
    const tell: Tell = (channel, command, fields) => {
      const data = mirror7011GsxFields(fields);
      if (channel === 'extension') this.emit(GSXEvent.EXTENSION_RESPONSE, { cmd: command, params: data });
      else if (channel === 'public') this.emit(GSXEvent.PUBLIC_MESSAGE, { message: command, data });
      else if (channel === 'roomJoin') this.emit(GSXEvent.ROOM_JOIN, { room: fields });
      else this.emit(GSXEvent.CONNECTION_LOST, fields);
    };
    this.table = new TableServer(options, tell);
  }

  addEventListener(name: string, callback: GameServerListener): void {
    this.listeners.push({ name, callback });
  }

  removeEventListener(name: string, callback: GameServerListener): void {
    const index = this.listeners.findIndex((each) => each.name === name && each.callback === callback);
    // An unknown pair gives -1, and splice would then remove the last listener.
    if (index >= 0) this.listeners.splice(index, 1);
  }

  private emit(name: string, event: Record<string, unknown>): void {
    setTimeout(() => {
      if (!this.isConnected) return;
      // The copy keeps the loop steady when a callback adds or removes listeners.
      for (const listener of Array.from(this.listeners)) if (listener.name === name) listener.callback(event);
    }, WAY);
  }

  connect(): void {
    this.isConnected = true;
    this.emit(GSXEvent.CONNECTION, { success: true });
  }

  /**
   * A login request is answered here without the table, which does its own login on the extension
   * command gameLogin.
   */
  send(request: LoginRequest | ExtensionRequest): void {
    if (request instanceof ExtensionRequest) {
      const { _extCmd: command, _params: values } = request;
      const fields = Object.fromEntries(values.getKeysArray().map((key) => [key, values.get(key)]));
      setTimeout(() => this.isConnected && this.table.handle(command, fields), WAY);
    } else this.emit(GSXEvent.LOGIN, { user: { id: this.options.playerId, name: this.options.name } });
  }

  enableLagMonitor(): void {}

  disconnect(): void {
    // Stops the room's timers, which would otherwise keep taking turns with nobody listening.
    this.table.close();
    this.isConnected = false;
  }
}
