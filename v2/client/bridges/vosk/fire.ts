/*
 * Sends a page's shot to the authority and settles its number. `state.seq` moves on only with an
 * answer; a shot that timed out stays in `room.unanswered`, and the next request sends it again in
 * place of a new one.
 */
import { codeOf, isRecord, type Fields } from '../../../src/primitives';
import { voskAim, voskPresentationSession } from '../../hosts/vosk-intents';
import { inRoom, readRoomCommand } from '../../../src/records/commands/room';
import { calls, state } from '../../main';
import { refuse, tellRefusal } from './refusal';
import { answer, type VoskRoom, type VoskShot } from './room';

/** Fires for the page, one shot at a time. */
export async function fire(room: VoskRoom, intent: Fields): Promise<void> {
  const { sequence } = intent;
  if (state.screen === 'leaving') return tellRefusal(room, 'ROOM_LEAVING', sequence);
  if (room.isFiring) return tellRefusal(room, 'VOSK_FIRE_BUSY', sequence);
  room.isFiring = true;
  const { unanswered } = room;
  let shot = unanswered;
  try {
    // With `state.seq` at 4, shot 5 times out and the number stays 4. The next request sends shot
    // 5 again, its answer makes the number 5, and only the request after that aims shot 6.
    shot ??= aimedShot(room, intent);
    announce(room, 'vosk.bridge.fire-request', shot, sequence);
    const reply = await calls.rpc('room.fire', shot);
    if (!room.isCurrent()) return;
    state.seq = shot.seq;
    room.unanswered = undefined;
    const isNamed = reply.sessionId === shot.sessionId && reply.seq === shot.seq;
    if (isNamed) announce(room, 'vosk.bridge.fire-result', shot, sequence);
    // The answer has settled an earlier shot, so the page is told that its present request was not
    // fired as a new one.
    if (unanswered || reply.replayed === true) tellRefusal(room, 'VOSK_FIRE_RECONCILED', sequence);
  } catch (error) {
    // Any other failure clears the shot, so the next request aims anew under the same number.
    room.unanswered = codeOf(error) === 'REQUEST_TIMEOUT' ? shot : undefined;
    refuse(room, error, shot, sequence);
  } finally {
    room.isFiring = false;
  }
}

function aimedShot({ scope, init }: VoskRoom, intent: Fields): VoskShot {
  const { weaponLevel } = intent;
  const target = isRecord(intent.target) ? intent.target : {};
  // The fields after the intent overrule it: the page can't choose the number or the power of its
  // shot.
  const shot = readRoomCommand('room.fire', {
    ...intent,
    seq: state.seq + 1,
    cannonId: String(weaponLevel),
    power: 1,
    ...voskAim(init, intent),
    ...(Boolean(target.id) && { targetFishId: target.id, targetGeneration: target.generation }),
  });
  return inRoom(scope, shot);
}

/** The page of 38002 binds its shots to the room's numbers. */
function announce(
  room: VoskRoom,
  type: string,
  { sessionId, seq, cannonId }: VoskShot,
  requestSequence: unknown,
): void {
  const { init } = room;
  if (init.gameType !== 38002) return;
  const shot = { requestSequence, sessionId: voskPresentationSession(init, sessionId), shotSeq: seq };
  const isRequest = type === 'vosk.bridge.fire-request';
  answer(room, { type, ...shot, ...(isRequest && { weaponLevel: Number(cannonId) }) });
}
