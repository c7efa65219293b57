import { BoxCollider, Component, Vec3, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { RootMediator, type EventMap } from '../../framework/mvc';
import { BattleProxy, whileInBattle } from '../BattleProxy';

/** Lies beside a box and knows whose it is. */
export class CollideComponent extends Component {
  static readonly NAME = 'CollideComponent';
  private target: Node | undefined;

  setTargetNode(node: Node | undefined): void {
    this.target = node;
  }

  getTargetNode(): Node | undefined {
    return this.target;
  }
}

/** Targets bend and turn while they swim, and shots have a size, too. */
const SLACK = 1.5;

/** How far a corner of a box is from its target's middle. */
function farthest({ node, center, size }: BoxCollider, target: Node): number {
  const { x, y, z } = target.worldPosition;
  return Math.max(
    ...[-0.5, 0.5].map((side) => {
      const corner = node.toWorld(
        new Vec3(center.x + size.x * side, center.y + size.y * side, center.z + size.z * side),
      );
      return Math.hypot(corner.x - x, corner.y - y, corner.z - z);
    }),
  );
}

/** The boxes by which a target is hit. */
export class CollideSymbolComponent extends Component {
  static readonly NAME = 'CollideSymbolComponent';
  private boxes: BoxCollider[] = [];
  private reach = 0;

  reset(): void {
    this.boxes = this.node.getComponentsInChildren(BoxCollider);
    this.reach = SLACK * Math.max(0, ...this.boxes.map((box) => farthest(box, this.node)));
    for (const box of this.boxes) {
      box.isTrigger = true;
      const owner = box.node.getComponent(CollideComponent) ?? box.node.addComponent(CollideComponent);
      owner.setTargetNode(this.node);
    }
    this.openBoxNode();
  }

  beforeRecycle(): void {
    for (const { node } of this.boxes) node.getComponent(CollideComponent)?.setTargetNode(undefined);
    this.boxes = [];
  }

  getBoxes(): readonly BoxCollider[] {
    return this.boxes;
  }

  /** Whether a place is so near that it is worth looking closer: most shots are far from most targets. */
  isNear({ x, z }: Readonly<Vec3>): boolean {
    const { position } = this.node;
    return Math.abs(x - position.x) < this.reach && Math.abs(z - position.z) < this.reach;
  }

  /** Shots pass through it. */
  closeBoxNode(): void {
    for (const { node } of this.boxes) node.active = false;
  }

  openBoxNode(): void {
    for (const { node } of this.boxes) node.active = true;
  }
}

/** Says what a contact between a bullet and a target means. */
export interface CollideHandle {
  handleCollide(bullet: Node, target: Node): boolean;
  /** Whether it counts as a hit. */
  handleHit(bullet: Node, target: Node): boolean;
}

/** Lets contacts count while the player sits in a battle. */
export class CollideProxy extends BattleProxy {
  static override readonly NAME = 'CollideProxy';
  private handler: CollideHandle | undefined;

  setCollideHandle(handler: CollideHandle): void {
    this.handler = handler;
  }

  handleCollide(bullet: Node, target: Node): boolean {
    return this.handler?.handleCollide(bullet, target) ?? false;
  }

  handleHit(bullet: Node, target: Node): boolean {
    return this.activity && (this.handler?.handleHit(bullet, target) ?? false);
  }
}

export class CollideMediator extends RootMediator {
  static override readonly NAME = 'CollideMediator';

  override registerNotification(): EventMap {
    return whileInBattle(() => CollideProxy.getInstance());
  }
}

script('CollideProxy', { CollideComponent, CollideSymbolComponent });
