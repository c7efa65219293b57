/*
 * Runs the tier lobby on a real stage with its files served from memory. Each test begins with an
 * empty stage, a full set of files and a new base address, and may take files away or change the
 * source before open() builds a lobby with spies for callbacks. The double click test steps the
 * frames by hand, as the stage is started with autoStart off.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { assets, frames, hitTest, startStage, type Stage } from '../../../../engine/index';
import { usePackageAccess } from '../art';
import { plainPackages } from '../art/plain-packages';
import { FIGURE_ATLAS } from '../art/testing/figure';
import { PymTierLobby, pymLobbyFiles } from './PymTierLobby';

const board = (name: string) => ({
  name,
  type: 'Armature',
  frameRate: 30,
  bone: [{ name: 'root' }],
  slot: ['MSG', 'FNT', 'ComingSoon_MSG'].map((slot) => ({ name: slot, parent: 'root' })),
  skin: [{ name: '', slot: [] }],
  animation: [{ name: 'Idle', duration: 30 }],
});
const skeleton = (names: readonly string[]) => ({
  name: 'Lobby',
  version: '5.5',
  compatibleVersion: '5.5',
  frameRate: 30,
  armature: names.map(board),
});
/**
 * The middle board is Exper here but Expert among the caption frames below; the test of a lacking
 * board expects the first spelling.
 */
const BOARDS = ['Newbie', 'Exper', 'Royal'];
const region = { x: 0, y: 0, w: 10, h: 10 };
const sheet = (...names: string[]) => ({ frames: Object.fromEntries(names.map((name) => [name, region])) });

let stage: Stage;
let files: Record<string, unknown>;
/**
 * Goes into the base address, so that assets kept under an earlier test's address don't answer for
 * this one.
 */
let version = 0;

beforeAll(async () => {
  stage = await startStage({ autoStart: false });
});
afterAll(() => stage.destroy());
beforeEach(() => {
  stage.root.destroyChildren();
  files = {
    'meta.json': { resources: {}, sheets: [], tables: {} },
    'Lobby_ske.json': skeleton(BOARDS),
    'Lobby_tex.json': FIGURE_ATLAS.regions,
    'Lobby_Bet_Board_FNT.fnt': sheet(...'0123456789.-'),
    'lobby_cn.json': sheet(
      ...['Newbie', 'Expert', 'Royal'].map((tier) => `Lobby_${tier}_Board_FNT_cn_png`),
      'Lobby_Coming_cn_png',
    ),
    'campaign.json': sheet('UI_PromoteBoard_Close_BTN_png'),
    'preload@base.json': sheet('Loading_BG@base_png'),
  };
  // Nothing is remembered from one test to the next.
  const base = `memory:${++version}/`;
  usePackageAccess(plainPackages(base));
  assets.source = {
    async bytes(url) {
      const name = url.slice(url.lastIndexOf('/') + 1);
      // Any picture under this test's base is the same image. The other files are found by name
      // alone, and one set to undefined fails like a file that isn't there.
      if (url.startsWith(base) && name.endsWith('.png')) return FIGURE_ATLAS.image();
      if (!files[name]) throw new Error('MISSING');
      return new TextEncoder().encode(JSON.stringify(files[name])).buffer;
    },
  };
});

function open(onSelect = vi.fn()) {
  const calls = { onBack: vi.fn(), onError: vi.fn(), onSelect };
  // There is no card for the third tier: its entry ends up off just like that of the tier marked
  // as not available.
  const cards = [
    { tierId: 'beginner', powers: [1, 5], available: true },
    { tierId: 'intermediate', powers: [1, 5], available: false },
  ] as const;
  const lobby = new PymTierLobby({ parent: stage.root, sourceId: 7003, cards, ...calls });
  return { lobby, ...calls };
}
const node = (name: string) => [...stage.root.walk()].find((each) => each.name === name)!;
const entry = (tier: string) => node(`PymLobbyEntry:${tier}`);

