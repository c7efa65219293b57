/*
 * Writes a small package in memory, starts the game with it and looks at the stage as rows of
 * colour letters. `writeDemo` gives the files, `assets.source` serves them by address, and
 * `online` decides whether pictures can be had. The first test plays the scene by ticking the
 * director by hand. The second reads single assets, with and without pictures. Both use the one
 * stage and bundle set up in `beforeAll`.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { assets, type Stage } from '../../engine/index';
import { letterStage, seen } from '../../engine/testing/pictures';
import { FileError } from '../../files/file-fate';
import {
  animation,
  BundleWriter,
  component,
  curve,
  flipbook,
  handler,
  node,
  sprite,
  type FileContent,
} from '../../v2/src/packages/write';
import {
  assetManager,
  Component,
  director,
  find,
  game,
  ImageAsset,
  instantiate,
  Prefab,
  registerClass,
  Sprite,
  SpriteAtlas,
  type Label,
} from '.';

/**
 * The order counts: a colour's place here is its place in the picture, in cells 10 wide. So r
 * starts at 0, g at 10, b at 20 and y at 30.
 */
const COLORS = { r: '#ff0000', g: '#00ff00', b: '#0000ff', y: '#ffff00' };
type Letter = keyof typeof COLORS;

/** A package of one bundle: an atlas of four colours, a swimming fish, digits, and a scene that puts them together. */
async function writeDemo(): Promise<Map<string, FileContent>> {
  const bundle = new BundleWriter('demo');
  const canvas = new OffscreenCanvas(40, 10);
  const context = canvas.getContext('2d')!;
  for (const [i, color] of Object.values(COLORS).entries()) {
    context.fillStyle = color;
    context.fillRect(i * 10, 0, 10, 10);
  }
  const png = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
  const image = bundle.image('texture/colors', png);
  const cell = (letter: Letter) => ({ x: Object.keys(COLORS).indexOf(letter) * 10, y: 0, width: 10, height: 10 });
  // Has a picture of its own, which the scene doesn't use, so the second test can ask for it while
  // offline.
  const shell = bundle.frame('texture/shell', bundle.image('texture/shell', png), { rect: cell('r') });
  bundle.prefab('prefab/shell', node('shell', { components: [sprite(shell)] }));
  const frame = (letter: Letter) => bundle.frame(`texture/colors/${letter}`, image, { rect: cell(letter) });
  const [red, green, blue] = [frame('r'), frame('g'), frame('b')];

  const letter = { xOffset: 0, yOffset: 0, xAdvance: 10 };
  const page = bundle.frame('font/digits', image, { rect: { x: 0, y: 0, width: 40, height: 10 } });
  // The digits are plain colours: "1" shows as y and "2" as b, so the score "12" is seen as "yb".
  const glyphs = { 1: { ...letter, rect: cell('y') }, 2: { ...letter, rect: cell('b') } };
  const digits = bundle.font('font/digits', page, { fontSize: 10, lineHeight: 10, glyphs });
  // In its two seconds the fin is green and then blue, while it rises by 10 and sinks back.
  const swim = bundle.clip('animation/swim', {
    duration: 2,
    loop: true,
    frames: [flipbook([green, blue], 1, 'fin')],
    curves: { fin: [curve('position.y', { 0: 0, 1: 10, 2: 0 })] },
  });
  const fin = node('fin', { at: [10, 0], components: [sprite(green)] });
  const fish = node('fish', {
    components: [sprite(red), animation([swim]), component('DemoFish', { fin })],
    children: [fin],
  });
  const prefab = bundle.prefab('prefab/fish', fish);

  const score = component('cc.Label', { string: '12', font: digits, fontSize: 10 });
  const label = node('score', { at: [-30, 25], components: [score] });
  const sea = node('Canvas', {
    at: [40, 30],
    size: [80, 60],
    components: [component('DemoSea', { fish: prefab, score })],
  });
  const go = component('cc.Button', { handlers: [handler(sea, 'DemoSea', 'onGo', 'far')] });
  // Added late because the two name each other: the button's handler needs `sea`, which in turn
  // holds the button.
  sea.fields._children = [label, node('go', { at: [-30, -25], size: [10, 10], components: [go] })];
  bundle.scene('scene/Sea', [sea]);

  // Two prefabs that need each other.
  const first = component('DemoFish');
  const one = bundle.prefab('prefab/one', node('one', { components: [first, sprite(frame('y'))] }));
  // Closes the ring. `two` needs `one` to be there already, so the way back is set afterwards, but
  // before `files` is called.
  first.fields.fin = bundle.prefab('prefab/two', node('two', { components: [component('DemoFish', { fin: one })] }));
  bundle.atlas('texture/items', { red, blue });
  return bundle.files();
}

