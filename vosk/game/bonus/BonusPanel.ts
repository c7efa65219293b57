/*
 * A dark window over the game, which its owner fills through content. It is built once and stays
 * hidden until open; closing only makes its node inactive, so whatever hangs in content is still
 * there the next time.
 */
import { PointerShield, tween, UIOpacity, type Node } from '../../../hosted/engine';
import { letGo } from '../hand/let-go';
import { CoversWindow } from '../room/CoversWindow';
import { HEIGHT, WIDTH } from '../room/Layers';
import { addNode, setBox } from '../../../hosted/kit/nodes';

const MIDDLE = { x: WIDTH / 2, y: HEIGHT / 2 };
const SHADE = '#04121fb0';
const FADE_SECONDS = 0.25;

/** Lies over the whole game, which goes on darkly below it, and keeps the pointer. */
export class BonusPanel {
  /** Counts from the middle of the screen. */
  readonly content: Node;
  readonly node: Node;
  private readonly opacity: UIOpacity;

  constructor(parent: Node, name: string) {
    this.node = addNode(parent, name, MIDDLE);
    setBox(this.node, [WIDTH, HEIGHT]);
    // The node sits in the middle of the screen, so the shade has to begin half a screen before it
    // in both directions.
    this.node.view.draw.rect(-MIDDLE.x, -MIDDLE.y, WIDTH, HEIGHT, { fill: SHADE });
    this.node.addComponent(PointerShield);
    this.opacity = this.node.addComponent(UIOpacity);
    this.node.addComponent(CoversWindow).paint(SHADE);
    this.content = addNode(this.node, 'content');
    this.node.active = false;
  }

  get isOpen(): boolean {
    return this.node.active;
  }

  open(): void {
    letGo();
    this.node.active = true;
    // Set back each time, since the last opening left it at 255 and there would be nothing to
    // fade.
    this.opacity.opacity = 0;
    tween(this.opacity).to(FADE_SECONDS, { opacity: 255 }).start();
  }

  close(): void {
    this.node.active = false;
  }
}
