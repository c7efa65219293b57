import type { VoskHudActions } from '../../hud';
import { pressLock } from '../aim/press-lock';
import type { VoskBattle } from '../VoskBattle';

/** What the room does for the controls around it. */
export function hudActions(room: VoskBattle): VoskHudActions {
  const { host, features } = room;
  const { openInventory } = features;
  const step = (delta: 1 | -1) => () => room.run(room.gun.changeWeapon(delta));
  return {
    exit: () => host.leave(),
    settings: () => room.showAudioPanel(),
    rules() {
      room.stopAll();
      host.openRules();
    },
    minus: step(-1),
    plus: step(1),
    auto: () => features.autoFire.press(),
    lock: () => pressLock(room),
    ...(openInventory && { inventory: () => openInventory() }),
    speed: (speed) => void (room.gun.speed = speed),
  };
}
