/*
 * Runs the ways from a pressed product into a room in a real browser, with a test hall whose
 * enter, fail and refresh are mocks. Downloads are replaced by empty functions, and each family's
 * lobby by a small class that keeps the options it was given, so that a test can press its buttons
 * by calling them. Most tests end by asking whether the player is back in the grid and what was
 * told to fail.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { HallWallet } from '../../../src/records/hall';
import type { PymTierLobbyOptions } from '../../pym/lobby/PymTierLobby';
import type { Mirror7011SelectorOptions } from '../../hosts/Mirror7011SelectorHost';
import type { VoskLobbyHostOptions } from '../../hosts/VoskLobbyHost';
import { deferred } from '../../keel/deferred';
import { prepareSubgame, registry } from '../../SubgameAssets';
import type { VoskLobbyHooks } from '../../vosk/VoskLobbySelection';
import { HALL_PRODUCTS, HALL_TIERS } from '../hall-catalogue';
import { hallRoom, hallStage, hallWallet, reachable, type HallStage } from '../testHall';
import { lobbyPieces } from './lobby-pieces';
import { loadRooms } from './load-rooms';
import { previewProduct } from './preview';

// The rest of the module stays real, so cancelling and the loading picture work as they do in the
// hall.
vi.mock(import('../../SubgameAssets'), async (original) => ({
  ...(await original()),
  prepareSubgame: vi.fn(),
  bringLobby: vi.fn(),
  // Leaves out the source id, which keeps the expected addresses short.
  subgameUrl: (_, path) => `/games/${path}`,
}));

/**
 * One stage serves all tests. It is cleared after each, and ended after the last.
 */
let ground: HallStage;
beforeAll(async () => void (ground = await hallStage()));
afterAll(() => ground.end());
// Set before each test because restoreAllMocks takes it away after each. No test reaches the
// network.
beforeEach(() => {
  vi.spyOn(window, 'fetch').mockResolvedValue(new Response(null, { status: 404 }));
});
afterEach(() => {
  ground.clear();
  vi.restoreAllMocks();
});

/** Puts the test's own lobby in place of a family's, whose page is published then. */
function serveLobby(name: 'vosk' | 'hallSelector' | 'tierLobby', pieces: object): void {
  // Every file counts as published, so the checks for a lobby's page pass.
  vi.spyOn(registry, 'holds').mockReturnValue(true);
  vi.spyOn(lobbyPieces, name).mockResolvedValue(pieces as never);
}

/**
 * One room for each tier, in the order of HALL_TIERS, all with the same extra fields.
 */
const threeRooms = (productId: string, fields = {}) => HALL_TIERS.map(({ id }) => hallRoom(productId, id, fields));
const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * The button to the next page belongs to the grid alone, so finding it within reach means that no
 * dialog or page covers the hall.
 */
const isBackInGrid = () => {
  ground.pass();
  return reachable().some(({ textContent }) => textContent === '下一页');
};
/**
 * Compares the message only, whatever the class of the error.
 */
const failure = (message: string) => expect.objectContaining({ message });

test.each([
  { family: 'fourth', id: 'fishing_04', binding: { mirrorMarl: { sourceId: 5001 } } },
  { family: 'third', id: 'fishing_09', binding: { mirrorCorvo: { sourceId: 21008 } } },
])('the $family family is entered at once', async ({ id, binding }) => {
  // The binding must name the product's own source, or no room would be found for it.
  const rooms = threeRooms(id, binding);
  const { hall, enter, fail } = ground.makeHall({ data: hallWallet({ rooms }) });
  await loadRooms(hall, id);
  // No tier is asked for: the first room is entered straight from the dialog.
  expect(enter).toHaveBeenCalledExactlyOnceWith(rooms[0]);
  // The player has called the entry off.
  expect([isBackInGrid(), hall.busy, fail.mock.calls]).toEqual([true, false, []]);
});

