import type { Rect, SceneNode, Stage } from '../../../engine/index';
import { DIALOG_NAME } from './cover';
import { closest, paintOrder, visibleInTree } from './nodeChain';

const STATUS_ID = 'tidewyn-accessible-status';
/** Its buttons can be reached whatever else is going on. */
const LOADING_NAME = 'LegacyUILoading';

const PLACE_MS = 250;
let canvas: { known: readonly unknown[]; place: Rect; until: number } | undefined;

/** Where the canvas lies in the window. Reading it makes the page lay itself out, so it counts for a while. */
function canvasPlace(stage: Stage): Rect {
  // A stage that turns with the phone keeps its size.
  const known = [stage, stage.width, stage.height, stage.turn];
  const now = performance.now();
  if (!canvas || now >= canvas.until || known.some((fact, index) => fact !== canvas!.known[index])) {
    canvas = { known, place: stage.canvas.getBoundingClientRect(), until: now + PLACE_MS };
  }
  return canvas.place;
}

/** What all twins need to know of one moment. */
export class TwinView {
  private readonly frame: number;
  private readonly canvas: Rect;
  private readonly modal: SceneNode | undefined;
  private readonly ready = document.getElementById(STATUS_ID)?.dataset.uiReady === 'ready';

  constructor(
    private readonly stage: Stage,
    buttons: Iterable<SceneNode>,
  ) {
    this.frame = stage.frame;
    this.canvas = canvasPlace(stage);
    this.modal = topmostModal(buttons);
  }

  isOf(stage: Stage): boolean {
    return stage === this.stage && stage.frame === this.frame;
  }

  /** The stacking order of a button's twin, or nothing while the player must not reach it. */
  layer(button: SceneNode): number | undefined {
    if (!visibleInTree(button)) return undefined;
    if (closest(button, ({ name }) => name === LOADING_NAME)) return 2200;
    if (!this.ready) return undefined;
    if (!this.modal) return 2000;
    return this.modal.contains(button) ? 2100 : undefined;
  }

  /** The upright rectangle around the node's box in the window, cut to the canvas. Nothing where that is empty. */
  place(node: SceneNode): Rect | undefined {
    const { a, b, c, d, tx, ty } = node.stageMatrix;
    const { width, height } = node;
    const corners = [
      this.inWindow(tx, ty),
      this.inWindow(a * width + tx, b * width + ty),
      this.inWindow(c * height + tx, d * height + ty),
      this.inWindow(a * width + c * height + tx, b * width + d * height + ty),
    ];
    const xs = corners.map(({ x }) => x);
    const ys = corners.map(({ y }) => y);
    const [x, y] = [Math.min(...xs), Math.min(...ys)];
    return overlap({ x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y }, this.canvas);
  }

  private inWindow(stageX: number, stageY: number): { x: number; y: number } {
    const { canvas, stage } = this;
    const [u, v] = [stageX / stage.width, stageY / stage.height];
    const [across, down] = stage.turn === 90 ? [1 - v, u] : stage.turn === -90 ? [v, 1 - u] : [u, v];
    return { x: canvas.x + across * canvas.width, y: canvas.y + down * canvas.height };
  }
}

export function overlap(one: Rect, other: Rect): Rect | undefined {
  const [x, y] = [Math.max(one.x, other.x), Math.max(one.y, other.y)];
  const width = Math.min(one.x + one.width, other.x + other.width) - x;
  const height = Math.min(one.y + one.height, other.y + other.height) - y;
  // Also false where a number is none.
  return width > 0 && height > 0 ? { x, y, width, height } : undefined;
}

function topmostModal(buttons: Iterable<SceneNode>): SceneNode | undefined {
  const layers = new Set<SceneNode>();
  for (const button of buttons) {
    const layer = closest(button, ({ name }) => name === DIALOG_NAME);
    if (layer && !layers.has(layer) && visibleInTree(layer)) layers.add(layer);
  }
  return [...layers].sort(paintOrder).at(-1);
}
