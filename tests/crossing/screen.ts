import { SceneNode, type Point, type PointerEvent } from '../../engine/index';
import { hitTest } from '../../engine/hit-test';
import { bubble } from '../../engine/node/events';

const FINGER = { pointerId: 1 };

/** Takes the place of the page's stage: nobody sees it, and its one finger is the test's. */
class Screen {
  readonly root = Object.assign(new SceneNode('stage').size(1280, 720), { isRoot: true });
  readonly visible = true;
  /** A machine that draws no models: rooms show pictures in their place. */
  readonly renderer = { context: { supports: {} } };
  private pressed: SceneNode | undefined;

  /** Only its finger does anything: it never turns, hides or loses the focus. */
  on(type: string, listener: (event: PointerEvent) => void): () => void {
    return type === 'down' || type === 'move' || type === 'up' ? this.root.on(type, listener) : () => {};
  }

  fit(): void {}

  toWindow = (point: Point): Point => point;

  down(at: Point): void {
    this.pressed = hitTest(this.root, at) ?? this.root;
    bubble(this.pressed, 'down', { ...FINGER, ...at });
  }

  up(at: Point): void {
    const { pressed } = this;
    this.pressed = undefined;
    const target = pressed?.displayed ? pressed : this.root;
    bubble(target, 'up', { ...FINGER, ...at });
    if (hitTest(this.root, at) === target) bubble(target, 'click', { ...FINGER, ...at });
  }
}

/** A page has one. */
export const screen = new Screen();
