import { around, type Rect, type SceneNode, type Stage } from '../../../engine/index';
import { DIALOG_NAME } from './cover';
import { closest, paintOrder, visibleInTree } from './nodeChain';

const STATUS_ID = 'tidewyn-accessible-status';
/** Its buttons can be reached whatever else is going on. */
const LOADING_NAME = 'LegacyUILoading';

/** Frames that a view counts for. */
const LIFE = 12;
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

const shapeOf = ({ width, height, turn }: Stage) => [width, height, turn];

/** What all twins need to know of one moment. */
export class TwinView {
  private readonly frame: number;
  /** The stage's, as they were. */
  private readonly shape: readonly number[];
  private readonly canvas: Rect;
  private readonly modal: SceneNode | undefined;
  private readonly ready = document.getElementById(STATUS_ID)?.dataset.uiReady === 'ready';

  constructor(
    private readonly stage: Stage,
    buttons: Iterable<SceneNode>,
  ) {
    this.frame = stage.frame;
    this.shape = shapeOf(stage);
    this.canvas = canvasPlace(stage);
    this.modal = topmostModal(buttons);
  }

  isOf(stage: Stage): boolean {
    const isSame = shapeOf(stage).every((each, index) => each === this.shape[index]);
    return stage === this.stage && isSame && stage.frame - this.frame < LIFE;
  }

  /** The stacking order of a button's twin, or nothing while the player must not reach it. */
  layer(button: SceneNode): number | undefined {
    if (!visibleInTree(button)) return undefined;
    if (isWithin(button, LOADING_NAME)) return 2200;
    if (!this.ready) return undefined;
    if (!this.modal) return 2000;
    return this.modal.contains(button) ? 2100 : undefined;
  }

  /** The upright rectangle around the node's box in the window, cut to the canvas. Nothing where that is empty. */
  place(node: SceneNode): Rect | undefined {
    const { stage, canvas } = this;
    const { width, height } = node;
    const box = around(node.stageMatrix, { x: 0, y: 0, width, height });
    const [u, v, wide, high] = [
      box.x / stage.width,
      box.y / stage.height,
      box.width / stage.width,
      box.height / stage.height,
    ];
    const turned = stage.turn !== 0;
    const x = stage.turn === 90 ? 1 - v - high : stage.turn === -90 ? v : u;
    const y = stage.turn === 90 ? u : stage.turn === -90 ? 1 - u - wide : v;
    return overlap(
      {
        x: canvas.x + x * canvas.width,
        y: canvas.y + y * canvas.height,
        width: (turned ? high : wide) * canvas.width,
        height: (turned ? wide : high) * canvas.height,
      },
      canvas,
    );
  }
}

export function overlap(one: Rect, other: Rect): Rect | undefined {
  const [x, y] = [Math.max(one.x, other.x), Math.max(one.y, other.y)];
  const width = Math.min(one.x + one.width, other.x + other.width) - x;
  const height = Math.min(one.y + one.height, other.y + other.height) - y;
  // Also false where a number is none.
  return width > 0 && height > 0 ? { x, y, width, height } : undefined;
}

function isWithin(node: SceneNode, name: string): boolean {
  for (let each: SceneNode | undefined = node; each; each = each.parent) if (each.name === name) return true;
  return false;
}

function topmostModal(buttons: Iterable<SceneNode>): SceneNode | undefined {
  let layers: Set<SceneNode> | undefined;
  for (const button of buttons) {
    if (!isWithin(button, DIALOG_NAME)) continue;
    const layer = closest(button, ({ name }) => name === DIALOG_NAME)!;
    if (visibleInTree(layer)) (layers ??= new Set()).add(layer);
  }
  return layers && [...layers].sort(paintOrder).at(-1);
}
