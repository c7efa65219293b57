import type { Point, PointerEvent, Rect } from '../../../../../engine/index';
import { STAGE } from '../../art/stage';
import type { RoomFeatures } from '../joins';
import type { Gun } from '../shots/Gun';
import type { VoskPond } from '../VoskPond';

/** The player's finger on the pond: it aims, holds the trigger and chooses fish. `area`: where touches count now. */
export function followFinger(room: VoskPond, { autoFire }: RoomFeatures, gun: Gun, area: () => Rect): void {
  const { layers, view, aim, link, weapon, time, sounds } = room;

  /** The point of the pond under the finger. */
  function pointOf(event: PointerEvent): Point | undefined {
    const { x, y } = layers.touch.fromStage(event);
    const { x: left, y: top, width, height } = area();
    const isInside = x >= left && y >= top && x <= left + width && y <= top + height;
    return isInside ? view.viewPoint({ x, y: STAGE.height - y }) : undefined;
  }

  function begin(point: Point): boolean {
    const { isInGame } = room;
    if (link.phase !== 'playing' || sounds.isPanelOpen || autoFire.isChoosing) return false;
    if (autoFire.isOn && autoFire.aimsItself && !isInGame) return false;
    const takesTarget = aim.lockMode && !weapon.isRange && !(aim.rules.restsInFeatures && isInGame);
    if (takesTarget) aim.selectTarget(point, time.now());
    // The cannon follows the lock by itself.
    if (takesTarget && aim.rules.firesAlone) return false;
    if (!takesTarget) aim.unlock();
    aim.isHeld = true;
    aim.point = point;
    room.run(gun.fire());
    return true;
  }

  room.host.followFinger(layers.touch, {
    pointOf,
    begin,
    move(point) {
      if (aim.isHeld) aim.point = point;
    },
    stop: () => void (aim.isHeld = false),
  });
}