test('a game without a lobby of its own has plain tiers, which look once more before they let in', async () => {
  // The third tier has no room, so no button may appear for it below.
  const rooms = threeRooms('fishing_00').slice(0, 2);
  const { hall, enter, fail, refresh } = ground.makeHall({ data: hallWallet({ rooms }) });
  await loadRooms(hall, 'fishing_00');
  ground.pass();
  const captions = reachable().map(({ textContent }) => textContent);
  expect(captions).toEqual(['返回大厅', '初级场 · 进入', '中级场 · 进入']);
  await button('中级场 · 进入').click();
  await vi.waitFor(() => expect(enter).toHaveBeenCalledExactlyOnceWith(rooms[1]));

  // Same product and tiers under another release: the comparison with the room that was shown must
  // fail.
  refresh.mockResolvedValue(hallWallet({ rooms: threeRooms('fishing_00', { releaseId: 'r2' }) }));
  await button('初级场 · 进入').click();
  await vi.waitFor(() => expect(fail).toHaveBeenCalledExactlyOnceWith(failure('场次参数已变化，请返回重新选择')));
  // The one entry is that of the first choice. A refused tier closes the dialog before the failure
  // is told.
  expect([isBackInGrid(), enter.mock.calls.length]).toEqual([true, 1]);
});

// Each row changes one thing in the wallet: too small a balance, a cannon in use that the room
// doesn't take, another user.
test.each([
  ['入场金币不足，需要至少 10 金币', { balanceUnits: '99999' }],
  ['当前炮台不适用于该鱼场', { equipped: '2' }],
  ['大厅账号状态已变化，请重新登录', { userId: 'u2' }],
])('a tier refuses with "%s"', async (message, fields) => {
  const rooms = threeRooms('fishing_00');
  const { hall, enter, fail, refresh } = ground.makeHall({ data: hallWallet({ rooms }) });
  await loadRooms(hall, 'fishing_00');
  ground.pass();
  // The tiers were opened with a good wallet. Only the last look after the press sees the changed
  // one.
  refresh.mockResolvedValue(hallWallet({ rooms, walletVersion: 2, ...fields }));
  await button('初级场 · 进入').click();
  await vi.waitFor(() => expect(fail).toHaveBeenCalledExactlyOnceWith(failure(message)));
  // A refusal must also end the busy state, or no product could be pressed again.
  expect([enter.mock.calls.length, hall.busy]).toEqual([0, false]);
});

test('a load that the player cancels ends without a word', async () => {
  // Never settles, so only the cancel button can end the wait.
  vi.mocked(prepareSubgame).mockReturnValueOnce(new Promise(() => {}));
  const { hall, fail, refresh } = ground.makeHall();
  const choice = loadRooms(hall, 'fishing_00');
  // Holds before anything is awaited, so a second press can't start another load.
  expect(hall.busy).toBe(true);
  await button('取消').click();
  await choice;
  // The rooms were never read: the choice ended at the picture.
  expect([hall.busy, isBackInGrid(), fail.mock.calls.length, refresh.mock.calls.length]).toEqual([false, true, 0, 0]);
});

// One product would enter at once and the other would open its lobby, so both show that a late
// answer is dropped. The second column only fills the title.
test.each([
  ['fishing_09', 'come', hallWallet({ rooms: threeRooms('fishing_09', { mirrorCorvo: { sourceId: 21008 } }) })],
  ['fishing_00', 'come', hallWallet({ rooms: threeRooms('fishing_00') })],
  ['fishing_09', 'fail', new Error('too late')],
  ['fishing_00', 'fail', new Error('too late')],
])('%s: whoever goes back while its rooms are read stays in the hall, also when they %s', async (id, _, answer) => {
  const { hall, enter, fail, refresh } = ground.makeHall();
  // Keeps the read open until the player has gone back. The answer then meets a dialog that is
  // already destroyed.
  const read = deferred<HallWallet>();
  refresh.mockReturnValueOnce(read.promise);
  const choice = loadRooms(hall, id);
  await button('返回大厅').click();
  if (answer instanceof Error) read.reject(answer);
  else read.resolve(answer);
  await choice;
  expect([isBackInGrid(), enter.mock.calls, fail.mock.calls]).toEqual([true, [], []]);
});

