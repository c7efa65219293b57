import { hostWindowEvents, type HostKeyEvent } from '../../../client/src/platform/RuntimeHost';
import type { ActionButton } from '../../../client/src/ui/Theme';
import { stage, type Point } from '../../../engine/index';

/** Stage pixels: as far on every screen, for the finger is as large on every screen. */
const LEAST_WAY = 40;
const KEYS: ReadonlyMap<string, 1 | -1> = new Map([
  ['ArrowLeft', -1],
  ['PageUp', -1],
  ['ArrowRight', 1],
  ['PageDown', 1],
]);

/** Leafs through pages by swipe, from a card or from beside it, and by key. */
export class PageTurner {
  private from: Point | undefined;
  private readonly off: (() => void)[];

  /** `turn` is told the direction; `isOpen` whether the pages are what the player sees. */
  constructor(
    private readonly turn: (pages: 1 | -1) => void,
    isOpen: () => boolean,
  ) {
    const begin = (point: Point) => void (this.from = isOpen() ? point : undefined);
    const press = (event: HostKeyEvent) => {
      const pages = KEYS.get(event.key);
      if (pages && !event.repeat && isOpen()) this.turn(pages);
    };
    hostWindowEvents.addEventListener('keydown', press);
    this.off = [
      stage().on('down', begin),
      stage().on('up', (point) => void this.end(point)),
      () => hostWindowEvents.removeEventListener('keydown', press),
    ];
  }

  /** A press on the button may become a swipe; otherwise it is a click. */
  followPress({ node, accessible }: ActionButton): void {
    accessible.setPointerHandlers({
      down: (event) => {
        this.from = stagePoint(event);
        return true;
      },
      move: () => {},
      up: (event) => {
        const point = stagePoint(event);
        if (this.end(point) || node.destroyed) return;
        const { x, y } = node.fromStage(point);
        if (x >= 0 && y >= 0 && x <= node.width && y <= node.height) node.click();
      },
      cancel: () => void (this.from = undefined),
    });
  }

  dispose(): void {
    for (const end of this.off) end();
  }

  /** Whether the way since the press was a swipe. */
  private end({ x, y }: Point): boolean {
    const { from } = this;
    this.from = undefined;
    if (!from) return false;
    const across = x - from.x;
    const isSwipe = Math.abs(across) >= LEAST_WAY && Math.abs(across) > 2 * Math.abs(y - from.y);
    if (isSwipe) this.turn(across < 0 ? 1 : -1);
    return isSwipe;
  }
}

const stagePoint = ({ clientX, clientY }: PointerEvent): Point => stage().fromWindow({ x: clientX, y: clientY });
