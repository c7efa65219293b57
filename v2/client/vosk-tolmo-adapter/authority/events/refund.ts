/*
 * Gives back a shot that hit nothing. The stored shot, the player's updated record and the
 * refund's fields are checked before anything is shown; then the projectile is settled, an empty
 * strike is drawn for a range level, and message 61 names the shot. Landing it makes a second
 * refund fail.
 */
import { fail, requireValue } from '../../../../src/primitives';
import { displayBalance, integer, rangeAim } from '../../../../src/vosk/bridge';
import { isRangeLevel } from '../../../../src/vosk/weapons';
import { shotKey } from '../shots/Shots';
import type { Teller } from './happening';
import { tellStrike } from './impact';
import { tellSource } from './source';

/** A shot that has hit nothing is given back: its cost, or the free shot that it was. */
export const tellRefund: Teller = (parts, happening) => {
  const { room, shots } = parts;
  const { event, seat, updates } = happening;
  const key = shotKey(event);
  const shot = shots.get(key) ?? fail('VOSK_REFUND_BEFORE_LAUNCH');
  const isTold = shot.seat === seat && updates.some((row) => row.seat === seat);
  requireValue(isTold, 'VOSK_AUTHORITATIVE_BALANCE_REQUIRED');
  const { refundCost, free, returnedFree, freeEventId, remainingShots, rangeEmpty, aim } = event;
  // The result is dropped: the call is here for its check of the cost.
  displayBalance(refundCost);
  requireValue(typeof free === 'boolean' && typeof returnedFree === 'boolean', 'VOSK_REFUND_FLAGS');
  requireValue(free || !returnedFree, 'VOSK_REFUND_FLAGS');
  if (returnedFree) {
    integer(freeEventId, 1);
    integer(remainingShots);
  }
  room.renderer.settleProjectile(shot.localId);
  if (rangeEmpty === true && isRangeLevel(room.gameType, shot.weaponLevel)) {
    // The aim stored at launch comes first; the event's own is read only if there is none.
    tellStrike(parts, happening, shot, shot.aim ?? rangeAim(aim), [], 0);
  }
  tellSource(parts, 61, { b: [shot.localId] });
  shots.land(key);
  if (returnedFree) room.renderer.freeShots(seat, remainingShots as number);
};
