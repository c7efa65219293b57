/*
 * Joins the game's events to `GameServerProxy`: it logs in once the line is open, follows the
 * login with the game's own, stores the rooms joined and shows an error where a step fails.
 * Requests come from the store: when `ProtocolProxy` tells that one is kept, the handler built
 * from `requestEvents` sends it. `ConnectCommand` opens the line with the page's ticket, and runs
 * again when a maintenance reconnect has got a new one.
 */
import { ErrorMessageEvent, TypeErrorMessageEnum } from '../errors/events';
import { BaseCommand, RootMediator, type EventMap } from '../framework/mvc';
import { WebEvent } from '../host/events';
import { WebProxy } from '../host/WebProxy';
import { ClientTypeProtocolEnum, ServerTypeProtocolEnum } from './commands';
import { GameServerEvent, ProtocolEvent } from './events';
import { GameServerProxy } from './GameServerProxy';
import { ProtocolProxy, requestEvents, type ServerRoom } from './ProtocolProxy';
import { CSGameLoginProtocolData, type CSProtocolData } from './requests';

interface Joined {
  readonly room: ServerRoom;
}

/** What the player is told where the line or a login fails. */
const FAILURES = {
  [GameServerEvent.ON_SC_CONNECTION_FAIL]: TypeErrorMessageEnum.ConnectionFail,
  [GameServerEvent.ON_SC_CONNECTION_LOST]: TypeErrorMessageEnum.ConnectionLost,
  [GameServerEvent.ON_SC_LOGIN_FAIL]: TypeErrorMessageEnum.LoginError,
  [GameServerEvent.ON_SC_LOBBY_JOIN_ERROR]: TypeErrorMessageEnum.LobbyJoinError,
  [GameServerEvent.ON_SC_ROOM_JOIN_ERROR]: TypeErrorMessageEnum.RoomJoinError,
};

/** The way to the server, and requests on it. */
export class GameServerMediator extends RootMediator {
  static override readonly NAME = 'GameServerMediator';

  /**
   * While this is false, requests are dropped and not queued, though the store has kept them by
   * then.
   */
  private isSending = true;
  private isReconnecting = false;

  override registerNotification(): EventMap {
    const session = () => GameServerProxy.getInstance();
    const store = () => ProtocolProxy.getInstance();
    // Some lines tell only that they begin to connect, and are open by then.
    const login = () => !session().isNotConnect && session().login();
    // Binds the kind of error now and gives back the handler, so the failing event's own body
    // isn't passed on.
    const shown = (kind: number) => () => this.sendNotification(ErrorMessageEvent.SHOW_ERROR, [kind, 0]);
    return {
      ...Object.fromEntries(Object.entries(FAILURES).map(([event, kind]) => [event, shown(kind)])),
      ...Object.fromEntries(
        requestEvents.map(([id, event]) => [event, (request: CSProtocolData) => this.sendRequest(id, request)]),
      ),
      [GameServerEvent.ON_CS_CONNECTION_DONE]: login,
      [GameServerEvent.ON_SC_CONNECTION_DONE]: login,
      [GameServerEvent.ON_SC_LOGIN_DONE]: () =>
        this.sendNotification(ProtocolEvent.NEW_PROTOCOL, [
          ClientTypeProtocolEnum.CSGameLogin,
          new CSGameLoginProtocolData({}),
        ]),
      // Assigning goes through the store's setter, so this also raises
      // `ON_SET_SC_LOBBY_JOIN_START` and `ON_SET_SC_LOBBY_JOIN_DONE`.
      [GameServerEvent.ON_SC_LOBBY_JOIN_DONE]: ({ room }: Joined) => void (store().scLobbyJoin = room),
      [GameServerEvent.ON_SC_ROOM_JOIN_DONE]: ({ room }: Joined) => void (store().scRoomJoin = room),
      [GameServerEvent.ENABLE_SEND_REQUEST]: (isOn: boolean) => void (this.isSending = isOn),
      [GameServerEvent.DISCONNECT]: () => session().disconnect(),
      [ErrorMessageEvent.ON_DISCONNECT]: () => session().disconnect(),
      [GameServerEvent.MAINTENANCE_RECONNECT]: () => {
        session().disconnect();
        // Has to be set before the ticket is asked for, because a ticket that comes while it is
        // false is ignored.
        this.isReconnecting = true;
        this.sendNotification(GameServerEvent.ON_SET_IS_RECONNECT_REQUEST_DONE, true);
        // A ticket logs in once.
        this.sendNotification(WebEvent.RECONNECT);
      },
      [WebEvent.ON_GET_NEW_TICKET_DONE]: () => {
        if (!this.isReconnecting) return;
        // Cleared before connecting, so that a further ticket doesn't open the line a second time.
        this.isReconnecting = false;
        this.sendNotification(ConnectCommand.NAME);
      },
    };
  }

  /** By the id of its kind. */
  sendExtensionRequest(id: number, request: CSProtocolData): void {
    // The server knows requests by name, so the number is looked up in `ServerTypeProtocolEnum`.
    // This way in doesn't ask `isSending`; `sendRequest` does.
    GameServerProxy.getInstance().sendExtensionRequest(ServerTypeProtocolEnum[id]!, request.getRequest());
  }

  private sendRequest(id: number, request: CSProtocolData): void {
    if (this.isSending) this.sendExtensionRequest(id, request);
  }
}

/** To the server that the page's ticket names. */
export class ConnectCommand extends BaseCommand {
  static override readonly NAME = 'ConnectCommand';

  override execute(): void {
    const ticket = WebProxy.getInstance().initTicketWebData;
    // Without a ticket nothing is opened, and no failure is told.
    if (!ticket) return;
    const { gsInfo, zone, useSSL, isWSBinary = false, gameUid, gamePass, sessionID, s0, s1, s2, s3, s4 } = ticket;
    const session = GameServerProxy.getInstance();
    // Must come before `connect`, which builds the line from this configuration. The host is what
    // stands before the first underscore of `gsInfo`: "a_b" gives "a", and a text without one is
    // taken whole. The login's values are passed apart, because `connect` announces the
    // configuration to all listeners.
    session.setConfig(
      { host: gsInfo.split('_')[0]!, zone, useSSL, isWSBinary },
      { gameUid, gamePass, sessionID, s0, s1, s2, s3, s4 },
    );
    session.connect();
  }
}
