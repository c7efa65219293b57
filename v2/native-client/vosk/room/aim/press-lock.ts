import type { RoomFeatures } from '../joins';
import type { VoskPond } from '../VoskPond';

/** The lock button: taps choose a fish from now on, or no longer. */
export function pressLock(room: VoskPond, { autoFire }: RoomFeatures): void {
  const { art, aim, link, weapon, play } = room;
  const { firesAlone, endsAutoFire } = aim.rules;
  // A lock that fires by itself takes the place of all other fire.
  if (firesAlone) {
    const isFree = link.isCurrent && !link.paused && !room.isInGame && !room.sounds.isPanelOpen;
    if (!isFree || autoFire.isChoosing) return;
    play(art.brannAudio?.button);
    room.stopAll();
  } else {
    if (weapon.isRange || (!aim.lockMode && !link.canRequest)) return;
    if (endsAutoFire) autoFire.stop();
    if (aim.lockMode || endsAutoFire) aim.unlock();
  }
  aim.lockMode = !aim.lockMode;
  room.paintControls();
}
