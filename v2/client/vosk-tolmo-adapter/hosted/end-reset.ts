import { requireValue } from '../../../src/primitives';
import { withMember } from '../../vosk-page/replace';
import type { TimerManager } from './game';

/** Only the reset at the end of a bonus game touches both. */
const RESET_MEMBERS = ['customBonusGameType', 'unlockShootByBonus'];

/**
 * Runs the game's own end of a bonus game. The reset that the game puts off with it is left out when another bonus game has
 * begun by then: it would take that one's cannon away.
 */
export function guardNativeEndReset<Result>(
  timer: TimerManager,
  isStillOwner: () => boolean,
  work: () => Result,
): Result {
  requireValue(typeof timer?.setTimeout === 'function', 'VOSK_END_TIMER_CONTRACT');
  const native = timer.setTimeout;
  const guarded: TimerManager['setTimeout'] = (callback, ...rest) => {
    const text = String(callback);
    const isReset = RESET_MEMBERS.every((name) => text.includes(name));
    return native.call(timer, isReset ? (...given) => isStillOwner() && callback(...given) : callback, ...rest);
  };
  return withMember(timer, 'setTimeout', guarded, work);
}
