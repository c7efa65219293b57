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

/** Where the player comes to from the battle. */
interface BattleExit {
  exitBattle(): void;
}

/** The page around the game shows its hall. Where it has none, he comes to the lobby. */
export class GameEndBattleOptionExitHandle implements BattleExit {
  constructor(private readonly option: BattleOptionProxy) {}

  exitBattle(): void {
    notify(SceneEvent.EXIT_GAME);
    this.option.csRoomLogout();
    this.option.gotoGameHall();
  }
}

/** He comes to the game's own lobby. */
export class LobbyBattleOptionExitHandle implements BattleExit {
  constructor(private readonly option: BattleOptionProxy) {}

  exitBattle(): void {
    this.option.csRoomLogout();
  }
}

/** The fold-out menu of the battle. It works whatever the battle does: it has the way out. */
export class BattleOptionProxy extends ScreenProxy<BattleOptionLayer> {
  static override readonly NAME = 'BattleOptionProxy';
  private exit: BattleExit = new GameEndBattleOptionExitHandle(this);

  setExitHandler(exit: BattleExit): void {
    this.exit = exit;
  }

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

  exitBattle(): void {
    this.exit.exitBattle();
  }

  csRoomLogout(): void {
    notify(CSProtocolEvent.LOGOUT);
  }

  gotoGameHall(): void {
    notify(WebEvent.GO_WEB_GAME_HOME);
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
