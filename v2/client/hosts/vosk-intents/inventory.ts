import { isBridgeId } from '../../../src/projection/scope-check';
import { isInteger, requireValue, type Fields } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import { inRoom, type RoomRequest } from '../../../src/records/commands/room';
import type { VoskEntry } from './entry';
import { replyHeader } from './reply-header';

/** The body of "room.vosk.inventory": lists the backpack, or uses a thing in it. */
export function voskInventoryBody(scope: RoomScope, intent: Fields): RoomRequest<'room.vosk.inventory'> {
  const { op, itemId, operationId } = intent;
  requireValue(op === 'list' || op === 'use', 'VOSK_INVENTORY_OP');
  if (op === 'list') return inRoom(scope, { op });
  requireValue(isBridgeId(itemId) && isBridgeId(operationId), 'VOSK_INVENTORY_ID');
  return inRoom(scope, { op, itemId, operationId });
}

/** What the page is told of its request; `code` is that of a refusal. */
export function voskInventoryReply(init: VoskEntry, requestId: unknown, result?: Fields, code?: string) {
  requireValue(isInteger(requestId, 1), 'VOSK_INVENTORY_REQUEST');
  const header = { ...replyHeader(init), requestId };
  if (code !== undefined) return { type: 'vosk.bridge.inventory-error', ...header, code };
  requireValue(result?.sourceId === init.gameType, 'VOSK_INVENTORY_SCOPE');
  return { type: 'vosk.bridge.inventory', ...header, items: result.items };
}
