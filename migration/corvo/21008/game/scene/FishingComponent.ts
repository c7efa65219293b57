/*
 * Builds the room's scene, seats the players in it and passes on what the server reports about the
 * table. `fishingScene` creates the nodes `FishingComponent` starts from; its `onLoad` lays the
 * layers, lends some of them to the proxies and registers the mediators. From then on
 * `GameMediator` turns notifications into calls of `seat` and `leave`, launches of bullets, or a
 * command. The proxies are registered once and outlive the room, so `onDestroy` has to take back
 * what `onLoad` gave them.
 */
import { Component, FlatCamera, Mask, Scene, type Node } from '../../../../../hosted/engine';
import { addComponentWith, addNode, addPicture, setBox } from '../../../../../hosted/kit/nodes';
import { Facade, GameProxy, Mediator, proxyOf, type GameNotification } from '../../../../shared/mvc';
import { CORVO_HUD_FONTS, CORVO_HUD_FRAMES } from '../../../../../v2/src/mirror-corvo/art';
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import type { FireRow, JoinedRoom, SeatRow } from '../../../../../v2/src/mirror-corvo/messages';
import { CORVO_SEAT_PLATES } from '../../../../../v2/src/mirror-corvo/seat-plates';
import { isRecord, type Fields } from '../../../../../v2/src/primitives';
import { frameOf } from '../art/art';
import { ShowLayer } from '../awards/shows';
import { AudioProxy } from '../data/AudioProxy';
import { money } from '../data/ConfigProxy';
import { GameDataProxy } from '../data/GameDataProxy';
import { AimPointComponent } from '../fire/AimPointComponent';
import { BulletControlProxy } from '../fire/BulletControlProxy';
import { LockModeProxy } from '../fire/LockModeProxy';
import { ShootComponent } from '../fire/ShootComponent';
import { ControlGroup } from '../hud/ControlGroup';
import { addNumber } from '../hud/numbers';
import { SideNotificationMediator, SideNotificationView } from '../hud/SideNotification';
import { PlayerComponent } from '../seats/PlayerComponent';
import { PlayersProxy } from '../seats/PlayersProxy';
import { SymbolCenterProxy } from '../sea/SymbolCenterProxy';
import { LightningCannonMediator, LightningCannonView } from '../weapons/LightningCannon';
import { LightningCannonProxy } from '../weapons/LightningCannonProxy';
import { BackgroundGroupComponent } from './BackgroundGroupComponent';
import { WarningComponent } from './WarningComponent';

const { width, height } = CORVO_PLANE;
const SEATS = [0, 1, 2, 3];

/** The page asks it for the pictures of bosses. They have come with all others. */
export class LoadBossResourceProxy extends GameProxy {
  static override readonly NAME = 'LoadBossResourceProxy';

  loadBossResource(): void {}
}

/** The scene that the room is shown in. Its nodes have the names by which the page finds them. */
export function fishingScene(joined: JoinedRoom): Scene {
  const scene = new Scene('Fishing');
  addNode(scene, 'Camera').addComponent(FlatCamera);
  const stage = addNode(scene, '3D Stage');
  const canvas = addNode(scene, 'Canvas');
  // `onLoad` reads both fields, so they have to be handed over together with the component and not
  // set afterwards.
  addComponentWith(canvas, FishingComponent, { stage, joined });
  return scene;
}

/** Puts the room together and keeps its seats. */
export class FishingComponent extends Component {
  stage!: Node;
  joined!: JoinedRoom;
  backgroundGroupCp!: BackgroundGroupComponent;
  warningCp!: WarningComponent;
  /**
   * Indexed by seat, as is `waiting`. The nodes stay for as long as the room does; only what is on
   * them comes and goes with the players.
   */
  private seats: readonly Node[] = [];
  private waiting: readonly Node[] = [];

