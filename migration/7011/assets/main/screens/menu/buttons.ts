/* The menu's buttons. Rows of the tables name them. */
import { Component } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { JackpotRankEvent } from '../../effects/jackpot/events';
import { ExCtrlEvent } from '../../effects/sea/events';
import { ExCtrlProxy } from '../../effects/sea/extras';
import { SoundEvent } from '../../effects/sound/events';
import { notify } from '../../framework/mvc';
import { WebEvent } from '../../host/events';
import type { BattleOptionButtonTableData } from '../../tables/records';
import { areaOn, playSound } from '../../util/controls';
import { HelpEvent } from '../events';
import { BattleOptionProxy, type BattleOptionLayer } from './BattleOption';

/**
 * Joins one table row to one touch area on the menu's figure. A new component is empty until
 * `reset` has given it its row and its menu, so nothing that uses `tableData` or `optionComponent`
 * may run earlier.
 */
export abstract class BaseButtonBattleOptionComponent extends Component {
  /** Pages find the node that is touched by this name. */
  abstract readonly areaName: string;
  tableData!: BattleOptionButtonTableData;
  optionComponent!: BattleOptionLayer;

  reset(row: BattleOptionButtonTableData): void {
    this.tableData = row;
    // Looked up by name on the button's own node, so the button must be added to the node that
    // carries the menu. Importing the class instead would make the two modules import each other.
    this.optionComponent = this.getComponent<BattleOptionLayer>('BattleOptionLayerComponent')!;
    const { skeleton } = this.optionComponent;
    const area = [row.areaSlotName, row.areaWidth, row.areaHeight] as const;
    if (skeleton) areaOn(skeleton, this.areaName, area, () => this.onClickEvent());
  }

  abstract onClickEvent(): void;

  protected playOn(): void {
    playSound(this.tableData.onSoundID);
  }

  /** Of a button with two states. */
  protected showState(isOn: boolean): void {
    const { imageBoneName, onImageName, offImageName } = this.tableData;
    // Both states share one place on the figure, so showing one image replaces the other.
    this.optionComponent.skeleton?.setAttachment(imageBoneName, isOn ? onImageName : offImageName);
  }
}

export class SoundButtonBattleOptionComponent extends BaseButtonBattleOptionComponent {
  readonly areaName = 'SoundBtn';
  isSoundOn = true;
  private isFirst = true;

  override reset(row: BattleOptionButtonTableData): void {
    // A button that is reset counts as new, and its next "on" is silent again.
    this.isFirst = true;
    super.reset(row);
  }

  onClickEvent(): void {
    // Only asks for the switch. The image changes when the answer comes back through
    // `changeSoundImage`.
    notify(SoundEvent.SWITCH);
  }

  /** A menu that comes with the sound on says so without a sound. */
  changeSoundImage(isOn: boolean): void {
    this.isSoundOn = isOn;
    this.showState(isOn);
    // Off is silent and leaves `isFirst` as it is. For on, off, on, the first call uses up the
    // silence, the second plays nothing and the third plays the sound.
    if (!isOn) return;
    if (!this.isFirst) this.playOn();
    this.isFirst = false;
  }
}

export class HomeButtonBattleOptionComponent extends BaseButtonBattleOptionComponent {
  readonly areaName = 'HomeBtn';

  onClickEvent(): void {
    this.playOn();
    // Goes through the proxy, because the exit handler set there decides whether he ends in the
    // page's hall or in the game's lobby.
    BattleOptionProxy.getInstance().exitBattle();
  }
}

export class HelpButtonBattleOptionComponent extends BaseButtonBattleOptionComponent {
  readonly areaName = 'HelpBtn';

  onClickEvent(): void {
    this.playOn();
    // Folds the menu up before help is called for. The report button, by contrast, leaves it open.
    this.optionComponent.closeClickMenu();
    notify(HelpEvent.VISIBLE, true);
  }
}

export class ReportButtonBattleOptionComponent extends BaseButtonBattleOptionComponent {
  readonly areaName = 'ReportBtn';

  onClickEvent(): void {
    this.playOn();
    notify(WebEvent.SHOW_WEB_REPORT);
  }
}

export class ExButtonBattleOptionComponent extends BaseButtonBattleOptionComponent {
  readonly areaName = 'ExBtn';
  isExOn = true;

  override reset(row: BattleOptionButtonTableData): void {
    super.reset(row);
    // Comes after `super.reset`, since `changeExImage` reads the row and the menu and the proxy
    // may use this button from here on.
    ExCtrlProxy.getInstance().setExLayer(this);
  }

  override onDestroy(): void {
    // Passes itself along, so the proxy can tell which button is going.
    ExCtrlProxy.getInstance().onExLayerDestroy(this);
  }

  onClickEvent(): void {
    notify(ExCtrlEvent.SWITCH_EX);
  }

  changeExImage(isOn: boolean, isSilent = false): void {
    this.isExOn = isOn;
    this.showState(isOn);
    // `isSilent` holds back the sound alone. The image and the notification below follow in either
    // case.
    if (!isSilent) playSound(isOn ? this.tableData.onSoundID : this.tableData.offSoundID);
    notify(isOn ? ExCtrlEvent.SET_OPTION_EX_ON : ExCtrlEvent.SET_OPTION_EX_OFF);
  }
}

export class RankButtonBattleOptionComponent extends BaseButtonBattleOptionComponent {
  readonly areaName = 'RankBtn';

  onClickEvent(): void {
    this.playOn();
    notify(JackpotRankEvent.SHOW_JACKPOT_RANK);
    this.optionComponent.closeClickMenu();
  }
}

// The table rows name these classes, and `showButtons` in the layer uses the names of the home and
// report buttons as keys. A renamed class must be renamed there too.
script('BattleOptionButtons', {
  SoundButtonBattleOptionComponent,
  HomeButtonBattleOptionComponent,
  HelpButtonBattleOptionComponent,
  ReportButtonBattleOptionComponent,
  ExButtonBattleOptionComponent,
  RankButtonBattleOptionComponent,
});
