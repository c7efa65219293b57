import { notify, type EventName } from '../../framework/mvc';
import { SeatEvent } from './events';
import { RoomBetProxy } from './RoomBetProxy';

/** Amounts of one seat that are on their way, in the order in which they came. */
export class HeldAmounts {
  readonly dataArray: number[] = [];
  readonly #seat: SeatData;

  constructor(
    seat: SeatData,
    private readonly changed: EventName,
  ) {
    this.#seat = seat;
  }

  get sum(): number {
    return this.dataArray.reduce((sum, cent) => sum + cent, 0);
  }

  get isEmpty(): boolean {
    return this.dataArray.length === 0;
  }

  push(cent: number): void {
    this.dataArray.push(cent);
    this.tell();
  }

  /** One amount of that size. */
  remove(cent: number): void {
    const index = this.dataArray.indexOf(cent);
    if (index < 0) return this.#seat.onSubModifyDone();
    this.dataArray.splice(index, 1);
    this.tell();
  }

  clear(): void {
    this.dataArray.length = 0;
    this.tell();
  }

  private tell(): void {
    if (this.#seat.isSelf) notify(this.changed, this.dataArray.length);
    this.#seat.onSubModifyDone();
  }
}

/** What a new seat begins with. `SeatProxy` takes it from the tables. */
export const SeatConfig = {
  DEFAULT_FORT_ID: 1,
  DEFAULT_BULLET_TYPE: 0,
  DEFAULT_BET_LEVEL: 0,
  DEFAULT_ATTACK_MODE: 1,
};

/** Somebody who sits in the room. Amounts are thousandths of a credit. */
export class SeatData {
  playerName = '';
  isLockBetCentBySelf = false;
  fortID = SeatConfig.DEFAULT_FORT_ID;
  bulletType = SeatConfig.DEFAULT_BULLET_TYPE;
  betLevel = SeatConfig.DEFAULT_BET_LEVEL;
  attackModeTableEnum = SeatConfig.DEFAULT_ATTACK_MODE;
  /** The last change of cannon came with other bullets. */
  fireChange = false;
  isBonus = false;
  /** No bullet of his flies, and no game of chance waits for him. */
  isNoQueueBulletAndBonusBySelf = true;
  /** Nothing that he has paid or won is on its way. */
  isNoQueueBetAndWinBySelf = true;
  /** Neither: he may leave, and nothing is lost. */
  isSelfIdle = true;

  /** Stakes that the server hasn't settled; wins that are being shown; wins that are shown as one, later. */
  private readonly cost = new HeldAmounts(this, SeatEvent.ON_HOLD_COST_MAP_CHANGED);
  private readonly win = new HeldAmounts(this, SeatEvent.ON_HOLD_WIN_MAP_CHANGED);
  private readonly acc = new HeldAmounts(this, SeatEvent.ON_HOLD_ACC_WIN_MAP_CHANGED);
  private readonly bonusQueue: unknown[] = [];
  private selfBulletCount = 0;
  private betCent = 0;
  private serverCredit = 0;

  constructor(
    readonly isSelf: boolean,
    readonly seatId: number,
    readonly playerId: number,
  ) {}

  get bet(): number {
    return this.betCent;
  }

  set bet(cent: number) {
    this.setBet(cent, SeatEvent.ON_BET_CHANGED);
  }

  /** An award says what the next shots are worth. */
  directChangeBet(cent: number): void {
    this.setBet(cent, SeatEvent.ON_BET_DIRECT_CHANGED);
  }

  private setBet(cent: number, changed: EventName): void {
    if (cent === this.betCent) return;
    this.betCent = cent;
    this.betLevel = RoomBetProxy.getInstance().levelOf(cent);
    if (this.isSelf) notify(changed, this);
  }

  get serverCreditCent(): number {
    return this.serverCredit;
  }

  set serverCreditCent(cent: number) {
    this.serverCredit = cent;
    this.creditChanged();
  }

  /** What the player is shown to have: bullets in flight are paid, and a win counts once he has seen it. */
  getClientCreditCent(holder?: { log: string }): number {
    const { serverCredit, cost, win, acc } = this;
    const shown = serverCredit - cost.sum - win.sum - acc.sum;
    if (holder) holder.log = `${shown} = ${serverCredit} - ${cost.sum} - ${win.sum} - ${acc.sum}`;
    return shown;
  }

  pushDataToHoldCostCentArray(cent: number): void {
    this.cost.push(cent);
  }

  deleteDataToHoldCostCentArray(cent: number): void {
    this.cost.remove(cent);
  }

  pushDataToHoldWinCentArray(cent: number): void {
    this.win.push(cent);
  }

  deleteDataToHoldWinCentArray(cent: number): void {
    this.win.remove(cent);
  }

  pushDataToAccWinCentArray(cent: number): void {
    this.acc.push(cent);
  }

  clearDataToAccWinCentArray(): void {
    this.acc.clear();
  }

  onSubModifyDone(): void {
    this.creditChanged();
    this.checkIdle();
  }

  private creditChanged(): void {
    notify(SeatEvent.ON_CLIENT_CREDIT_CHANGED, this.seatId);
  }

  setSelfBulletCount(count: number): void {
    this.selfBulletCount = count;
    this.checkIdle();
  }

  getBonusQueueLength(): number {
    return this.bonusQueue.length;
  }

  pushBonusQueue(bonus: unknown): void {
    this.bonusQueue.push(bonus);
    this.bonusChanged();
  }

  /** The one that has waited longest. */
  popBonusQueue<Bonus>(): Bonus | undefined {
    const bonus = this.bonusQueue.shift() as Bonus | undefined;
    this.bonusChanged();
    return bonus;
  }

  private bonusChanged(): void {
    if (this.isSelf) notify(SeatEvent.ON_SET_SELF_BONUS_QUEUE_DONE, this);
    this.checkIdle();
  }

  setInBonus(isIn: boolean): void {
    const isChanged = isIn !== this.isBonus;
    this.isBonus = isIn;
    if (isChanged && this.isSelf) notify(SeatEvent.ON_SET_SELF_IN_BONUS_GAME_DONE, this);
    this.checkIdle();
  }

  private checkIdle(): void {
    if (!this.isSelf) return;
    const isNoBullet = this.selfBulletCount === 0 && this.bonusQueue.length === 0 && !this.isBonus;
    const isNoAmount = this.cost.isEmpty && this.win.isEmpty && this.acc.isEmpty;
    const was = [this.isNoQueueBulletAndBonusBySelf, this.isNoQueueBetAndWinBySelf, this.isSelfIdle];
    this.isNoQueueBulletAndBonusBySelf = isNoBullet;
    this.isNoQueueBetAndWinBySelf = isNoAmount;
    this.isSelfIdle = isNoBullet && isNoAmount;
    const { isSelfIdle } = this;
    if (was[0] !== isNoBullet) notify(SeatEvent.ON_SET_SELF_IS_NO_QUEUE_BULLET_AND_BONUS_CHANGE_DONE, this);
    if (was[1] !== isNoAmount) notify(SeatEvent.ON_SET_SELF_IS_NO_QUEUE_BET_AND_WIN_CHANGE_DONE, this);
    if (was[2] === isSelfIdle) return;
    notify(SeatEvent.ON_SELF_IDLE_CHANGED, isSelfIdle);
    notify(SeatEvent.ON_SET_SELF_IS_IDLE_CHANGE_DONE, this);
  }
}
