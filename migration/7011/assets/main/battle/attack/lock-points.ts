import { Component, Vec3, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { JsUtil, registerClasses } from '../../framework/mvc';
import { tables } from '../../tables/TableProxy';
import { SymbolComponent, type ReusedPart } from '../targets/SymbolComponent';

/** Marks the node of a target's model at which others aim. Pages around the game look for it, too. */
export class LockSymbolComponent extends Component {}

/** Knows where a target is aimed at. Each answer is written into the one before. */
interface LockPoint {
  updateLockNode(root: Node): void;
  getLockPoint(): Vec3;
}

/** At its root, as far away from it as its kind says. */
class RootNodeSymbolLockPoint implements LockPoint {
  private root!: Node;
  private shift = Vec3.ZERO;
  private readonly point = new Vec3();

  updateLockNode(root: Node): void {
    this.root = root;
    const { lockPointShiftX, lockPointShiftY, lockPointShiftZ } = root
      .getComponent(SymbolComponent)!
      .getSymbolTableData();
    this.shift = new Vec3(lockPointShiftX, lockPointShiftY, lockPointShiftZ);
  }

  getLockPoint(): Vec3 {
    return this.root.getWorldPosition(this.point).add(this.shift);
  }
}

/** At the node that its model has for this. One without it is aimed at its root. */
class LockNodeSymbolLockPoint extends RootNodeSymbolLockPoint {
  private lockNode: Node | undefined;
  private readonly place = new Vec3();

  override updateLockNode(root: Node): void {
    super.updateLockNode(root);
    const marks = root.children.map((child) => child.getComponentInChildren(LockSymbolComponent));
    this.lockNode = marks.find((mark) => mark !== null)?.node;
  }

  override getLockPoint(): Vec3 {
    return this.lockNode ? this.lockNode.getWorldPosition(this.place) : super.getLockPoint();
  }
}

/** Where locks, sights and hits of a target are shown. */
export class LockPointSymbolComponent extends Component implements ReusedPart {
  private strategy: LockPoint | undefined;

  reset(): void {
    const { lockPointType } = this.getComponent(SymbolComponent)!.getSymbolTableData();
    const kind = lockPointType ? tables().getSymbolLockPointStrategyTypeTableData(lockPointType) : null;
    const Strategy = kind && JsUtil.getClassByName<LockPoint>(kind.className);
    this.strategy = new (Strategy ?? RootNodeSymbolLockPoint)();
    this.strategy.updateLockNode(this.node);
  }

  beforeRecycle(): void {}

  /** In the world. Copy it to keep it. */
  getLockPoint(): Vec3 {
    return this.strategy!.getLockPoint();
  }
}

registerClasses({ RootNodeSymbolLockPoint, LockNodeSymbolLockPoint });
script('LockPoint', { LockPointSymbolComponent, LockSymbolComponent });
