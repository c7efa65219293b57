import { startedStage } from '../../../client/src/platform/RuntimeHost';
import type { Point, PointerEvent, SceneNode } from '../../../engine/index';
import * as hands from '../../src/hand/hand';

/** What a finger on a surface does. Points are those that `pointOf` makes of it. */
export interface FingerUse {
  /** Where the finger is on the surface; nothing beside it. */
  pointOf(event: PointerEvent): Point | undefined;
  /** A finger comes down. True if it counts. */
  begin(point: Point): boolean;
  /** It counts from now on. */
  pressed?(): void;
  move?(point: Point): void;
  /** It was lifted, or has left the surface. Else (`isLifted` is false) the surface was taken from under it. */
  stop?(isLifted: boolean): void;
  /** The player can't see or reach the surface any more, or it lies elsewhere: nothing may go on. */
  suspend?(): void;
}

/** The way from the stage's events to a press. */
export class Finger {
  private readonly ends: readonly ((() => void) | undefined)[];

  constructor(
    surface: SceneNode,
    private readonly use: FingerUse,
    private readonly press = hands.newPress(),
  ) {
    const stage = startedStage();
    const suspend = () => this.suspend();
    this.ends = [
      surface.on('down', (event) => this.down(event)),
      // What was pressed gets moves and release too, wherever they happen.
      surface.on('move', (event) => this.move(event)),
      surface.on('up', (event) => this.lift(event)),
      stage?.on('leave', ({ pointerId }) => {
        if (pointerId === press.finger) suspend();
      }),
      stage?.on('blur', suspend),
      stage?.on('visibility', (isVisible) => {
        if (!isVisible) suspend();
      }),
      stage?.on('resize', suspend),
    ];
  }

  dispose(): void {
    hands.letGo(this.press);
    for (const end of this.ends) end?.();
  }

  private down(event: PointerEvent): void {
    const { use, press } = this;
    if (!hands.isFree(press, event.pointerId)) return;
    const point = use.pointOf(event);
    if (!point || !use.begin(point)) return;
    hands.press(press, event.pointerId, point, performance.now());
    use.pressed?.();
  }

  private move(event: PointerEvent): void {
    const { use, press } = this;
    // A mouse steers only while its button is down.
    if (event.pointerId !== press.finger) return;
    const point = use.pointOf(event);
    if (!point) return this.lift(event);
    hands.move(press, event.pointerId, point);
    use.move?.(point);
  }

  private lift({ pointerId }: PointerEvent): void {
    if (hands.lift(this.press, pointerId)) this.use.stop?.(true);
  }

  private suspend(): void {
    const { press, use } = this;
    if (press.finger !== undefined) use.stop?.(false);
    hands.letGo(press);
    use.suspend?.();
  }
}
