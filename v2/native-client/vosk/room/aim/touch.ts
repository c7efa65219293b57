import type { Point, PointerEvent, Rect } from '../../../../../engine/index';
import { STAGE } from '../../art/stage';
import type { RoomFeatures } from '../joins';
import type { Gun } from '../shots/Gun';
import type { VoskPond } from '../VoskPond';

/** The player's finger on the pond: it aims, holds the trigger and chooses fish. `area`: where touches count now. */
export function followFinger(room: VoskPond, { autoFire }: RoomFeatures, gun: Gun, area: () => Rect): void {
  const { layers, view, aim, hand, link, sounds } = room;

  /** The point of the pond under the finger. */
  function pointOf(event: PointerEvent): Point | undefined {
    const { x, y } = layers.touch.fromStage(event);
    const { x: left, y: top, width, height } = area();
    const isInside = x >= left && y >= top && x <= left + width && y <= top + height;
    return isInside ? view.viewPoint({ x, y: STAGE.height - y }) : undefined;
  }

  room.host.followFinger(layers.touch, {
    pointOf,
    begin(point) {
      if (link.phase !== 'playing' || sounds.isPanelOpen || autoFire.isChoosing) return false;
      if (hand.isAutomatic && hand.rules.automaticSeeks && !room.isInGame) return false;
      aim.choose(point);
      return true;
    },
    pressed: () => gun.fire(),
  });
}
