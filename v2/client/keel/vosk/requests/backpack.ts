/*
 * Lists a player's backpack from the private room snapshot and sends the two commands that spend
 * from it. Both commands pass `requireRequest` before anything goes out through
 * `memory.uses.send`. Using an item then reads the backpack anew and adds the grant from the
 * reply, if there is one; throwing a bomb names such a grant. Rows are checked one by one, and a
 * single bad row fails the whole list.
 */
import { fail, isInteger, isRecord, isText, requireValue, type Fields } from '../../../../src/primitives';
import type { RoomScope } from '../../../../src/records/authority';
import type { RoomCommand } from '../../../../src/records/commands/room';
import type { VoskSourceId } from '../../../../src/vosk/products';
import { sameRoom } from '../../scope';
import type { VoskMemory } from '../memory';

/** A thing in a player's backpack, by the names that the hosted games read. */
export interface VoskItem {
  id: string;
  display_id: string;
  origin_id: string | number;
  room_lv: number;
  expired_time: number;
  title: string;
  content: string;
}

export type VoskItemList = {
  sourceId: VoskSourceId;
  items: VoskItem[];
};

/** What an item's display id calls it; the first that fits. */
const LABELS: readonly (readonly [word: string, label: string])[] = [
  ['Bomb', '炸弹'],
  ['Wheel', '轮盘'],
  ['Flash', '闪电'],
  ['Lucky', '福袋'],
  ['Laser', '激光'],
  ['Grab', '红包'],
];
/**
 * Counts only at the end of the id and without leading zeros: an id ending in FREE20 gives "20",
 * one ending in FREE05 gives nothing.
 */
const FREE_SHOTS = /FREE([1-9][0-9]*)$/;
const LONGEST_ID = 200;
const LONGEST_OPERATION = 100;

export async function inventoryList({ sourceId, gateway }: VoskMemory): Promise<VoskItemList> {
  requireValue(sourceId === 38001 || sourceId === 38002, 'VOSK_INVENTORY_SCOPE');
  // Copied before the await, so that the check below notices if the player changed rooms while the
  // snapshot was being read.
  const scope: RoomScope = { ...(gateway.scope ?? fail('NOT_IN_ROOM')) };
  requireValue(typeof gateway.readSnapshot === 'function', 'VOSK_PRIVATE_SNAPSHOT_REQUIRED');
  const room = await gateway.readSnapshot();
  const isCurrent = sameRoom(scope, gateway.scope) && room.roomId === scope.roomId && room.epoch === scope.epoch;
  requireValue(isCurrent, 'STALE_ROUTE');
  const own = room.players.find(({ sessionId }) => sessionId === scope.sessionId);
  const inventory = own?.vosk?.inventory;
  const isInventory = isRecord(inventory) && inventory.schema === 1 && Array.isArray(inventory.items);
  requireValue(isInventory, 'VOSK_INVENTORY_SNAPSHOT_REQUIRED');
  const items = (inventory.items as unknown[]).map(readItem);
  // Ids must be unique: a, b, a makes a set of 2 for 3 items and is refused.
  requireValue(new Set(items.map(({ id }) => id)).size === items.length, 'VOSK_INVENTORY_SNAPSHOT');
  return { sourceId, items };
}

function readItem(row: unknown): VoskItem {
  // A null row becomes an empty record, so it fails with the snapshot code below instead of a
  // TypeError from the destructuring.
  const item = (row ?? {}) as Fields;
  const { id, display_id: displayId, origin_id: originId, room_lv: level, expired_time: expires } = item;
  const { title, content } = item;
  const isItem =
    isText(id) &&
    isText(displayId) &&
    (typeof originId === 'string' || Number.isSafeInteger(originId)) &&
    isInteger(level, 0, 20) &&
    Number.isFinite(expires) &&
    typeof title === 'string' &&
    typeof content === 'string';
  requireValue(isItem, 'VOSK_INVENTORY_SNAPSHOT');
  return {
    id,
    display_id: displayId,
    origin_id: originId as string | number,
    room_lv: level,
    expired_time: expires as number,
    title: title || labelOf(displayId),
    content: content || descriptionOf(displayId),
  };
}

const wordOf = (displayId: string) => LABELS.find(([word]) => displayId.includes(word))?.[1];
const shotsOf = (displayId: string) => FREE_SHOTS.exec(displayId)?.[1];

/**
 * The word wins over the free shots here, but `descriptionOf` asks in the opposite order. An id
 * such as Bomb_FREE5 is therefore titled 炸弹 but described as 5 free shots.
 */
function labelOf(displayId: string): string {
  const shots = shotsOf(displayId);
  return wordOf(displayId) ?? (shots ? `免费弹 ×${shots}` : '');
}

function descriptionOf(displayId: string): string {
  const shots = shotsOf(displayId);
  if (shots) return `使用后获得${shots}发免费弹。`;
  const word = wordOf(displayId);
  return word ? `使用后开启${word}玩法。` : '';
}

/** Uses an item, and lists what is left. */
export async function itemUse(
  memory: VoskMemory,
  { itemId, operationId, bombRange }: RoomCommand<'room.vosk.inventory'>,
) {
  requireRequest(memory, itemId);
  requireRequest(memory, operationId, LONGEST_OPERATION);
  const reply = await memory.uses.send({
    kind: 'vosk-item',
    itemId,
    operationId,
    ...(bombRange === true && { bombRange }),
  });
  // Read only after the reply, since the answer has to show the backpack as the use left it.
  const list = await inventoryList(memory);
  const grant = (reply.grant ?? {}) as Fields;
  // The grant's fields may stand in the reply itself or in its nested `grant`; the reply's own
  // come first. Without a text id the caller gets the plain list.
  const grantId = reply.grantId ?? grant.grantId;
  const itemKind = reply.itemKind ?? grant.itemKind;
  return isText(grantId) ? { ...list, grant: { grantId, ...(isText(itemKind) && { itemKind }) } } : list;
}

/** Throws the bomb of a used item. */
export async function itemBombStart(memory: VoskMemory, { grantId, operationId }: RoomCommand<'room.vosk.inventory'>) {
  requireRequest(memory, grantId);
  requireRequest(memory, operationId, LONGEST_OPERATION);
  const reply = await memory.uses.send({ kind: 'vosk-item-bomb-start', grantId, operationId });
  // The line may lose the news of its flight.
  const { thrownBombs } = memory;
  // An entry that is already there keeps its value, because it may have been set while the reply
  // was awaited.
  if (!thrownBombs.has(grantId)) thrownBombs.set(grantId, false);
  return reply;
}

/**
 * Narrows `id` to a string for the caller, so it has to run before the id is put in a message.
 */
function requireRequest(
  { sourceId, gateway }: VoskMemory,
  id: string | undefined,
  longest = LONGEST_ID,
): asserts id is string {
  requireValue(sourceId === 38001 || sourceId === 38002, 'VOSK_INVENTORY_SCOPE');
  requireValue(gateway.scope, 'NOT_IN_ROOM');
  requireValue(isText(id, longest), 'VOSK_INVENTORY_REQUEST');
}
