import { startedStage } from '../../../client/src/platform/RuntimeHost';
import type { Point, PointerEvent, SceneNode } from '../../../engine/index';

/** What a finger on the pond does. Points are those that `pointOf` makes of it. */
export interface FingerUse {
  /** Where the finger is in the pond; nothing beside it. */
  pointOf(event: PointerEvent): Point | undefined;
  /** A finger comes down. True when the room follows it from now on. */
  begin(point: Point): boolean;
  move(point: Point): void;
  /** It was lifted, or has left the pond. */
  stop(): void;
  /** The player can't see or reach the pond any more, or it lies elsewhere: nothing may go on firing. */
  suspend(): void;
}

/** Follows one finger on the pond. Another one can neither steer nor end it. */
export class Finger {
  private held: number | undefined;
  private readonly ends: readonly ((() => void) | undefined)[];

  constructor(
    surface: SceneNode,
    private readonly use: FingerUse,
  ) {
    const stage = startedStage();
    const suspend = () => this.suspend();
    this.ends = [
      surface.on('down', (event) => this.down(event)),
      // What was pressed gets moves and release too, wherever they happen.
      surface.on('move', (event) => this.move(event)),
      surface.on('up', ({ pointerId }) => {
        if (pointerId === this.held) this.lift();
      }),
      stage?.on('leave', ({ pointerId }) => {
        if (pointerId === this.held) suspend();
      }),
      stage?.on('blur', suspend),
      stage?.on('visibility', (isVisible) => {
        if (!isVisible) suspend();
      }),
      stage?.on('resize', suspend),
    ];
  }

  get isHeld(): boolean {
    return this.held !== undefined;
  }

  /** Ends the press as if the player had lifted his finger. It has to come down anew. */
  lift(): void {
    if (!this.isHeld) return;
    this.held = undefined;
    this.use.stop();
  }

  dispose(): void {
    this.held = undefined;
    for (const end of this.ends) end?.();
  }

  private down(event: PointerEvent): void {
    if (this.isHeld) return;
    const point = this.use.pointOf(event);
    if (!point) return;
    // Before it begins: what begins may let go of it at once.
    this.held = event.pointerId;
    if (!this.use.begin(point)) this.held = undefined;
  }

  private move(event: PointerEvent): void {
    if (event.pointerId !== this.held) return;
    const point = this.use.pointOf(event);
    if (point) this.use.move(point);
    else this.lift();
  }

  private suspend(): void {
    this.lift();
    this.use.suspend();
  }
}
