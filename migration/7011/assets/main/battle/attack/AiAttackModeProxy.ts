/*
 * Holds the player's settings for automatic fire and compares them with shots, wins and credit as
 * these are notified. When a limit is reached, `stop` only asks for the button to be switched off.
 * The attack mode of the player's seat changes as a result of that, and `onAttackModeChanged` then
 * brings `isOn` up to date.
 */
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { ErrorMessageEvent } from '../../errors/events';
import { CSProtocolEvent, ProtocolEvent } from '../../protocol/events';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { tables } from '../../tables/TableProxy';
import { BattleProxy, whileInBattle } from '../BattleProxy';
import { SeatEvent } from '../seats/events';
import { SeatProxy } from '../seats/SeatProxy';
import { AiAttackModeEvent, AIMenuEvent } from './events';

/** What automatic fire shoots at, and when it ends. */
export class AiAttackModeProxy extends BattleProxy {
  static override readonly NAME = 'AiAttackModeProxy';

  /** Kinds of targets, the dearest first. */
  wishes: readonly number[] = [];
  /**
   * Follows the attack mode of the player's own seat; the menu doesn't set it directly.
   */
  private isOn = false;
  private isCounted = false;
  private left = 0;
  /**
   * For credit and odds, 0 means that there is no such limit.
   */
  private credit = 0;
  private odds = 0;

  /**
   * The wishes and limits stay as they were set; only the running state ends.
   */
  protected override end(): void {
    this.isOn = false;
  }

  /** By the menu's buttons, each of which stands for some kinds. */
  choose(buttons: readonly number[]): void {
    // The order of the buttons becomes the order of the wishes. A button without a row adds
    // nothing.
    this.wishes = buttons.flatMap((id) => tables().getAIMenuSymbolButtonTableData(id)?.symbolIDArray ?? []);
  }

  setCounted(isCounted: boolean): void {
    this.isCounted = isCounted;
  }

  setCount(count: number): void {
    this.left = count;
    notify(AiAttackModeEvent.UPDATE_COUNT, count);
  }

  setCredit(credit: number): void {
    this.credit = credit;
  }

  setOdds(odds: number): void {
    this.odds = odds;
  }

  onAttackModeChanged(seatId: number): void {
    const seat = SeatProxy.getInstance().getSelfSeatData();
    if (seat?.seatId !== seatId) return;
    // A mode without a row counts as not automatic.
    const isOn = tables().getAttackModeTableData(seat.attackModeTableEnum)?.isAIMode ?? false;
    // A change between two modes that are both automatic, or both not, is not told.
    if (isOn === this.isOn) return;
    this.isOn = isOn;
    notify(AiAttackModeEvent.ON_ENABLE, isOn);
  }

  /**
   * With a count of 3, the shots leave 2, 1 and 0, and the third one stops the fire. Shots by hand
   * don't use up the count.
   */
  onFire(): void {
    if (!this.isOn || !this.isCounted) return;
    this.setCount(this.left - 1);
    if (this.left <= 0) this.stop();
  }

  /**
   * The limit is a multiple of the bullet's credit: with odds of 50 and a credit of 10, a win of
   * 500 or more stops the fire. A sync without a result counts as a win of 0.
   */
  onSCSyncDone({ isSelf, spinRequest, spinResult }: SCSyncProtocolData): void {
    const win = spinResult?.mechanismResult.totalWin ?? 0;
    if (isSelf && this.odds > 0 && win >= this.odds * spinRequest.bulletInfo.credit) this.stop();
  }

  /**
   * Compares the whole credit of the seat with the limit, not what was won since the fire began.
   */
  onCreditChanged(seatId: number): void {
    const seat = SeatProxy.getInstance().getSelfSeatData();
    if (seat?.seatId === seatId && this.credit > 0 && seat.getClientCreditCent() >= this.credit) this.stop();
  }

  /**
   * Without the check, an error shown during fire by hand would press the button too, with its
   * sound.
   */
  stop(): void {
    if (this.isOn) notify(AIMenuEvent.OFF_AI_BUTTON);
  }
}

export class AiAttackModeMediator extends RootMediator {
  static override readonly NAME = 'AiAttackModeMediator';

  override registerNotification(): EventMap {
    const automatic = () => AiAttackModeProxy.getInstance();
    return {
      ...whileInBattle(automatic),
      [AIMenuEvent.ON_CLICK_CONFIRM_BUTTON]: (buttons: readonly number[]) => automatic().choose(buttons),
      [AIMenuEvent.IS_USE_AI_FIRE_COUNT]: (isCounted: boolean) => automatic().setCounted(isCounted),
      [AIMenuEvent.SET_AI_FIRE]: () => automatic().setCount(0),
      [AIMenuEvent.SET_AI_FIRE_COUNT]: (count: number) => automatic().setCount(count),
      [AIMenuEvent.SET_CREDIT]: (credit: number) => automatic().setCredit(credit),
      [AIMenuEvent.SET_ODDS]: (odds: number) => automatic().setOdds(odds),
      [SeatEvent.ON_ATTACK_MODE_CHANGED]: (seatId: number) => automatic().onAttackModeChanged(seatId),
      [SeatEvent.ON_CLIENT_CREDIT_CHANGED]: (seatId: number) => automatic().onCreditChanged(seatId),
      [CSProtocolEvent.FIRE]: () => automatic().onFire(),
      [ProtocolEvent.ON_SET_SC_SYNC_DONE]: (sync: SCSyncProtocolData) => automatic().onSCSyncDone(sync),
      // The player is to see what is wrong before he pays for more.
      [ErrorMessageEvent.ON_SHOW_ERROR_MSG]: () => automatic().stop(),
    };
  }
}
