import { BoxCollider, Component, Node, Vec3 } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { notify } from '../../framework/mvc';
import type { SCFireProtocolData } from '../../protocol/ProtocolProxy';
import type { FeatureBulletInfoProtocolData } from '../../protocol/requests';
import { SyncHandle } from '../../protocol/SyncHandle';
import { bulletTypeOf, getBulletType, type SCSyncProtocolData } from '../../protocol/sync';
import {
  BulletStateTableEnum as State,
  BulletTableEnum,
  BulletTypeTableEnum,
  type BulletState,
  type BulletTableData,
} from '../../tables/records/bullets';
import { tables } from '../../tables/TableProxy';
import { NumberUtil } from '../../util/numbers';
import { TolmoUtil } from '../../util/TolmoUtil';
import { BattleProxy } from '../BattleProxy';
import { EntitySystem } from '../entities/EntitySystem';
import { FortProxy } from '../forts/FortProxy';
import { PlayerUtil } from '../seats/positions';
import type { SeatData } from '../seats/SeatData';
import { SeatProxy } from '../seats/SeatProxy';
import { SymbolProxy } from '../targets/SymbolProxy';
import { BulletComponent } from './BulletComponent';
import { BulletUtil, type BulletData, type BulletRecycleData } from './BulletData';
import { BulletEvent } from './events';
import { BULLET_MAX, Magazines } from './magazines';
import { tellMiss } from './tips';

const PHASES = ['Init', 'Idle', 'Move', 'Hit', 'Die'] as const;

/** These fly straight on and hit what they meet. All others fly after the target that they were fired at. */
const FREE: ReadonlySet<number> = new Set([
  BulletTableEnum.NormalBullet,
  BulletTableEnum.BazookaBullet,
  BulletTableEnum.BGBullet,
]);

/** So high that it meets all that swims below it or above it. */
const BOX_HEIGHT = 2000;
const HALF_TURN = 180;
/** Seconds after which a hit that the server never speaks of counts as a miss. */
const PATIENCE = 15;

const isPaid = (bulletType: number) => !tables().getBulletTypeTableData(bulletType)?.isFree;

/** All shots of the room. */
export class BulletProxy extends BattleProxy {
  static override readonly NAME = 'BulletProxy';

  private layer: Node | undefined;
  /** By their packed numbers. */
  private readonly bullets = new Map<number, Node>();
  private readonly idle = new Map<number, Node[]>();
  private readonly magazines = new Magazines();
  private readonly sync = new SyncHandle('SCSyncBulletCommand');
  private isInsufficient = false;

  private readonly systems = new Map(
    PHASES.map((phase) => [
      State[phase] as BulletState,
      new EntitySystem<BulletData>({
        keyOf: ({ bulletID }) => bulletID,
        classNameOf({ fortTableID }) {
          const row = tables().getBulletStrategyTableData(tables().getFortTableData(fortTableID)?.bulletID ?? 0);
          const type = row?.[`${phase.toLowerCase() as Lowercase<typeof phase>}StrategyType`];
          return type ? tables()[`getBullet${phase}StrategyTypeTableData`](type)?.className : undefined;
        },
        getEntity: (id) => this.bullets.get(id),
      }),
    ]),
  );

  protected override get isReady(): boolean {
    return this.layer !== undefined;
  }

  setLayer(layer: Node): void {
    this.layer = layer;
    this.check();
  }

  onLayerDestroy(layer: Node): void {
    if (this.layer !== layer) return;
    this.layer = undefined;
    // They went with it.
    this.bullets.clear();
    this.idle.clear();
  }

  protected override begin(): void {
    this.isInsufficient = false;
  }

  protected override end(): void {
    this.cleanAll();
    this.magazines.clear();
  }

  // ── The player's next shot ─────────────────────────────────────────────────────────────────────────────────────────

