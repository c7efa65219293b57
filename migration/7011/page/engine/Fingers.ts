import { DoubleTap } from '../../../../engine/DoubleTap';
import { mirror7011PreviewFit, MIRROR7011_DESIGN } from '../../../../v2/src/mirror7011/screen';
import type { Point } from '../../../../v2/src/records/geometry';
import { canvas } from '../document';
import type { Engine, EngineSide, Node, Touch } from './members';
import { areaOf, contains, fromScreen, fromWorld } from './places';

type Hear = (touch: Touch) => void;

/**
 * Finds by itself which node of the flat screen a finger presses. Engines tell of touches in ways of their own, and let some
 * of them through to what lies below.
 */
export class Fingers {
  private readonly heard = new Map<Node, Set<Hear>>();
  private readonly pressed = new Map<number, Node>();
  private isListening = false;

  constructor(private readonly cc: Engine) {}

  readonly onTouch: EngineSide['onTouch'] = (node, hear) => {
    if (!this.isListening) this.listen();
    const all = this.heard.get(node) ?? new Set();
    this.heard.set(node, all.add(hear));
    return () => {
      all.delete(hear);
      if (all.size === 0) this.heard.delete(node);
    };
  };

  private listen(): void {
    this.isListening = true;
    const picture = canvas();
    const doubleTap = new DoubleTap((place) => this.nodeAt(pointOf(place)));
    picture.addEventListener('pointerdown', (event) => {
      const node = event.button > 0 || doubleTap.isSecond(event) ? undefined : this.nodeAt(pointOf(event));
      if (!node) return;
      // Outside the page, too, the finger is heard of.
      picture.setPointerCapture(event.pointerId);
      this.pressed.set(event.pointerId, node);
      this.tell(node, 'start', event);
    });
    picture.addEventListener('pointermove', (event) => {
      const node = this.pressed.get(event.pointerId);
      if (node) this.tell(node, 'move', event);
    });
    const lift = (event: PointerEvent) => {
      doubleTap.lift(event);
      const node = this.pressed.get(event.pointerId);
      this.pressed.delete(event.pointerId);
      const isOver = event.type === 'pointerup' && node === this.nodeAt(pointOf(event));
      if (node) this.tell(node, isOver ? 'end' : 'cancel', event);
    };
    for (const type of ['pointerup', 'pointercancel'] as const) picture.addEventListener(type, lift);
  }

  private tell(node: Node, type: Touch['type'], event: PointerEvent): void {
    const touch = { type, pointerId: event.pointerId, point: pointOf(event) };
    for (const hear of Array.from(this.heard.get(node) ?? [])) hear(touch);
  }

  /** The uppermost of those that listen. */
  private nodeAt(point: Point): Node | undefined {
    let found: Node | undefined;
    for (const node of Array.from(this.heard.keys())) {
      if (!node.isValid) this.heard.delete(node);
      else if (node.activeInHierarchy && this.covers(node, point) && (!found || liesOver(node, found))) found = node;
    }
    return found;
  }

  private covers(node: Node, point: Point): boolean {
    const box = node.getComponent(this.cc.UITransform);
    const { x, y } = fromScreen(node, point);
    return box !== null && contains(areaOf(box), fromWorld(node, { x, y, z: node.worldPosition.z }));
  }
}

/** On the flat screen, from its middle. */
function pointOf(place: Point): Point {
  const { left, top, width, height } = canvas().getBoundingClientRect();
  const { x, y, scale } = mirror7011PreviewFit(width, height);
  return {
    x: (place.x - left - x) / scale - MIRROR7011_DESIGN.width / 2,
    y: MIRROR7011_DESIGN.height / 2 - (place.y - top - y) / scale,
  };
}

/** Places among the children of each parent, from the top of the tree down. */
const placesOf = (node: Node): number[] =>
  node.parent ? [...placesOf(node.parent), node.parent.children.indexOf(node)] : [];

/** Children lie over their parents, later ones over earlier ones. */
function liesOver(one: Node, other: Node): boolean {
  const [places, others] = [placesOf(one), placesOf(other)];
  const parts = places.findIndex((place, i) => place !== others[i]);
  return parts >= 0 && !(places[parts]! < others[parts]!);
}
