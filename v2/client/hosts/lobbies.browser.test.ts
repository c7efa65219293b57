/*
 * Runs the two lobby hosts against a test page, along with the helpers that pause a page's engine
 * and recognise focus in a game's frame. Each lobby is led from its connection through its init to
 * the choices, with wrong choices mixed in to show that they go no further. Timeouts run on fake
 * clocks. Since the loading layer is looked up in the whole document, finding none means that no
 * lobby in the test has left one behind.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { hallRooms } from '../keel/KeelCatalog';
import { catalogue } from '../keel/testing/catalogue';
import { publishedVoskLobbyModel } from '../vosk/VoskLobbySelection';
import { isOwnedGameFrameFocus } from './frame-focus';
import { Mirror7011SelectorHost } from './Mirror7011SelectorHost';
import { originalSourcePause } from './source-pause';
import { TestPage } from './testing/TestPage';
import { VoskLobbyHost } from './VoskLobbyHost';

// With fetch answering 404, no test depends on what a server would send through it.
beforeEach(() => {
  TestPage.serve();
  vi.spyOn(window, 'fetch').mockResolvedValue(new Response(null, { status: 404 }));
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

/**
 * A single room, so that slot 0 can be chosen and the slots after it can't.
 */
const rooms = hallRooms(catalogue('fishing_00')).slice(0, 1);
const model = publishedVoskLobbyModel(38001, rooms);

/**
 * Each call has hooks of its own, so that lobbies open at the same time can be told apart.
 */
function lobby() {
  const hooks = { onSelect: vi.fn(), onBack: vi.fn(), onError: vi.fn() };
  const host = new VoskLobbyHost({ container: document.body, model, basePath: '/games/', ...hooks });
  return { host, ...hooks };
}

const loading = () => document.querySelector('[role=status]');

test("the first family's lobby shows its rooms and plays each choice to its end", async () => {
  const { host, onSelect, onBack } = lobby();
  expect(new URL(TestPage.asked[0]!).pathname).toBe('/games/brann/lobby.html');
  expect(loading()?.ariaLabel).toBe('正在加载原版场次');
  // Nothing is connected yet, so the choice is refused.
  await expect(host.animateSelection(0)).rejects.toThrow('VOSK_LOBBY_NOT_READY');
  // Before the connection this sends nothing, which the exact list of messages below confirms.
  host.reset();
  const game = await TestPage.in(host);
  game.say({ type: 'vosk.lobby.connected' });
  // A lobby that connects twice gets its init only once, unlike the first family's room.
  game.say({ type: 'vosk.lobby.connected' });
  game.say({ type: 'vosk.lobby.ready' });
  await host.ready;
  expect(loading()).toBeNull();
  const init = { type: 'vosk.lobby.init', protocol: 1, sourceId: 38001, rooms: [model.cards[0]!.room] };
  // The connect message is cut off, and the init has to be all that remains.
  expect((await game.told(2)).slice(1)).toEqual([init]);

  // Two slots that aren't available and one given as text come before the only valid one.
  for (const visualSlot of [1, 2, '0', 0]) game.say({ type: 'vosk.lobby.select', visualSlot });
  game.say({ type: 'vosk.lobby.back' });
  // Going back was said last, so by now all four choices have been looked at.
  await vi.waitFor(() => expect(onBack).toHaveBeenCalledOnce());
  expect(onSelect.mock.calls).toEqual([[0]]);

  const [first, second] = [host.animateSelection(0), host.animateSelection(0)];
  // The ids begin at 1, as the refused call above used none.
  expect(await game.told(2)).toMatchObject([{ requestId: 1 }, { requestId: 2 }]);
  // Only the second is answered; the first stays open until the disposal rejects it.
  game.say({ type: 'vosk.lobby.animated', requestId: 2 });
  await second;
  host.dispose();
  await expect(first).rejects.toThrow('VOSK_LOBBY_DISPOSED');
});

