/*
 * Chooses the lock rules by the source id of the room's art: any id but 38001 gets the shared
 * `NEAREST`, and 38001 gets a `BrannLock` of its own, tied to this room.
 */
import { isFiniteNumber } from '../../../../src/vosk/numbers';
import type { VoskBattle } from '../VoskBattle';
import { BrannLock } from './brann-lock';
import { NEAREST, type LockRules } from './lock-rules';

export function lockRules(room: VoskBattle): LockRules {
  const { art, view } = room;
  if (art.sourceId !== 38001) return NEAREST;
  return new BrannLock({
    seat: view.ownSeat,
    cannon: room.ownCannon,
    // Asked anew at each call, since the weapon can change while the lock rules stay.
    bulletSpeed() {
      const speed = room.gun.weapon?.speed;
      return isFiniteNumber(speed) ? speed : 0;
    },
    allows: ({ source }) => room.aim.selection.allows(source),
    paths: art.brannPath,
  });
}
