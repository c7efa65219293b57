import type { VoskHudActions } from '../../hud';
import { pressLock } from '../aim/press-lock';
import type { VoskBattle } from '../VoskBattle';

/** What the room does for the controls around it. */
export function hudActions(room: VoskBattle): VoskHudActions {
  const { host, features, link } = room;
  const { openInventory } = features;
  /** While the player fires, a shot is nearly always under way: the press counts as soon as it is answered. */
  const between = (press: () => void) => {
    const act = () => {
      if (link.isBusy) void link.settled().then(act);
      else press();
    };
    return act;
  };
  const step = (delta: 1 | -1) => between(() => room.run(room.gun.changeWeapon(delta)));
  return {
    exit: () => host.leave(),
    settings: () => room.showAudioPanel(),
    rules() {
      room.stopAll();
      host.openRules();
    },
    minus: step(-1),
    plus: step(1),
    auto: between(() => features.autoFire.press()),
    lock: between(() => pressLock(room)),
    ...(openInventory && { inventory: between(openInventory) }),
    speed: (speed) => void (room.gun.speed = speed),
  };
}
