import type { VoskBattle } from '../VoskBattle';

/** The lock button: taps choose a fish from now on, or no longer. */
export function pressLock(room: VoskBattle): void {
  const { art, aim, link, features, gun, play } = room;
  const isBrann = art.sourceId === 38001;
  if (isBrann) {
    const isFree = link.isCurrent && !link.paused && !features.desk.current && !room.isCovered;
    if (!isFree || features.autoFire.isChoosing) return;
    play(art.brannAudio?.button);
    room.stopAll();
  } else {
    if (gun.isRange || (!aim.lockMode && !link.canRequest)) return;
    if (aim.lockMode) aim.unlock();
  }
  aim.lockMode = !aim.lockMode;
  room.paintControls();
}