/** A lobby of the second family that shows nothing. */
function tierLobby() {
  // Keeps the options of each lobby that is made, so the test can act as its page.
  const made = vi.fn<(options: PymTierLobbyOptions) => void>();
  const [prepare, dispose] = [vi.fn(), vi.fn()];
  const pieces = {
    preparePymTierLobbyAssets: prepare,
    PymTierLobby: class {
      dispose = dispose;
      constructor(options: PymTierLobbyOptions) {
        made(options);
      }
    },
  };
  serveLobby('tierLobby', pieces);
  // Read only when called, since there are no options until loadRooms has made a lobby.
  return { prepare, dispose, options: () => made.mock.lastCall![0] };
}

test("the second family's lobby gets bets in coins and stays after an entry that was called off", async () => {
  const { prepare, options, dispose } = tierLobby();
  // Only the beginner tier has a room, which gives one available card and others that are closed.
  const rooms = threeRooms('fishing_01', { sceneId: 'dragon7003_beginner' }).slice(0, 1);
  const { hall, enter, fail } = ground.makeHall({ data: hallWallet({ rooms }) });
  await loadRooms(hall, 'fishing_01');
  // 7003 is the product's source id, and its assets are prepared before the lobby is made.
  expect(prepare).toHaveBeenCalledExactlyOnceWith(7003);
  const { cards, onSelect, onBack } = options();
  expect(cards[0]).toEqual({ tierId: 'beginner', powers: [1, 5], available: true });
  // A tier without a room keeps its card, with no bets to show.
  expect(cards[1]).toEqual({ tierId: 'intermediate', powers: [], available: false });
  await onSelect('beginner');
  // An entry that resolves without leaving the hall was called off, so the lobby must still be
  // there.
  expect([enter.mock.calls.length, dispose.mock.calls.length]).toEqual([1, 0]);
  // A page may report a tier that has no room. It is refused without a further entry.
  await onSelect('advanced');
  expect(fail).toHaveBeenCalledExactlyOnceWith(failure('场次暂未开放'));
  onBack();
  // Once in all: the refusal and the way back together must not dispose of the lobby twice.
  expect(dispose).toHaveBeenCalledOnce();
});

test("the fifth family's page of halls takes another choice after a refusal, and can be left before it shows", async () => {
  let options: Mirror7011SelectorOptions;
  const frame = document.createElement('iframe');
  const unlock = vi.fn();
  // Read anew by each Selector, so a later assignment changes only the pages opened after it.
  let start = Promise.resolve();
  class Selector {
    iframe = frame;
    ready = start;
    unlock = unlock;
    dispose = vi.fn();
    constructor(container: HTMLElement, given: Mirror7011SelectorOptions) {
      // A frame has a window only while it is in the document, and the Escape below needs one.
      container.append(frame);
      options = given;
    }
  }
  serveLobby('hallSelector', { Mirror7011SelectorHost: Selector });
  const rooms = threeRooms('fishing_12', { mirror7011: { sourceId: 7011 } });
  const { hall, enter, fail } = ground.makeHall({ data: hallWallet({ rooms }) });
  await loadRooms(hall, 'fishing_12');
  const layer = () => document.getElementById('mirror7011-lobby-host');
  const cancel = () => layer()?.querySelector('button');
  // The page is there as a dialog, and nothing of the canvas hall can be reached behind it.
  expect([layer()?.role, reachable()]).toEqual(['dialog', []]);
  enter.mockRejectedValueOnce(new Error('ROOM_FULL'));
  options!.onSelect('beginner');
  // Unlocking comes after the busy state has ended. Going back earlier would be ignored.
  await vi.waitFor(() => expect(unlock).toHaveBeenCalledOnce());
  expect([fail.mock.calls.length, layer()?.isConnected]).toEqual([1, true]);
  options!.onBack!();
  expect([layer(), isBackInGrid()]).toEqual([null, true]);

  await loadRooms(hall, 'fishing_12');
  // Keys pressed inside a frame don't reach the document around it, so this shows that the hall
  // listens in the page too.
  frame.contentWindow!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
  expect([layer(), isBackInGrid()]).toEqual([null, true]);

  // A page that never gets ready.
  start = new Promise(() => {});
  // Not awaited, as the call waits for ready and would never return.
  void loadRooms(hall, 'fishing_12');
  // The cancel button isn't there at first. The click throws until it is, and waitFor tries again.
  await vi.waitFor(() => cancel()!.click());
  // Still the one failure of the full room: leaving early adds none.
  expect([layer(), isBackInGrid(), fail.mock.calls.length]).toEqual([null, true, 1]);
});