  /** False while he has nothing to fire. */
  canFire(): boolean {
    const seat = SeatProxy.getInstance().getSelfSeatData();
    if (!this.activity || !seat || this.isInsufficient || this.ownBullets.length >= BULLET_MAX) return false;
    return isPaid(seat.bulletType) || this.hasRemainBullet(seat.playerId, seat.bulletType);
  }

  getBulletId(): number {
    const seat = SeatProxy.getInstance().getSelfSeatData();
    if (!seat) return 0;
    const { seatId, playerId, bulletType } = seat;
    const id = this.magazines.take(seatId, playerId, bulletType, (each) => this.bullets.has(each));
    notify(BulletEvent.MODIFY_MAGAZINE_MAP_COMPLETE);
    return id;
  }

  /** Shots that he pays for are worth his bet. */
  getBulletInfo(bulletType: number): FeatureBulletInfoProtocolData | undefined {
    const seat = SeatProxy.getInstance().getSelfSeatData();
    return seat && (this.magazines.infoOf(seat.playerId, bulletType) ?? this.paidInfo(bulletType, seat.bet));
  }

  private paidInfo(bulletType: number, credit: number, rtp?: number): FeatureBulletInfoProtocolData {
    const name = tables().getBulletTypeTableData(bulletType)?.name ?? '';
    return { bulletType: name, credit, ...(rtp !== undefined && { rtp }) };
  }

  // ── Magazines ──────────────────────────────────────────────────────────────────────────────────────────────────────

  getBulletInfoByPlayerID(playerId: number, bulletType: number): FeatureBulletInfoProtocolData | undefined {
    return this.magazines.infoOf(playerId, bulletType);
  }

  /** He has so many bullets of this kind from now on. */
  resetBulletInfoAndSize(playerId: number, info: FeatureBulletInfoProtocolData, size: number): void {
    const type = bulletTypeOf(info.bulletType);
    if (type === undefined) return;
    this.magazines.fill(playerId, type, info, size);
    notify(BulletEvent.MODIFY_MAGAZINE_MAP_COMPLETE);
  }

  getRemainBulletCount(playerId: number, bulletType: number): number {
    return this.magazines.countOf(playerId, bulletType);
  }

  hasRemainBullet(playerId: number, bulletType: number): boolean {
    return this.getRemainBulletCount(playerId, bulletType) > 0;
  }

  /** The server's count of free bullets still has those that are on their way. */
  countFlying(playerId: number, bulletType: number): number {
    return this.dataOfAll.filter((data) => data.playerID === playerId && data.bulletType === bulletType).length;
  }

  private giveBack(playerId: number, bulletType: number): void {
    this.magazines.giveBack(playerId, bulletType);
    notify(BulletEvent.MODIFY_MAGAZINE_MAP_COMPLETE);
  }

  // ── What the server tells ──────────────────────────────────────────────────────────────────────────────────────────

  /** Somebody else begins with the bullets that he has won: they count down, so the first one's number says how many. */
  onScFireStart({ iPlayerID, iBulletID, iBulletType, isSelf, sExtraData }: SCFireProtocolData): void {
    const seat = SeatProxy.getInstance().getSeatDataByPlayerId(iPlayerID);
    const type = sExtraData.bulletType ?? iBulletType;
    if (isSelf || !seat || type === BulletTypeTableEnum.NormalBullet || type === seat.bulletType) return;
    const info = this.getBulletInfoByPlayerID(iPlayerID, iBulletType);
    if (info) this.resetBulletInfoAndSize(iPlayerID, info, BulletUtil.getBulletNumber(iBulletID) + 1);
  }

  /** Every shot sets out when the server has told all of it. */
  onScFireDone(fire: SCFireProtocolData): void {
    const seat = SeatProxy.getInstance().getSeatDataByPlayerId(fire.iPlayerID);
    const { activity } = this;
    const fort = seat && FortProxy.getInstance().getViewObject(seat.seatId);
    if (!activity || !seat || !fort) return;
    if (!fire.isSelf) {
      this.magazines.follow(seat.playerId, fire.iBulletType, BulletUtil.getBulletNumber(fire.iBulletID));
    }
    const rotation = PlayerUtil.getRotationByWeaponInfo(fire.iRotation);
    fort.fire(rotation);
    notify(BulletEvent.PLAY, this.dataOf(fire, seat, rotation, fort.getMuzzle()));
  }