test('one tier is entered at a time, and nobody leaves meanwhile', async () => {
  // Keeps the promise of onSelect open until the test calls entered(), which holds the lobby in
  // its selecting state.
  let entered = () => {};
  const select = vi.fn(() => new Promise<void>((resolve) => (entered = resolve)));
  const { lobby, onBack } = open(select);
  await lobby.ready;
  expect(['beginner', 'intermediate', 'advanced'].map((tier) => entry(tier).input)).toEqual(['box', 'off', 'off']);
  entry('beginner').click();
  entry('beginner').click();
  node('PymLobbyBack').click();
  // The lobby calls onSelect a microtask after the click, so the call can't be expected at once.
  await vi.waitFor(() => expect(select).toHaveBeenCalledWith('beginner'));
  expect(select).toHaveBeenCalledTimes(1);
  expect(onBack).not.toHaveBeenCalled();
  entered();
  // The lock is lifted some microtasks after the promise resolves, so the way back is clicked
  // until it answers.
  await vi.waitFor(() => {
    node('PymLobbyBack').click();
    expect(onBack).toHaveBeenCalled();
  });
});

test('a board that the package lacks is named', async () => {
  // Royal is gone as well, yet a single error is expected, for the first board not found.
  files['Lobby_ske.json'] = skeleton(['Newbie']);
  const { lobby, onError } = open();
  await lobby.ready;
  expect(onError.mock.calls).toEqual([[new Error('缺少原版选场动画：Exper')]]);
});

test('a file that was lost on the way is asked for again by the next lobby', async () => {
  const font = 'Lobby_Bet_Board_FNT.fnt';
  const digits = files[font];
  files[font] = undefined;
  const first = open();
  await first.lobby.ready;
  expect(first.onError.mock.calls).toEqual([[new Error('原版选场数字未加载')]]);
  first.lobby.dispose();
  // Putting the file back is enough only if the failed load wasn't remembered, for both lobbies
  // use the same address.
  files[font] = digits;
  const next = open();
  await next.lobby.ready;
  expect(next.onError).not.toHaveBeenCalled();
  expect(entry('beginner')).toBeDefined();
});

test('a lobby that was closed while it loaded leaves nothing behind', async () => {
  // This would make loading fail, but the lobby is closed before that, and a closed lobby reports
  // nothing.
  files['campaign.json'] = undefined;
  const { lobby, onError } = open();
  lobby.dispose();
  await lobby.ready;
  expect(stage.root.children).toEqual([]);
  expect(onError).not.toHaveBeenCalled();
});

test('the second press of a double click on the game takes no tier, and the way back is there at once', async () => {
  await open().lobby.ready;
  // Asks what lies on top at the middle of the named node, in stage coordinates, as a real press
  // would.
  const hit = (name: string) => {
    const { width, height } = node(name);
    return hitTest(stage.root, node(name).toStage({ x: width / 2, y: height / 2 }))?.name;
  };
  const [board, back] = ['PymLobbyEntry:beginner', 'PymLobbyBack'] as const;
  const now = performance.now();
  frames.run(now);
  // The plane with the boards doesn't take presses yet, so the dialog's root gets them. The back
  // button lies outside the plane and answers already.
  expect([hit(board), hit(back)]).toEqual(['GameRulesDialog', back]);
  // After 350 ms the board's entry can be hit.
  frames.run(now + 350);
  expect([hit(board), hit(back)]).toEqual([board, back]);
});

test('pictures that another game has driven out of the memory are back with the next lobby, or it says so', async () => {
  const first = open();
  await first.lobby.ready;
  first.lobby.dispose();
  const pictures = (await pymLobbyFiles(7003)).filter((url) => url.endsWith('.png'));
  // Drops the pictures but not the data files, so the next lobby has to fetch pictures alone.
  for (const url of pictures) assets.drain(url);
  const { bytes } = assets.source;
  // Replaces the method on the shared source; the original is kept to be put back for the third
  // lobby.
  assets.source.bytes = () => Promise.reject(new Error('MISSING'));
  const refused = open();
  await refused.lobby.ready;
  expect(refused.onError).toHaveBeenCalledExactlyOnceWith(new Error('MISSING'));
  refused.lobby.dispose();
  assets.source.bytes = bytes;
  await open().lobby.ready;
  // Being without an error isn't enough: no picture may still be waiting for its data.
  expect(pictures.filter((url) => assets.awaits(url))).toEqual([]);
});
