/*
 * How many free bullets are left to whoever fires some.
 */
import { Label, Node, Tween, tween, UIOpacity } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { RootMediator, type EventMap } from '../../framework/mvc';
import { ProtocolEvent } from '../../protocol/events';
import type { SCFireProtocolData } from '../../protocol/ProtocolProxy';
import { bulletTypeOf, getAddMagazineEntityArray, type SCSyncProtocolData } from '../../protocol/sync';
import { BulletTypeTableEnum, type BulletCountTableData } from '../../tables/records/bullets';
import { tables } from '../../tables/TableProxy';
import { CanvasUtil } from '../../util/CanvasUtil';
import { PrefabUtil } from '../../util/table-art';
import { whileInBattle } from '../BattleProxy';
import { layerOf, LayeredProxy } from '../LayeredProxy';
import { FortProxy } from '../forts/FortProxy';
import { SeatEvent } from '../seats/events';
import type { SeatData } from '../seats/SeatData';
import { SeatProxy } from '../seats/SeatProxy';
import { BulletProxy } from './BulletProxy';
import { BulletUtil, type BulletRecycleData } from './BulletData';
import { BulletEvent } from './events';

const { Bazooka } = BulletTypeTableEnum;
/** Beside the cannon, which may point anywhere. On the screen's right side the buttons would cover it: it changes sides. */
const BESIDE = [112, 52] as const;

/** The count of one seat. */
class BulletCountView {
  private readonly node = new Node('BulletCount');
  private readonly label: Label | null;

  /**
   * The place is read once, here. A view doesn't follow its cannon afterwards.
   */
  constructor(
    parent: Node,
    place: Node,
    private readonly row: BulletCountTableData,
    isSelf: boolean,
  ) {
    this.node.layer = parent.layer;
    parent.addChild(this.node);
    PrefabUtil.attachPrefabByID(row.resID, this.node);
    this.label = this.node.getComponentInChildren(Label);
    if (!isSelf && row.isAlphaByOther) this.node.addComponent(UIOpacity).opacity = row.otherOpacity;
    const { x, y } = CanvasUtil.getVecPosition(place);
    // A cannon at x = 900 gets its count at 788, to its left; one at x = 50 gets it at 162, to its
    // right. Exactly 112 still goes to the right.
    this.node.setPosition(x > BESIDE[0] ? x - BESIDE[0] : x + BESIDE[0], y + BESIDE[1]);
    this.node.setScale(0, 0);
    this.sizeTo(1, row.changeElapsedTime);
  }

  private sizeTo(scale: number, seconds: number) {
    // Shots may follow each other faster than the scale settles, and two tweens would then pull at
    // it together.
    Tween.stopAllByTarget(this.node);
    const grown = tween(this.node).to(seconds, { scale: { x: scale, y: scale } }, { easing: 'quadOut' });
    return grown.start();
  }

  /**
   * Jumps to a larger size at once and shrinks back to 1, so that each change is seen: half as
   * large again after a refill, 12 percent for a plain shot.
   */
  show(count: number, isRefilled: boolean): void {
    if (this.label) this.label.string = String(count);
    const { changeElapsedTime, retriggerElapsedTime } = this.row;
    const by = isRefilled ? 1.5 : 1.12;
    this.node.setScale(by, by);
    this.sizeTo(1, isRefilled ? retriggerElapsedTime : changeElapsedTime);
  }

  /** He fires other bullets again. */
  leave(): void {
    // The node is destroyed only when it has shrunk to nothing. The proxy has forgotten the view
    // by then.
    this.sizeTo(0, this.row.normalChangeElapsedTime).call(() => this.disable());
  }

  disable(): void {
    Tween.stopAllByTarget(this.node);
    this.node.destroy();
  }
}

/**
 * Holds at most one view for each seat, made by the first `show`. A view ends by shrinking away
 * when the seat changes to other bullets, or at once when the seat or the battle goes.
 */
export class BulletCountProxy extends LayeredProxy {
  static override readonly NAME = 'BulletCountProxy';
  private readonly views = new Map<number, BulletCountView>();

  protected override end(): void {
    for (const view of this.views.values()) view.disable();
    this.views.clear();
  }

