/*
 * Handles what the game's page says while its room is shown: errors, leaving, bonus choices and
 * shots. A shot passes the screen and form checks, then the intents shared through `mirror7011`,
 * then the lock that lets one shot run at a time, and goes to the authority with the next number
 * from `state.seq`. Results and refusals go back to the page under its own `operationId`, and some
 * refusals are also reported through `calls.fail`.
 */
import type { Mirror7011FireIntent } from '../../../src/mirror7011';
import { codeOf, fail, isInteger, isRecord, requireValue, type Fields } from '../../../src/primitives';
import { inRoom, readRoomCommand } from '../../../src/records/commands/room';
import type { FireReply } from '../../../src/records/room-packet';
import { calls, state } from '../../main';
import { pageError, remember } from '../page-error';
import { answer, mirror7011, type Mirror7011Room } from './room';

const MOST_ERRORS = 16;
const LONGEST_ID = 128;
/** Part of the game's pace; the page deals with them. */
const QUIET: readonly string[] = ['FIRE_TOO_FAST', 'FIRE_PENDING'];
/** These cannons lock a target, which may be gone by the time that they fire. */
const LOCKING: readonly unknown[] = [11, 12];

/** Takes whatever the page says. */
export function takePageMessage(room: Mirror7011Room, message: unknown): void {
  if (!isRecord(message)) return;
  switch (message.type) {
    case 'mirror7011.room.error':
      remember(mirror7011.errors, String(message.code), MOST_ERRORS);
      return calls.fail(pageError(message.code, 'MIRROR7011_ROOM_ERROR'));
    case 'mirror7011.intent.leave':
      return void calls.leaveRoom();
    case 'mirror7011.intent.special':
      return void choose(room, message);
    case 'mirror7011.intent.fire':
      return void fire(room, message);
  }
}

/** A choice in one of the player's bonus games. */
async function choose(room: Mirror7011Room, intent: Fields): Promise<void> {
  const { operationId } = intent;
  const type = 'mirror7011.special.result';
  try {
    const { route } = state;
    // Thrown inside the `try`, so that the page gets an answer even when the room is not ready.
    requireValue(state.screen === 'battle' && route, 'ROOM_NOT_READY');
    const choice = readRoomCommand('room.mirror7011.special', intent);
    answer(room, { type, operationId, result: await calls.rpc('room.mirror7011.special', inRoom(route, choice)) });
  } catch (error) {
    answer(room, { type, operationId, error: codeOf(error, 'REQUEST_FAILED') });
  }
}

async function fire(room: Mirror7011Room, intent: Fields): Promise<void> {
  const { operationId } = intent;
  const type = 'mirror7011.fire.result';
  const refusal = state.screen !== 'battle' ? 'ROOM_NOT_READY' : isShot(intent) ? undefined : 'INVALID_FIRE';
  if (refusal) return answer(room, { type, operationId, error: refusal });
  try {
    const reply = await mirror7011.intents.execute(state.route!, intent, () => sendShot(room, intent));
    const { seq, shotIntervalMs } = reply;
    answer(room, { type, operationId, result: { seq, ...(isInteger(shotIntervalMs) && { shotIntervalMs }) } });
  } catch (error) {
    // `refuseShot` may also call `calls.fail`; this check keeps a late refusal from being reported
    // once the player has left.
    if (room.isCurrent()) refuseShot(room, intent, error);
  }
}

/**
 * Lets through an id of up to 128 characters, a bet out of the room's `powers` and finite aims.
 * `Number.isFinite` also turns down numbers given as text, such as '10'.
 */
function isShot(intent: Fields): intent is Fields & Mirror7011FireIntent {
  const { operationId, power, aimX, aimY } = intent;
  const isNamed = typeof operationId === 'string' && operationId.length <= LONGEST_ID;
  const isBet = state.currentType!.powers.includes(power as number);
  return isNamed && isBet && Number.isFinite(aimX) && Number.isFinite(aimY);
}

/** One shot at a time. */
async function sendShot(room: Mirror7011Room, intent: Fields): Promise<FireReply> {
  // Stands before the `try`: a refused second shot must not run the `finally`, which would clear
  // the flag of the first.
  if (room.isFiring) fail('FIRE_PENDING');
  room.isFiring = true;
  try {
    // Later fields win: the page may replace `bulletType`, but `seq` and `cannonId` are set here
    // whatever it says. With `state.seq` at 17 the shot goes out as 18.
    const shot = readRoomCommand('room.fire', { bulletType: 0, ...intent, seq: state.seq + 1, cannonId: '1' });
    const reply = await calls.rpc('room.fire', inRoom(state.route!, shot));
    // Moves on with a reply, not with the sending, so after a refusal the next shot uses the same
    // number again.
    if (room.isCurrent()) state.seq = reply.seq;
    return reply;
  } finally {
    room.isFiring = false;
  }
}

function refuseShot(room: Mirror7011Room, { operationId, bulletType }: Fields, error: unknown): void {
  const code = codeOf(error, 'REQUEST_FAILED');
  answer(room, { type: 'mirror7011.fire.result', operationId, error: code });
  // The gateway sees to it that the room is settled.
  if (code === 'REQUEST_TIMEOUT') return remember(mirror7011.errors, code, MOST_ERRORS);
  // For bullet types 11 and 12 a lost target is told to the page alone; for other shots it is also
  // reported.
  const isLockGone = code === 'MIRROR_TARGET_UNAVAILABLE' && LOCKING.includes(bulletType);
  if (!QUIET.includes(code) && !isLockGone) calls.fail(error);
}
