/*
 * Ties the lobby's option buttons to the rest of the game. A tap leaves the layer as a
 * notification, while page data and the state of the sound come back through the mediator to the
 * proxy, which passes them to the layer. The proxy keeps the page data, so it may arrive before
 * there is a layer to show it.
 */
import type { Button } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { whileIn } from '../../battle/BattleProxy';
import { SoundEvent } from '../../effects/sound/events';
import { SoundProxy } from '../../effects/sound/SoundProxy';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { WebEvent } from '../../host/events';
import type { GameDataWebData } from '../../host/records';
import { SceneEnum } from '../../scene/events';
import { onTap, playPress } from '../../util/controls';
import { HelpEvent } from '../events';
import { layerFor, ScreenProxy } from '../ScreenProxy';

/** The way out, sound, help and the player's report, as far as the page around the game has them. */
export class LobbyOptionProxy extends ScreenProxy<LobbyOptionLayerComponent> {
  static override readonly NAME = 'LobbyOptionProxy';

  gameDataWebData: GameDataWebData | undefined;

  /**
   * Only stores the data. The buttons follow it when `begin` next runs.
   */
  onGetGameDataDone(data: GameDataWebData): void {
    this.gameDataWebData = data;
  }

  protected begin(layer: LobbyOptionLayerComponent): void {
    // Data that hasn't come yet counts as both flags off, so the home and report buttons are
    // hidden until it is known that the page wants them.
    const { isShowGoHome, isShowPlayerReport } = this.gameDataWebData ?? {};
    layer.isShowHome(!!isShowGoHome);
    layer.isShowReport(!!isShowPlayerReport);
    layer.onSoundSwitchComplete(SoundProxy.getInstance().enable);
  }

  onSoundSwitchComplete(isOn: boolean): void {
    // A change that comes while the screen isn't active is dropped without loss, since `begin`
    // asks SoundProxy for the state again.
    if (this.activity) this.layer?.onSoundSwitchComplete(isOn);
  }
}

export class LobbyOptionMediator extends RootMediator {
  static override readonly NAME = 'LobbyOptionMediator';

  override registerNotification(): EventMap {
    const option = () => LobbyOptionProxy.getInstance();
    return {
      ...whileIn(SceneEnum.Lobby, option),
      [WebEvent.ON_GET_GAME_DATA_DONE]: (data: GameDataWebData) => option().onGetGameDataDone(data),
      [SoundEvent.MODIFY_SWITCH_COMPLETE]: (isOn: boolean) => option().onSoundSwitchComplete(isOn),
    };
  }
}

export class LobbyOptionLayerComponent extends layerFor(() => LobbyOptionProxy.getInstance()) {
  homeButton: Button | null = null;
  reportButton: Button | null = null;
  helpButton: Button | null = null;
  soundButton: Button | null = null;

  /**
   * The button fields are read once, here. They must be filled before this runs, as a button
   * assigned later gets no tap handler.
   */
  override onLoad(): void {
    const press = (button: Button | null, act: () => void) =>
      onTap(button?.node, () => {
        playPress();
        act();
      });
    press(this.homeButton, () => this.onClickHomeEvent());
    press(this.reportButton, () => notify(WebEvent.SHOW_WEB_REPORT));
    press(this.helpButton, () => notify(HelpEvent.VISIBLE, true));
    press(this.soundButton, () => notify(SoundEvent.SWITCH));
    super.onLoad();
  }

  isShowHome(isShown: boolean): void {
    if (this.homeButton) this.homeButton.node.active = isShown;
  }

  isShowReport(isShown: boolean): void {
    if (this.reportButton) this.reportButton.node.active = isShown;
  }

  /** "On" and "Off" lie on the button. */
  onSoundSwitchComplete(isOn: boolean): void {
    // Only "Off" is switched, and "On" is left as it is. With the sound on, "Off" is inactive.
    const off = this.soundButton?.node.getChildByName('Off');
    if (off) off.active = !isOn;
  }

  onClickHomeEvent(): void {
    notify(WebEvent.GO_WEB_GAME_HOME);
  }

  cleanAllUiObjs(): void {}
}

script('LobbyOption', { LobbyOptionLayerComponent });
