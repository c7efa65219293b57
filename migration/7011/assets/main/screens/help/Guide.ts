/*
 * Lays a guide over the battle that marks the player's own place and explains the controls, until
 * he taps it or a bonus starts. The mediator holds the layer and the player's seat, and shows the
 * guide once it has both. Entering the battle and learning the seat each trigger the check, so
 * either may come first. The layer registers itself at the end of its onLoad, still hidden, and is
 * forgotten when the battle is left.
 */
import { Component, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { SeatEvent } from '../../battle/seats/events';
import { SeatPosUtil } from '../../battle/seats/positions';
import type { SeatData } from '../../battle/seats/SeatData';
import { BonusEvent } from '../../effects/events';
import { MvcUtil, notify, RootMediator, type EventMap } from '../../framework/mvc';
import { DataProxy } from '../../host/DataProxy';
import { SceneEnum, SceneEvent, type SceneChange } from '../../scene/events';
import { I18nTableEnum } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { I18nUtil } from '../../util/i18n';
import { onTap, say } from '../../util/controls';
import { GuideEvent } from '../events';

/** Shows the player where he sits and what the controls do, as soon as he has a seat. */
export class GuideMediator extends RootMediator {
  static override readonly NAME = 'GuideMediator';

  layerComponent: GuideLayerComponent | undefined;
  /**
   * Outlives the layer: a change of scene drops layerComponent but not the seat.
   */
  seatDataBySelf: SeatData | undefined;

  override registerNotification(): EventMap {
    return {
      [SceneEvent.ON_CHANGE_DONE]: ([, entered]: SceneChange) => {
        if (entered === SceneEnum.Battle) this.check();
      },
      [SceneEvent.ON_BEFORE_CHANGE]: ([left]: SceneChange) => {
        // From here on notifications no longer reach the layer of the battle that is being left.
        if (left === SceneEnum.Battle) this.layerComponent = undefined;
      },
      [SeatEvent.INIT_SELF_SEAT_DATA_DONE]: (seat: SeatData) => {
        this.seatDataBySelf = seat;
        this.check();
      },
      // A board wants an answer, and shows what the guide would hide.
      [BonusEvent.ON_PLAY_START]: () => this.layerComponent?.hide(),
    };
  }

  private check(): void {
    if (this.seatDataBySelf) this.layerComponent?.onInitSelfSeatDataDone(this.seatDataBySelf);
  }
}

/** What explains the dearer cannons. */
const EXTRA_BET = ['SpecialCannon_1', 'SpecialCannon_2', 'InfoBox'];

export class GuideLayerComponent extends Component {
  /** One for each place, from left to right. */
  positionArray: readonly Node[] = [];

  override onLoad(): void {
    this.hideMarkers();
    const { hideMachineTypeArray = [] } = tables().getBattleGuideConfigTableData();
    // The table lists numbers, so the machine type is converted first: '12' is found in [12] only
    // as 12. On these machines the parts about the dearer cannons are hidden.
    if (hideMachineTypeArray.includes(Number(DataProxy.getInstance().machineType))) {
      for (const name of EXTRA_BET) {
        const part = this.node.getChildByName(name);
        if (part) part.active = false;
      }
    }
    for (const marker of this.positionArray) say(marker, 'Text', I18nUtil.getTextByID(I18nTableEnum.Guide_You));
    // TEXTS stands below the class, which works because it is read when onLoad runs, after the
    // whole module has been evaluated.
    for (const [name, text] of Object.entries(TEXTS)) say(this.node, name, I18nUtil.getTextByID(I18nTableEnum[text]));
    onTap(this.node, () => this.onClick());
    // Hidden first and registered last, so the mediator gets a finished layer. Registering shows
    // nothing by itself: that takes the next check.
    this.node.active = false;
    (MvcUtil.retrieveMediator(GuideMediator.NAME) as GuideMediator).layerComponent = this;
  }

  private hideMarkers(): void {
    for (const marker of this.positionArray) marker.active = false;
  }

  /**
   * Clears all markers first, so a change of seat leaves just one. If the position has no marker,
   * the guide still appears, without one.
   */
  onInitSelfSeatDataDone({ seatId }: Pick<SeatData, 'seatId'>): void {
    this.hideMarkers();
    const marker = this.positionArray[SeatPosUtil.getUIPosition(seatId, seatId)];
    if (marker) marker.active = true;
    this.node.active = true;
  }

  /**
   * Closes without a word to others. Only a tap, through onClick, also sends CLOSE_GUIDE, so a
   * bonus that hides the guide doesn't count as the player closing it.
   */
  hide(): void {
    this.node.active = false;
  }

  onClick(): void {
    if (!this.node.active) return;
    this.hide();
    notify(GuideEvent.CLOSE_GUIDE);
  }
}

/** By the nodes that show them. */
const TEXTS = {
  MenuBox: 'Guide_Menu',
  AimBox: 'Guide_Aim',
  AutoBox: 'Guide_Auto',
  BetBox: 'Guide_Bet',
  InfoBox: 'Guide_Cannons',
  Continue: 'Guide_Continue',
} as const satisfies Readonly<Record<string, keyof typeof I18nTableEnum>>;

script('Guide', { GuideLayerComponent });