test("a game that isn't open yet shows the page in its package, and the way back", async () => {
  const { hall } = ground.makeHall();
  // Called directly, because loadRooms takes this product to its page of halls.
  previewProduct(
    hall,
    HALL_PRODUCTS.find(({ id }) => id === 'fishing_12')!,
  );
  const frame = () => document.querySelector<HTMLIFrameElement>('#hall-product-preview iframe');
  // The path follows the package's address with a single slash between them.
  expect(frame()?.getAttribute('src')).toBe('/games/migration/7011/index.html');
  await button('返回大厅').click();
  expect([frame(), isBackInGrid()]).toEqual([null, true]);
});

test("the first family's lobby page enters the chosen room, and closes when the entry fails", async () => {
  let options: VoskLobbyHostOptions;
  const [reset, dispose] = [vi.fn(), vi.fn()];
  // One available card is all that this model needs to tell.
  serveLobby('vosk', {
    publishedVoskLobbyModel: () => ({ cards: [{ status: 'available' }] }),
    VoskLobbySelection: class {
      constructor(
        _model: unknown,
        private readonly hooks: VoskLobbyHooks,
      ) {}
      /**
       * Does the least of a selection: reads the rooms and enters the first, through the hooks
       * that the hall gave.
       */
      async select() {
        const [room] = await this.hooks.refresh();
        await this.hooks.enter(room as never);
        return true;
      }
      cancel = () => true;
    },
    VoskLobbyHost: class {
      iframe = document.createElement('iframe');
      ready = Promise.resolve();
      animateSelection = async () => {};
      reset = reset;
      dispose = dispose;
      constructor(given: VoskLobbyHostOptions) {
        options = given;
      }
    },
  });
  const rooms = threeRooms('fishing_00');
  const { hall, enter, fail } = ground.makeHall({ data: hallWallet({ rooms }) });
  await loadRooms(hall, 'fishing_00');
  // The loaded page covers the grid.
  expect([options!.basePath, isBackInGrid()]).toEqual(['/games/vosk/', false]);
  // Fails once, as if the room had filled up after the choice.
  enter.mockRejectedValueOnce(new Error('ROOM_FULL'));
  options!.onSelect(0);
  await vi.waitFor(() => expect(fail).toHaveBeenCalledExactlyOnceWith(failure('ROOM_FULL')));
  expect(enter).toHaveBeenCalledWith(rooms[0]);
  // The page is reset and then disposed of, each once, and the player can choose another game.
  expect([reset.mock.calls.length, dispose.mock.calls.length, isBackInGrid()]).toEqual([1, 1, true]);
});

test("where the first family's lobby page doesn't start, the hall offers the tiers itself", async () => {
  const dispose = vi.fn();
  serveLobby('vosk', {
    publishedVoskLobbyModel: () => ({ cards: [{ status: 'available' }] }),
    VoskLobbySelection: class {
      cancel = () => true;
    },
    VoskLobbyHost: class {
      iframe = document.createElement('iframe');
      ready: Promise<void>;
      dispose = dispose;
      constructor({ onError }: VoskLobbyHostOptions) {
        const error = new Error('NO_SCENE');
        // The failure is told twice, by the callback while the host is still being made and by the
        // rejected promise. The hall has to bear both.
        onError(error);
        this.ready = Promise.reject(error);
      }
    },
  });
  // What is logged about the failed start stays out of the test's output.
  vi.spyOn(console, 'error').mockReturnValue();
  const { hall, fail } = ground.makeHall({ data: hallWallet({ rooms: threeRooms('fishing_00') }) });
  await loadRooms(hall, 'fishing_00');
  ground.pass();
  // The broken page is gone and the player hears of no failure, since the plain tiers do the same
  // work.
  expect([dispose.mock.calls.length, fail.mock.calls]).toEqual([1, []]);
  expect(reachable().map(({ textContent }) => textContent)).toContain('初级场 · 进入');
});
