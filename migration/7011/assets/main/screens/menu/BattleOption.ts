import type { sp } from '../../../../../../hosted/engine';
import { whileIn } from '../../battle/BattleProxy';
import { SoundEvent } from '../../effects/sound/events';
import { SoundProxy } from '../../effects/sound/SoundProxy';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { WebEvent } from '../../host/events';
import { CSProtocolEvent, ProtocolEvent } from '../../protocol/events';
import { SceneEnum, SceneEvent } from '../../scene/events';
import { BattleOptionEvent, NewBattleOptionEvent } from '../events';
import { ScreenProxy } from '../ScreenProxy';

/** What the menu shows. */
export interface BattleOptionLayer {
  /** Nothing without its art. */
  readonly skeleton: sp.Skeleton | null;
  closeClickMenu(): void;
  setModuleVisible(isVisible: boolean): void;
  onSoundSwitchComplete(isOn: boolean): void;
}

export interface BattleOptionExitHandle {
  exitBattle(): void;
}

/** The fold-out menu of the battle. It works whatever the battle does: it has the way out. */
export class BattleOptionProxy extends ScreenProxy<BattleOptionLayer> {
  static override readonly NAME = 'BattleOptionProxy';

  private exitHandler: BattleOptionExitHandle | undefined;

  protected begin(layer: BattleOptionLayer): void {
    layer.onSoundSwitchComplete(SoundProxy.getInstance().enable);
  }

  /** The next player finds it closed. */
  onLogoutDone(): void {
    this.closeClickMenu();
  }

  onSoundSwitchComplete(isOn: boolean): void {
    if (this.activity) this.layer?.onSoundSwitchComplete(isOn);
  }

  showModule(): void {
    this.layer?.setModuleVisible(true);
  }

  hideModule(): void {
    this.layer?.setModuleVisible(false);
  }

  closeClickMenu(): void {
    this.layer?.closeClickMenu();
  }

  setExitHandler(handler: BattleOptionExitHandle): void {
    this.exitHandler = handler;
  }

  exitBattle(): void {
    this.exitHandler?.exitBattle();
  }

  csRoomLogout(): void {
    notify(CSProtocolEvent.LOGOUT);
  }

  gotoGameHall(): void {
    notify(WebEvent.GO_WEB_GAME_HOME);
  }
}

/** Ends the game: the page around it shows its hall. Where it has none, the player comes to the lobby. */
export class GameEndBattleOptionExitHandle implements BattleOptionExitHandle {
  constructor(private readonly proxy: BattleOptionProxy) {}

  exitBattle(): void {
    notify(SceneEvent.EXIT_GAME);
    this.proxy.csRoomLogout();
    this.proxy.gotoGameHall();
  }
}

/** Leads back to the game's own lobby. */
export class LobbyBattleOptionExitHandle implements BattleOptionExitHandle {
  constructor(private readonly proxy: BattleOptionProxy) {}

  exitBattle(): void {
    this.proxy.csRoomLogout();
  }
}

export class BattleOptionMediator extends RootMediator {
  static override readonly NAME = 'BattleOptionMediator';

  override registerNotification(): EventMap {
    const option = () => BattleOptionProxy.getInstance();
    return {
      ...whileIn(SceneEnum.Battle, option),
      [ProtocolEvent.ON_SET_CS_ROOM_LOGOUT_DONE]: () => option().onLogoutDone(),
      [SoundEvent.MODIFY_SWITCH_COMPLETE]: (isOn: boolean) => option().onSoundSwitchComplete(isOn),
      [BattleOptionEvent.SHOW_MODULE]: () => option().showModule(),
      [BattleOptionEvent.HIDE_MODULE]: () => option().hideModule(),
      [NewBattleOptionEvent.CLOSE_CLICK_MENU]: () => option().closeClickMenu(),
    };
  }
}
