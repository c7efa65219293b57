/*
 * Shows the explosion of a shot at the place it was aimed at, then retires the caught fish and
 * tells the prize after the blast's delay. It returns false before anything is shown, so the
 * caller can still show the captures in the usual way.
 */
import { isPoint } from '../../../../src/vosk/numbers';
import type { VoskImpactEvent, VoskRefundEvent } from '../../../../src/vosk/records';
import type { VoskPond } from '../../room/VoskPond';
import type { Captures } from './Captures';

const FIRST_LEVEL = 6;
const CAUGHT_MS = 310;

/** A shot that strikes a place: it explodes there, and its fish go a moment later. False where that can't be shown. */
export function explodeRangeShot(
  room: VoskPond,
  captures: Captures,
  event: VoskImpactEvent | VoskRefundEvent,
): boolean {
  const { art, effects, seats, time, shoal, shake } = room;
  const { seat, aim, weaponLevel, hits } = event;
  // Level 6 takes the first blast and level 8 the third; a level without an entry ends in false.
  const blast = art.wendRange?.[weaponLevel - FIRST_LEVEL];
  const clip = blast?.clips[seat];
  if (!clip || !isPoint(aim)) return false;
  effects.animate(effects.layer, clip, aim);
  if (seats.isOwn(seat)) room.play(blast.sound);
  shake.start(time.now());
  if (event.kind === 'refund') return true;
  for (const { captured, fishId, generation } of hits) {
    const fish = captured ? shoal.find({ id: fishId, generation }) : undefined;
    // With a delay of 600 the prize is told at 600 ms and the fish goes at 910.
    if (fish) shoal.retire(fish, time.now(), blast.delay + CAUGHT_MS);
  }
  const won = hits.reduce((sum, { reward }) => sum + Number(reward), 0);
  room.showPrizeIn(blast.delay, seat, won, () => captures.show({ seat, hits }));
  return true;
}
