import { Vec2, type XY } from '../math';
import { Component } from '../node/component';
import type { Node } from '../node/node';
import { boxOf } from '../node/ui-transform';
import type { NodeTouch } from '../node/touch';
import { Tween, tween } from '../tween/tween';
import { callHandlers, type ClickHandler } from './handlers';

const EVENTS = { SCROLLING: 'scrolling', SCROLL_ENDED: 'scroll-ended' } as const;
/** Less is a click on what lies in the content. */
const SLACK = 8;
/** How much of its speed the content loses in a second, and the speed at which it stands. */
const FRICTION = 0.04;
const SLOWEST = 20;

/** Lets the player push a content that is larger than the node's box. A `Mask` on the node or its parent hides the rest. */
export class ScrollView extends Component {
  static readonly EventType: Readonly<Record<string, string>> = EVENTS;

  content: Node | null = null;
  horizontal = false;
  vertical = true;
  /** Rolls on when the finger leaves it. */
  inertia = true;
  /** Called with the view and the event's name. */
  scrollHandlers: ClickHandler[] = [];

  #finger: number | undefined;
  #from = new Vec2();
  #start = new Vec2();
  #dragging = false;
  #speed = new Vec2();
  #rolling = false;

  override onEnable(): void {
    const { node } = this;
    node.on('touch-start', this.#touched, this);
    node.on('touch-move', this.#moved, this);
    node.on('touch-end', this.#released, this);
    node.on('touch-cancel', this.#released, this);
  }

  override onDisable(): void {
    this.node.targetOff(this);
    this.#finger = undefined;
    this.#hold(false);
    this.#rolling = false;
  }

  override update(seconds: number): void {
    // A finger that rests lets go of a content that stands.
    this.#speed.times((this.#rolling ? FRICTION : FRICTION ** 4) ** seconds);
    if (!this.#rolling || !this.content || !seconds) return;
    const { x, y } = this.content.position;
    this.#put({ x: x + this.#speed.x * seconds, y: y + this.#speed.y * seconds });
    const stands = this.content.position.x === x && this.content.position.y === y;
    if (!stands && this.#speed.length() > SLOWEST) return;
    this.#rolling = false;
    this.tell(EVENTS.SCROLL_ENDED);
  }

  /** To a share of the way, from 0 at the left and the top to 1. */
  scrollTo(share: XY, seconds = 0): void {
    const { content } = this;
    if (!content) return;
    const { low, high } = this.#limits(content);
    this.glide({ x: high.x + (low.x - high.x) * share.x, y: low.y + (high.y - low.y) * share.y }, seconds);
  }

  /** Where it is now, as `scrollTo` takes it. */
  get share(): Vec2 {
    if (!this.content) return new Vec2();
    const { low, high } = this.#limits(this.content);
    const { x, y } = this.content.position;
    return new Vec2(
      high.x > low.x ? (high.x - x) / (high.x - low.x) : 0,
      high.y > low.y ? (y - low.y) / (high.y - low.y) : 0,
    );
  }

  protected glide(to: XY, seconds: number): void {
    const { content } = this;
    if (!content) return;
    Tween.stopAllByTarget(content);
    this.#rolling = false;
    if (!seconds) return content.setPosition(to);
    tween(content)
      .to(
        seconds,
        { position: { x: to.x, y: to.y } },
        { easing: 'quadOut', onUpdate: () => this.tell(EVENTS.SCROLLING) },
      )
      .call(() => this.tell(EVENTS.SCROLL_ENDED))
      .start();
  }

  protected tell(event: string): void {
    callHandlers(this.scrollHandlers, this, event);
    this.node.emit(event, this);
  }

  /** The finger has left the content, which has that speed. */
  protected letGo(speed: Vec2): void {
    this.#speed = speed;
    this.#rolling = this.inertia;
    if (!this.#rolling) this.tell(EVENTS.SCROLL_ENDED);
  }

  #touched({ pointerId, point }: NodeTouch): void {
    if (this.#finger !== undefined || !this.content) return;
    Tween.stopAllByTarget(this.content);
    this.#finger = pointerId;
    this.#from = this.node.fromWorld(point.clone());
    this.#start.set(this.content.position);
    this.#speed = new Vec2();
    this.#rolling = false;
  }

  #moved({ pointerId, point, previous }: NodeTouch): void {
    const { content, node } = this;
    if (pointerId !== this.#finger || !content) return;
    const at = node.fromWorld(point.clone());
    const way = at.clone().subtract(this.#from);
    if (!this.#dragging && way.length() < SLACK) return;
    this.#hold(true);
    this.#put({ x: this.#start.x + way.x, y: this.#start.y + way.y });
    // Fingers shake: the speed is that of the last few moves.
    const step = at.subtract(node.fromWorld(previous.clone())).times(60);
    this.#speed.lerp({ x: this.horizontal ? step.x : 0, y: this.vertical ? step.y : 0 }, 0.4);
    this.tell(EVENTS.SCROLLING);
  }

  #released({ pointerId }: NodeTouch): void {
    if (pointerId !== this.#finger) return;
    this.#finger = undefined;
    if (!this.#dragging) return;
    this.#hold(false);
    this.letGo(this.#speed);
  }

  /** What lies under a finger that pushes isn't clicked by its release. */
  #hold(dragging: boolean): void {
    this.#dragging = dragging;
    if (dragging && this.content) this.content.view.input = 'off';
    else this.content?.input.follow();
  }

  #put({ x, y }: XY): void {
    const { content } = this;
    if (!content) return;
    const { low, high } = this.#limits(content);
    content.setPosition(
      this.horizontal ? Math.min(Math.max(x, low.x), high.x) : content.position.x,
      this.vertical ? Math.min(Math.max(y, low.y), high.y) : content.position.y,
    );
  }

  /** How far the content may be pushed. One that is smaller than the view stays at its upper left corner. */
  #limits(content: Node): { low: XY; high: XY } {
    const [view, inner] = [boxOf(this.node).area, boxOf(content).area];
    const { scale } = content;
    const parent = content.parent === this.node ? { x: 0, y: 0 } : (content.parent?.position ?? { x: 0, y: 0 });
    const left = view.x - inner.x * scale.x - parent.x;
    const right = view.x + view.width - (inner.x + inner.width) * scale.x - parent.x;
    const top = -view.y + inner.y * scale.y - parent.y;
    const bottom = -(view.y + view.height) + (inner.y + inner.height) * scale.y - parent.y;
    return { low: { x: Math.min(left, right), y: top }, high: { x: left, y: Math.max(top, bottom) } };
  }
}
