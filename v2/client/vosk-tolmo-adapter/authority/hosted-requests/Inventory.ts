import { isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { finite, identity, integer } from '../../../../src/vosk/bridge';
import type { Features } from '../features/Features';
import type { PageRoom } from '../PageRoom';
import { isOwnReply } from '../scope';

const MOST_ITEMS = 1000;
const NOT_HERE = '此金币预算道具暂不支持兑换场，原场仍可使用';
const IN_GAME = '请先完成当前的奖励游戏，再使用道具';

/** The player's backpack, in 38001 and 38002. */
export class Inventory {
  private asked = 0;
  /** The request whose list is shown. */
  private shown = 0;
  private items: ReadonlySet<string> = new Set();
  /** Using an item again means the same use: the authority must not take it for another one. */
  private readonly uses = new Map<string, string>();

  constructor(
    private readonly room: PageRoom,
    private readonly features: Features,
  ) {}

  list(): void {
    this.requireBackpack();
    this.ask({ op: 'list' });
  }

  use(item: unknown): void {
    this.requireBackpack();
    const { init, renderer } = this.room;
    if (init.wdExchange != null) return renderer.inventoryError(NOT_HERE);
    // The hosted game forgets the bonus game that a second one takes the place of.
    if (this.features.active()) return renderer.inventoryError(IN_GAME);
    const itemId = identity(item);
    requireValue(this.items.has(itemId), 'VOSK_INVENTORY_ITEM');
    const operationId = this.uses.get(itemId) ?? `inventory_${init.epoch}_${this.asked + 1}`;
    this.uses.set(itemId, operationId);
    this.ask({ op: 'use', itemId, operationId });
  }

  /** False when a later list is shown already. */
  receive(reply: Fields): boolean {
    const { room } = this;
    requireValue(isOwnReply(reply, room), 'VOSK_INVENTORY_SCOPE');
    const requestId = integer(reply.requestId, 1, this.asked);
    if (requestId < this.shown) return false;
    if (reply.type === 'vosk.bridge.inventory-error') {
      const { code, text = code } = reply;
      const isLost = code === 'REQUEST_TIMEOUT';
      // The player still waits for the answer to a newer request.
      if (isLost && requestId < this.asked) return true;
      // The hosted game has no backpack to press until a first list has come.
      if (isLost && this.shown === 0) this.list();
      else room.renderer.inventoryError(String(text));
      return true;
    }
    const { items } = reply;
    requireValue(Array.isArray(items) && items.length <= MOST_ITEMS, 'VOSK_INVENTORY_ITEMS');
    const ids = new Set(items.map(checkItem));
    requireValue(ids.size === items.length, 'VOSK_INVENTORY_DUPLICATE');
    // The hosted game keeps its items and writes into them.
    room.renderer.inventory(structuredClone(items));
    this.items = ids;
    this.shown = requestId;
    return true;
  }

  private requireBackpack(): void {
    requireValue(this.room.gameType !== 14003, 'VOSK_INVENTORY_SCOPE');
  }

  private ask(request: Fields): void {
    this.asked += 1;
    this.room.emit({ type: 'vosk.intent.inventory', ...request, requestId: this.asked });
  }
}

function checkItem(item: unknown): string {
  const { id, display_id, origin_id, room_lv, expired_time, title, content } = isRecord(item) ? item : {};
  identity(display_id);
  requireValue(typeof origin_id === 'string' || Number.isSafeInteger(origin_id), 'VOSK_INVENTORY_ORIGIN');
  integer(room_lv, 0, 20);
  finite(expired_time);
  requireValue(isText(title, 500) && isText(content, 4000), 'VOSK_INVENTORY_TEXT');
  return identity(id);
}

const isText = (value: unknown, longest: number) => typeof value === 'string' && value.length <= longest;
