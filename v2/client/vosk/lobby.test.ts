/*
 * Tests the way from the hall's rooms to a player in a room: how the models lay rooms out on
 * cards, which rooms they refuse, and how a selection rereads, compares and enters. The last test
 * covers the lease that hides the hall under page layers. Rooms come from a test catalogue, or
 * from slotRoom, which turns such a room into one of the older kind.
 */
import { expect, test, vi } from 'vitest';
import type { SceneNode } from '../../../engine/index';
import { VOSK_PRODUCTS, type VoskSourceId } from '../../src/vosk/products';
import type { HallRoom } from '../../src/records/hall';
import { hallRooms } from '../keel/KeelCatalog';
import { catalogue } from '../keel/testing/catalogue';
import { acquireVoskLobbyModal } from './VoskLobbyModal';
import { copyRoom, normalVoskLobbyModel, publishedVoskLobbyModel, VoskLobbySelection } from './VoskLobbySelection';

const tiersOf = (sourceId: VoskSourceId) => hallRooms(catalogue(VOSK_PRODUCTS[sourceId]));

/** A room from before the published catalogue. */
function slotRoom(sourceId: VoskSourceId, slot: number, fields: Partial<HallRoom> = {}): HallRoom {
  // A shallow copy, so that the deletions below leave the catalogue's room alone.
  const room: Partial<HallRoom> = { ...tiersOf(sourceId)[0]! };
  const lobby = { ...room.vosk!.lobby, sourceSlot: slot, displayName: `厅 ${slot + 1}` };
  // A room with a keel would be sorted by its tier and not by its slot.
  delete room.keel;
  delete room.sceneId;
  // The given fields come last and can override all that was set before, even with undefined.
  return { ...room, roomTypeId: `vosk_${slot + 1}`, vosk: { lobby }, ...fields } as HallRoom;
}

/**
 * One line for each card: status, title and the ratio's text where there is one.
 */
const cardsOf = ({ cards }: ReturnType<typeof publishedVoskLobbyModel>) =>
  cards.map(({ status, title, sourceRatio }) => [status, title, sourceRatio?.text].filter(Boolean).join(' '));

test.each<[string, VoskSourceId, HallRoom[], string[]]>([
  [
    'two open tiers',
    38003,
    tiersOf(38003).slice(0, 2),
    ['available 初级场', 'available 中级场', 'unpublished 暂未开放'],
  ],
  [
    'more cards than tiers',
    38001,
    tiersOf(38001),
    ['available 初级场', 'available 中级场', 'available 高级场', 'reserved 敬请期待', 'reserved 敬请期待'],
  ],
  [
    'rooms from before the tiers',
    38002,
    [slotRoom(38002, 0), slotRoom(38002, 2)],
    ['available 厅 1 1:5', 'unpublished 深海厅 2:1', 'available 厅 3 4:1'],
  ],
  [
    'one room only',
    14003,
    [slotRoom(14003, 0, { roomTypeId: 'normal', name: '单场', vosk: undefined as never })],
    ['available 单场', 'unpublished 五倍场', 'unpublished 十倍场', 'unpublished 二十倍场'],
  ],
])('a lobby with %s', (_, sourceId, rooms, cards) => {
  expect(cardsOf(publishedVoskLobbyModel(sourceId, rooms))).toEqual(cards);
});

const [beginner, intermediate] = tiersOf(38001);

