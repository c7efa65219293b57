/*
 * Turns touches, places and frames into fire requests for the player's own cannon. The table row
 * of the mode names a strategy class; touches are handed to it as aims, and it can call back
 * through the Trigger methods to shoot once or to switch repeating on and off. Each frame advances
 * the clock, notes anew which targets are on the screen, looks after the aim and then repeats the
 * shot. Both ways to shoot end in shoot(), which checks pace, gates and reach before it sends the
 * rotation.
 */
import { Node } from '../../../../../../hosted/engine';
import type { XY } from '../../../../../../hosted/engine/math';
import { JsUtil, notify } from '../../framework/mvc';
import { proxyNamed } from '../../framework/proxies';
import { CSProtocolEvent } from '../../protocol/events';
import { SyncHandle } from '../../protocol/SyncHandle';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { BaseAttackControlTypeEnum, type AttackModeTableData } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { BattleProxy } from '../BattleProxy';
import { FeatureProxy } from '../feature/FeatureProxy';
import { FortProxy } from '../forts/FortProxy';
import type { FortViewObject } from '../forts/FortViewObject';
import { SeatEvent } from '../seats/events';
import { SeatProxy } from '../seats/SeatProxy';
import { SymbolComponent } from '../targets/SymbolComponent';
import { GameSymbolUtil, SymbolProxy } from '../targets/SymbolProxy';
import { placeAt, targetAt } from './aiming';
import { AiAttackModeProxy } from './AiAttackModeProxy';
import { AttackTargetEvent, type AttackTargetObj } from './events';
import { nextTarget } from './next-target';
import { Pace } from './Pace';
import type { Aim, ShotStrategy, Trigger } from './strategies';
import './strategies';

/** A target that has come so near to the cannon can't be shot any more. */
const TOO_NEAR = 50;
const STRAIGHT_UP = 90;

/** These may hold the player's shots back. */
const GATES = ['BulletProxy', 'Coin3DProxy', 'JuBaoPenProxy'] as const;

/**
 * The bullet type chooses the column: type 0 reads bulletType0. A target without a row, or a type
 * without a column, gives undefined and so counts as not normal.
 */
const isNormal = (target: number, bulletType: number) => {
  const row = tables().getAttackControlSymbolTableData(target) as Readonly<Record<string, unknown>> | null;
  return row?.[`bulletType${bulletType}`] === BaseAttackControlTypeEnum.Normal;
};
const dataOf = (target: Node) => target.getComponent(SymbolComponent)!.getData();

export type TouchPhase = 'onTouchBegin' | 'onTouchMove' | 'onTouchEnd';

/** Makes shots of the player's touches, in the way that he has chosen. */
export class AttackModeProxy extends BattleProxy implements Trigger {
  static override readonly NAME = 'AttackModeProxy';

  private row: AttackModeTableData | undefined;
  private strategy: ShotStrategy | undefined;
  /** Serial numbers of the targets that can be shot now. */
  private readonly attackable = new Set<number>();
  /**
   * Its clock moves only in update(), so waiting times stand still while no frame gets here.
   */
  private readonly pace = new Pace();
  private readonly sync = new SyncHandle('SCSyncAttackModeCommand');
  /**
   * There is no real timer: while this is true, update() tries a shot in each frame and the pace
   * decides which of them succeed.
   */
  private isRepeating = false;
  private isMaintenance = false;

  protected override begin(): void {
    // The announcement was for the server that has gone.
    this.isMaintenance = false;
    const mode = SeatProxy.getInstance().getSelfSeatData()?.attackModeTableEnum;
    const row = mode === undefined ? null : tables().getAttackModeTableData(mode);
    if (row) this.createStrategy(row);
  }

  protected override end(): void {
    this.strategy?.disable();
    this.strategy = this.row = undefined;
    this.attackable.clear();
  }

  // ── Ways to shoot ──────────────────────────────────────────────────────────────────────────────────────────────────

  modifyAttackMode(mode: number): void {
    const seat = SeatProxy.getInstance().getSelfSeatData();
    const row = tables().getAttackModeTableData(mode);
    // All three are tested before anything changes, so an unknown mode leaves the current one at
    // work.
    if (!this.activity || !seat || !row) return;
    this.createStrategy(row);
    // A rest never shortens a longer wait. At 1000 ms with a wait until 1500, a rest of 300 leaves
    // 1500, while one of 800 makes it 1800.
    this.pace.rest(row.isExtra ? row.changeElapsedTime : row.normalChangeElapsedTime);
    notify(SeatEvent.SET_SELF_IS_LOCK_BET, row.isLockBet);
    SeatProxy.getInstance().setAttackMode(seat.seatId, mode);
  }