class DemoFish extends Component {
  /**
   * A node in the fish, but a prefab in the two that need each other.
   */
  fin: unknown;
}

class DemoSea extends Component {
  fish!: Prefab;
  score!: Label;

  /**
   * Relies on `fish` being filled by now. The middle of the canvas is at 40, 30, so the fish lands
   * at 35, 35, which is the fourth column of the third row.
   */
  override onLoad() {
    const fish = instantiate(this.fish);
    fish.setPosition(-5, 5);
    this.node.addChild(fish);
  }

  /**
   * `how` is the last argument given to `handler`, here "far".
   */
  onGo(how: string) {
    this.score.string = how === 'far' ? '1' : '2';
  }
}

let stage: Stage;
let online = true;

beforeAll(async () => {
  stage = await letterStage();
  const files = await writeDemo();
  // Takes the first file written to be the bundle's config.
  const config = [...files.keys()][0]!;
  assets.source = {
    bytes: async (url) => {
      const content = files.get(url.replace('remote/demo/', ''));
      // Looked up at each request, so a test can switch it midway. Records still arrive offline;
      // just the pictures fail.
      if (!online && url.endsWith('.png')) throw new FileError('FILE_LOST', url);
      if (content === undefined) throw new Error(`MISSING ${url}`);
      // `slice` gives every request a buffer of its own with exactly these bytes, since a view may
      // lie in a larger one.
      return (typeof content === 'string' ? new TextEncoder().encode(content) : content).slice().buffer as ArrayBuffer;
    },
  };
  // Before the scene is loaded, or these scripts would be rebuilt as inert components without
  // `onLoad` and `onGo`.
  registerClass('DemoFish', DemoFish);
  registerClass('DemoSea', DemoSea);
  await game.init({
    stage,
    overrideSettings: {
      screen: { designResolution: { width: 80, height: 60 } },
      bundles: { demo: `remote/demo/${config}` },
      preload: ['demo'],
    },
  });
  await new Promise<void>((resolve, reject) =>
    director.loadScene('Sea', (error) => (error ? reject(error) : resolve())),
  );
});
afterAll(() => stage.destroy());

test('a written package is loaded, shown and played', async () => {
  director.tick(0);
  expect(seen(stage)).toEqual(['yb', '', '...rg']);
  // One second in, the fin is blue and 10 higher, so it moves up one row.
  director.tick(1);
  expect(seen(stage)).toEqual(['yb', '....b', '...r']);
  // After two seconds the clip starts over, and the first picture is back.
  director.tick(1);
  expect(seen(stage)).toEqual(['yb', '', '...rg']);

  const fish = find('Canvas/fish')!;
  expect(fish.getComponent(DemoFish)!.fin).toBe(fish.children[0]);
  find('Canvas/go')!.view.click();
  // A quarter turn brings the fin from the right of the fish to above it.
  fish.angle = 90;
  expect(seen(stage)).toEqual(['y', '...g', '...r']);
});

test('assets come with all that they need, and are asked for again after a failure', async () => {
  const bundle = assetManager.getBundle('demo')!;
  expect(bundle.get('prefab/one', Prefab)).toBeNull();
  const one = await bundle.read('prefab/one', Prefab);
  expect(bundle.get('prefab/one', Prefab)).toBe(one);
  // Follows the ring once round: `one` leads to `two`, and that to the very same `one`.
  const two = one.data.getComponent(DemoFish)!.fin as Prefab;
  expect(two.data.getComponent(DemoFish)!.fin).toBe(one);
  const atlas = await bundle.read('texture/items', SpriteAtlas);
  expect(atlas.getSpriteFrame('red')!.texture).toBeDefined();

  online = false;
  await expect(bundle.read('texture/shell', ImageAsset)).rejects.toThrow('FILE_LOST');
  // What merely shows it comes without it, and gets it later.
  const report = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Has to come before the read, so that the timer for asking again is a faked one. Other timing
  // functions stay real.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const shown = await bundle.read('prefab/shell', Prefab);
  expect([shown.data.getComponent(Sprite)!.spriteFrame!.texture, report.mock.calls]).toEqual([
    undefined,
    [[expect.stringContaining('FILE_LOST')]],
  ]);
  report.mockRestore();
  online = true;
  vi.advanceTimersByTime(9000);
  // Time was moved on at once, but fetching and decoding still take a while, hence the polling.
  // The width is 10, as the frame shows one cell of a picture that is 40 wide.
  await expect.poll(() => shown.data.getComponent(Sprite)!.spriteFrame!.texture?.width).toBe(10);
  vi.useRealTimers();
  expect((await bundle.read('texture/shell', ImageAsset)).texture!.width).toBe(40);
  await expect(bundle.read('texture/none', ImageAsset)).rejects.toThrow('HOSTED_ASSET: demo/texture/none');
});