  override onLoad(): void {
    const { stage, node: canvas } = this;
    const background = addNode(stage, 'BackgroundGroup', { x: width / 2, y: height / 2 });
    const symbolLayer = clipped(stage, 'SymbolLayer');
    const bullets = clipped(stage, 'BulletLayer');

    // The order in which the canvas gets its children is the order in which they lie over each
    // other: players over their lower layer, effects over the players, and warnings on top.
    const pond = addNode(canvas, 'ShootLayer', { x: width / 2, y: height / 2 });
    const underPlayer = addNode(canvas, 'UnderPlayerDynamicLayer');
    const players = addNode(canvas, 'PlayerGroup');
    const effects = addNode(canvas, 'CoverPlayerDynamicLayer');
    const aimPoint = addNode(canvas, 'AimPoint').addComponent(AimPointComponent);
    effects.addComponent(ShowLayer);
    this.addRoomPlate();
    const controls = addNode(canvas, 'ControlGroup');
    const notices = addNode(canvas, 'SideNotification');
    const warnings = addNode(canvas, 'Warning');

    this.warningCp = warnings.addComponent(WarningComponent);
    this.backgroundGroupCp = background.addComponent(BackgroundGroupComponent);
    // The shade is made in the warning's own `onLoad`, so `warningCp` has to be added before this
    // line.
    this.backgroundGroupCp._warningNode = this.warningCp.shade;
    proxyOf(SymbolCenterProxy).symbolLayer = symbolLayer;
    // The proxies hold these nodes without owning them; `onDestroy` clears the references.
    proxyOf(BulletControlProxy).layers = { bullets, effects };
    proxyOf(LightningCannonProxy).layer = underPlayer;

    proxyOf(LockModeProxy).aimPointCp = aimPoint;
    addComponentWith(pond, ShootComponent, { aimPoint });

    this.waiting = CORVO_SEAT_PLATES.map(({ wait }) =>
      addPicture(players, 'Waiting', frameOf(CORVO_HUD_FRAMES.waiting), wait),
    );
    this.seats = SEATS.map((seat) => addNode(players, `Player${seat}`));
    const facade = Facade.getInstance();
    facade.registerMediator(new SideNotificationMediator(notices.addComponent(SideNotificationView)));
    facade.registerMediator(new GameMediator(this));
    // Needs `seats` and `waiting` filled. Without the seat nodes, `seat` would return early and
    // nobody would sit down.
    this.seatPlayers();
    facade.registerMediator(new LightningCannonMediator(controls.addComponent(LightningCannonView)));
    controls.addComponent(ControlGroup);
  }

  private seatPlayers(): void {
    const { location: own, seatInfo } = this.joined;
    // The keys of `seatInfo` are strings, hence the conversion: with `own` 2, only the entry '2'
    // gets `isUser`.
    for (const [seat, info] of Object.entries(seatInfo)) this.seat(Number(seat), info, Number(seat) === own);
    const players = proxyOf(PlayersProxy);
    players._nodeChildren = this.seats;
    // Finds the player in the list that `seat` has just filled, so it has to come after the loop.
    players.user = players.getPlyerComponentByLocation(own);
    // Set last, so that whoever sees it true also finds the seats and the user in place.
    players.bindNodeDone = true;
  }

  seat(location: number, info: SeatRow, isUser = false): void {
    // Clears the seat first, so a second login for the same seat replaces the player and doesn't
    // add another to the node and the list.
    this.leave(location);
    const node = this.seats[location];
    // A location other than 0 to 3 has no node and is ignored.
    if (!node) return;
    const player = addComponentWith(node, PlayerComponent, { location, info, isUser });
    // Adds to the list in place, whereas `leave` puts a new list there. Code that keeps the list
    // itself would miss later changes, so read it from the proxy each time.
    proxyOf(PlayersProxy)._playerComponentList.push(player);
    this.waiting[location]!.active = false;
  }

  /**
   * Empties a seat but keeps its node for the next player. For a seat where nobody sits it does
   * nothing, which lets `seat` call it without asking.
   */
  leave(location: number): void {
    const players = proxyOf(PlayersProxy);
    const player = players.getPlyerComponentByLocation(location);
    if (!player) return;
    // Bullets are reached through the player's own map, so this has to happen while the player is
    // still at hand. Clearing the seat's children below takes only what hangs under the seat.
    for (const { node } of player.fortComponent.bulletMap.values()) node.destroy();
    players._playerComponentList = players._playerComponentList.filter((each) => each !== player);
    // The cannon's bullet is kept by seat and not by player. Left in the map, it would pass to
    // whoever sits here next.
    proxyOf(LightningCannonProxy).bullet.get(location)?.node.destroy();
    proxyOf(LightningCannonProxy).bullet.delete(location);
    player.destroy();
    // Destroying the component doesn't remove what it hung on the seat, and the node itself has to
    // stay.
    player.node.destroyAllChildren();
    this.waiting[location]!.active = true;
  }

