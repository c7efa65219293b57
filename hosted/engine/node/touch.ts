import { reaches, type Point, type PointerEvent } from '../../../engine/index';
import { view } from '../frame/view';
import { Vec2 } from '../math';
import type { Node } from './node';
import { NodeView } from './node-view';
import { UITransform } from './ui-transform';

export const TOUCH = {
  TOUCH_START: 'touch-start',
  /** While pressed, wherever the pointer goes. */
  TOUCH_MOVE: 'touch-move',
  /** Released over the node that was pressed. */
  TOUCH_END: 'touch-end',
  /** Released elsewhere. */
  TOUCH_CANCEL: 'touch-cancel',
  MOUSE_ENTER: 'mouse-enter',
  MOUSE_MOVE: 'mouse-move',
  MOUSE_LEAVE: 'mouse-leave',
} as const;

export type TouchName = (typeof TOUCH)[keyof typeof TOUCH];

const FINGERS = new Set<string>([TOUCH.TOUCH_START, TOUCH.TOUCH_MOVE, TOUCH.TOUCH_END, TOUCH.TOUCH_CANCEL]);
const NAMES = new Set<string>(Object.values(TOUCH));
export const isTouch = (type: string): boolean => NAMES.has(type);

/** What a node's touch listeners get. Ancestors get it too, until one stops it. */
export class NodeTouch {
  /** The node that was touched, and the one whose listener is running. */
  readonly target: Node;
  /** From the lower left corner of the design. */
  readonly point: Vec2;
  /** Where it was when the node last heard of it. */
  readonly previous: Vec2;

  constructor(
    readonly type: string,
    readonly currentTarget: Node,
    private readonly event: PointerEvent,
    previous: Point = event,
  ) {
    this.target = ownerOf(event) ?? currentTarget;
    this.point = new Vec2(event.x, event.y);
    this.previous = new Vec2(previous.x, previous.y);
    if (FINGERS.has(type)) view.convertTouches([this]);
    else for (const each of [this.point, this.previous]) view.convertPoint(each);
  }

  get pointerId(): number {
    return this.event.pointerId;
  }

  stop(): void {
    this.event.stop();
  }
}

const ownerOf = ({ target }: PointerEvent) => (target instanceof NodeView ? target.owner : undefined);

/** Hands the stage's pointer events to a node's listeners. */
export class TouchInput {
  /** Where each finger that has pressed the node was last. */
  private readonly pressed = new Map<number, Point>();
  /** Reasons to take the pointer besides listeners. */
  private holds = 0;
  private listening = false;

  constructor(private readonly node: Node) {}

  /** Takes the pointer for a component that looks at the stage's own events. */
  hold(): void {
    this.holds++;
    this.follow();
  }

  release(): void {
    this.holds--;
    this.follow();
  }

  /** The node's listeners have changed. */
  follow(): void {
    const { node } = this;
    const listened = Object.values(TOUCH).some((type) => node.hasEventListener(type));
    node.view.input = listened || this.holds > 0 ? 'box' : 'through';
    if (listened && !this.listening) this.listen();
    this.fit();
  }

  /** The node's box has changed. */
  fit(): void {
    const box = this.node.getComponent(UITransform);
    const { view } = this.node;
    view.hitArea = box ? box.area : { x: 0, y: 0, width: 0, height: 0 };
  }

  private listen(): void {
    this.listening = true;
    const { node, pressed } = this;
    const { view } = node;
    const tell = (type: string, event: PointerEvent, previous?: Point) => {
      if (node.hasEventListener(type)) node.emit(type, new NodeTouch(type, node, event, previous));
    };
    const place = ({ x, y }: Point) => ({ x, y });
    view.on('down', (event) => {
      pressed.set(event.pointerId, place(event));
      tell(TOUCH.TOUCH_START, event);
    });
    view.on('move', (event) => {
      const previous = pressed.get(event.pointerId);
      if (previous) {
        pressed.set(event.pointerId, place(event));
        tell(TOUCH.TOUCH_MOVE, event, previous);
      }
      tell(TOUCH.MOUSE_MOVE, event);
    });
    view.on('up', (event) => {
      const previous = pressed.get(event.pointerId);
      if (pressed.delete(event.pointerId)) tell(isOver(event) ? TOUCH.TOUCH_END : TOUCH.TOUCH_CANCEL, event, previous);
    });
    view.on('over', (event) => tell(TOUCH.MOUSE_ENTER, event));
    view.on('out', (event) => tell(TOUCH.MOUSE_LEAVE, event));
  }
}

/** Whether the pointer is still over the node that was pressed. */
const isOver = (event: PointerEvent): boolean => !!ownerOf(event) && reaches(event.target, event);
