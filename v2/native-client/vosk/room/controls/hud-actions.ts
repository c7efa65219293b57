import type { VoskHudActions } from '../../hud';
import { pressLock } from '../aim/press-lock';
import type { RoomFeatures } from '../joins';
import type { Gun } from '../shots/Gun';
import type { VoskPond } from '../VoskPond';

/** What the room does for the controls around it. */
export function hudActions(room: VoskPond, features: RoomFeatures, gun: Gun): VoskHudActions {
  const { link, sounds, layers } = room;
  const { exit, options } = room.host;
  const { openInventory, props } = features;
  /** While the player fires, a shot is nearly always under way: the press counts as soon as it is answered. */
  const between = (press: () => void) => {
    const act = () => {
      if (link.isBusy) void link.settled().then(act);
      else press();
    };
    return act;
  };
  const step = (delta: 1 | -1) => between(() => room.run(gun.changeWeapon(delta)));
  return {
    exit,
    settings() {
      if (link.phase !== 'playing' || sounds.isPanelOpen) return;
      room.stopAll();
      sounds.openPanel(layers.dialogs);
    },
    rules() {
      room.stopAll();
      options.openRules(() => {});
    },
    minus: step(-1),
    plus: step(1),
    auto: between(() => features.autoFire.press()),
    lock: between(() => pressLock(room, features)),
    ...(openInventory && { inventory: between(openInventory) }),
    ...(props && { useProp: (type) => between(() => room.run(props.use(type)))() }),
    speed: (speed) => void (gun.speed = speed),
  };
}
