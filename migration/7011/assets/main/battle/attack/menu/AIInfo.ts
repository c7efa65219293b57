/*
 * Keeps a plate with the remaining automatic shots and the kind of aiming in the battle scene. The
 * mediator finds the layer once the scene has changed, gives it the player's seat and switches its
 * node on or off with the way of shooting. Switching it on makes the layer create its plate. Count
 * and word are stored as they arrive and written once plate and seat are both there.
 */
import { Component, director, type Node } from '../../../../../../../hosted/engine';
import { script } from '../../../../../../../hosted/engine/script';
import { RootMediator, type EventMap } from '../../../framework/mvc';
import { SceneEnum, SceneEvent, type SceneChange } from '../../../scene/events';
import { I18nTableEnum } from '../../../tables/records';
import { tables } from '../../../tables/TableProxy';
import { I18nUtil } from '../../../util/i18n';
import { TolmoUtil } from '../../../util/TolmoUtil';
import { SeatEvent } from '../../seats/events';
import type { SeatData } from '../../seats/SeatData';
import { AiAttackModeEvent, AIMenuEvent, AttackModeEvent } from '../events';
import { labelIn, showCount } from './parts';

const ART = 'AIInfo';

/** Tells how many shots the cannon still fires by itself. */
export class AIInfoLayerComponent extends Component {
  private seat: SeatData | undefined;
  private plate: Node | undefined;
  private count = 0;
  private isExpert = false;

  override onEnable(): void {
    // Created at the first activation and used again at later ones.
    this.plate ??= TolmoUtil.createPrefabNode(ART, this.node.layer);
    if (!this.plate) return;
    this.plate.active = true;
    this.node.addChild(this.plate);
    // Writes what arrived while there was no plate to write on.
    this.show();
  }

  setSeatData(seat: SeatData | undefined): void {
    // Nothing is redrawn here; the seat takes effect at the next count, word or activation.
    this.seat = seat;
  }

  setCount(count: number): void {
    this.count = count;
    this.show();
  }

  /** Whether single targets were chosen. */
  setWord(isExpert: boolean): void {
    this.isExpert = isExpert;
    this.show();
  }

  private show(): void {
    const { plate, seat } = this;
    if (!plate || !seat) return;
    const text = this.isExpert ? I18nTableEnum.AIMenu_Expert : I18nTableEnum.AIMenu_Simple;
    labelIn(plate, 'Word').string = I18nUtil.getTextByID(text);
    showCount(labelIn(plate, 'Count'), this.count);
  }
}

export class AIInfoMediator extends RootMediator {
  static override readonly NAME = 'AIInfoMediator';

  private layer: AIInfoLayerComponent | undefined;
  private seat: SeatData | undefined;

  override registerNotification(): EventMap {
    return {
      [SceneEvent.ON_CHANGE_DONE]: (change: SceneChange) => {
        // The second entry is the scene that was entered, the first the one that was left.
        if (change.length < 2 || change[1] !== SceneEnum.Battle) return;
        this.layer = director.getScene()?.getComponentInChildren(AIInfoLayerComponent) ?? undefined;
        if (!this.layer || !this.seat) return;
        this.layer.node.active = false;
        this.layer.setSeatData(this.seat);
      },
      [SceneEvent.ON_BEFORE_CHANGE]: (change: SceneChange) => {
        if (change.length < 2 || change[0] !== SceneEnum.Battle) return;
        // The node may already be destroyed with its scene, so it is touched only while valid.
        if (this.layer?.isValid) this.layer.node.active = false;
        // Both are dropped, so the next battle waits for a seat of its own.
        this.layer = this.seat = undefined;
      },
      [SeatEvent.INIT_SELF_SEAT_DATA_DONE]: (seat: SeatData) => {
        // The seat may come before or after the scene; it is kept here for the first case and
        // handed on for the second.
        this.seat = seat;
        this.layer?.setSeatData(seat);
      },
      [AttackModeEvent.MODIFY_ATTACK_MODE]: (mode: number) => {
        // A mode without a row hides the plate, just like one that is not automatic.
        if (this.layer) this.layer.node.active = tables().getAttackModeTableData(mode)?.isAIMode ?? false;
      },
      [AiAttackModeEvent.UPDATE_COUNT]: (count: number) => this.layer?.setCount(count),
      [AIMenuEvent.ON_CLICK_SWITCH_BUTTON]: (isExpert: boolean) => this.layer?.setWord(isExpert),
    };
  }
}

script('AIInfoLayer', { AIInfoLayerComponent });