  private dataOf(fire: SCFireProtocolData, seat: SeatData, rotation: number, startPos: Vec3): BulletData {
    const { iBet, iBulletID, iBulletType, iTargetSN, isSelf, rtp, sExtraData } = fire;
    const { attackMode = seat.attackModeTableEnum, bundleID = -1, odds = 0 } = sExtraData;
    // The player may have changed his cannon since he has fired.
    const fortTableID = tables().getAttackModeTableData(attackMode)?.betLevelFortIDs[seat.betLevel] ?? seat.fortID;
    const isFree = FREE.has(tables().getFortTableData(fortTableID)?.bulletID ?? 0);
    const targetNode = isFree ? undefined : SymbolProxy.getInstance().getObjectBySN(iTargetSN);
    const { grand, major, mini } = sExtraData as Partial<BulletData>;
    return {
      self: isSelf,
      fortTableID,
      startPos,
      bulletID: iBulletID,
      bulletType: iBulletType,
      playerID: seat.playerId,
      betCent: iBet,
      attackModeEnum: attackMode,
      bulletInfo: this.getBulletInfoByPlayerID(seat.playerId, iBulletType) ?? this.paidInfo(iBulletType, iBet, rtp),
      bundleID,
      targetNode,
      rotation: targetNode ? rotation : rotation + HALF_TURN,
      odds: [odds],
      grand,
      major,
      mini,
    };
  }

  /** The bullet has waited for this, hidden behind its net. */
  onScSyncStart(sync: SCSyncProtocolData): void {
    if (!this.activity) return;
    const node = this.getBulletNode(sync.bulletId);
    if (node?.getComponent(BulletComponent)!.getBulletTableData().isSyncRecycle) this.playDone(node);
    const type = getBulletType(sync);
    if (tables().getBulletTypeTableData(type)?.isRecycleSN) this.giveBack(sync.playerId, type);
  }

  onSCSyncDone(sync: SCSyncProtocolData): void {
    if (SeatProxy.getInstance().checkPlayerID(sync.playerId)) this.sync.handleSyncData(sync);
  }

  /** He can't pay any more. What is on its way ends without a show, so that he needn't wait. */
  onInsufficientBalanceError(): void {
    this.isInsufficient = true;
    for (const node of this.ownBullets)
      if (node.getComponent(BulletComponent)!.getStatus() === State.Die) this.playDone(node);
  }

  onChangeStateDieStart({ bulletID }: BulletData): void {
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
    if (!this.layer?.isValid || !row) return;
    // Others' numbers begin anew sooner than their last bullet has ended.
    const former = this.bullets.get(data.bulletID);
    if (former) this.playDone(former);
    const node = this.idle.get(row.id)?.pop() ?? this.make(row);
    if (!node) return;
    const scale = data.self ? row.scale : row.otherScale;
    node.children[0]!.setScale(scale, scale, scale);
    this.layer.addChild(node);
    this.bullets.set(data.bulletID, node);
    for (const system of this.systems.values()) system.setStrategy(data);
    const bullet = node.getComponent(BulletComponent)!;
    bullet.reset(data, row, this);
    this.updateMapDone();
    bullet.setStatus(State.Init);
  }

  private make(row: BulletTableData): Node | undefined {
    const prefab = tables().getPrefabTableData(row.bulletResID);
    const body = prefab && TolmoUtil.createPrefabNode(prefab.prefabName, this.layer!.layer);
    if (!body) return undefined;
    const node = new Node(row.enumName);
    node.layer = this.layer!.layer;
    node.active = false;
    body.active = true;
    node.addChild(body);
    node.addComponent(BulletComponent);
    const box = node.addComponent(BoxCollider);
    box.size = new Vec3(row.collisionRectangleWidth, BOX_HEIGHT, row.collisionRectangleHeight);
    box.isTrigger = true;
    return node;
  }

