import { SceneNode, stage, type PointerEvent } from '../../../../../engine/index';
import { cellCentre, contentSize, type CellLayout } from './cells';

/** A finger that moves no further has only pressed. */
const PRESS_MOVES = 6;
const WHEEL_STEP = 36;

/** A list of cells in a window of its own, which a finger or a wheel moves. */
export class ScrollPane {
  /** The finger that is down now, or was last, has moved the list: it presses no cell. */
  wasDragged = false;
  onMove = () => {};
  private readonly pane: SceneNode;
  private readonly content: SceneNode;
  private readonly stop: readonly (() => void)[];
  private length = 0;
  private drag: { readonly pointerId: number; readonly start: number; readonly offset: number } | undefined;

  constructor(
    view: SceneNode,
    private readonly cells: CellLayout,
    private readonly isStrip = false,
    hangs = false,
  ) {
    const { width, height } = view;
    // The prefab's own list, which is empty.
    const own = view.child('content');
    if (own) own.visible = false;
    this.pane = view
      .add(new SceneNode('pane'))
      .at(-width / 2, hangs ? 0 : -height / 2)
      .size(width, height);
    this.pane.clip = { x: 0, y: 0, width, height };
    this.pane.input = 'box';
    this.content = this.pane.add(new SceneNode('cells'));
    this.pane.on('down', (event) => this.begin(event));
    this.pane.on('wheel', (event) => {
      event.stop();
      this.scrollTo(this.offset + Math.sign(event.deltaY) * WHEEL_STEP);
    });
    this.stop = [
      stage().on('move', (event) => this.follow(event)),
      stage().on('up', (event) => {
        this.follow(event);
        if (event.pointerId === this.drag?.pointerId) this.release();
      }),
      stage().on('blur', () => this.release()),
    ];
    view.on('destroyed', () => this.stop.forEach((end) => end()));
  }

  get offset(): number {
    return -(this.isStrip ? this.content.x : this.content.y);
  }

  get end(): number {
    return Math.max(0, this.length - (this.isStrip ? this.pane.width : this.pane.height));
  }

  scrollTo(offset: number): void {
    const at = -Math.min(Math.max(0, offset), this.end);
    this.content.at(this.isStrip ? at : 0, this.isStrip ? 0 : at);
    this.onMove();
  }

  private along({ x, y }: PointerEvent): number {
    const point = this.pane.fromStage({ x, y });
    return this.isStrip ? point.x : point.y;
  }

  private begin(event: PointerEvent): void {
    event.stop();
    if (this.drag) return;
    this.wasDragged = false;
    this.drag = { pointerId: event.pointerId, start: this.along(event), offset: this.offset };
  }

  private follow(event: PointerEvent): void {
    const { drag } = this;
    if (event.pointerId !== drag?.pointerId) return;
    const moved = this.along(event) - drag.start;
    this.wasDragged ||= Math.abs(moved) > PRESS_MOVES;
    if (this.wasDragged) this.scrollTo(drag.offset - moved);
  }

  release(): void {
    this.drag = undefined;
  }

  /** Shows these cells in place of all others. The list begins anew, or stays where it is. */
  fill(cells: readonly SceneNode[], begins: boolean): void {
    const { content, pane, isStrip, offset } = this;
    content.destroyChildren();
    for (const [i, cell] of cells.entries()) {
      const { x, y } = cellCentre(this.cells, i);
      content.add(cell).at(x, y);
    }
    const { width, height } = contentSize(this.cells, cells.length, pane);
    this.length = isStrip ? width : height;
    this.scrollTo(begins ? 0 : offset);
  }
}
