import { fail, isRecord, type Fields } from '../../../../src/primitives';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import type { PelkoPush } from '../../renderer/PelkoDriver';
import { pelkoRoarAward } from '../../syncs/roar/award';
import { planEvent } from '../events/plan-event';
import type { PelkoRoom } from '../PelkoRoom';
import { fieldsOf } from '../values';
import { applyPlan } from './apply-plan';
import { checkPushes } from './check-pushes';
import { readEnvelope, type Envelope } from './envelope';
import { emptyPlan, type Plan } from './plan';
import { planState } from './plan-state';

/** What the status of the room says while there is ice. */
const FROZEN = 1;

/** Checks an envelope whole, and then brings the game to what it says. */
export function applyEnvelope(room: PelkoRoom, message: Fields): void {
  const event = eventOf(message);
  const envelope = readEnvelope(message, event, room.rage);
  const plan = emptyPlan();
  room.swumMs = swumSince(message, room.now());
  const fish = planEnvelope(room, message, event, envelope, plan);
  if (envelope.lifecycle) warnOnce(room, plan, envelope);
  checkPushes(room, plan.pushes, envelope);
  // What the game fails to show comes again with a later one.
  room.revision = message.revision as number;
  applyPlan(room, envelope, plan, typeof message.at === 'number' ? message.at : room.now(), fish);
}

/** An envelope may have waited for the game to start. Ice holds the fish. */
function swumSince({ __voskReceivedAt, roomStatus }: Fields, now: number): number {
  if (fieldsOf(roomStatus).s === FROZEN) return 0;
  return now - ((__voskReceivedAt as number | undefined) ?? now);
}

function eventOf({ type, source, event }: Fields): Fields | undefined {
  const told = type === 'vosk.authority.source' ? (fieldsOf(source).event ?? event) : undefined;
  return isRecord(told) ? told : undefined;
}

function planEnvelope(
  room: PelkoRoom,
  message: Fields,
  event: Fields | undefined,
  envelope: Envelope,
  plan: Plan,
): readonly VoskSceneFish[] | undefined {
  switch (message.type) {
    case 'vosk.authority.state':
      return planState(room, message, envelope, plan);
    case 'vosk.authority.source':
      if (event?.kind === 'boss-roar') {
        plan.roar = pelkoRoarAward(event, room.init.roomId, envelope.members, message.sessions);
      } else if (event) planEvent(room, event, envelope, plan);
      else plan.pushes.push(...readyPushes(message));
      return undefined;
    case 'vosk.authority.error':
      room.fire.drop();
      room.notice(String(message.code || 'AUTHORITY_REJECTED'));
      return undefined;
    default:
      return fail('PELKO_EVENT');
  }
}

/** An authority may speak the game's own language. */
const readyPushes = ({ messages, opcode, payload }: Fields) =>
  ((messages ?? [{ opcode, payload }]) as PelkoPush[]).map((push) => ({ ...push, opcode: Number(push.opcode) }));

/** Each boss is announced once, and only before he comes. */
function warnOnce(room: PelkoRoom, plan: Plan, { lifecycle }: Envelope): void {
  if (lifecycle!.phase === 'warning' && lifecycle!.cycleId !== room.warnedOf) return;
  const kept = plan.pushes.filter(({ opcode }) => opcode !== 20);
  plan.pushes.splice(0, Infinity, ...kept);
}