  private createStrategy(row: AttackModeTableData): void {
    const Strategy = JsUtil.getClassByName<ShotStrategy>(row.className) as (new () => ShotStrategy) | undefined;
    // The old strategy stops before the new one starts, so that a callback from disable() can't
    // undo what enable() has begun.
    this.strategy?.disable();
    this.row = row;
    // An unknown class name leaves the strategy undefined although the row is set; the optional
    // calls then let touches pass without effect.
    this.strategy = Strategy && new Strategy();
    // The handler is set first, so that it is there should enable() call back.
    this.strategy?.setHandler(this);
    this.strategy?.enable();
    FeatureProxy.getInstance().enableAI = row.isAIMode;
  }

  getStrategyTarget(): Aim | undefined {
    return this.strategy?.getTarget();
  }

  /** Bullets whose odds are drawn before they fly come from no cannon of this game. */
  getOdds(): number {
    return 0;
  }

  /** Nothing is aimed at any more. */
  release(): void {
    this.strategy?.disable();
  }

  setMaintenance(isMaintenance: boolean): void {
    this.isMaintenance = isMaintenance;
  }

  onSCSyncDone(sync: SCSyncProtocolData): void {
    if (SeatProxy.getInstance().checkPlayerID(sync.playerId)) this.sync.handleSyncData(sync);
  }

  /** Another cannon, and with it another bet, waits for a new touch. */
  onChangeFort(isComplete: boolean): void {
    if (isComplete) this.strategy?.onChangeFortComplete();
    else this.strategy?.onChangeFortStart();
  }

  // ── Touches ────────────────────────────────────────────────────────────────────────────────────────────────────────

  /** A finger on the sea. */
  touch(phase: TouchPhase, finger?: XY): void {
    if (!this.activity || !this.row) return;
    // Whatever is locked: a finger that has gone must not leave a cannon that fires.
    if (phase === 'onTouchEnd' || !finger) return this.strategy?.onTouchEnd();
    // Under AI the targets are picked by aimAtNext(), so a finger's begin and move are dropped,
    // but not its end.
    if (FeatureProxy.getInstance().enableAI || FeatureProxy.getInstance().lockAttackRetrigger()) return;
    // Modes that lock a target search only among those that can be shot now; the aim is undefined
    // if the finger meets none.
    const aim = this.row.isTargetSymbol ? targetAt(finger, this.targets()) : placeAt(finger);
    this.strategy?.[phase](aim);
  }

  /** A place in the sea that nobody has touched. */
  aimAtPlace(place: Aim | undefined): void {
    // This skips the finger checks of touch(), but a shot that follows still has to pass
    // canShoot().
    if (this.row && !this.row.isTargetSymbol) this.strategy?.onTouchBegin(place);
  }

  // ── Targets ────────────────────────────────────────────────────────────────────────────────────────────────────────

  private *targets(): Generator<Node> {
    for (const node of SymbolProxy.getInstance().getSymbolMap().values()) if (this.canAttack(node)) yield node;
  }

  private canAttack(target: Node): boolean {
    // A node that has been taken out of the scene has no parent and is refused first.
    const symbol = target.parent && target.getComponent(SymbolComponent);
    const bulletType = this.fort?.getFortTable().bulletType;
    if (!symbol?.canAttack || bulletType === undefined) return false;
    const { sn, tableEntityID } = symbol.getData();
    // The set is as old as the last frame: a target that has just appeared can be shot only after
    // the next update().
    return this.attackable.has(sn) && isNormal(tableEntityID, bulletType);
  }

  /** What swims on the screen can be shot. */
  private watchTargets(): void {
    // Rebuilt from nothing, so that targets which have left the screen don't stay shootable.
    this.attackable.clear();
    for (const [sn, node] of SymbolProxy.getInstance().getSymbolMap())
      if (node.active && GameSymbolUtil.inCanvasScreen(node, 0, 0)) this.attackable.add(sn);
  }

  /** A target has died or has left. */
  onTargetGone(target: Node): void {
    // isRepeating is copied before disable(), so whatever the strategy does to the flag while it
    // stops can't prevent the search for a next target.
    const { strategy, row, isRepeating } = this;
    if (!strategy || !row || strategy.getTarget() !== target) return;
    strategy.disable();
    if (row.isAimNext && isRepeating) this.aimAtNext(target);
  }

