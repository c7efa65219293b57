/*
 * Opens and closes the game's book of rules by switching one node on and off. HelpEvent.VISIBLE
 * goes to the mediator, which sets the node active, and the component's onEnable and onDisable
 * then open and close the book. The book's own way out, the tap on the veil and a failed opening
 * all send the same event with false, so the node's state tells whether help is open. The mediator
 * also opens it on entering a battle if the page's game data asks for that.
 */
import { Component, type Label, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { HelpBook } from '../../../../room/menus/HelpBook';
import { MvcUtil, notify, RootMediator, type EventMap } from '../../framework/mvc';
import { WebEvent } from '../../host/events';
import type { GameDataWebData } from '../../host/records';
import { ProtocolEvent } from '../../protocol/events';
import type { SCLobbyInfoProtocolData } from '../../protocol/messages';
import { SceneEnum, SceneEvent, type SceneChange } from '../../scene/events';
import { I18nTableEnum } from '../../tables/records';
import { onTap, playSound, say } from '../../util/controls';
import { I18nUtil } from '../../util/i18n';
import { HelpEvent } from '../events';

/** What the mediator knows of the help that is there now. */
interface HelpLayer extends Component {
  readonly playerCountLabel: Label | null;
}

export class HelpMediator extends RootMediator {
  static override readonly NAME = 'HelpMediator';

  helpLayerComponent: HelpLayer | undefined;
  /** In all rooms of the server. */
  playerCount = 0;
  gameDataWebData: GameDataWebData | undefined;

  override registerNotification(): EventMap {
    return {
      [SceneEvent.ON_CHANGE_DONE]: ([, entered]: SceneChange) => {
        // Looked at only on entering the battle: game data that arrives later doesn't open the
        // help by itself.
        if (entered === SceneEnum.Battle && this.gameDataWebData?.showHelpOnRValueSection) this.show(true);
      },
      [ProtocolEvent.ON_SET_SC_LOBBY_INFO_DONE]: ({ iLobbyRoomInfo }: SCLobbyInfoProtocolData) => {
        // The sum over all rooms: [10, 20, 5] gives 35, and an empty list gives 0.
        this.playerCount = iLobbyRoomInfo.reduce((sum, count) => sum + count, 0);
      },
      [HelpEvent.VISIBLE]: (isShown: boolean) => this.show(isShown),
      [WebEvent.ON_GET_GAME_DATA_DONE]: (data: GameDataWebData) => void (this.gameDataWebData = data),
    };
  }

  /**
   * Takes in a new layer closed and writes the count into its label, 35 as "v.35". The label is
   * written only here, so the count is the one known when the layer registers. undefined signs the
   * layer off.
   */
  setComponent(layer: HelpLayer | undefined): void {
    this.helpLayerComponent = layer;
    if (!layer) return;
    layer.node.active = false;
    if (layer.playerCountLabel) layer.playerCountLabel.string = `v.${this.playerCount}`;
  }

  private show(isShown: boolean): void {
    // Without a layer the wish is dropped, not kept for later.
    if (this.helpLayerComponent) this.helpLayerComponent.node.active = isShown;
  }

  getIsHelpOn(): boolean {
    return this.helpLayerComponent?.node.active ?? false;
  }
}

const help = () => MvcUtil.retrieveMediator(HelpMediator.NAME) as HelpMediator;

/** The game's book of rules. It is active while it is open. */
export class HelpLayerComponent extends Component implements HelpLayer {
  playerCountLabel: Label | null = null;
  /** Is there until the book is. A tap calls it off. */
  waiting: Node | null = null;
  private book: HelpBook | undefined;

  override onLoad(): void {
    const closed = () => notify(HelpEvent.VISIBLE, false);
    say(this.waiting, 'Text', I18nUtil.getTextByID(I18nTableEnum.Help_Wait));
    onTap(this.waiting?.getChildByName('Veil'), closed);
    // The book is built before the component registers: from then on the node can be switched on,
    // and open relies on the book being there.
    this.book = new HelpBook({
      layer: this.node,
      sound: playSound,
      stopFire() {},
      textOf: I18nUtil.getTextByID,
      closed,
    });
    help().setComponent(this);
  }

  /** Its art comes with the battle's: a player who asks earlier sees it as soon as it is there, and is told until then. */
  override onEnable(): void {
    void this.open();
  }

  /**
   * Shows the waiting sign until the book is open. On failure the help closes through the
   * mediator, so the player isn't left in front of the sign. The sign itself stays on, but is
   * hidden with the node, and the next opening sets it anyway.
   */
  private async open(): Promise<void> {
    this.showWait(true);
    try {
      await this.book!.open();
      this.showWait(false);
    } catch (error) {
      console.warn(`The help can't be opened: ${String(error)}`);
      notify(HelpEvent.VISIBLE, false);
    }
  }

  override update(): void {
    // The book has no clock of its own here: it is driven by one tick for each update.
    this.book?.tick();
  }

  private showWait(isShown: boolean): void {
    // open may end after the node has been destroyed, hence the check of isValid.
    if (this.waiting?.isValid) this.waiting.active = isShown;
  }

  override onDisable(): void {
    this.book?.close();
  }

  override onDestroy(): void {
    // Signs off only if it is still the registered one. If a new layer has registered before the
    // old one is destroyed, the new one stays.
    if (help().helpLayerComponent === this) help().setComponent(undefined);
  }
}

// Pages know it by this name.
script('HelpLayer', { helpLayerComponent: HelpLayerComponent });
