/*
 * Follows each bullet of the room from the server's fire message until its node rests for reuse.
 * `onScFireDone` builds a `BulletData` and announces it, and `play` turns such data into a node,
 * enters it in the map under its number and starts its phases. From then on the status in the
 * node's `BulletComponent` decides what `update` does with it, until `playDone` takes it out
 * again. Map, phase systems and magazines all go by the same bullet number, so `play` and
 * `playDone` have to keep the three in step.
 */
import { Tween, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { notify } from '../../framework/mvc';
import type { SCFireProtocolData } from '../../protocol/ProtocolProxy';
import type { FeatureBulletInfoProtocolData } from '../../protocol/requests';
import { SyncHandle } from '../../protocol/SyncHandle';
import { bulletTypeOf, getBulletType, type SCSyncProtocolData } from '../../protocol/sync';
import { BulletStateTableEnum as State, BulletTypeTableEnum, type BulletState } from '../../tables/records/bullets';
import { tables } from '../../tables/TableProxy';
import { NumberUtil } from '../../util/numbers';
import { EntitySystem } from '../entities/EntitySystem';
import { IdleNodes } from '../entities/IdleNodes';
import { FortProxy } from '../forts/FortProxy';
import { layerOf, LayeredProxy } from '../LayeredProxy';
import { PlayerUtil } from '../seats/positions';
import { SeatProxy } from '../seats/SeatProxy';
import { BulletComponent } from './BulletComponent';
import { BulletUtil, type BulletData, type BulletRecycleData } from './BulletData';
import { dressBullet, makeBullet } from './BulletNode';
import { BulletEvent } from './events';
import { firedBullet, paidInfo } from './fired';
import { BULLET_MAX, Magazines } from './magazines';
import { tellMiss } from './tips';

/**
 * Each name is used three ways: as a member of the state enum, as the start of a column such as
 * `moveStrategyType`, and within a table getter such as `getBulletMoveStrategyTypeTableData`. A
 * new name needs all three.
 */
const PHASES = ['Init', 'Idle', 'Move', 'Hit', 'Die'] as const;

/** Seconds after which a hit that the server never speaks of counts as a miss. */
const PATIENCE = 15;

/**
 * A type without a row counts as paid, since `!undefined` is true.
 */
const isPaid = (bulletType: number) => !tables().getBulletTypeTableData(bulletType)?.isFree;

/** All shots of the room. */
export class BulletProxy extends LayeredProxy {
  static override readonly NAME = 'BulletProxy';

  /** By their packed numbers. */
  private readonly bullets = new Map<number, Node>();
  /**
   * Kept by the id of the bullet's row, because the looks are built into the node and can't serve
   * another row.
   */
  private readonly idle = new IdleNodes();
  private readonly magazines = new Magazines();
  private readonly sync = new SyncHandle('SCSyncBulletCommand');
  /**
   * Nothing but `begin` clears it, so after a balance error `canFire` stays false until then.
   */
  private isInsufficient = false;

  private readonly systems = new Map(
    PHASES.map((phase) => [
      State[phase] as BulletState,
      new EntitySystem<BulletData>({
        keyOf: ({ bulletID }) => bulletID,
        // For the Move phase: fort row, its `bulletID`, the strategy row, its `moveStrategyType`,
        // and then a class name such as "Normal3DMoveBulletStrategy". A missing row or a type of 0
        // gives undefined, and the phase has no class.
        classNameOf({ fortTableID }) {
          const row = tables().getBulletStrategyTableData(tables().getFortTableData(fortTableID)?.bulletID ?? 0);
          const type = row?.[`${phase.toLowerCase() as Lowercase<typeof phase>}StrategyType`];
          return type ? tables()[`getBullet${phase}StrategyTypeTableData`](type)?.className : undefined;
        },
        getEntity: (id) => this.bullets.get(id),
      }),
    ]),
  );

  override onLayerDestroy(layer: Node): void {
    // The end of a layer that isn't the current one must not empty the map of the current one.
    if (this.layer !== layer) return;
    super.onLayerDestroy(layer);
    // They went with it.
    this.bullets.clear();
    this.idle.clear();
  }

  protected override begin(): void {
    this.isInsufficient = false;
  }

  protected override end(): void {
    // Before the magazines are cleared, since `playDone` still lands the player's own shots in
    // them.
    this.cleanAll();
    this.magazines.clear();
  }

  // ── The player's next shot ─────────────────────────────────────────────────────────────────────────────────────────

  /** False while he has nothing to fire. */
  canFire(): boolean {
    const seat = SeatProxy.getInstance().getSelfSeatData();
    // Shots that have hit and wait, hidden, for the server are still in the map, so they count
    // towards `BULLET_MAX` too.
    if (!this.activity || !seat || this.isInsufficient || this.ownBullets.length >= BULLET_MAX) return false;
    return isPaid(seat.bulletType) || this.hasRemainBullet(seat.playerId, seat.bulletType);
  }

  getBulletId(): number {
    const seat = SeatProxy.getInstance().getSelfSeatData();
    if (!seat) return 0;
    const { seatId, playerId, bulletType } = seat;
    // The callback tells which numbers still belong to a bullet in the map. Without a seat the
    // method has returned 0 before this.
    const id = this.magazines.take(seatId, playerId, bulletType, (each) => this.bullets.has(each));
    notify(BulletEvent.MODIFY_MAGAZINE_MAP_COMPLETE, playerId);
    return id;
  }

  /** Shots that he pays for are worth his bet. */
  getBulletInfo(bulletType: number): FeatureBulletInfoProtocolData | undefined {
    const seat = SeatProxy.getInstance().getSelfSeatData();
    // What a magazine holds comes first; the bet is used only where there is no such info.
    return seat && (this.magazines.infoOf(seat.playerId, bulletType) ?? paidInfo(bulletType, seat.bet));
  }

  // ── Magazines ──────────────────────────────────────────────────────────────────────────────────────────────────────

  getBulletInfoByPlayerID(playerId: number, bulletType: number): FeatureBulletInfoProtocolData | undefined {
    return this.magazines.infoOf(playerId, bulletType);
  }

  /** He has so many bullets of this kind by the server's count, which still has those on their way. */
  resetBulletInfoAndSize(playerId: number, info: FeatureBulletInfoProtocolData, size: number): void {
    const type = bulletTypeOf(info.bulletType);
    // A kind that `bulletTypeOf` doesn't know changes nothing and is not announced.
    if (type === undefined) return;
    this.magazines.fill(playerId, type, info, size);
    notify(BulletEvent.MODIFY_MAGAZINE_MAP_COMPLETE, playerId);
  }

  getRemainBulletCount(playerId: number, bulletType: number): number {
    return this.magazines.countOf(playerId, bulletType);
  }

  hasRemainBullet(playerId: number, bulletType: number): boolean {
    return this.getRemainBulletCount(playerId, bulletType) > 0;
  }

  /** The server has settled his last bullet of this kind. */
  isSpent(playerId: number, bulletType: number): boolean {
    return this.magazines.isSpent(playerId, bulletType);
  }

  /** It has hit nothing, or was never fired. */
  private giveBack(bullet: BulletRecycleData): void {
    // Call this only after the magazines have changed: on ON_SELF_BULLET_RECYCLE the counts read
    // anew how many bullets remain.
    notify(BulletEvent.MODIFY_MAGAZINE_MAP_COMPLETE, bullet.playerId);
    notify(BulletEvent.ON_SELF_BULLET_RECYCLE, bullet);
  }

  /** A hit tells what is left in all magazines. One that has failed tells nothing, and has used up its bullet all the same. */
  private settle(sync: SCSyncProtocolData): void {
    const { playerId, spinResult } = sync;
    const told = spinResult?.mechanismResult.magazineBag?.magazines;
    const fired = getBulletType(sync);
    // `told && 0` is 0 if the server sent a list, even an empty one, and undefined if it sent
    // none. This comes before the loop, so that a count in the list has the last word.
    if (!isPaid(fired)) this.magazines.settle(playerId, fired, told && 0);
    for (const { bulletInfo, count } of told ?? []) {
      const type = bulletTypeOf(bulletInfo.bulletType);
      if (type !== undefined) this.magazines.fill(playerId, type, bulletInfo, count);
    }
  }

  // ── What the server tells ──────────────────────────────────────────────────────────────────────────────────────────

  /** Somebody else begins with the bullets that he has won: they count down, so the first one's number says how many. */
  onScFireStart({ iPlayerID, iBulletID, iBulletType, isSelf, sExtraData }: SCFireProtocolData): void {
    const seat = SeatProxy.getInstance().getSeatDataByPlayerId(iPlayerID);
    const type = sExtraData.bulletType ?? iBulletType;
    if (isSelf || !seat || type === BulletTypeTableEnum.NormalBullet || type === seat.bulletType) return;
    const info = this.getBulletInfoByPlayerID(iPlayerID, iBulletType);
    // If the first number stands for 9, there are 10 bullets, 9 down to 0.
    if (info) this.resetBulletInfoAndSize(iPlayerID, info, BulletUtil.getBulletNumber(iBulletID) + 1);
  }

  /** Every shot sets out when the server has told all of it. */
  onScFireDone(fire: SCFireProtocolData): void {
    const seat = SeatProxy.getInstance().getSeatDataByPlayerId(fire.iPlayerID);
    const { activity } = this;
    const fort = seat && FortProxy.getInstance().getViewObject(seat.seatId);
    if (!activity || !seat || !fort) return;
    const rotation = PlayerUtil.getRotationByWeaponInfo(fire.iRotation);
    // The cannon gets its rotation before `getMuzzle` is asked where the bullet starts.
    fort.fire(rotation);
    // Undefined where his magazines have no info of this kind; `firedBullet` then describes the
    // shot by its bet.
    const won = this.getBulletInfoByPlayerID(seat.playerId, fire.iBulletType);
    notify(BulletEvent.PLAY, firedBullet(fire, seat, { rotation, startPos: fort.getMuzzle(), won }));
  }

  /** The bullet has waited for this, hidden behind its net. */
  onScSyncStart(sync: SCSyncProtocolData): void {
    if (!this.activity) return;
    const node = this.getBulletNode(sync.bulletId);
    // Kinds without `isSyncRecycle` are left alone here. The `!` holds because `makeBullet` gives
    // every node in the map a `BulletComponent`.
    if (node?.getComponent(BulletComponent)!.getBulletTableData().isSyncRecycle) this.playDone(node);
  }

  /** Also of a hit that has failed, which brings nothing. */
  onSCSyncDone(sync: SCSyncProtocolData): void {
    if (!SeatProxy.getInstance().checkPlayerID(sync.playerId)) return;
    // Settled before anybody is told, so that whoever handles the result or the notification finds
    // the new counts.
    this.settle(sync);
    if (sync.spinResult) this.sync.handleSyncData(sync);
    notify(BulletEvent.MODIFY_MAGAZINE_MAP_COMPLETE, sync.playerId);
  }

  onFireRefused(): void {
    const bullet = this.magazines.refuse();
    if (bullet) this.giveBack(bullet);
  }

  /** He can't pay any more. What is on its way ends without a show, so that he needn't wait. */
  onInsufficientBalanceError(): void {
    this.isInsufficient = true;
    // Only those that have already hit end here. Shots still flying go on, and
    // `onChangeStateDieStart` ends them when they get that far.
    for (const node of this.ownBullets)
      if (node.getComponent(BulletComponent)!.getStatus() === State.Die) this.playDone(node);
  }

  onChangeStateDieStart({ bulletID }: BulletData): void {
    // Goes by the number alone, so while the balance is insufficient others' bullets end here as
    // well.
    const node = this.isInsufficient && this.getBulletNode(bulletID);
    if (!node) return;
    node.getComponent(BulletComponent)!.setStatus(State.None);
    notify(BulletEvent.ON_PLAY_DONE, node);
  }

  // ── Life ───────────────────────────────────────────────────────────────────────────────────────────────────────────

  getBulletNode(bulletId: number): Node | undefined {
    return this.bullets.get(bulletId);
  }

  play(data: BulletData): void {
    const row = tables().getBulletTableData(tables().getFortTableData(data.fortTableID)?.bulletID ?? 0);
    // Without a live layer or a row the shot is simply not shown. The same goes for a prefab that
    // isn't loaded, where `makeBullet` returns nothing.
    if (!this.layer?.isValid || !row) return;
    // Others' numbers begin anew sooner than their last bullet has ended.
    const former = this.bullets.get(data.bulletID);
    // This has to happen before the number is given to the new node. Afterwards `playDone` would
    // no longer find the old node under its number and would leave it lying in the layer.
    if (former) this.playDone(former);
    const node = this.idle.take(row.id) ?? makeBullet(row, this.layer.layer);
    if (!node) return;
    // Needed for reused nodes too: the last one to fire it may have had another size and colour.
    dressBullet(node, data.self, row);
    this.layer.addChild(node);
    this.bullets.set(data.bulletID, node);
    if (data.self) this.magazines.told(data.playerID, data.bulletType, data.bulletID);
    for (const system of this.systems.values()) system.setStrategy(data);
    const bullet = node.getComponent(BulletComponent)!;
    bullet.reset(data, row, this);
    // Not before `reset`: counting the player's bullets reads the data of every node in the map,
    // this one included.
    this.updateMapDone();
    // Comes last because it starts the bullet's life. Init asks for Idle, and Idle without a delay
    // asks for Move, so map, strategies and data must be in place by now.
    bullet.setStatus(State.Init);
  }

  playDone(node: Node): void {
    const bullet = node.getComponent(BulletComponent);
    const id = bullet?.getData()?.bulletID;
    // Makes a second call for the same node harmless, and also a late call for a node whose number
    // has passed to a newer bullet.
    if (!bullet || id === undefined || this.bullets.get(id) !== node) return;
    const { self, playerID, bulletType } = bullet.getData();
    if (self) this.magazines.land(playerID, bulletType, id);
    this.bullets.delete(id);
    for (const system of this.systems.values()) system.deleteStrategy(id);
    bullet.beforeRecycle();
    // A delay that Idle has begun would otherwise still run out, and put the resting node at the
    // muzzle and make it active.
    Tween.stopAllByTarget(node);
    this.idle.rest(bullet.getBulletTableData().id, node, tables().getBulletConfigTableData());
    this.updateMapDone();
  }

  cleanAll(): void {
    // Goes through a copy, since `playDone` deletes from the map.
    for (const node of Array.from(this.bullets.values())) this.playDone(node);
  }

  private get ownBullets(): Node[] {
    return Array.from(this.bullets.values()).filter((node) => node.getComponent(BulletComponent)!.getData().self);
  }

  private updateMapDone(): void {
    notify(BulletEvent.ON_UPDATE_MAP_DONE, [this.idle.count, this.bullets.size]);
    SeatProxy.getInstance().getSelfSeatData()?.setSelfBulletCount(this.ownBullets.length);
  }

  enableStateStrategy(bulletId: number, state: BulletState): void {
    this.systems.get(state)?.enable(bulletId);
  }

  disableStateStrategy(bulletId: number, state: BulletState): void {
    // Move is the one phase that works frame by frame and must be stopped. The classes of the
    // others act when they are enabled.
    if (state === State.Move) this.systems.get(state)?.disable(bulletId);
  }

  /** Seconds of a frame. */
  update(seconds: number): void {
    for (const bullet of this.magazines.wait(seconds)) this.giveBack(bullet);
    const moves = this.systems.get(State.Move)!;
    // A copy, because a bullet that ends in its move may be taken out of the map while this loop
    // runs.
    for (const [id, node] of Array.from(this.bullets)) {
      const bullet = node.getComponent(BulletComponent)!;
      // Patience is counted only in Die. With frames of half a second, 30 of them make exactly 15,
      // which isn't yet more than `PATIENCE`; the 31st ends it.
      if (bullet.getStatus() === State.Move) moves.updateObject(id, seconds);
      else if (bullet.getStatus() === State.Die && (bullet.waiting += seconds) > PATIENCE) {
        // MOVE_END goes first: what it sets off reads the bullet's data, which recycling takes
        // leave of.
        notify(BulletEvent.ON_BULLET_MOVE_END, node);
        notify(BulletEvent.ON_PLAY_DONE, node);
      }
    }
  }

  /** A bullet of the player's has hit nothing, so it has cost nothing. */
  onBulletMoveEnd(node: Node): void {
    const bullet = node.getComponent(BulletComponent)!;
    const { self, playerID: playerId, bulletID, bulletType, betCent } = bullet.getData();
    if (!self) return;
    this.magazines.land(playerId, bulletType, bulletID);
    // Normal bullets come from no magazine, so there is no count to correct for them.
    if (bulletType !== BulletTypeTableEnum.NormalBullet) this.giveBack({ playerId, bulletType });
    const seat = SeatProxy.getInstance().getSelfSeatData();
    const type = tables().getBulletTypeTableData(bulletType);
    if (!seat || !type) return;
    // With a `betCent` of 200 and a `betRatio` of 3 the stake is 600; for a free kind it is 0 and
    // nothing held is released.
    const stake = type.isFree ? 0 : NumberUtil.multiply(betCent, type.betRatio);
    if (!type.isFree) seat.deleteDataToHoldCostCentArray(stake);
    tellMiss(bullet.getBulletTableData().missTipID, seat.seatId, stake);
  }
}

/** The sea's node for all that flies. */
export class BulletLayerComponent extends layerOf(() => BulletProxy.getInstance()) {}

script('BulletProxy', { BulletLayerComponent });
