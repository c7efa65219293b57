/*
 * Shows a notice to a player who holds a mobile device upright. When the Loading scene is left,
 * the mediator has the proxy's handle activate the layer's node, and the layer makes itself known
 * to the proxy in onLoad. A resize of the window goes from the handle through the proxy to the
 * layer, which then decides anew. The proxy remembers that the notice was shown, whatever becomes
 * of the layer.
 */
import { Component, device, director } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { BaseProxy, RootMediator, type EventMap } from '../../framework/mvc';
import { SceneEnum, SceneEvent, type SceneChange } from '../../scene/events';
import { I18nTableEnum } from '../../tables/records';
import { I18nUtil } from '../../util/i18n';
import { onTap, place, say } from '../../util/controls';

const ART = 'Orientation';

export interface OrientationHandle {
  enable(): void;
  isLandscape(): boolean;
  addOrientationListener(): void;
  removeOrientationListener(): void;
}

/** Asks the player once to turn a device that he holds upright. */
export class OrientationProxy extends BaseProxy {
  static override readonly NAME = 'OrientationProxy';

  /**
   * Nothing in this class sets it back.
   */
  private _isShowed = false;
  private _handle: OrientationHandle | undefined;
  private _layer: OrientationLayerComponent | undefined;

  enable(): void {
    this._handle?.enable();
  }

  setHandler(handle: OrientationHandle): void {
    this._handle = handle;
  }

  setLayer(layer: OrientationLayerComponent): void {
    this._layer = layer;
  }

  onLayerDestroy(): void {
    this._layer = undefined;
  }

  isShowed(): boolean {
    return this._isShowed;
  }

  setShowed(): void {
    this._isShowed = true;
  }

  isLandscape(): boolean {
    // With no handle set the device counts as lying, so the layer hides itself instead of asking.
    return this._handle?.isLandscape() ?? true;
  }

  addOrientationListener(): void {
    this._handle?.addOrientationListener();
  }

  removeOrientationListener(): void {
    this._handle?.removeOrientationListener();
  }

  onLayerResize(): void {
    this._layer?.onLayerResize();
  }
}

/** Only mobile devices are turned. */
export class BattleOrientationHandle implements OrientationHandle {
  constructor(private readonly proxy: OrientationProxy) {}

  enable(): void {
    // Searched for in the scene, as the proxy knows the layer only after its onLoad.
    const layer = director.getScene()?.getComponentInChildren(OrientationLayerComponent);
    if (layer) layer.node.active = true;
  }

  isLandscape(): boolean {
    // Other devices count as landscape whatever their window. On a mobile one the width must be
    // greater: 800 by 800 is still upright.
    return !device.isMobile || window.innerWidth > window.innerHeight;
  }

  /**
   * One function kept in a field, because removeEventListener needs the same reference that was
   * added. It also keeps `this` when the window calls it.
   */
  private readonly resized = (): void => this.proxy.onLayerResize();

  addOrientationListener(): void {
    if (device.isMobile) window.addEventListener('resize', this.resized);
  }

  removeOrientationListener(): void {
    if (device.isMobile) window.removeEventListener('resize', this.resized);
  }
}

export class OrientationMediator extends RootMediator {
  static override readonly NAME = 'OrientationMediator';

  override registerNotification(): EventMap {
    return {
      [SceneEvent.ON_BEFORE_CHANGE]: (change: SceneChange) => {
        // A change with a single entry is passed over, even if that entry is Loading.
        if (change.length > 1 && change[0] === SceneEnum.Loading) OrientationProxy.getInstance().enable();
      },
    };
  }
}

/** Lies over all views. A tap puts the notice away: whoever wants to play upright may. */
export class OrientationLayerComponent extends Component {
  override onLoad(): void {
    const proxy = OrientationProxy.getInstance();
    const notice = place(ART, this.node);
    say(notice, 'Text', I18nUtil.getTextByID(I18nTableEnum.Orientation_Turn));
    onTap(this.node, () => this.onClick());
    proxy.setLayer(this);
    // Has to come before the check: showHint takes the listener away again, and added afterwards
    // it would stay on.
    proxy.addOrientationListener();
    this.checkDisplay();
  }

  override onDestroy(): void {
    // May come after showHint has done the same; removing a listener that is gone does nothing.
    OrientationProxy.getInstance().removeOrientationListener();
    OrientationProxy.getInstance().onLayerDestroy();
  }

  private checkDisplay(): void {
    const proxy = OrientationProxy.getInstance();
    // While the device lies the listener stays, so turning it upright later still brings the
    // notice. Upright with the notice already shown, nothing changes.
    if (proxy.isLandscape()) this.node.active = false;
    else if (!proxy.isShowed()) this.showHint();
  }

  /** An upright window shows the game lying on its side: turned back, the notice stands upright. */
  private showHint(): void {
    const proxy = OrientationProxy.getInstance();
    // From here on resizes are no longer heard, so the notice stays until it is tapped.
    proxy.removeOrientationListener();
    proxy.setShowed();
    this.node.active = true;
    this.node.angle = 90;
  }

  onLayerResize(): void {
    this.checkDisplay();
  }

  onClick(): void {
    this.node.active = false;
  }
}

script('Orientation', { OrientationLayerComponent });
