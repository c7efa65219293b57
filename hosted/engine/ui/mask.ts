import { SceneNode } from '../../../engine/index';
import { Graphics } from '../draw/graphics';
import { paintSoon } from '../draw/renderable';
import { Component } from '../node/component';
import { boxOf } from '../node/ui-transform';

const TYPES = {
  RECT: 0,
  ELLIPSE: 1,
  /** What the node's `Graphics` draw, which aren't seen themselves meanwhile. */
  GRAPHICS: 2,
} as const;
const SEGMENTS = 48;

/** Shows its node and all below it only within the node's box, the ellipse that fills it, or what is drawn on it. */
export class Mask extends Component {
  static readonly Type = TYPES;
  static override readonly saved = ['enabled', 'type', 'inverted'];

  #type: number = TYPES.RECT;
  #inverted = false;
  #waits = false;
  #building = false;
  #ellipse: SceneNode | undefined;

  get type(): number {
    return this.#type;
  }
  set type(type: number) {
    this.#type = type;
    this.#follow();
  }

  /** Shows what the ellipse or the drawing leaves out: strokes then rub a cover away. */
  get inverted(): boolean {
    return this.#inverted;
  }
  set inverted(inverted: boolean) {
    this.#inverted = inverted;
    this.#follow();
  }

  /** Whether it hides anything at present. */
  get hasGraphics(): boolean {
    return !!(this.node.view.clip ?? this.node.view.mask);
  }

  override onEnable(): void {
    this.repaint();
  }

  override onDisable(): void {
    // Taken from a hidden node too: it may come back without it.
    this.#clear();
  }

  override onBoxChanged(): void {
    if (!this.#building) this.#follow();
  }

  #follow(): void {
    if (this.#waits || !this.node?.activeInHierarchy) return;
    this.#waits = true;
    paintSoon(this);
  }

  repaint(): void {
    this.#waits = false;
    if (!this.enabledInHierarchy) return;
    // Whoever has put himself around it may lend the node another box meanwhile.
    this.#building = true;
    try {
      this.updateGraphics();
    } finally {
      this.#building = false;
    }
  }

  /** Shapes the mask by the size and anchor that the node's box has now. */
  updateGraphics(): void {
    const { contentSize, anchorPoint } = boxOf(this.node);
    const { width, height } = contentSize;
    const area = { x: -width * anchorPoint.x, y: height * (anchorPoint.y - 1), width, height };
    const { view } = this.node;
    if (this.#type === TYPES.RECT) {
      this.#dropMask();
      view.clip = area;
      return;
    }
    view.clip = undefined;
    if (this.#type === TYPES.GRAPHICS) {
      const drawn = this.node.getComponent(Graphics) ?? this.node.addComponent(Graphics);
      view.mask = drawn.lend();
    } else {
      const points = Array.from({ length: SEGMENTS }, (_, i) => (i / SEGMENTS) * Math.PI * 2).flatMap((angle) => [
        area.x + (area.width * (1 + Math.cos(angle))) / 2,
        area.y + (area.height * (1 + Math.sin(angle))) / 2,
      ]);
      this.#ellipse ??= new SceneNode();
      view.mask = this.#ellipse;
      this.#ellipse.draw.clear().polygon(points, { fill: '#ffffff' });
    }
    view.invertMask(this.#inverted);
  }

  #dropMask(): void {
    const { view } = this.node;
    view.mask = undefined;
    view.invertMask(false);
    this.#ellipse?.destroy();
    this.#ellipse = undefined;
  }

  #clear(): void {
    this.node.view.clip = undefined;
    this.#dropMask();
  }
}