test('a lobby that does not start tells its hall, and a choice that never ends is given up', async () => {
  const silent = lobby();
  const failing = lobby();
  const game = await TestPage.in(failing.host);
  game.say({ type: 'vosk.lobby.connected' });
  game.say({ type: 'vosk.lobby.error' });
  await expect(failing.host.ready).rejects.toThrow('VOSK_LOBBY_RENDER_ERROR');
  await vi.waitFor(() => expect(failing.onError).toHaveBeenCalledOnce());
  silent.host.dispose();

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // The page's error has rejected ready but hasn't closed the host, so an animation can still
  // begin.
  const animation = failing.host.animateSelection(0);
  const late = lobby();
  // Long enough for both: the animation ends after 10 seconds, the start of the late lobby after
  // 90.
  vi.advanceTimersByTime(90_000);
  await expect(animation).rejects.toThrow('VOSK_LOBBY_ANIMATION_TIMEOUT');
  await expect(late.host.ready).rejects.toThrow('VOSK_LOBBY_BOOT_TIMEOUT');
  // The late lobby tells its hall once. The silent one was disposed of before its time was up and
  // reports nothing.
  expect([late.onError.mock.calls.length, silent.onError.mock.calls.length, loading()]).toEqual([1, 0, null]);
});

test("the fifth family's halls can be chosen unless they are closed", async () => {
  const hooks = { onSelect: vi.fn(), onBack: vi.fn(), onError: vi.fn() };
  const halls = ['beginner', 'intermediate', 'advanced'].map((roomTypeId) => ({
    roomTypeId,
    name: '',
    betCredits: [1, 5],
    enabled: roomTypeId !== 'advanced',
  }));
  const host = new Mirror7011SelectorHost(document.body, { cards: halls, ...hooks }, '/games/');
  expect(new URL(TestPage.asked[0]!).pathname).toBe('/games/selector.html');
  const game = await TestPage.in(host);
  game.say({ type: 'mirror7011.hall.connected' });
  game.say({ type: 'mirror7011.hall.connected' });
  const init = { type: 'mirror7011.hall.init', cards: halls };
  // This dialect repeats the init, so two connections bring two of them after the connect message.
  expect((await game.told(3)).slice(1)).toEqual([init, init]);
  game.say({ type: 'mirror7011.hall.ready', protocol: 1 });
  await host.ready;
  expect(loading()).toBeNull();

  // A closed hall and an unknown one come first; only the last may reach the hook.
  for (const roomTypeId of ['advanced', 'unknown', 'beginner'])
    game.say({ type: 'mirror7011.hall.select', roomTypeId });
  game.say({ type: 'mirror7011.hall.error', code: 'NO_SCENE' });
  // The error was sent after the choices, so hearing it means that they have been handled.
  await vi.waitFor(() => expect(hooks.onError).toHaveBeenCalledExactlyOnceWith('NO_SCENE'));
  expect(hooks.onSelect.mock.calls).toEqual([['beginner']]);
  host.unlock();
  expect(await game.told()).toEqual([{ type: 'mirror7011.hall.unlock' }]);

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const late = new Mirror7011SelectorHost(document.body, { cards: halls, ...hooks }, '/games/');
  vi.advanceTimersByTime(90_000);
  await expect(late.ready).rejects.toThrow('MIRROR7011_HALL_TIMEOUT');
  // The one call is the earlier NO_SCENE: unlike the first family's lobby, this one reports a
  // timeout through ready alone.
  expect([hooks.onError.mock.calls.length, loading()]).toEqual([1, null]);
});

test("a page's engine stands still while the room does, and has the player's keys", async () => {
  const { host } = lobby();
  const game = await TestPage.in(host);
  // Takes the connect message away, so that only the pauses are left to read.
  await game.told();
  // Only changes reach the page: the first false and the second true send nothing.
  for (const paused of [false, true, true, false]) originalSourcePause(host.iframe, paused);
  originalSourcePause(undefined, true);
  expect(await game.told(2)).toEqual(['pause', 'resume']);

  // The frame is in the document but doesn't have the focus yet.
  expect(isOwnedGameFrameFocus(document, [undefined, host.iframe])).toBe(false);
  host.iframe.focus();
  expect(isOwnedGameFrameFocus(document, [undefined, host.iframe])).toBe(true);
  // The focus is in a frame, but not in one of those given.
  expect(isOwnedGameFrameFocus(document, [document.createElement('iframe')])).toBe(false);
});
