import type { RoomFeatures } from '../joins';
import type { VoskPond } from '../VoskPond';

/** The lock button: taps choose a fish from now on, or no longer. */
export function pressLock(room: VoskPond, { autoFire }: RoomFeatures): void {
  const { art, aim, hand, link, weapon, play } = room;
  const { endsAutoFire } = aim.rules;
  // A lock that fires by itself takes the place of all other fire.
  if (hand.rules.lockFires) {
    const isFree = link.isCurrent && !link.paused && !room.isInGame && !room.sounds.isPanelOpen;
    if (!isFree || autoFire.isChoosing) return;
    play(art.brannAudio?.button);
    room.stopAll();
  } else {
    if (weapon.isRange || (!hand.isLocking && !link.canRequest)) return;
    if (endsAutoFire) {
      hand.isAutomatic = false;
      autoFire.stop();
    }
    if (hand.isLocking || endsAutoFire) aim.unlock();
  }
  hand.isLocking = !hand.isLocking;
  room.paintControls();
}
