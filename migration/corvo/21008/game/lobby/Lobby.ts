/*
 * Runs the lobby, from the choice of a card to the change to the fishing scene. A press on the
 * enter button fixes the room, waits for its art and then asks the server for a seat. The answer
 * comes back as a notification: a join builds and runs the fishing scene, a refusal calls stay,
 * which frees the button. isEntering spans that whole time, and refresh must follow each change of
 * it or of the chosen card.
 */
import { Component, director, Scene, View, view, type Button, type Node } from '../../../../../hosted/engine';
import { addNode, addPicture, addText } from '../../../../../hosted/kit/nodes';
import { showTip } from '../../../../../hosted/kit/tip';
import { Facade, Mediator, proxyOf, type GameNotification } from '../../../../shared/mvc';
import { CORVO_HUD_FRAMES, CORVO_LOBBY, CORVO_LOBBY_SOUNDS } from '../../../../../v2/src/mirror-corvo/art';
import { path } from '../../../../../v2/src/mirror-corvo/art/asset';
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import type { JoinedRoom } from '../../../../../v2/src/mirror-corvo/messages';
import { frameOf, loadedShare, loadLateArt, loadRoomArt, whileFilesCome } from '../art/art';
import { addSpine, playSpine } from '../art/spine';
import { AudioProxy, playSound } from '../data/AudioProxy';
import { money } from '../data/ConfigProxy';
import { GameDataProxy } from '../data/GameDataProxy';
import { addPictureButton } from '../hud/controls';
import { guideNewcomer } from '../hud/help';
import { page } from '../page';
import { fishingScene } from '../scene/FishingComponent';
import { request } from '../server/GameServerProxy';
import { RoomMenuView } from './RoomMenuView';
import { TEXTS } from '../../texts';

const { enter, enterPressed, lock } = CORVO_LOBBY.frames;
/** By then the player is in the room or has been refused, or the client has given up his line. */
const PATIENCE = 20;

export function lobbyScene(): Scene {
  const scene = new Scene('Lobby');
  const { width, height } = CORVO_PLANE;
  // The canvas sits in the middle of the plane, so the places of the children count from the
  // centre.
  addNode(scene, 'Canvas', { x: width / 2, y: height / 2 }).addComponent(Lobby);
  return scene;
}

/** The player chooses how high he bets. */
export class Lobby extends Component {
  private menu!: RoomMenuView;
  private enterButton!: Button;
  private backdrop!: Node;
  /** From the press until the room opens, or nothing comes of it. */
  private isEntering = false;

  get _gameDataProxy(): GameDataProxy {
    return proxyOf(GameDataProxy);
  }

  override onLoad(): void {
    const { node } = this;
    const { skeletons } = CORVO_LOBBY;
    const backdrop = addSpine(node, path(skeletons.backdrop));
    playSpine(backdrop, [], true);
    this.backdrop = backdrop.node;
    this.cover();
    view.on(View.EVENT_RESIZE, this.cover, this);
    const cards = addNode(node, 'OptionGroup');
    addPicture(node, 'LockOptionImg', frameOf(path(lock)), { x: 0, y: 236 }, [300, 52]);
    this.menu = cards.addComponent(RoomMenuView);
    // The menu has stored the new room before it calls this, so refresh judges the right one.
    this.menu.chosen = () => {
      playSound(5);
      this.refresh();
    };
    this.showPlayer();
    const faces = [path(enter), path(enterPressed)] as const;
    this.enterButton = addPictureButton(node, 'EnterBtn', faces, { x: 0, y: -214 }, () => this.enter());
    const { home } = CORVO_HUD_FRAMES.system;
    addPictureButton(node, 'HomeBtn', home, { x: 432, y: 222 }, () => location.assign(page.gameSetting.homeUrl));
    Facade.getInstance().registerMediator(new LobbyMediator(this));
    this.refresh();
    // The song is as large as all fish, and the player may be gone before it is there.
    void loadRoomArt().then(() => {
      if (this.isValid) proxyOf(AudioProxy).playMusic(CORVO_LOBBY_SOUNDS.music);
    });
  }

  /** Screens may show more than the design. */
  private cover(): void {
    const { width, height } = view.visible;
    // The larger ratio covers both directions, and 1.02 adds a small margin. A window 1.2 times
    // the plane's width and just its height gives 1.2 * 1.02 = 1.224.
    const size = Math.max(width / CORVO_PLANE.width, height / CORVO_PLANE.height) * 1.02;
    this.backdrop.setScale(size, size);
  }

