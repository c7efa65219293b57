import { SceneNode, type Drawing } from '../../../../../engine/index';

/** An amount in the game's own letters. It is drawn anew only when it has changed. */
export class AmountText {
  readonly node: SceneNode;
  private shown = '';

  constructor(
    parent: SceneNode,
    private readonly write: (draw: Drawing, amount: string) => void,
  ) {
    this.node = parent.add(new SceneNode('amount'));
    this.node.input = 'off';
    this.node.visible = false;
  }

  /** An empty one hides it. */
  show(amount: string): void {
    if (amount === this.shown) return;
    this.shown = amount;
    this.node.visible = amount !== '';
    this.node.draw.clear();
    if (amount) this.write(this.node.draw, amount);
  }
}
