import { VOSK_LOCK_UNAVAILABLE } from '../../../../src/vosk/bridge';
import type { AdapterParts } from '../parts';

/** The client has sorted these out itself. */
const QUIET: readonly string[] = ['VOSK_FIRE_BUSY', 'VOSK_FIRE_RECONCILED'];
/** A free shot may follow a near hit at once. The game asks again by itself. */
const TOO_FAST = 'FIRE_TOO_FAST';
const NO_COINS = 'INSUFFICIENT_COINS';
const NOT_ENTERED = 'ROOM_NOT_READY';

/** Takes the client's word that nothing has come of a request. Only shots are told apart, by their number. */
export function refuseIntent(
  { room, fire, actions, locks, exchange }: AdapterParts,
  code: string,
  requestSequence?: unknown,
  target?: unknown,
): void {
  if (!fire.refuse(requestSequence) || QUIET.includes(code)) return;
  if (requestSequence === undefined) actions.clear();
  // Shots aside, only an exchange is refused so. It was never asked for, and its own answer won't come.
  if (requestSequence === undefined && code === NOT_ENTERED) exchange.withdraw();
  if (code === NO_COINS) room.renderer.stopFire();
  if (code === VOSK_LOCK_UNAVAILABLE) locks.refuse(target);
  else if (code !== TOO_FAST) room.notice(code);
}
