/*
 * Places two buttons beside the own bet and turns taps into steps of the bet. Taps go to a handle
 * set from outside; what a BetCtrlHandle reports to its BetBounds comes in through the three bound
 * callbacks, which tell BetInfoProxy whether the bet is the highest. Locking and hiding arrive as
 * notifications through the mediator.
 */
import { Button, UIOpacity, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { whileInBattle } from '../../battle/BattleProxy';
import { FortProxy } from '../../battle/forts/FortProxy';
import { layerOf, LayeredProxy } from '../../battle/LayeredProxy';
import { SeatEvent } from '../../battle/seats/events';
import { RoomBetProxy } from '../../battle/seats/RoomBetProxy';
import { SeatProxy } from '../../battle/seats/SeatProxy';
import { RootMediator, type EventMap } from '../../framework/mvc';
import { CanvasUtil } from '../../util/CanvasUtil';
import { onTap, place } from '../../util/controls';
import { BetControlEvent } from '../events';
import type { BetBounds, BetCtrlHandle } from './bet-steps';
import { BetInfoProxy } from './BetInfo';

const ART = 'BetControl';
/** Beside the own bet, below all cannons. */
const [Y, SCALE] = [-256, 0.78];
const LOCKED = 110;

/** Two buttons beside the player's bet. */
export class BetControlProxy extends LayeredProxy implements BetBounds {
  static override readonly NAME = 'BetControlProxy';

  private handle: BetCtrlHandle | undefined;
  private buttons: Node | undefined;
  private isLocked = false;

  setBetControlHandle(handle: BetCtrlHandle): void {
    this.handle = handle;
  }

  protected override begin(): void {
    // Without an own seat -1 is looked up, and where no place comes back no buttons are made.
    const own = FortProxy.getInstance().getPlace(SeatProxy.getInstance().selfSeatID ?? -1);
    const buttons = own && place(ART, this.layer!);
    if (!buttons) return;
    // Only x follows the cannon; the height is the same for each seat.
    buttons.setPosition(CanvasUtil.getVecPosition(own).x, Y);
    buttons.setScale(SCALE, SCALE, 1);
    // Lock and handle are read at the tap, so a handle set after the buttons were placed works
    // too.
    onTap(buttons.getChildByName('Add'), () => !this.isLocked && this.handle?.betAdd());
    onTap(buttons.getChildByName('Reduce'), () => !this.isLocked && this.handle?.betSub());
    this.buttons = buttons;
    // The seat's data decides here and replaces whatever flag was kept from before.
    this.lock(SeatProxy.getInstance().getSelfSeatData()?.isLockBetCentBySelf ?? false);
    // Sets the mark for the bet that is already chosen, without waiting for a first step.
    this.showBounds();
  }

  protected override end(): void {
    this.buttons?.destroy();
    this.buttons = undefined;
  }

  /** An award says what the next shots are worth, or the cannon knows one bet only. */
  lock(isLocked: boolean): void {
    // Kept even without buttons, since the tap handlers ask for it.
    this.isLocked = isLocked;
    const { buttons } = this;
    if (!buttons) return;
    // Each child of the art needs a Button component.
    for (const node of buttons.children) node.getComponent(Button)!.interactable = !isLocked;
    (buttons.getComponent(UIOpacity) ?? buttons.addComponent(UIOpacity)).opacity = isLocked ? LOCKED : 255;
  }

  setVisible(isVisible: boolean): void {
    if (this.buttons) this.buttons.active = isVisible;
  }

  /** A single bet is the highest, whatever else it is. */
  private showBounds(): void {
    const bets = RoomBetProxy.getInstance();
    BetInfoProxy.getInstance().setMax(bets.getBetIndex() === bets.getBetMaxIndex());
  }

  /**
   * All three callbacks compare the index anew. For a single bet directChange calls onMaxBet and
   * then onMinBet, and the second call must not take the mark away: index 0 equals maximum 0 both
   * times.
   */
  onMaxBet(): void {
    this.showBounds();
  }

  onMinBet(): void {
    this.showBounds();
  }

  onNormalBet(): void {
    this.showBounds();
  }
}

export class BetControlMediator extends RootMediator {
  static override readonly NAME = 'BetControlMediator';

  override registerNotification(): EventMap {
    const control = () => BetControlProxy.getInstance();
    return {
      ...whileInBattle(control),
      // These two and the seat's own lock write the same flag. Locks aren't counted, so the latest
      // news holds.
      [BetControlEvent.LOCK_MODULE]: () => control().lock(true),
      [BetControlEvent.UNLOCK_MODULE]: () => control().lock(false),
      [BetControlEvent.SHOW_MODULE]: () => control().setVisible(true),
      [BetControlEvent.HIDE_MODULE]: () => control().setVisible(false),
      [SeatEvent.SET_SELF_IS_LOCK_BET]: (isLocked: boolean) => control().lock(isLocked),
    };
  }
}

script('BetControl', { BetControlLayerComponent: layerOf(() => BetControlProxy.getInstance()) });
