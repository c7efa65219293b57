import { requireValue, type Fields } from '../../../../src/primitives';
import { assertPelkoHarmless } from '../../../../src/vosk/bridge/pelko-harmless';
import { takeExchange } from '../exchange';
import type { PelkoRoom } from '../PelkoRoom';
import { refuseIntent } from '../refusals';
import { fieldsOf } from '../values';
import { applyEnvelope } from './apply-envelope';

/** Replies, which belong to a request instead of an instant. */
const REPLIES: ReadonlyMap<unknown, (room: PelkoRoom, message: Fields) => boolean> = new Map([
  ['vosk.authority.bank', takeExchange],
  ['vosk.bridge.exchange', takeExchange],
  ['vosk.bridge.exchange-error', takeExchange],
  ['vosk.bridge.intent-error', refuseIntent],
]);

/** Takes an envelope or a reply. False when it is out of date. */
export function receive(room: PelkoRoom, value: unknown): boolean {
  requireValue(!room.isClosed, 'PELKO_CLOSED');
  assertPelkoHarmless(value);
  const message = fieldsOf(value);
  const takeReply = REPLIES.get(message.type);
  if (takeReply) return takeReply(room, message);
  room.requireScope(message);
  if ((message.revision as number) <= room.revision) return false;
  applyEnvelope(room, message);
  return true;
}
