/*
 * Lays a game's rooms out on the cards of its lobby. The source says how many cards there are; the
 * rooms of its product are checked, copied and put in a map by slot, and every card without a room
 * gets a closed or reserved title. A room in the wrong place or a second one for a slot throws, so
 * no model is made from contradictory rooms. VoskLobbySelection builds the model again from fresh
 * rooms and compares, so the same rooms must give the same cards.
 */
import { fail, requireValue } from '../../../src/primitives';
import { KEEL_TIERS, tiersOf } from '../../../src/primitives/tiers';
import type { HallRoom } from '../../../src/records/hall';
import { isVoskSource, type VoskSourceId } from '../../../src/vosk/products';
import { validateBinding } from '../../keel/KeelCatalog';
import { copyRoom, type VoskLobbyRoom } from './room';
import {
  VOSK_LOBBY_SOURCES,
  VOSK_ORIGINAL_SLOT_NAMES,
  VOSK_PELKO_SOURCE_RATIOS,
  VOSK_WD_SOURCE_RATIOS,
  type VoskLobbySource,
  type VoskSourceRatio,
} from './sources';

export interface VoskLobbyCard {
  readonly visualSlot: number;
  /**
   * Unpublished is a place the game has but no open room fills; reserved is a card beyond the
   * game's places.
   */
  readonly status: 'available' | 'unpublished' | 'reserved';
  readonly title: string;
  /** Of an available card. */
  readonly room?: VoskLobbyRoom;
  readonly sourceRatio?: VoskSourceRatio;
}

/** A game's screen of rooms as it is to be shown. */
export interface VoskLobbyModel {
  readonly source: VoskLobbySource;
  readonly cards: readonly VoskLobbyCard[];
  readonly ratioLabel: null;
  /**
   * Tells VoskLobbySelection which builder to use when it reads the rooms again.
   */
  readonly entryMode: 'single-normal' | 'published-slots';
}

const CLOSED = '暂未开放';
const COMING = '敬请期待';
const NAMELESS = '未配置';
/**
 * Four places at most, counted from 1 here and from 0 in sourceSlot.
 */
const PUBLISHED_TYPE = /^vosk_[1-4]$/;

const RATIOS: Partial<Record<VoskSourceId, readonly VoskSourceRatio[]>> = {
  38002: VOSK_WD_SOURCE_RATIOS,
  38003: VOSK_PELKO_SOURCE_RATIOS,
};

const sourceOf = (sourceId: number): VoskLobbySource =>
  isVoskSource(sourceId) ? VOSK_LOBBY_SOURCES[sourceId] : fail('VOSK_LOBBY_SOURCE');

const ownRooms = ({ productId }: VoskLobbySource, rooms: readonly HallRoom[]) =>
  rooms.filter((room) => room.productId === productId);

function model(
  source: VoskLobbySource,
  entryMode: VoskLobbyModel['entryMode'],
  card: (visualSlot: number) => Omit<VoskLobbyCard, 'visualSlot'>,
): VoskLobbyModel {
  // The card's index in the list is its visualSlot; VoskLobbySelection finds a card by that index.
  const cards = Array.from({ length: source.visualSlots }, (_, visualSlot) =>
    Object.freeze({ visualSlot, ...card(visualSlot) }),
  );
  return Object.freeze({ source, cards: Object.freeze(cards), ratioLabel: null, entryMode });
}

/** The lobby of a game with one room. */
export function normalVoskLobbyModel(sourceId: number, rooms: readonly HallRoom[]): VoskLobbyModel {
  const source = sourceOf(sourceId);
  const room = normalRoom(source, rooms);
  // The room goes on the first card. The others are closed, not reserved, whatever their number.
  return model(source, 'single-normal', (slot) =>
    slot === 0 && room ? { status: 'available', title: room.name, room } : { status: 'unpublished', title: CLOSED },
  );
}

