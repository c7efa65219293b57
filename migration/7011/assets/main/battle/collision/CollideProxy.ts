import { BoxCollider, Component, type Node } from '../../../../../../hosted/engine';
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

/** The boxes by which a target is hit. */
export class CollideSymbolComponent extends Component {
  static readonly NAME = 'CollideSymbolComponent';
  private boxes: BoxCollider[] = [];

  reset(): void {
    this.boxes = this.node.getComponentsInChildren(BoxCollider);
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
