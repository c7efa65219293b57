import { startedStage } from '../../../../../client/src/platform/RuntimeHost';
import type { Point, PointerEvent, Rect } from '../../../../../engine/index';
import { STAGE } from '../../art/stage';
import type { VoskBattle } from '../VoskBattle';

/** The player's finger on the pond: it aims, holds the trigger and chooses fish. */
export class Touch {
  /** Where touches count. One game takes them beside its stage too. */
  area: Rect = { x: 0, y: 0, ...STAGE };
  private readonly ends: readonly ((() => void) | undefined)[];

  constructor(private readonly room: VoskBattle) {
    const { stopAll } = room;
    const { touch: layer } = room.layers;
    const stage = startedStage();
    this.ends = [
      layer.on('down', (event) => this.down(event)),
      layer.on('move', (event) => this.move(event)),
      layer.on('up', (event) => this.up(event)),
      stage?.on('leave', () => this.outside()),
      stage?.on('blur', stopAll),
      stage?.on('visibility', (isVisible) => {
        if (!isVisible) stopAll();
      }),
      stage?.on('resize', stopAll),
    ];
  }

  dispose(): void {
    for (const end of this.ends) end?.();
  }

  /** The point of the pond under the finger. */
  private touchPoint(event: PointerEvent): Point | undefined {
    const { layers, view } = this.room;
    const { x, y } = layers.touch.fromStage(event);
    const { area } = this;
    const isInside = x >= area.x && y >= area.y && x <= area.x + area.width && y <= area.y + area.height;
    return isInside ? view.viewPoint({ x, y: STAGE.height - y }) : undefined;
  }

  private down(event: PointerEvent): void {
    const { link, aim, gun, features, time, isCovered } = this.room;
    const { autoFire, desk } = features;
    const isTaken = link.phase !== 'playing' || isCovered || autoFire.isChoosing || aim.pointer !== undefined;
    const point = isTaken ? undefined : this.touchPoint(event);
    if (!point || (autoFire.isOn && autoFire.aimsItself && !desk.current)) return;
    const takesTarget = aim.lockMode && !gun.isRange && !(aim.rules.restsInFeatures && desk.current);
    if (takesTarget) aim.selectTarget(point, time.now());
    // The cannon follows the lock by itself.
    if (takesTarget && aim.rules.turnsCannon) return;
    if (!takesTarget) aim.unlock();
    aim.pointer = event.pointerId;
    aim.point = point;
    this.room.run(gun.fire());
  }

  private move(event: PointerEvent): void {
    const { aim } = this.room;
    if (event.pointerId !== aim.pointer) return;
    const point = this.touchPoint(event);
    if (point) aim.point = point;
    else aim.pointer = undefined;
  }

  private up({ pointerId }: PointerEvent): void {
    const { aim } = this.room;
    if (pointerId === aim.pointer) aim.pointer = undefined;
  }

  /** A finger that is lifted leaves the stage as well; only one that still fires ends the play. */
  private outside(): void {
    const { aim, stopAll } = this.room;
    if (aim.pointer !== undefined) stopAll();
  }
}
