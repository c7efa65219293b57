/*
 * Builds one card as a stack of layers under a single node: the plain ground, the pointer
 * highlight, the chosen look with its tick, then the icon. Choosing and highlighting only switch
 * layers on and off, so nothing is redrawn after construction. The owner keeps the chosen state
 * and passes it in through `choose`; a press merely calls `press`.
 */
import { SceneNode } from '../../../../../engine/index';
import { around, drawSliced, type Size, type Spot } from '../../../kit/controls/pictures';
import { takePresses } from '../../../kit/controls/presses';
import { BORDERS, type VoskPelkoAutoArt } from './pelko-auto-art';
import { drawArt, type FrameArt } from '../../../kit/picture/frame-art';

interface CardPlan {
  readonly caption: string;
  readonly at: Spot;
  readonly size: Size;
  readonly icon: FrameArt;
  readonly tickAt: Spot;
  readonly touch: Size;
  /** Without one the card can't be pressed. */
  readonly press: (() => void) | undefined;
}

/** A card that lights up under the pointer and has a tick while it is chosen. */
export class ToggleCard {
  readonly node: SceneNode;
  private readonly chosen: SceneNode;
  private readonly touch: SceneNode | undefined;

  constructor(parent: SceneNode, art: VoskPelkoAutoArt, { caption, at, size, icon, tickAt, touch, press }: CardPlan) {
    this.node = parent.add(new SceneNode(caption)).at(...at);
    const layer = (ground: FrameArt) => {
      const node = this.node.add(new SceneNode());
      drawSliced(node, ground, BORDERS.card, around(size));
      return node;
    };
    layer(art.card);
    const over = layer(art.cardOver);
    over.visible = false;
    // The tick is drawn on this layer, so one `visible` flag shows or hides both.
    this.chosen = layer(art.cardChosen);
    drawArt(this.chosen, art.tick, ...tickAt);
    this.choose(false);
    drawArt(this.node.add(new SceneNode()), icon);
    // Without `press` no touch node is made, so the card never highlights and `enable` does
    // nothing.
    if (!press) return;
    this.touch = takePresses(this.node, around(touch), caption, { click: press, hold: () => (over.visible = false) });
    this.touch.on('over', () => (over.visible = true));
  }

  choose(isChosen: boolean): void {
    this.chosen.visible = isChosen;
  }

  enable(isEnabled: boolean): void {
    if (this.touch) this.touch.input = isEnabled ? 'box' : 'off';
  }
}
