/*
 * Turns a page's wish to exchange coins into a room request, and the room's result into the page's
 * answer. Both directions check the exchange view, and a result must name the same room, epoch and
 * operation as the request it answers.
 */
import { isBridgeId } from '../../../src/projection/scope-check';
import { requireValue, type Fields } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import { inRoom, type RoomRequest } from '../../../src/records/commands/room';
import { validateWdExchangeView, wdPoints } from '../../../src/vosk/bridge';
import type { VoskEntry } from './entry';
import { replyHeader } from './reply-header';

const EXCHANGING: readonly number[] = [38002, 38003];

/** The body of "room.vosk.exchange": turns banked coins into points to play with. */
export function voskExchangeBody(scope: RoomScope, init: VoskEntry, intent: Fields): RoomRequest<'room.vosk.exchange'> {
  const { gameType, wdExchange } = init;
  requireValue(EXCHANGING.includes(gameType) && wdExchange != null, 'WD_EXCHANGE_SCOPE');
  validateWdExchangeView(wdExchange);
  const { operationId, points } = intent;
  requireValue(isBridgeId(operationId), 'WD_EXCHANGE_OPERATION');
  // A new object with just these two fields: whatever else the page sent is dropped.
  return inRoom(scope, { operationId, points: wdPoints(points, true) });
}

/** What the page is told of its request; `code` is that of a refusal. */
export function voskExchangeReply(init: VoskEntry, operationId: unknown, result?: Fields, code?: string) {
  const header = { ...replyHeader(init), operationId };
  // A refusal is answered before `result` is looked at, so it needs none.
  if (code !== undefined) return { type: 'vosk.bridge.exchange-error', ...header, code };
  const { roomId, epoch } = init;
  // A missing result fails this comparison too.
  const isOwn = result?.roomId === roomId && result.epoch === epoch && result.operationId === operationId;
  requireValue(isOwn, 'WD_EXCHANGE_SCOPE');
  return { type: 'vosk.bridge.exchange', ...header, wdExchange: validateWdExchangeView(result.wdExchange) };
}