  private aimAtNext(former?: Node): void {
    const { row, fort } = this;
    const wishes = row!.isAIMode
      ? AiAttackModeProxy.getInstance().wishes
      : former
        ? [dataOf(former).tableEntityID]
        : [];
    // Distances count from the lost target if there is one, otherwise from the cannon.
    const from = (former ?? fort!.getFortRootNode()).worldPosition;
    const candidates = Array.from(this.targets(), (node) => ({
      node,
      id: dataOf(node).tableEntityID,
      distance: node.worldPosition.subtract(from).length(),
    })).filter(({ node, id }) => {
      // Under AI the wishes exclude other kinds, and an empty list admits all. Otherwise every
      // kind passes here, and the lost target's kind only guides the choice in nextTarget().
      const isWished = !row!.isAIMode || wishes.length === 0 || wishes.includes(id);
      return node !== former && isWished && tables().getAttackModeNextTableData(id)?.isCanNext;
    });
    const next = nextTarget(candidates, wishes);
    if (!next) return;
    // The strategy gets the node just as it would from a finger, so automatic aims need no path of
    // their own.
    this.strategy!.onTouchBegin(next.node);
    notify(AttackTargetEvent.MODIFY_MOVE_LOCK_SYMBOL_COMPLETE, {
      seatId: SeatProxy.getInstance().selfSeatID!,
      node: next.node,
    } satisfies AttackTargetObj);
  }

  // ── Shots ──────────────────────────────────────────────────────────────────────────────────────────────────────────

  enableShootTimer(): void {
    this.isRepeating = true;
  }

  disableShootTimer(): void {
    this.isRepeating = false;
  }

  shootByManual(): void {
    this.shoot(true);
  }

  /** Seconds of a frame. */
  update(seconds: number): void {
    // The order matters: first the clock, so that the pace counts this frame; then the set that
    // canAttack() reads; then the aim; last the shot, which may already go to a new target.
    const { activity, row, strategy, pace } = this;
    if (!activity || !row || !strategy) return;
    pace.advance(seconds * 1000);
    this.watchTargets();
    const target = strategy.getTarget();
    // An aim may also be a place, which can't die or leave, hence the instanceof test. The other
    // branch finds the AI a target when it has none, but only while it could fire.
    if (target instanceof Node && !this.canAttack(target)) this.onTargetGone(target);
    else if (!target && row.isAIMode && this.canShoot()) this.aimAtNext();
    // Read from the field and not from a copy, since the change of target above may have switched
    // it.
    if (this.isRepeating) this.shoot(false);
  }

  private get fort(): FortViewObject | undefined {
    return FortProxy.getInstance().getViewObject(FortProxy.getInstance().getSelfSeatID());
  }

  private canShoot(): boolean {
    if (!this.activity || this.isMaintenance || FeatureProxy.getInstance().lockAttackRetrigger()) return false;
    if (FortProxy.getInstance().isChangingFort() || SeatProxy.getInstance().getSelfSeatData()?.isBonus) return false;
    // A proxy that isn't registered holds nothing back.
    return GATES.every((name) => proxyNamed(name)?.canFire() ?? true);
  }

  private shoot(isByHand: boolean): void {
    const target = this.getStrategyTarget();
    const { fort, row, pace } = this;
    if (!target || !fort || !row || !pace.allows(isByHand, row) || !this.canShoot()) return;
    // Rounded before the limit is tested: -90.4 becomes -90 and passes, while 91 is refused.
    const rotation = Math.round(fort.calculateFortRotation(target));
    if (!this.canReach(target, rotation, fort)) return;
    // Only a shot that has passed all tests starts the waiting time anew; a refused one can be
    // tried again in the next frame.
    pace.fired();
    notify(CSProtocolEvent.FIRE, rotation);
  }

  private canReach(target: Aim, rotation: number, fort: FortViewObject): boolean {
    // The angle limits places only. A target is judged by distance and canAttack(), so one at a
    // rotation of 120 may be shot.
    if (!(target instanceof Node)) return Math.abs(rotation) <= STRAIGHT_UP;
    const away = target.worldPosition.subtract(fort.getFortRootNode().worldPosition).length();
    // A distance of exactly 50 is still too near.
    return away > TOO_NEAR && this.canAttack(target);
  }
}