  /** The tier with its bets. */
  private addRoomPlate(): void {
    const { roomPlate, tierNames, connection } = CORVO_HUD_FRAMES;
    // The index has to have a picture in `tierNames`, and `betRange` has to hold at least one bet.
    const { fishingRoomIndex, betRange } = proxyOf(GameDataProxy);
    const plate = addPicture(this.node, 'RoomPlate', frameOf(roomPlate), { x: 480, y: 497.248 });
    addPicture(plate, 'tier', frameOf(tierNames[fishingRoomIndex]!), { x: 12.6, y: 13.25 });
    addPicture(plate, 'connection', frameOf(connection), { x: -37.9, y: 13.25 });
    const bets = addNumber(plate, CORVO_HUD_FONTS.numbers, { x: 0, y: -14.25 }, 153);
    // Shows the first and last entries, so the bets have to be in rising order: for 1, 5 and 10 it
    // joins `money(1)` and `money(10)` with a dash.
    bets.string = `${money(betRange[0]!)}-${money(betRange.at(-1)!)}`;
  }

  /**
   * Mirrors `onLoad`. Mediators left behind would go on acting on a destroyed room, and the next
   * room registers its own under the same names.
   */
  override onDestroy(): void {
    const facade = Facade.getInstance();
    for (const { NAME } of [GameMediator, SideNotificationMediator, LightningCannonMediator])
      facade.removeMediator(NAME);
    proxyOf(PlayersProxy).clear();
    proxyOf(SymbolCenterProxy).clear();
    proxyOf(LightningCannonProxy).clear();
    proxyOf(BulletControlProxy).layers = undefined;
    proxyOf(LockModeProxy).aimPointCp = undefined;
    proxyOf(AudioProxy).stopAll();
  }
}

/** Shows what lies on the plane; the page widens it to all that is seen. */
function clipped(parent: Node, name: string): Node {
  const layer = addNode(parent, name);
  setBox(layer, [width, height], { x: 0, y: 0 });
  layer.addComponent(Mask);
  return layer;
}

/** Takes what the server says of the others at the table. */
export class GameMediator extends Mediator {
  static override readonly NAME = 'GameMediator';

  constructor(readonly _fishingComponent: FishingComponent) {
    super();
  }

  override listNotificationInterests(): string[] {
    return ['EV_SG_OTHERS_LOGIN', 'EV_SG_OTHERS_LOGOUT', 'EV_SG_FIRE', 'EV_SG_SYNC'];
  }

  override handleNotification(notification: GameNotification): void {
    const body = notification.getBody() as Fields;
    // Logins and logouts are read from the body itself; the rows serve the other two cases. A body
    // without a list gives no rows, and entries that aren't records are dropped.
    const rows = Array.isArray(body.entity) ? body.entity.filter(isRecord) : [];
    switch (notification.getName()) {
      case 'EV_SG_OTHERS_LOGIN':
        // `isUser` stays false here: the player's own seat is filled only by `seatPlayers`.
        return this._fishingComponent.seat(Number(body.location), body as unknown as SeatRow);
      case 'EV_SG_OTHERS_LOGOUT':
        return this._fishingComponent.leave(Number(body.location));
      case 'EV_SG_FIRE':
        for (const row of rows) proxyOf(BulletControlProxy).launch(row as unknown as FireRow);
        return;
      default:
        // Stands for 'EV_SG_SYNC', the one interest without a case. A name added to the interests
        // without its own case would end up here as well.
        Facade.getInstance().sendNotification('ParsePublicSyncCommand', rows);
    }
  }

  _playWarning(symbol: number): void {
    this._fishingComponent.warningCp.announce(symbol);
  }
}
