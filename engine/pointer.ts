import { DoubleTap } from './DoubleTap';
import type { Point } from './geometry';
import { hitTest, touched } from './hit-test';
import { SceneNode } from './node/node';
import { bubble, type PointerFacts } from './node/events';

/** What the pointer needs of its stage. */
export interface PointerGround {
  readonly root: SceneNode;
  readonly canvas: HTMLCanvasElement;
  fromWindow(point: Point): Point;
  /** The pointer was seen here, over the canvas or any other part of the page. */
  pointerAt(point: Point): void;
  pointerLeft(pointerId: number): void;
}

interface Pointer {
  /** The node that was pressed. It gets the moves and the release too, wherever they happen. */
  pressed?: SceneNode;
  /** The innermost node under the pointer and its ancestors. */
  over: SceneNode[];
  last: PointerFacts;
}

/** Turns the page's pointer events into events of the nodes, until the signal ends it. */
export function followPointer(ground: PointerGround, signal: AbortSignal): void {
  const { root, canvas } = ground;
  const pointers = new Map<number, Pointer>();
  /** Where events go that belong to a node which has left the stage meanwhile: to the stage alone. */
  const displayed = (node: SceneNode | undefined) => (node?.displayed ? node : root);

  function seen(event: PointerEvent): Pointer & { last: Point } {
    const last = { ...facts(event), pointerId: event.pointerId };
    ground.pointerAt(last);
    const state = Object.assign(pointers.get(event.pointerId) ?? { over: [] }, { last });
    pointers.set(event.pointerId, state);
    return state;
  }

  const facts = (event: MouseEvent) => ({
    ...ground.fromWindow({ x: event.clientX, y: event.clientY }),
    trusted: event.isTrusted,
  });

  function release(state: Pointer, releasedOn?: SceneNode): void {
    const { pressed, last } = state;
    if (!pressed) return;
    state.pressed = undefined;
    bubble(displayed(pressed), 'up', last);
    // As in a page: pressed on a button's icon and released on its rim is a click on the button.
    const clicked = releasedOn && ancestry(releasedOn).find((node) => node.contains(pressed));
    if (clicked) bubble(clicked, 'click', last);
  }

  const doubleTap = new DoubleTap((place) => {
    const element = document.elementFromPoint(place.x, place.y);
    return element === canvas ? (touched(root, ground.fromWindow(place)) ?? root) : element;
  }, isSameControl);

  const onWindow = <K extends keyof WindowEventMap>(type: K, listener: (event: WindowEventMap[K]) => void) =>
    // In the capture phase, so that nothing in the page keeps a release from the nodes.
    window.addEventListener(type, listener, { capture: true, passive: true, signal });

  onWindow('pointerdown', (event) => {
    const state = seen(event);
    if (event.button !== 0 || doubleTap.isSecond(event) || event.target !== canvas) return;
    const target = touched(root, state.last);
    hover(state, target);
    state.pressed = displayed(target);
    bubble(state.pressed, 'down', state.last);
  });

  onWindow('pointermove', (event) => {
    const state = seen(event);
    if (event.target !== canvas && !state.pressed) return;
    const target = touched(root, state.last);
    hover(state, target);
    bubble(displayed(state.pressed ?? target), 'move', state.last);
  });

  onWindow('pointerup', (event) => {
    const state = seen(event);
    doubleTap.lift(event);
    release(state, event.target === canvas ? displayed(touched(root, state.last)) : undefined);
    if (event.pointerType !== 'mouse') forget(event.pointerId, state);
  });

  onWindow('pointercancel', (event) => {
    const state = seen(event);
    release(state);
    forget(event.pointerId, state);
  });

  // This window is not told of a release that happens in another one.
  onWindow('blur', (event) => {
    if (event.target === window) for (const state of pointers.values()) release(state);
  });

  function forget(id: number, state: Pointer): void {
    hover(state, undefined);
    pointers.delete(id);
  }

  canvas.addEventListener(
    'pointerleave',
    (event) => {
      hover(seen(event), undefined);
      ground.pointerLeft(event.pointerId);
    },
    { signal },
  );

  canvas.addEventListener(
    'wheel',
    (event) => {
      const about = { ...facts(event), deltaY: event.deltaY };
      bubble(displayed(hitTest(root, about)), 'wheel', about);
    },
    { passive: true, signal },
  );
}

/** Tells the nodes that the pointer came over or left; `target` is the innermost one under it now. */
function hover(state: Pointer, target: SceneNode | undefined): void {
  const before = state.over;
  const now = target ? ancestry(target) : [];
  state.over = now;
  for (const node of before) if (!now.includes(node)) tell(node, 'out', state.last);
  for (const node of now.slice().reverse()) if (!before.includes(node)) tell(node, 'over', state.last);
}

/** An event for one node alone. */
function tell(node: SceneNode, type: 'over' | 'out', last: PointerFacts): void {
  node.emit(type, {
    pointerId: 0,
    x: 0,
    y: 0,
    deltaY: 0,
    trusted: true,
    ...last,
    type,
    target: node,
    currentTarget: node,
    stop: () => {},
  });
}

/** Screens make their buttons anew, as when a page is turned. */
const isSameControl = (one: unknown, other: unknown): boolean =>
  one === other ||
  (one instanceof SceneNode && other instanceof SceneNode && one.name !== '' && one.name === other.name);

function ancestry(node: SceneNode): SceneNode[] {
  return node.parent ? [node, ...ancestry(node.parent)] : [node];
}
