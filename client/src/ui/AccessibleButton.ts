import { NodeScript, type Rect, type SceneNode } from '../../../engine/index';
import { browserDocument, startedStage } from '../platform/RuntimeHost';
import { mouseAllowed } from './nodeChain';
import { TwinGesture, type PointerHandlers } from './TwinGesture';
import { ensureFocusStyle, TWIN_CLASS } from './twinStyle';
import { overlap, TwinView } from './TwinView';

/** Where the page has a twin. */
interface Spot extends Rect {
  readonly order: number;
  readonly touchAction: string;
}

const controls = new Set<AccessibleButton>();
/** Counts for some frames: nobody presses a button as quickly as it moves, and each press looks anew. */
let view: TwinView | undefined;
/** Had the keyboard when something came to lie over them. The latest gets it back, unless the player has moved on. */
let leftOff: readonly HTMLButtonElement[] = [];
/** Shows the twins as soon as the page says that it is ready. */
let statusObserver: MutationObserver | undefined;

/**
 * The twin of a canvas button: a page button that lies exactly over it, for the keyboard, for screen readers and for every
 * click. In the app it does nothing.
 */
export class AccessibleButton extends NodeScript {
  caption = '';
  private element: HTMLButtonElement | undefined;
  private gesture: TwinGesture | undefined;
  private foreground = false;
  private clipNode: SceneNode | undefined;
  private touchAction = 'manipulation';
  private hovered = false;
  private spot: Spot | 'nowhere' | undefined;
  /** The view that it was last brought in line with. */
  private seen: TwinView | undefined;

  /** Brings all twins in line at once: after a dialog opens or closes, or buttons change, outside of a frame. */
  static syncAll(): void {
    view = undefined;
    for (const control of controls) control.sync();
  }

  /** The twin shows from the next frame on. */
  initialize(caption: string): void {
    if (!this.element) this.makeElement();
    this.setCaption(caption);
  }

  setCaption(caption: string): void {
    this.caption = caption;
    if (!this.element || this.element.textContent === caption) return;
    this.element.setAttribute('aria-label', caption);
    this.element.textContent = caption;
  }

  /** For buttons that stay on or off. */
  setPressed(pressed: boolean): void {
    this.element?.setAttribute('aria-pressed', String(pressed));
  }

  /** Puts the twin above its neighbours for good. */
  setForeground(): void {
    this.foreground = true;
    this.sync();
  }

  /** Lets the button follow a press itself instead of being clicked. */
  setPointerHandlers(handlers?: PointerHandlers): void {
    this.gesture?.follow(handlers);
    this.touchAction = handlers ? 'none' : 'manipulation';
  }

  cancelPointerGesture(): void {
    this.gesture?.cancel();
  }

  /** The twin ends at this node's box too, as a list's buttons do at the list's. */
  setClipNode(node: SceneNode | undefined): void {
    this.clipNode = node;
  }

  override onUpdate(): void {
    if (!this.seen || viewNow() !== this.seen) this.sync();
  }

  override onDisable(): void {
    this.hide();
    // A dialog's own buttons go with it: the keyboard returns to what has opened it.
    leftOff = leftOff.filter((each) => each !== this.element);
  }

  override onDestroy(): void {
    this.gesture?.follow(undefined);
    this.element?.remove();
    this.element = undefined;
    controls.delete(this);
    view = undefined;
    if (controls.size > 0) return;
    statusObserver?.disconnect();
    statusObserver = undefined;
  }

  sync(): void {
    const { element, node, clipNode } = this;
    if (!element) return;
    const now = (this.seen = viewNow());
    const layer = now?.layer(node);
    const box = layer === undefined ? undefined : now?.place(node);
    const clip = clipNode ? now?.place(clipNode) : box;
    const place = box && clip && overlap(box, clip);
    if (!place || layer === undefined) return this.hide();
    this.show(element, place, layer < 2200 && this.foreground ? layer + 1 : layer);
    this.setReachable(mouseAllowed(node));
  }

