import { Node, tween } from '../../../hosted/engine';
import { addText, playMotion } from '../../../hosted/kit/nodes';
import { PassesBeside } from '../room/PassesBeside';
import { TEXTS } from '../texts';

const MIDDLE = { x: 960, y: 586 };

/** What a title says, by the clip of the scene's own one, and in plain words where it has none. */
export interface TitleSpec {
  readonly motion: string;
  readonly words: string;
}

/** Announces a wave of fish, or a boss. */
export class WaveTitle {
  readonly node: Node;

  constructor(
    parent: Node,
    authored: Node | undefined,
    private readonly spec: TitleSpec = { motion: 'FishComing', words: TEXTS.wave },
  ) {
    this.node = authored ?? new Node(spec.motion);
    this.node.active = false;
    parent.addChild(this.node);
    this.node.setPosition(MIDDLE.x, MIDDLE.y);
    this.node.addComponent(PassesBeside);
    if (!authored) addText(this.node, 'text', spec.words, undefined, { size: 120, color: '#ffe278', outline: 6 });
  }

  show(): void {
    const { node } = this;
    node.active = true;
    if (playMotion(node, this.spec.motion) > 0) return;
    node.setScale(0.2, 0.2);
    tween(node)
      .to(0.4, { scale: { x: 1, y: 1 } }, { easing: 'backOut' })
      .start();
  }

  hide(): void {
    this.node.active = false;
  }
}