// The code tells which check refused the room, so a case can't pass because of some other failure.
test.each<[string, () => unknown, string]>([
  ['one tier twice', () => publishedVoskLobbyModel(38001, [beginner!, beginner!]), 'VOSK_KEEL_TIER'],
  ['a room on another’s card', () => publishedVoskLobbyModel(38003, [slotRoom(38003, 2)]), 'VOSK_LOBBY_SLOT_SCOPE'],
  [
    'two single rooms',
    () =>
      normalVoskLobbyModel(
        38001,
        [0, 1].map((slot) => slotRoom(38001, slot, { roomTypeId: 'normal' })),
      ),
    'VOSK_LOBBY_DUPLICATE_NORMAL',
  ],
  ['a game without a lobby', () => publishedVoskLobbyModel(7001, []), 'VOSK_LOBBY_SOURCE'],
  ['broken coins in an old room', () => copyRoom(slotRoom(14003, 0, { minimumCoins: '12.5' })), 'VOSK_LOBBY_MINIMUM'],
  [
    'another ratio than the room’s',
    () => {
      // The lobby is that of slot 1, whose card shows 2:1, while the exchange claims the 1:5 of
      // slot 0.
      const { lobby } = slotRoom(38002, 1).vosk!;
      return copyRoom(slotRoom(38002, 1, { vosk: { lobby, wdExchange: { schema: 1, ratio: '1:5' } } }));
    },
    'VOSK_LOBBY_EXCHANGE_SCOPE',
  ],
])('refuses %s', (_, make, code) => expect(make).toThrow(code));

/**
 * The model always shows the catalogue's rooms; the argument is what the hall returns when it is
 * read again.
 */
const selectionOf = (refreshed: HallRoom[] = tiersOf(38001)) => {
  const hooks = {
    refresh: vi.fn(async () => refreshed),
    animateSelection: vi.fn(async (_slot: number) => {}),
    enter: vi.fn(async () => {}),
  };
  return { hooks, selection: new VoskLobbySelection(publishedVoskLobbyModel(38001, tiersOf(38001)), hooks) };
};

test('a card leads to its room, once', async () => {
  const { hooks, selection } = selectionOf();
  // Card 4 is reserved and has no room, so the hall isn't even asked.
  expect(await selection.select(4)).toBe(false);
  expect(hooks.refresh).not.toHaveBeenCalled();
  // The first call leaves browsing before it waits for anything, so the second is turned away at
  // once. Afterwards the player is in the room and it is too late to cancel.
  const [entered, second] = await Promise.all([selection.select(1), selection.select(0)]);
  expect([entered, second, selection.state, selection.cancel()]).toEqual([true, false, 'entered', false]);
  expect(hooks.enter).toHaveBeenCalledExactlyOnceWith(copyRoom(intermediate!));
});

test('nobody enters on terms that have changed', async () => {
  // The same tier and card, with other powers than those shown.
  const { hooks, selection } = selectionOf([{ ...beginner!, powers: [1, 2, 3] }]);
  await expect(selection.select(0)).rejects.toThrow('VOSK_LOBBY_ROOM_CHANGED');
  // After a failure the lobby is open for another choice.
  expect([selection.state, hooks.enter.mock.calls.length]).toEqual(['browsing', 0]);
});

test('going back wins until the room is being entered', async () => {
  const { hooks, selection } = selectionOf();
  // Goes back while the choice is being animated, the last wait before the room is entered.
  hooks.animateSelection.mockImplementation(async () => {
    expect(selection.cancel()).toBe(true);
  });
  expect(await selection.select(0)).toBe(false);
  expect([selection.disposed(), hooks.enter.mock.calls.length]).toEqual([true, 0]);
});

test('a covered hall comes back with its last layer', () => {
  const hall = { visible: true, input: 'box', destroyed: false } as SceneNode;
  const sync = vi.fn();
  // The second layer finds the hall hidden already. It must share the first one's record, or the
  // hall would come back hidden.
  const [first, second] = [acquireVoskLobbyModal(hall, sync), acquireVoskLobbyModal(hall, sync)];
  first();
  // A repeated release must not count for the other layer.
  first();
  expect(hall).toMatchObject({ visible: false, input: 'off' });
  second();
  expect(hall).toMatchObject({ visible: true, input: 'box' });
  // Two layers taken and two released; the repeated release changes nothing and doesn't call sync.
  expect(sync).toHaveBeenCalledTimes(4);
});
