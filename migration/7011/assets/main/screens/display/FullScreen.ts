/*
 * Shows a button with which the player asks the page around the game for full screen. The mediator
 * keeps what the page has said, even while there is no layer; a layer reads it on loading and is
 * told of later changes. The same request also goes out when the campaign is disabled or the guide
 * is closed.
 */
import { Component, device, director } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { MvcUtil, notify, RootMediator, type EventMap } from '../../framework/mvc';
import { WebEvent } from '../../host/events';
import type { GameDataWebData } from '../../host/records';
import { onTap, place, playPress } from '../../util/controls';
import { CampaignEvent, GuideEvent } from '../events';

const ART = 'FullScreen';

/** Browsers of Android devices hide their bars only when they are asked. */
export class FullScreenMediator extends RootMediator {
  static override readonly NAME = 'FullScreenMediator';

  /** An app has no bars. */
  enable = true;
  /** What the page around the game has said last. */
  isFullScreen = true;
  layerComponent: FullScreenLayerComponent | null | undefined;

  override registerNotification(): EventMap {
    const ask = () => notify(WebEvent.SET_FULL_SCREEN);
    return {
      [WebEvent.ON_GET_GAME_DATA_DONE]: ({ isAPP }: GameDataWebData) => void (this.enable = !isAPP),
      [WebEvent.ON_GET_FULL_SCREEN_CHANGE_DONE]: (isFull: boolean) => {
        this.isFullScreen = isFull;
        // Looked up at each change, because the layer doesn't report itself. A scene without one
        // is fine: the flag is kept for the next layer's onLoad.
        this.layerComponent = director.getScene()?.getComponentInChildren(FullScreenLayerComponent);
        this.layerComponent?.onFullScreenChangeDone(isFull);
      },
      [CampaignEvent.ENABLE]: (isShown: boolean) => {
        if (!isShown) ask();
      },
      [GuideEvent.CLOSE_GUIDE]: ask,
    };
  }
}

export class FullScreenLayerComponent extends Component {
  override onLoad(): void {
    onTap(place(ART, this.node), () => {
      playPress();
      this.onClick();
    });
    // The mediator has to be registered before a layer loads, as its values are read here without
    // a check.
    const { enable, isFullScreen } = MvcUtil.retrieveMediator(FullScreenMediator.NAME) as FullScreenMediator;
    // Since isFullScreen starts as true, the button stays hidden until the page says otherwise.
    this.show(enable && !isFullScreen);
  }

  private show(isWanted: boolean): void {
    this.node.active = isWanted && device.isAndroid && device.isBrowser;
  }

  onClick(): void {
    notify(WebEvent.SET_FULL_SCREEN);
  }

  onFullScreenChangeDone(isFull: boolean): void {
    this.show(!isFull);
  }
}

script('FullScreen', { FullScreenLayerComponent });