  /** Most buttons stay where they are from frame to frame. */
  private show(element: HTMLButtonElement, { x, y, width, height }: Rect, order: number): void {
    const { spot, touchAction } = this;
    const isThere =
      typeof spot === 'object' &&
      spot.x === x &&
      spot.y === y &&
      spot.width === width &&
      spot.height === height &&
      spot.order === order &&
      spot.touchAction === touchAction;
    if (isThere) return;
    this.spot = { x, y, width, height, order, touchAction };
    element.style.cssText = `left:${x}px;top:${y}px;width:${width}px;height:${height}px;z-index:${order};touch-action:${touchAction}`;
    element.removeAttribute('aria-hidden');
  }

  hide(): void {
    const { element } = this;
    if (!element || this.spot === 'nowhere') return;
    this.gesture?.cancel();
    this.hover(false);
    this.setReachable(false);
    this.spot = 'nowhere';
    element.style.cssText = 'display:none';
    element.setAttribute('aria-hidden', 'true');
  }

  private setReachable(reachable: boolean): void {
    const { element } = this;
    if (!element || element.disabled === !reachable) return;
    const { activeElement, body } = document;
    if (!reachable && activeElement === element) {
      leftOff = [...leftOff, element];
      element.blur();
    }
    element.disabled = !reachable;
    element.tabIndex = reachable ? 0 : -1;
    if (!reachable) return;
    const isLatest = leftOff.at(-1) === element;
    leftOff = leftOff.filter((each) => each !== element);
    if (isLatest && activeElement === body) element.focus();
  }

  private makeElement(): void {
    const element = browserDocument()?.createElement('button');
    if (!element) return;
    ensureFocusStyle();
    this.element = element;
    element.type = 'button';
    element.className = TWIN_CLASS;
    element.addEventListener('click', (event) => this.activate(event));
    // As on the canvas, a finger that is held still opens no menu.
    element.addEventListener('contextmenu', (event) => event.preventDefault());
    element.addEventListener('pointerup', (event) => {
      // Pages make a click of the first finger alone, and that one may be firing.
      if (!event.isPrimary && isOver(element, event)) this.press();
    });
    element.addEventListener('keydown', (event) => {
      // The page makes a click of them; the screen's own keys must not act too.
      if (event.key === 'Enter' || event.key === ' ') event.stopPropagation();
    });
    element.addEventListener('pointerenter', () => this.hover(true));
    element.addEventListener('pointerleave', () => this.hover(false));
    this.gesture = new TwinGesture(element, () => this.pressable());
    this.hide();
    document.body.append(element);
    controls.add(this);
    if (statusObserver) return;
    statusObserver = new MutationObserver(() => AccessibleButton.syncAll());
    statusObserver.observe(document.body, { subtree: true, attributes: true, attributeFilter: ['data-ui-ready'] });
  }

  /** Looks at the screen as it is now, not as it was in the last frame. */
  private pressable(): boolean {
    AccessibleButton.syncAll();
    return this.element?.disabled === false;
  }

  private activate(event: MouseEvent): void {
    if (this.gesture?.swallows(event)) event.preventDefault();
    else this.press();
  }

  private press(): void {
    if (!this.pressable()) return;
    this.node.click();
    AccessibleButton.syncAll();
  }

  /** The twin keeps the pointer from the canvas, so it tells the canvas button when the pointer comes and goes. */
  private hover(over: boolean): void {
    if (over === this.hovered) return;
    this.hovered = over;
    const type = over ? 'over' : 'out';
    const { node } = this;
    const nowhere = { pointerId: 0, x: 0, y: 0, deltaY: 0, trusted: true, stop: () => {} };
    node.emit(type, { ...nowhere, type, target: node, currentTarget: node });
  }
}

function isOver(element: HTMLElement, { clientX: x, clientY: y }: PointerEvent): boolean {
  const { left, right, top, bottom } = element.getBoundingClientRect();
  return x >= left && x <= right && y >= top && y <= bottom;
}

function viewNow(): TwinView | undefined {
  const stage = startedStage();
  if (stage && !view?.isOf(stage)) {
    view = new TwinView(
      stage,
      Array.from(controls, ({ node }) => node),
    );
  }
  return stage && view;
}

/** Gives the node a twin, or its twin another caption. */
export function attachAccessibleButton(node: SceneNode, caption: string): AccessibleButton {
  const twin = node.script(AccessibleButton) ?? node.addScript(new AccessibleButton());
  twin.initialize(caption);
  return twin;
}