  playDone(node: Node): void {
    const bullet = node.getComponent(BulletComponent);
    const id = bullet?.getData()?.bulletID;
    if (!bullet || id === undefined || this.bullets.get(id) !== node) return;
    this.bullets.delete(id);
    for (const system of this.systems.values()) system.deleteStrategy(id);
    bullet.beforeRecycle();
    node.active = false;
    node.removeFromParent();
    const { enableRecycleLimit, moduleLimit } = tables().getBulletConfigTableData();
    const kind = bullet.getBulletTableData().id;
    const resting = this.idle.get(kind) ?? [];
    this.idle.set(kind, resting);
    if (enableRecycleLimit && resting.length >= moduleLimit) node.destroy();
    else resting.push(node);
    this.updateMapDone();
  }

  cleanAll(): void {
    for (const node of Array.from(this.bullets.values())) this.playDone(node);
  }

  private get dataOfAll(): BulletData[] {
    return Array.from(this.bullets.values(), (node) => node.getComponent(BulletComponent)!.getData());
  }

  private get ownBullets(): Node[] {
    return Array.from(this.bullets.values()).filter((node) => node.getComponent(BulletComponent)!.getData().self);
  }

  private updateMapDone(): void {
    const idle = Array.from(this.idle.values()).reduce((sum, { length }) => sum + length, 0);
    notify(BulletEvent.ON_UPDATE_MAP_DONE, [idle, this.bullets.size]);
    SeatProxy.getInstance().getSelfSeatData()?.setSelfBulletCount(this.ownBullets.length);
  }

  enableStateStrategy(bulletId: number, state: BulletState): void {
    this.systems.get(state)?.enable(bulletId);
  }

  disableStateStrategy(bulletId: number, state: BulletState): void {
    if (state === State.Move) this.systems.get(state)?.disable(bulletId);
  }

  /** Seconds of a frame. */
  update(seconds: number): void {
    const moves = this.systems.get(State.Move)!;
    for (const [id, node] of Array.from(this.bullets)) {
      const bullet = node.getComponent(BulletComponent)!;
      if (bullet.getStatus() === State.Move) moves.updateObject(id, seconds);
      else if (bullet.getStatus() === State.Die && (bullet.waiting += seconds) > PATIENCE) {
        notify(BulletEvent.ON_BULLET_MOVE_END, node);
        notify(BulletEvent.ON_PLAY_DONE, node);
      }
    }
  }

  /** A bullet of the player's has hit nothing, so it has cost nothing. */
  onBulletMoveEnd(node: Node): void {
    const bullet = node.getComponent(BulletComponent)!;
    const { self, playerID: playerId, bulletType, betCent } = bullet.getData();
    if (!self) return;
    this.giveBack(playerId, bulletType);
    if (bulletType !== BulletTypeTableEnum.NormalBullet)
      notify(BulletEvent.ON_SELF_BULLET_RECYCLE, { playerId, bulletType } satisfies BulletRecycleData);
    const seat = SeatProxy.getInstance().getSelfSeatData();
    const type = tables().getBulletTypeTableData(bulletType);
    if (!seat || !type) return;
    const stake = type.isFree ? 0 : NumberUtil.multiply(betCent, type.betRatio);
    if (!type.isFree) seat.deleteDataToHoldCostCentArray(stake);
    tellMiss(bullet.getBulletTableData().missTipID, seat.seatId, stake);
  }
}

/** The sea's node for all that flies. */
export class BulletLayerComponent extends Component {
  override onLoad(): void {
    BulletProxy.getInstance().setLayer(this.node);
  }

  override onDestroy(): void {
    BulletProxy.getInstance().onLayerDestroy(this.node);
  }
}

script('BulletProxy', { BulletLayerComponent });