function normalRoom(source: VoskLobbySource, rooms: readonly HallRoom[]): VoskLobbyRoom | undefined {
  const normal = ownRooms(source, rooms).filter(({ roomTypeId }) => roomTypeId === 'normal');
  // With two there is no telling which one the player would enter.
  requireValue(normal.length <= 1, 'VOSK_LOBBY_DUPLICATE_NORMAL');
  return normal[0] && copyRoom(normal[0]);
}

/** The lobby with all rooms that are open: those of the published catalogue, else those from before it. */
export function publishedVoskLobbyModel(sourceId: number, rooms: readonly HallRoom[]): VoskLobbyModel {
  const source = sourceOf(sourceId);
  const own = ownRooms(source, rooms);
  // One room bound to the catalogue is enough to leave out all older rooms; the two kinds are
  // never mixed.
  const bound = own.filter(({ keel }) => keel);
  return bound.length > 0 ? tierModel(source, bound) : slotModel(source, own);
}

function tierModel(source: VoskLobbySource, rooms: readonly HallRoom[]): VoskLobbyModel {
  const slots = new Map<number, VoskLobbyRoom>();
  for (const room of rooms) {
    const { sourceId, tierId } = validateBinding(room);
    requireValue(sourceId === source.sourceId, 'VOSK_KEEL_SOURCE');
    // The order of the tiers is the order of the cards: the second tier goes on card 1, even when
    // the first isn't open.
    const slot = KEEL_TIERS.indexOf(tierId);
    requireValue(slot >= 0 && !slots.has(slot), 'VOSK_KEEL_TIER');
    slots.set(slot, copyRoom(room));
  }
  // Counted from the tiers and put in place of the source's own number. Source 38001 has three
  // tiers on five cards, so cards 3 and 4 are reserved.
  const playable = tiersOf(source.sourceId).length;
  return model(Object.freeze({ ...source, sourcePlayableSlots: playable }), 'published-slots', (slot) => {
    const room = slots.get(slot);
    if (room) return { status: 'available', title: room.name, room };
    return slot < playable ? { status: 'unpublished', title: CLOSED } : { status: 'reserved', title: COMING };
  });
}

function slotModel(source: VoskLobbySource, rooms: readonly HallRoom[]): VoskLobbyModel {
  const { sourceId, sourcePlayableSlots } = source;
  const slots = new Map<number, VoskLobbyRoom>();
  // Rows of another type, or without lobby data, are passed over. Those that match must be right,
  // or the whole model fails.
  for (const row of rooms.filter(({ roomTypeId, vosk }) => PUBLISHED_TYPE.test(roomTypeId) && vosk?.lobby)) {
    const room = copyRoom(row);
    const { sourceSlot } = room.vosk!.lobby;
    // Slot and type must agree: vosk_3 belongs to slot 2, and that slot has to be among the game's
    // places.
    const isOwnSlot = sourceSlot < sourcePlayableSlots && room.roomTypeId === `vosk_${sourceSlot + 1}`;
    requireValue(isOwnSlot, 'VOSK_LOBBY_SLOT_SCOPE');
    requireValue(!slots.has(sourceSlot), 'VOSK_LOBBY_DUPLICATE_SLOT');
    slots.set(sourceSlot, room);
  }
  // A normal room takes the first card when no slot room was found; beside slot rooms it is left
  // out.
  const normal = slots.size === 0 ? normalRoom(source, rooms) : undefined;
  if (normal) slots.set(0, normal);
  return model(source, 'published-slots', (slot) => {
    const room = slots.get(slot);
    // Most sources have no table. The ratio is then undefined, and spreading it adds no field to
    // the card.
    const sourceRatio = RATIOS[sourceId]?.[slot];
    const ratio = sourceRatio && { sourceRatio };
    // A normal room may come without lobby data, and then its own name is the title.
    if (room) return { status: 'available', title: room.vosk?.lobby.displayName ?? room.name, room, ...ratio };
    const status = slot < sourcePlayableSlots ? 'unpublished' : 'reserved';
    // A card without a room still shows its ratio, and the name the source gives that slot.
    return { status, title: VOSK_ORIGINAL_SLOT_NAMES[sourceId][slot] ?? NAMELESS, ...ratio };
  });
}
