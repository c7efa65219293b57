/*
 * Shows a waiting board in the battle while PatcherEvent.ENABLE says that a download is under way.
 * The mediator passes the event to the proxy, which reaches the layer only while it is active.
 * Nothing is stored, so the board goes by the last event received during the battle and is hidden
 * when that ends.
 */
import type { Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { whileIn } from '../../battle/BattleProxy';
import { RootMediator, type EventMap } from '../../framework/mvc';
import { SceneEnum } from '../../scene/events';
import { I18nTableEnum } from '../../tables/records';
import { I18nUtil } from '../../util/i18n';
import { place, say } from '../../util/controls';
import { PatcherEvent } from '../events';
import { layerFor, ScreenProxy } from '../ScreenProxy';

const ART = 'Patcher';

/** Says that something is still being downloaded. A wish from outside the battle is forgotten. */
export class PatcherProxy extends ScreenProxy<PatcherLayerComponent> {
  static override readonly NAME = 'PatcherProxy';

  /**
   * Empty because there is no kept wish to replay: the board stays hidden until the next ENABLE.
   */
  protected begin(): void {}

  protected override end(): void {
    this.layer?.setVisibility(false);
  }

  onPatcherEnable(isShown: boolean): void {
    // An event that comes while the proxy isn't active, or before there is a layer, has no later
    // effect.
    if (this.activity) this.layer?.setVisibility(isShown);
  }
}

export class PatcherMediator extends RootMediator {
  static override readonly NAME = 'PatcherMediator';

  override registerNotification(): EventMap {
    const patcher = () => PatcherProxy.getInstance();
    return {
      ...whileIn(SceneEnum.Battle, patcher),
      [PatcherEvent.ENABLE]: (isShown: boolean) => patcher().onPatcherEnable(isShown),
    };
  }
}

/** The menu and its way out can be reached beside it, however long the download takes. */
export class PatcherLayerComponent extends layerFor(() => PatcherProxy.getInstance()) {
  private board: Node | undefined;

  /**
   * Hides the board before super.onLoad, so that it starts out of sight and nothing shown during
   * that call is undone.
   */
  override onLoad(): void {
    this.board = place(ART, this.node);
    say(this.board, 'Text', I18nUtil.getTextByID(I18nTableEnum.Patcher_Wait));
    this.setVisibility(false);
    super.onLoad();
  }

  setVisibility(isShown: boolean): void {
    if (this.board) this.board.active = isShown;
  }
}

script('Patcher', { PatcherLayerComponent });
