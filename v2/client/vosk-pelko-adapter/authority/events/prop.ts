/*
 * Turns an event about a prop into what the game is to be shown. A use, told by a cooldown or an
 * error in the presentation, becomes a push of opcode 19; new counts become one of opcode 17, for
 * the player's own seat alone. One event can bring both, and then the use is planned first. A use
 * that succeeds may also write to the envelope's rage table, which the launch of a shot reads
 * later.
 */
import { requireValue, type Fields } from '../../../../src/primitives';
import { RAGE, type Envelope } from '../envelopes/envelope';
import { sceneFish, sourceFish } from '../envelopes/fish-rows';
import { planPush, type Plan } from '../envelopes/plan';
import type { PelkoRoom } from '../PelkoRoom';
import { fieldsOf, integer, number, seatOf } from '../values';

const SUMMON = 1;

/** A player has used a prop, or has other numbers of them. */
export function planProp(room: PelkoRoom, event: Fields, envelope: Envelope, plan: Plan): void {
  const seat = seatOf(event);
  const isOwn = seat === room.ownSeat;
  const presentation = fieldsOf(event.presentation);
  // A cooldown of 0 still makes it a use, while an error of null doesn't.
  const isUse = presentation.cooldownMs !== undefined || presentation.error != null;
  if (isUse) planUse(room, event, seat, presentation, envelope, plan);
  if (isOwn && event.props != null) planPush(plan, { opcode: 17, payload: { pl: countsOf(event.props) } });
}

function planUse(
  room: PelkoRoom,
  event: Fields,
  seat: number,
  presentation: Fields,
  { rage }: Envelope,
  plan: Plan,
): void {
  const at = event.at as number;
  const { cooldownMs = 0, activeUntil, error } = presentation;
  const propType = integer(presentation.propType, 1, RAGE);
  const isUsed = error == null;
  if (isUsed && propType === RAGE) rage.set(seat, number(activeUntil));
  const [row] = (event.fish ?? []) as unknown[];
  const hasFish = isUsed && propType === SUMMON;
  // Thrown before anything of this use is planned.
  requireValue(!hasFish || row, 'PELKO_SUMMONED_FISH');
  const summoned = hasFish ? sceneFish(row) : undefined;
  // With `at` 10000 and a fish that has been under way for 400 ms, `sourceFish` gets 9600.
  const push = {
    opcode: 19,
    payload: {
      p: propType,
      pt: cooldownMs,
      s: seat,
      st: at,
      ...(!isUsed && { error }),
      ...(summoned && { f: sourceFish(room, summoned, at - summoned.vosk.elapsedMs) }),
    },
    authority: { at, ...(activeUntil !== undefined && { activeUntil: number(activeUntil) }) },
  };
  // The game brings the fish in by itself, and the room may have listed it already.
  if (summoned && room.fish.isShown(summoned)) plan.removed.push(summoned.id);
  planPush(plan, push, summoned && [summoned]);
}

/** The game counts props by type; the authority lists them. */
function countsOf(props: unknown): Fields {
  // A list such as [{ type: 2, count: 5 }] becomes { '2': 5 }, and of two rows with one type the
  // later wins.
  if (!Array.isArray(props)) return fieldsOf(props);
  return Object.fromEntries(props.map(fieldsOf).map(({ type, count }) => [String(type), count]));
}
