/*
 * Opens the lobbies of four games on a page without a screen and checks what they tell the client
 * and what their nodes show. Each test puts a LobbyOnScreen with its own art into the shared
 * variable, opens it or sends it a message, presses nodes and reads the messages in told. The hook
 * after each test closes that lobby.
 */
import { afterEach, expect, test } from 'vitest';
import { Button, Component, registerClass, Sprite } from '../../hosted/engine';
import { brannock, pelko, quillvane, wendlow } from './testing/lobby-art';
import { LobbyOnScreen } from './testing/LobbyOnScreen';

/**
 * Each test has to set this, since the hook below closes it without asking.
 */
let lobby: LobbyOnScreen;
afterEach(() => lobby.close());

/** The game's own lobby, which would ask its own server for rooms. */
let asked = 0;
// Has the name of the game's own script, so asked would rise if the lobby let that script load.
registerClass(
  'FishGameLobby',
  class extends Component {
    override onLoad() {
      asked++;
    }
  },
);

test('a player chooses one room in the game’s own lobby, and may choose again when the client says so', async () => {
  lobby = new LobbyOnScreen(14003, quillvane());
  expect(await lobby.open()).toMatchObject({
    type: 'vosk.lobby.ready',
    frames: 0,
    activeRoomCount: 3,
    backNode: 'Exit',
    clips: ['fish'],
    scripts: { removed: ['FishGameLobby'] },
  });
  expect([asked, lobby.status.textContent, lobby.node('UserBar').active]).toEqual([0, '', false]);
  const exit = lobby.node('Exit');
  expect([exit.scale.x, exit.position.x, exit.position.y]).toEqual([128 / 300, 856, 508 - 64 / 3]);
  // Gives only what these presses cause. Cutting 11 characters takes off "vosk.lobby.", so a
  // choice of slot 1 reads "select 1", and a message without a slot is its bare name.
  const heard = async (...presses: string[]) => {
    lobby.told.length = 0;
    for (const name of presses) await lobby.press(name);
    return lobby.told.map(({ type, visualSlot = '' }) => `${type.slice(11)} ${visualSlot as string}`.trim());
  };
  // The fourth button is silent, as three rooms are active. After "two" is chosen, neither another
  // room nor the exit is heard.
  expect(await heard('four', 'Exit', 'two', 'one', 'Exit')).toEqual(['back', 'select 1']);

  // Slot 3 has no room and gets no answer; slot 1 is answered with its request's number. The two
  // messages heard before are still in told, hence the slice.
  await lobby.send({ type: 'vosk.lobby.animate', visualSlot: 3, requestId: 1 });
  await lobby.send({ type: 'vosk.lobby.animate', visualSlot: 1, requestId: 2 });
  expect(lobby.told.slice(2)).toEqual([{ type: 'vosk.lobby.animated', requestId: 2 }]);
  // The page's timers run at once here, so the 800 ms are recorded but not spent.
  expect(lobby.waits).toEqual([800]);
  lobby.frame(1);
  expect([lobby.node('two').scale.x, lobby.diagnostics?.selectionBusy]).toEqual([0.95, true]);

  // Brings the button back to its size and allows one new choice: "one" is heard, "two" after it
  // is not.
  await lobby.send({ type: 'vosk.lobby.reset' });
  expect(lobby.node('two').scale.x).toBe(1);
  expect(await heard('one', 'two')).toEqual(['select 0']);
  // The reset comes after the end and changes nothing: told still holds just the last choice.
  await lobby.send({ type: 'vosk.lobby.dispose' }, { type: 'vosk.lobby.reset' });
  expect([lobby.diagnostics, lobby.pause.mock.calls.length, lobby.told.length]).toEqual([undefined, 1, 1]);
});

test.each([
  { why: 'another game', init: { sourceId: 38001 }, code: 'VOSK_LOBBY_INIT' },
  { why: 'a secret', init: { rooms: [{ vosk: { SessionID: 1 } }] }, code: 'VOSK_LOBBY_PRIVATE_FIELD' },
  { why: 'no room', init: { rooms: [] }, code: 'VOSK_LOBBY_NO_PUBLISHED_ROOMS' },
])('a lobby with $why is refused', async ({ init, code }) => {
  // No art is given, so the refusal has to come from the message alone.
  lobby = new LobbyOnScreen(14003, []);
  await lobby.send(lobby.init(init));
  expect(lobby.told.at(-1)).toEqual({ type: 'vosk.lobby.error', code });
  expect(lobby.status.textContent).toBe(`原版选场加载失败：${code}`);
});

test('38001 has more buttons than rooms, and a script that tells of clicks', async () => {
  registerClass('BNRoomBtn', class extends Component {});
  lobby = new LobbyOnScreen(38001, brannock());
  expect(await lobby.open()).toMatchObject({ type: 'vosk.lobby.ready', backNode: 'CloseBtn' });
  const shown = [0, 1, 2, 3, 4, 5].map((number) => lobby.node(`RoomBtn_${number}`));
  expect(shown.map(({ active }) => active)).toEqual([true, true, true, true, true, false]);
  const open = shown.map((slot) => slot.getComponent(Button)!.interactable);
  // Five buttons are seen but only the first three can be pressed; the sixth is hidden.
  expect(open).toEqual([true, true, true, false, false, false]);
  const script = shown[2]!.getComponent<Component & { onSingleRoomBtnClickCB(): void }>('BNRoomBtn')!;
  // Calls the script's method directly instead of touching the node, and the client has to hear of
  // it all the same.
  script.onSingleRoomBtnClickCB();
  await lobby.send();
  expect(lobby.told.at(-1)).toEqual({ type: 'vosk.lobby.select', visualSlot: 2 });
});

test('38002 writes stakes on its plates, in letters that fit', async () => {
  lobby = new LobbyOnScreen(38002, wendlow());
  expect(await lobby.open(lobby.rooms.slice(0, 2))).toMatchObject({ type: 'vosk.lobby.ready' });
  // Two rooms are given, so the third plate says that it isn't set up.
  expect([1, 2, 3].map((number) => lobby.texts(`RoomBtn_0${number}`))).toEqual(['0.25-2', '0.25-2', '未配置']);
  // Four digits of 40, a point of 12.8 and a hyphen of 28, on 80 of 100.
  expect(lobby.node('OriginalStakeRange').scale.x).toBeCloseTo(80 / (4 * 40 + 12.8 + 28));
});

test.each([
  { halls: 2, face: 'closed', isOpen: false },
  { halls: 3, face: 'face0', isOpen: true },
])(
  '38003 with $halls halls writes on its cards in digits, and opens the third card for a third hall',
  async (third) => {
    lobby = new LobbyOnScreen(38003, pelko());
    expect(await lobby.open(lobby.rooms.slice(0, third.halls))).toMatchObject({ type: 'vosk.lobby.ready' });
    const face = lobby.node('roomBtn3').getChildByName('button')!.getComponent(Sprite)!.spriteFrame!.name;
    expect([face, lobby.node('PublishedTierName').active]).toEqual([third.face, third.isOpen]);
    // "0.25-1": the hyphen is a letter.
    const digits = lobby
      .node('roomBtn1')
      .getComponentsInChildren(Sprite)
      .filter(({ node }) => node.name === 'OriginalRatioDigit');
    // Cuts the first ten characters off each frame's name, leaving the digit or "point".
    expect(digits.map(({ spriteFrame }) => spriteFrame!.name.slice(10))).toEqual(['0', 'point', '2', '5', '1']);
  },
);
