/*
 * Builds a small game package in memory and opens the lobby of 38003 from it, to check places,
 * texts, skeletons and the failure when a card is missing. install writes the package and puts it
 * in the place of the real ones; open then prepares the lobby with the given tiers and gathers
 * what was drawn. install has to run first in each test, because the earlier packages are put back
 * after each one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Label, SceneNode } from '../../../../engine/index';
import { hallRooms } from '../../../client/keel/KeelCatalog';
import { catalogGame, catalogue } from '../../../client/keel/testing/catalogue';
import { BundleWriter, component, node, sprite, type Data, type FileContent } from '../../../src/packages/write';
import { gamePackages, useGamePackages } from '../../kit/package/packages';
import { prepareNativeVoskLobby } from './index';

const HOME = 'vosk/38003/remote/';
const packages = gamePackages();
afterEach(() => useGamePackages(packages));

/** A picture that turns when it plays the second of its animations. */
const FISH: Data = {
  bones: [{ name: 'root' }],
  slots: [{ name: 'fish', bone: 'root', attachment: 'fish' }],
  skins: { default: { fish: { fish: { width: 40, height: 20 } } } },
  animations: { still: {}, turn: { bones: { root: { rotate: [{ angle: 90 }, { time: 1, angle: 90 }] } } } },
};

const tier = (id: string, name: string, ...betUnits: string[]) => ({
  id,
  name,
  enabled: true,
  betUnits,
  minimumUnits: '10000',
});
const rooms = (...tiers: ReturnType<typeof tier>[]) => hallRooms(catalogue(catalogGame('fishing_03', { tiers })));

/** A lobby of three cards, 400 apart, drawn with one picture. */
async function install(digits = '', count = 3): Promise<void> {
  const canvas = new OffscreenCanvas(40, 40);
  canvas.getContext('2d')!.fillRect(0, 0, 40, 40);
  const png = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
  const game = new BundleWriter('GameResources');
  const image = game.image('image', png);
  const frame = (path: string) => game.frame(path, image, { rect: { x: 0, y: 0, width: 40, height: 40 } });
  const card = sprite(frame('card'));
  // The digit pictures exist only if asked for; without them readLobbyExtras drops the digits and
  // stakes are written as text.
  for (const name of ['lobby_btn_room_up', 'num_lobby_point', ...Array.from(digits, (digit) => `num_lobby_${digit}`)])
    frame(`prefab/textures/fishPelkoLobby/${name}`);
  const bones = {
    _atlasText: '\nfish.png\nfish\n  xy: 0, 0\n  size: 40, 20\n',
    textureNames: ['fish.png'],
    textures: [image],
    _skeletonJson: FISH,
  };
  const skeleton = { _skeletonData: game.asset('fish', 'sp.SkeletonData', bones), defaultAnimation: 'turn' };
  // The cards stand at x -400, 0 and 400, and only the first two hold a fish.
  const cards = [1, 2, 3].slice(0, count).map((number) => {
    const children = [node('button', { at: [0, -60], components: [card] }), node('label', { at: [0, -150] })];
    if (number < 3) children.push(node('Fish', { at: [0, -100], components: [component('sp.Skeleton', skeleton)] }));
    return node(`roomBtn${number}`, { at: [(number - 2) * 400, 30], size: [300, 450], children });
  });
  // An inactive node with the first card's name comes before the real one. Were it taken for the
  // card, the distance of 400 that is checked below would not come out.
  const off = node('roomBtn1', { active: false });
  // The offset of 99 must not turn up in any place, as they are counted from the lobby node.
  game.prefab(
    'prefab/gui/lobby',
    node('root', { children: [node('lobby', { at: [99, 99], children: [off, ...cards] })] }),
  );

  const files = new Map<string, FileContent>();
  for (const [path, content] of game.files()) files.set(`${HOME}GameResources/${path}`, content);
  const blob = (path: string) => new Blob([files.get(path) as Uint8Array<ArrayBuffer>]);
  useGamePackages({
    files: async () => [...files.keys()],
    text: async (_, path) => String(files.get(path)),
    url: (_, path) => URL.createObjectURL(blob(path)),
    cacheKey: () => 'one',
  });
}

async function open(...tiers: ReturnType<typeof tier>[]) {
  const parent = new SceneNode();
  const view = (await prepareNativeVoskLobby(38003, rooms(...tiers)))(parent, () => {});
  const texts = [...parent.walk()].flatMap((each) => (each instanceof Label ? [each.text] : []));
  // Each stake that is written in digits is one node of that name.
  const digits = [...parent.walk()].filter(({ name }) => name === 'stake').length;
  return { parent, view, texts, digits };
}

/**
 * 10000 units are one coin, so these bets read as 0.25-1.
 */
const FIRST = tier('beginner', '金鲨厅', '2500', '10000');
const THIRD = tier('advanced', '银河厅', '50000');

test('each card lies where the game has it, with its stakes or why it is closed', async () => {
  const skipped = vi.spyOn(console, 'warn').mockImplementation(() => {});
  await install();
  const { view, texts, digits } = await open(FIRST);
  expect(texts).toEqual(['0.25-1', '暂未开放', '暂未开放']);
  expect(view.slots.map(({ room }) => room?.name)).toEqual(['金鲨厅', undefined, undefined]);
  const [left, middle] = view.slots.map(({ box }) => box);
  // The document's y goes up and the stage's goes down, so 30 becomes -30 and y is 360 + (-30 -
  // 225) * 2/3 = 190.
  expect(middle).toEqual({ x: 540, y: 190, width: 200, height: 300 });
  expect(middle!.x - left!.x).toBeCloseTo(400 * (2 / 3));
  // Without art for it the lobby has no way back of its own.
  expect([view.back, digits]).toEqual([undefined, 0]);
  // No close or digit pictures were installed, so their readers fail and are reported while the
  // lobby still opens.
  expect(skipped).toHaveBeenCalledWith('[tidewyn] optional lobby art skipped:', expect.any(Error));
});

test('a third hall gets a name, and stakes are written in the digits of the lobby', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await install('0123456789');
  const { texts, digits } = await open(FIRST, THIRD);
  // Only the closed middle card has a text for its state, and the third has its name; both stakes
  // are digits and thus no labels.
  expect(texts).toEqual(['暂未开放', '银河厅']);
  expect(digits).toBe(2);
});

test('skeletons play where they stand, those of closed cards paler', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await install();
  const { parent } = await open(FIRST);
  const fish = [...parent.walk()].filter(({ name }) => name === 'skeleton');
  // A fish 100 below its card's middle at 30 lies at -70, which is 70 with y going down. The
  // second card has no room, hence its alpha of 0.66.
  expect(fish.map(({ x, y, alpha }) => [x, y, alpha])).toEqual([
    [-400, 70, 1],
    [0, 70, 0.66],
  ]);
  // The document names the animation that plays: the fish stand upright.
  expect(fish.map((each) => each.drawingBounds())).toEqual(
    [0, 1].map(() => ({ x: -10, y: -20, width: 20, height: 40 })),
  );
});

test('a lobby that lacks a card is not shown', async () => {
  // With two cards the node `roomBtn3` isn't found, and placeCard fails for the whole lobby.
  await install('', 2);
  await expect(open(FIRST)).rejects.toThrow('原版选场按钮范围缺失');
});
