import { Component, Graphics, Mask, Node, UITransform, Vec2, type NodeTouch } from '../../../../hosted/engine';

type Callback = (() => void) | null;

const { TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL } = Node.EventType;

/** A fast stroke leaves no gaps in what counts as open. */
const STEP = 5;
/** Beyond any cover. */
const FAR = 5000;

/**
 * A cover that is rubbed away with a finger. It lies on the mask's node and takes the touches of the node around it; strokes
 * go into the mask, and a coarse grid tells how much is open.
 */
export class ScratchComponent extends Component {
  /** The brush's radius, in the node's units, as the side of a cell is. */
  brushSize = 30;
  /** Percent. */
  completeThreshold = 70;
  gridSize = 20;
  stopOnThreshold = false;
  autoRevealOnThreshold = false;

  maskComponent: Mask | null = null;
  graphics: Graphics | null = null;
  isScratching = false;
  scratchGrid: boolean[][] = [];
  lastPos: Vec2 | null = null;
  gridColumns = 0;
  gridRows = 0;
  scratchedCells = 0;
  hasTriggeredComplete = false;
  hasStartedScratch = false;
  isTouchInsideArea = false;
  hasRegisteredTouchEvents = false;
  #touched: Node | null = null;
  #onComplete: Callback = null;
  #onStart: Callback = null;
  #onEnter: Callback = null;
  #onLeave: Callback = null;
  #onEnd: Callback = null;
  #onPercentage: ((percentage: number) => void) | null = null;

  setCompleteCallback(callback: Callback): void {
    this.#onComplete = callback;
  }
  setStartScratchCallback(callback: Callback): void {
    this.#onStart = callback;
  }
  setTouchEnterCallback(callback: Callback): void {
    this.#onEnter = callback;
  }
  setTouchLeaveCallback(callback: Callback): void {
    this.#onLeave = callback;
  }
  setTouchEndCallback(callback: Callback): void {
    this.#onEnd = callback;
  }
  setPercentageUpdateCallback(callback: ((percentage: number) => void) | null): void {
    this.#onPercentage = callback;
  }

  override onLoad(): void {
    this.maskComponent = this.getComponent(Mask);
    this.graphics = this.getComponent(Graphics);
    this.initializeGrid();
    this.registerTouchEvents();
  }

  override onDestroy(): void {
    this.unregisterTouchEvents();
  }

  initializeGrid(): void {
    const box = this.getComponent(UITransform);
    if (!box) return console.error('ScratchComponent: UITransform not found on Mask node');
    const { width, height } = box;
    if (width <= 0 || height <= 0)
      return console.error(`ScratchComponent: Invalid Mask size (${width} x ${height}), unable to initialize grid`);
    this.gridColumns = Math.ceil(width / this.gridSize);
    this.gridRows = Math.ceil(height / this.gridSize);
    this.scratchGrid = Array.from({ length: this.gridRows }, () => Array<boolean>(this.gridColumns).fill(false));
    this.scratchedCells = 0;
  }