  private show({ seatId, isSelf }: SeatData, count: number, isRefilled = false): void {
    const place = FortProxy.getInstance().getPlace(seatId);
    const set = tables().getBulletCountSetTableData(Bazooka);
    const row = set && tables().getBulletCountTableData(set.bulletCountID);
    // All is checked before a view is made, so a missing row or cannon leaves no empty node
    // behind.
    if (!this.activity || !this.layer?.isValid || !place || !row) return;
    // Place, row and `isSelf` matter only for a new view; one that exists keeps what it was made
    // with.
    const view = this.views.get(seatId) ?? new BulletCountView(this.layer, place, row, isSelf);
    this.views.set(seatId, view);
    view.show(Math.max(0, count), isRefilled);
  }

  onFireDone({ iPlayerID, iBulletID, iBulletType, isSelf }: SCFireProtocolData): void {
    const seat = SeatProxy.getInstance().getSeatDataByPlayerId(iPlayerID);
    // Both must match. A shot fired just before he changed his cannon would otherwise bring back a
    // count that `onFortChanged` has taken away.
    if (iBulletType !== Bazooka || seat?.bulletType !== Bazooka) return;
    // Others' bullets count down to 0.
    const left = isSelf
      ? BulletProxy.getInstance().getRemainBulletCount(iPlayerID, iBulletType)
      : BulletUtil.getBulletNumber(iBulletID);
    this.show(seat, left);
  }

  /** A hit has given bullets. Those who fire some already see them grow in number. */
  onSyncDone(sync: SCSyncProtocolData): void {
    const seat = SeatProxy.getInstance().getSeatDataByPlayerId(sync.playerId);
    const magazine = getAddMagazineEntityArray(sync).find(
      ({ bulletInfo }) => bulletTypeOf(bulletInfo.bulletType) === Bazooka,
    );
    // Whether the seat already has a view decides between the large jump of a refill and the small
    // one of a first appearance.
    if (seat && magazine) this.show(seat, magazine.count, this.views.has(seat.seatId));
  }

  /** One that has hit nothing is his again. */
  onBulletEnd({ playerId, bulletType }: BulletRecycleData): void {
    const seat = SeatProxy.getInstance().getSeatDataByPlayerId(playerId);
    // Only refreshes a count that is still there. A bullet that comes back after he has changed to
    // others must not open a new one.
    if (seat && bulletType === Bazooka && this.views.has(seat.seatId))
      this.show(seat, BulletProxy.getInstance().getRemainBulletCount(playerId, bulletType));
  }

  onFortChanged(seatId: number): void {
    // A change of cannon that still fires this kind keeps the count.
    if (SeatProxy.getInstance().getSeatDataBySeatId(seatId)?.bulletType === Bazooka) return;
    this.views.get(seatId)?.leave();
    // Forgotten at once, though it is still shrinking: if he returns to this kind meanwhile,
    // `show` makes a new view and the old one can't destroy it.
    this.views.delete(seatId);
  }

  removeSeat(seatId: number): void {
    // The seat is gone, so there is no shrinking to watch.
    this.views.get(seatId)?.disable();
    this.views.delete(seatId);
  }
}

export class BulletCountMediator extends RootMediator {
  static override readonly NAME = 'BulletCountMediator';

  override registerNotification(): EventMap {
    // Asked for anew with each message, so the map of handlers holds no proxy of its own.
    const counts = () => BulletCountProxy.getInstance();
    return {
      ...whileInBattle(counts),
      [ProtocolEvent.ON_SET_SC_FIRE_DONE]: (fire: SCFireProtocolData) => counts().onFireDone(fire),
      [ProtocolEvent.ON_SET_SC_SYNC_DONE]: (sync: SCSyncProtocolData) => counts().onSyncDone(sync),
      [BulletEvent.ON_SELF_BULLET_RECYCLE]: (bullet: BulletRecycleData) => counts().onBulletEnd(bullet),
      [SeatEvent.ON_FORT_ID_CHANGED]: (seatId: number) => counts().onFortChanged(seatId),
      [SeatEvent.DELETE_OTHER_SEAT_DATA_DONE]: ({ seatId }: SeatData) => counts().removeSeat(seatId),
    };
  }
}

export class BulletCountLayerComponent extends layerOf(() => BulletCountProxy.getInstance()) {}

script('BulletCount', { BulletCountLayerComponent });
