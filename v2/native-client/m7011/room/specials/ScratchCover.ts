import { SceneNode, type Point, type Rect } from '../../../../../engine/index';
import { Finger } from '../../../room/Finger';
import { ScratchGrid } from './scratch-grid';

const CELL = 20;
/** A quick finger leaves no gaps. */
const STEP = 5;
const WHITE = { fill: '#ffffff' };

export interface ScratchUse {
  canScratch(): boolean;
  started(): void;
  completed(): void;
}

/** The cover of a scratch card. The player rubs it off his prize. */
export class ScratchCover {
  private readonly grid: ScratchGrid;
  private readonly rubbed = new SceneNode('rubbed');
  private readonly finger: Finger;
  private last: Point | undefined;

  /** `cover` fills the box with all that is on it. */
  constructor(
    private readonly cover: SceneNode,
    private readonly box: Rect,
    private readonly brush: number,
    private readonly threshold: number,
    use: ScratchUse,
  ) {
    const { x, y, width, height } = box;
    this.grid = new ScratchGrid(CELL, width, height);
    cover.mask = this.rubbed;
    cover.invertMask(true);
    const touch = cover.add(new SceneNode('touch')).at(x, y).size(width, height);
    touch.input = 'box';
    touch.on('down', (event) => event.stop());
    // A quick stroke may end beside the cover: it rubs as far as the edge.
    const rub = (point: Point) => {
      this.scratch(point);
      if (this.isCompleted) use.completed();
    };
    this.finger = new Finger(touch, {
      pointOf: (event) => touch.fromStage(event),
      begin: (point) => {
        if (!use.canScratch() || !cover.visible) return false;
        use.started();
        rub(point);
        return !this.isCompleted;
      },
      move: (point) => {
        if (use.canScratch() && !this.isCompleted) rub(point);
      },
      stop: () => (this.last = undefined),
    });
  }

  get isCompleted(): boolean {
    return this.grid.percent >= this.threshold;
  }

  hide(): void {
    this.cover.visible = false;
  }

  dispose(): void {
    this.finger.dispose();
  }

  private scratch(point: Point): void {
    const { brush, grid, last = point } = this;
    const steps = Math.max(1, Math.ceil(Math.hypot(point.x - last.x, point.y - last.y) / STEP));
    let isNew = false;
    for (let i = 1; i <= steps; i++) {
      const between = (from: number, to: number) => from + ((to - from) * i) / steps;
      isNew = grid.mark({ x: between(last.x, point.x), y: between(last.y, point.y) }, brush) || isNew;
    }
    // Rubbing what is bare already would only make the drawing longer.
    if (isNew) this.bare(last, point);
    this.last = point;
  }

  private bare(from: Point, to: Point): void {
    const { x, y } = this.box;
    const { draw } = this.rubbed;
    draw.circle(x + to.x, y + to.y, this.brush, WHITE);
    if (from === to) return;
    draw.circle(x + from.x, y + from.y, this.brush, WHITE);
    draw.line(x + from.x, y + from.y, x + to.x, y + to.y, WHITE.fill, this.brush * 2);
  }
}