  private showPlayer(): void {
    const { nickName, userPoint } = this._gameDataProxy;
    const plate = addSpine(this.node, path(CORVO_LOBBY.skeletons.player), { x: -322, y: 197 });
    playSpine(plate, [], true);
    const left = { box: [210, 30], align: 'left' } as const;
    addText(this.node, 'name', nickName, { x: -431, y: 211 }, { size: 20, ...left });
    addText(this.node, 'points', money(userPoint), { x: -431, y: 183 }, { size: 21, color: '#fff2b1', ...left });
  }

  private get isOpen(): boolean {
    // A room that isn't in the list counts as closed.
    return this._gameDataProxy.rooms[this.menu._selectRoom]?.enabled === true;
  }

  private refresh(): void {
    this.enterButton.interactable = this.isOpen && !this.isEntering;
  }

  /** Nothing has come of his press: the player can choose anew. */
  readonly stay = (): void => {
    // A timer left over from this attempt would otherwise free the button in the middle of the
    // next one.
    this.unschedule(this.stay);
    this.isEntering = false;
    this.refresh();
  };

  /** The bets between the least and the most that a room takes. */
  getBetRange(min: number, max: number): number[] {
    // Whole multiples of the least bet, from one to ten of them: 10 to 55 gives 10, 20, 30, 40 and
    // 50, while 1 to 100 stops at 10.
    const steps = Math.max(1, Math.min(10, Math.floor(max / min)));
    return Array.from({ length: steps }, (_, i) => min * (i + 1));
  }

  private async enter(): Promise<void> {
    const data = this._gameDataProxy;
    // Stored at the press and read again for the request, since the player may turn the cards
    // while the files come.
    data.fishingRoomIndex = this.menu._selectRoom;
    const { minBet, maxBet } = data.rooms[data.fishingRoomIndex]!;
    this.isEntering = true;
    // Disables the button before the first await, so that a second press can't start another
    // entry.
    this.refresh();
    playSound(4);
    try {
      data.betRange = this.getBetRange(minBet, maxBet);
    } catch {
      this.stay();
      return showTip(this.node, TEXTS.closedRoom, { x: 0, y: -150 });
    }
    const hush = this.tellProgress();
    const isPlayable = await whileFilesCome(loadRoomArt());
    // Called before either return below, so the progress text goes away in each case.
    hush();
    // The player may have left the lobby during the wait; then no seat is asked for.
    if (!this.isValid) return;
    if (!isPlayable) {
      this.stay();
      return showTip(this.node, TEXTS.artMissing, { x: 0, y: -150 });
    }
    // Started before the request, so that even an immediate refusal finds the timer to cancel.
    this.scheduleOnce(this.stay, PATIENCE);
    request('EV_GS_JOIN_FISHING', { roomIndex: data.fishingRoomIndex });
  }

  /** Tells how far the room has come. Gives what ends it. */
  private tellProgress(): () => void {
    const words = addText(this.node, 'loading', '', { x: 0, y: -150 }, { size: 30, color: '#fff2bc', outline: 4 });
    // Rounded down, so 0.999 reads as 99 and 100 appears only when everything is there.
    const tell = () => (words.string = TEXTS.loading(Math.floor(100 * loadedShare())));
    this.schedule(tell, 0.1);
    return () => {
      this.unschedule(tell);
      words.node.destroy();
    };
  }

  /**
   * The view, the facade and the audio proxy outlive this scene, so what was registered or started
   * with them has to be ended here.
   */
  override onDestroy(): void {
    view.targetOff(this);
    Facade.getInstance().removeMediator(LobbyMediator.NAME);
    proxyOf(AudioProxy).stopAll();
  }
}

/** Opens the room once the player has his seat in it. */
class LobbyMediator extends Mediator {
  static override readonly NAME = 'LobbyMediator';

  constructor(private readonly lobby: Lobby) {
    super();
  }

  override listNotificationInterests(): string[] {
    return ['EV_SG_JOIN_FISHING', 'V2_JOIN_REJECTED'];
  }

  override handleNotification(notification: GameNotification): void {
    // The client around the page tells him why.
    if (notification.getName() === 'V2_JOIN_REJECTED') return this.lobby.stay();
    const scene = fishingScene(notification.getBody() as JoinedRoom);
    // A join that arrives after the lobby is gone must not replace the scene that runs by then.
    if (this.lobby.isValid) director.runScene(scene);
    void guideNewcomer(scene.getChildByName('Canvas')!);
    void loadLateArt();
  }
}
