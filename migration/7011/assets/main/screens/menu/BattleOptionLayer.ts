/*
 * Runs the battle's fold-out menu: a spine figure with touch areas laid on it. Loading picks the
 * clips, attaches the figure, creates one component for each enabled table row whose class is
 * found, and then hides the buttons, since the menu starts closed. `isProcVisible` is the one
 * record of open or closed. Taps on the tab and calls from the proxy both change it through
 * `turn`, which sets the areas, the clip and the notification together.
 */
import { director, type Node, type sp } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { JsUtil, notify } from '../../framework/mvc';
import { WebProxy } from '../../host/WebProxy';
import { BattleOptionConfigTableEnum, type BattleOptionConfigTableData } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { SpineUtil } from '../../util/table-art';
import { areaOn, playSound } from '../../util/controls';
import { BattleOptionEvent } from '../events';
import { layerFor } from '../ScreenProxy';
import { BattleOptionProxy, type BattleOptionLayer } from './BattleOption';
import { SoundButtonBattleOptionComponent, type BaseButtonBattleOptionComponent } from './buttons';
import { menuClips } from './clips';

/** Milliseconds between two taps on the tab that count. */
const CALM = 500;
/** The open board. */
const PLATE = [156, 620] as const;

/** The menu's figure, with unseen areas on it that are touched. */
export class BattleOptionLayerComponent
  extends layerFor(() => BattleOptionProxy.getInstance())
  implements BattleOptionLayer
{
  spineNode: Node | null = null;
  configTableData!: BattleOptionConfigTableData;
  skeleton: sp.Skeleton | null = null;
  soundComp: SoundButtonBattleOptionComponent | undefined;
  /** By the names of their components. */
  functionButtonNodes: Readonly<Record<string, Node>> = {};
  bottomPlateBtn: Node | undefined;
  /**
   * Changes when the clip starts, not when it ends, so a menu that is still unfolding already
   * counts as open.
   */
  isProcVisible = false;
  /**
   * Below 0 means no tap yet, so the first one counts whatever the clock says.
   */
  lastTime = -1;
  cdTime = CALM;
  private clips!: ReturnType<typeof menuClips>;

  /**
   * The order matters: the figure needs the clip names, the buttons need the figure, and
   * `showButtons` needs the areas that the buttons made. The sound button is found before
   * `super.onLoad`, because `onSoundSwitchComplete` does nothing without it.
   */
  override onLoad(): void {
    this.setAnimateLabel();
    this.initializeSpine();
    this.initButtonComponents();
    this.showButtons();
    super.onLoad();
  }

  private setAnimateLabel(): void {
    this.configTableData = tables().getBattleOptionConfigTableData(BattleOptionConfigTableEnum.BATTLE)!;
    this.clips = menuClips(this.configTableData, WebProxy.getInstance().gameDataWebData);
  }

  private initializeSpine(): void {
    const row = this.configTableData;
    const figure = SpineUtil.attachSpineByID(row.resID, this.spineNode ?? this.node);
    if (!figure) return;
    this.skeleton = figure;
    figure.setCompleteListener((clip) => {
      if (clip === this.clips.open) notify(BattleOptionEvent.ON_OPEN);
      // Only the end of the closing clip leads back to the idle loop. After opening, no other clip
      // is started.
      if (clip !== this.clips.close) return;
      SpineUtil.playAnimation(figure, this.clips.idle, true);
      notify(BattleOptionEvent.ON_IDLE);
    });
    SpineUtil.playAnimation(figure, this.clips.idle, true);
    // What lies below the open menu isn't touched through it.
    this.bottomPlateBtn = areaOn(figure, 'Plate', [row.backgroundAreaSlotName, ...PLATE], () => {});
    const toggle = () => this.onToggle();
    // This area isn't among the function buttons, so `showButtons` doesn't hide it and a closed
    // menu can still be opened.
    areaOn(figure, 'MenuBtn', [row.areaSlotName, row.areaWidth, row.areaHeight], toggle);
  }

  private initButtonComponents(): void {
    const { skeleton } = this;
    if (!skeleton) return;
    for (const row of tables().battleOptionButtonTableDataArray) {
      const Type = JsUtil.getClassByName<BaseButtonBattleOptionComponent>(row.componentName);
      // Only an explicit false switches a row off: one without the field stays in. A name with no
      // class behind it is passed over.
      if (row.enable === false || !Type) continue;
      const button = this.node.addComponent(Type);
      // Must come before the lookup below, as it is `reset` that puts the area on the figure.
      button.reset(row);
      if (button instanceof SoundButtonBattleOptionComponent) this.soundComp = button;
      const area = skeleton.node.getChildByName(button.areaName);
      if (area) this.functionButtonNodes = { ...this.functionButtonNodes, [row.componentName]: area };
    }
  }

  /** A closed menu has no buttons, and one for the page around the game only where that wants it. */
  private showButtons(): void {
    const { isShowGoHome, isShowPlayerReport } = WebProxy.getInstance().gameDataWebData ?? {};
    const isHidden: Readonly<Record<string, boolean>> = {
      HomeButtonBattleOptionComponent: !isShowGoHome,
      ReportButtonBattleOptionComponent: !isShowPlayerReport,
    };
    // A name that isn't in `isHidden` gives undefined, so that button simply follows the menu.
    for (const [name, area] of Object.entries(this.functionButtonNodes))
      area.active = this.isProcVisible && !isHidden[name];
    if (this.bottomPlateBtn) this.bottomPlateBtn.active = this.isProcVisible;
  }

  private onToggle(): void {
    const now = director.totalTime;
    // After a tap that counted at 1000, one at 1400 is dropped and one at 1500 counts. A dropped
    // tap doesn't move `lastTime`, so quick tapping can't lengthen the wait.
    if (this.lastTime >= 0 && now - this.lastTime < this.cdTime) return;
    this.lastTime = now;
    // Read before `turn` flips the state: a menu that is open now is about to close and gets the
    // off sound.
    playSound(this.isProcVisible ? this.configTableData.offSoundID : this.configTableData.onSoundID);
    this.turn(!this.isProcVisible);
  }

  private turn(isOpen: boolean): void {
    this.isProcVisible = isOpen;
    this.showButtons();
    if (this.skeleton) SpineUtil.playAnimation(this.skeleton, isOpen ? this.clips.open : this.clips.close);
    // Sent as closing begins. ON_IDLE follows when the clip has ended.
    if (!isOpen) notify(BattleOptionEvent.ON_CLOSE);
  }

  closeClickMenu(): void {
    // Skips the wait between taps and the tab's sound, and does nothing to a closed menu, so it
    // may be called at any time.
    if (this.isProcVisible) this.turn(false);
  }

  setModuleVisible(isVisible: boolean): void {
    // Folded up before the node goes inactive, so it isn't still open when it is shown again.
    if (!isVisible) this.closeClickMenu();
    this.node.active = isVisible;
  }

  onSoundSwitchComplete(isOn: boolean): void {
    this.soundComp?.changeSoundImage(isOn);
  }
}

script('BattleOptionLayer', { BattleOptionLayerComponent });