  registerTouchEvents(): void {
    if (this.hasRegisteredTouchEvents) return;
    const { parent } = this.node;
    if (!parent) return console.warn('ScratchComponent: Parent node not found, unable to register touch events');
    parent.on(TOUCH_START, this.#start, this);
    parent.on(TOUCH_MOVE, this.#move, this);
    for (const type of [TOUCH_END, TOUCH_CANCEL]) parent.on(type, this.#end, this);
    this.#touched = parent;
    this.hasRegisteredTouchEvents = true;
  }

  unregisterTouchEvents(): void {
    if (this.#touched?.isValid) this.#touched.targetOff(this);
    this.#touched = null;
    this.hasRegisteredTouchEvents = false;
  }

  /** Takes the whole cover away, at any time. It may be larger than its node. */
  revealAll(): void {
    if (this.maskComponent) this.maskComponent.enabled = true;
    this.graphics?.rect(-FAR, -FAR, 2 * FAR, 2 * FAR);
    this.graphics?.fill();
  }

  /** As a new card. Who listens goes on doing so. */
  reset(): void {
    this.graphics?.clear();
    this.scratchGrid = this.scratchGrid.map((row) => row.map(() => false));
    this.scratchedCells = 0;
    this.hasTriggeredComplete = this.hasStartedScratch = this.isScratching = this.isTouchInsideArea = false;
    this.lastPos = null;
    this.registerTouchEvents();
  }

  #start(touch: NodeTouch): void {
    touch.stop();
    this.isScratching = true;
    this.lastPos = null;
    this.#isInside(touch);
    if (this.maskComponent) this.maskComponent.enabled = true;
    this.hasStartedScratch = true;
    this.#onStart?.();
  }

  #move(touch: NodeTouch): void {
    if (!this.isScratching) return;
    if (!this.#isInside(touch)) {
      this.lastPos = null;
      return;
    }
    if (!this.graphics || !this.maskComponent) return;
    const point = this.node.fromWorld(new Vec2(touch.point.x, touch.point.y));
    const from = this.lastPos ?? point;
    this.#rub(from, point);
    this.lastPos = point;
    this.#update(from, point);
  }

  #end(touch: NodeTouch): void {
    touch.stop();
    this.#lift();
  }

  #lift(): void {
    this.isScratching = this.isTouchInsideArea = false;
    this.lastPos = null;
    this.#onEnd?.();
  }

  #isInside({ point }: NodeTouch): boolean {
    const inside = this.getComponent(UITransform)?.hitTest(point) ?? false;
    if (inside !== this.isTouchInsideArea) (inside ? this.#onEnter : this.#onLeave)?.();
    this.isTouchInsideArea = inside;
    return inside;
  }

  #rub(from: Vec2, to: Vec2): void {
    const graphics = this.graphics!;
    graphics.circle(to.x, to.y, this.brushSize);
    graphics.fill();
    if (from === to) return;
    graphics.lineWidth = 2 * this.brushSize;
    graphics.moveTo(from.x, from.y);
    graphics.lineTo(to.x, to.y);
    graphics.stroke();
  }

  /** Opens the cells along a stroke. */
  #update(from: Vec2, to: Vec2): void {
    const box = this.getComponent(UITransform);
    if (!box || this.gridColumns <= 0 || this.gridRows <= 0) return;
    const { x: left, y: top, height } = box.area;
    const steps = Math.max(1, Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / STEP));
    for (let i = 1; i <= steps; i++) {
      const [x, y] = [from.x + ((to.x - from.x) * i) / steps, from.y + ((to.y - from.y) * i) / steps];
      this.#open(x - left, y + top + height);
    }
    const percentage = (this.scratchedCells / (this.gridColumns * this.gridRows)) * 100;
    this.#onPercentage?.(percentage);
    if (!this.hasTriggeredComplete && percentage >= this.completeThreshold) this.#complete();
  }

  /** The cells whose middle the brush covers, from the area's lower left corner. */
  #open(x: number, y: number): void {
    const { gridSize } = this;
    // A brush that is finer than the grid opens the cell that it is in.
    const reach = Math.max(this.brushSize, gridSize / 2);
    const first = (at: number) => Math.max(0, Math.floor((at - reach) / gridSize));
    for (let row = first(y); row < this.gridRows && row * gridSize <= y + reach; row++) {
      for (let column = first(x); column < this.gridColumns && column * gridSize <= x + reach; column++) {
        const distance = Math.hypot((column + 0.5) * gridSize - x, (row + 0.5) * gridSize - y);
        if (distance > reach || this.scratchGrid[row]![column]) continue;
        this.scratchGrid[row]![column] = true;
        this.scratchedCells++;
      }
    }
  }

  #complete(): void {
    this.hasTriggeredComplete = true;
    if (this.stopOnThreshold) {
      // The finger is still down, and nobody will hear of its end.
      this.#lift();
      this.unregisterTouchEvents();
    }
    if (this.autoRevealOnThreshold) this.revealAll();
    this.#onComplete?.();
  }
}
