/*
 * Keeps a lock sign view for the player's own cannon and puts it on the node he aims at. The two
 * layer components report their nodes on load, and the proxy is ready only when both are there,
 * because a view is built on the pair. The view's class comes from the tables by way of the
 * cannon's ID. Notifications then set or drop its target, those for other seats being filtered
 * out.
 */
import { Component, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { BattleEvent } from '../../framework/events';
import { JsUtil, RootMediator, type EventMap } from '../../framework/mvc';
import { tables } from '../../tables/TableProxy';
import { BattleProxy, whileInBattle } from '../BattleProxy';
import { SeatEvent } from '../seats/events';
import { SeatProxy } from '../seats/SeatProxy';
import { AttackLockSignEvent, type AttackTargetObj } from './events';
import './lock-signs';
import type { LockSignView } from './lock-signs';

export const AttackLockSignLayerType = { UP: 1, DOWN: 2 } as const;
type LayerType = (typeof AttackLockSignLayerType)[keyof typeof AttackLockSignLayerType];

/** Shows what the player's cannon is locked on. Tables say which sign a cannon has; others' are never shown. */
export class AttackLockSignProxy extends BattleProxy {
  static override readonly NAME = 'AttackLockSignProxy';

  private readonly layers = new Map<LayerType, Node>();
  private kind = 0;
  private view: LockSignView | undefined;

  protected override get isReady(): boolean {
    return this.layers.size === 2;
  }

  setLayer(type: LayerType, layer: Node): void {
    this.layers.set(type, layer);
    this.check();
  }

  onLayerDestroy(type: LayerType, layer: Node): void {
    // A new layer of the same type may have loaded before the old one is destroyed; the comparison
    // keeps the old one from removing it.
    if (this.layers.get(type) === layer) this.layers.delete(type);
  }

  protected override begin(): void {
    this.updateFort();
  }

  protected override end(): void {
    this.view?.recycleNode();
    this.view = undefined;
    // Without this the next begin() would find the same kind again, skip the table and build no
    // view.
    this.kind = 0;
  }

  private isOwn(seatId: number): boolean {
    return this.activity && seatId === SeatProxy.getInstance().selfSeatID;
  }

  onFortIDChanged(seatId: number): void {
    if (this.isOwn(seatId)) this.updateFort();
  }

  private updateFort(): void {
    this.forceStopPlay();
    const { fortID } = SeatProxy.getInstance().getSelfSeatData()!;
    const kind = tables().getAttackLockSignSetTableData(fortID)?.lockSignID ?? 0;
    // A kind that is already shown gives no row, so its view is kept: going from a cannon with
    // sign 2 to another with sign 2 builds nothing.
    const row = kind && kind !== this.kind ? tables().getAttackLockSignTableData(kind) : null;
    const View =
      row && (JsUtil.getClassByName(row.viewHandle) as (new (up: Node, down: Node) => LockSignView) | undefined);
    if (!View) return;
    this.view?.recycleNode();
    this.kind = kind;
    const { UP, DOWN } = AttackLockSignLayerType;
    this.view = new View(this.layers.get(UP)!, this.layers.get(DOWN)!);
  }

  setTarget({ seatId, node }: AttackTargetObj): void {
    // An aim without a node is ignored here; dropping one is the task of deleteTarget().
    if (node && this.isOwn(seatId)) this.view?.setTarget(node);
  }

  deleteTarget(seatId: number): void {
    if (this.isOwn(seatId)) this.forceStopPlay();
  }

  forceStopPlay(): void {
    this.view?.deleteTarget();
  }
}

export class AttackLockSignMediator extends RootMediator {
  static override readonly NAME = 'AttackLockSignMediator';

  override registerNotification(): EventMap {
    const signs = () => AttackLockSignProxy.getInstance();
    return {
      ...whileInBattle(signs),
      [SeatEvent.ON_FORT_ID_CHANGED]: (seatId: number) => signs().onFortIDChanged(seatId),
      [AttackLockSignEvent.SET_TARGET]: (aim: AttackTargetObj) => signs().setTarget(aim),
      [AttackLockSignEvent.DELETE_TARGET]: (seatId: number) => signs().deleteTarget(seatId),
      [BattleEvent.CHANGE_BACKGROUND]: () => signs().forceStopPlay(),
    };
  }
}

/**
 * The type is fixed by the closure, so both layers share this code and still report under their
 * own keys.
 */
const layerOf = (type: LayerType) =>
  class extends Component {
    override onLoad(): void {
      AttackLockSignProxy.getInstance().setLayer(type, this.node);
    }

    override onDestroy(): void {
      AttackLockSignProxy.getInstance().onLayerDestroy(type, this.node);
    }
  };

script('AttackLockSignLayer', {
  AttackLockSignUpLayerComponent: layerOf(AttackLockSignLayerType.UP),
  AttackLockSignLayerComponent: layerOf(AttackLockSignLayerType.DOWN),
});
