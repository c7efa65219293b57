/*
 * Starts loading the lobby's pictures and connects to the server, then moves on once both the
 * lobby's data and the pictures have come. `LoadingComponent` starts both and hands the promise of
 * the pictures to `ConnectionMediator`, which waits for notifications. A lost connection or
 * missing pictures lead to a scene with the reason and a button to leave.
 */
import { Component, director, Node, Scene } from '../../../../../hosted/engine';
import { addNode, addText, setBox } from '../../../../../hosted/kit/nodes';
import { Facade, Mediator, proxyOf, type GameNotification } from '../../../../shared/mvc';
import { loadLobbyArt, whileFilesCome } from '../art/art';
import { GameDataProxy, type RoomInfo } from '../data/GameDataProxy';
import { lobbyScene } from '../lobby/Lobby';
import { page } from '../page';
import { GameServerProxy } from '../server/GameServerProxy';
import { TEXTS } from '../../texts';

interface LobbyInfo {
  readonly roomInfo: Readonly<Record<string, RoomInfo>>;
  readonly userPoint: number;
  readonly nickName: unknown;
}

/** In the launch scene: connects, loads what the lobby needs, and goes there. */
export class LoadingComponent extends Component {
  override onLoad(): void {
    const art = loadLobbyArt();
    // Registered before connecting, so that no early message from the server goes unheard.
    Facade.getInstance().registerMediator(new ConnectionMediator(art));
    proxyOf(GameServerProxy).connect();
  }
}

class ConnectionMediator extends Mediator {
  static override readonly NAME = 'ConnectionMediator';

  constructor(private readonly art: Promise<boolean>) {
    super();
  }

  override listNotificationInterests(): string[] {
    return ['EV_SG_LOBBY_INFO', GameServerProxy.LOST];
  }

  override handleNotification(notification: GameNotification): void {
    // The mediator isn't removed here once the lobby opens, so a connection lost later also ends
    // in this scene.
    if (notification.getName() === GameServerProxy.LOST) director.runScene(lostScene(TEXTS.disconnected));
    else void this.open(notification.getBody() as unknown as LobbyInfo);
  }

  private async open({ roomInfo, userPoint, nickName }: LobbyInfo): Promise<void> {
    const rooms = Object.values(roomInfo);
    // Stored before the wait, so the data is in place when `lobbyScene` is built. A repeated
    // message refreshes it even if the scene no longer changes.
    Object.assign(proxyOf(GameDataProxy), { rooms, userPoint, nickName: String(nickName) });
    const isComplete = await whileFilesCome(this.art);
    // Another scene may have come up during the wait, such as the one for a lost connection, and
    // must not be replaced. This also stops a second lobby message from opening the lobby again.
    if (director.getScene()?.name !== 'Loading') return;
    director.runScene(isComplete ? lobbyScene() : lostScene(TEXTS.artMissing));
  }
}

/** Nothing goes on without the server or the game's pictures, but the player can always leave. */
function lostScene(reason: string): Scene {
  const scene = new Scene('Lost');
  const canvas = addNode(scene, 'Canvas', { x: 480, y: 270 });
  addText(canvas, 'text', reason, { x: 0, y: 40 }, { size: 30 });
  const button = addNode(canvas, 'HomeBtn', { x: 0, y: -40 });
  setBox(button, [220, 60]);
  // Drawn from -110, -30 so that its middle is the node's origin and it covers the same 220 by 60
  // as the box set above.
  button.view.draw.roundRect(-110, -30, 220, 60, 14, { fill: '#8a4a1c', line: '#ffd27a', lineWidth: 2 });
  addText(button, 'text', TEXTS.home, undefined, { size: 26 });
  button.on(Node.EventType.TOUCH_END, () => page.closeGame());
  return scene;
}
