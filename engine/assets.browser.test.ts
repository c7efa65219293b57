/*
 * Runs the asset loader in a browser against files held in memory. Before each test a fresh loader
 * gets a source that reads `files` and logs every url in `asked`, so a test decides what a url
 * yields by changing `files`. The tests then load, drain or release, and compare the faults, the
 * identity of textures or the pixels of a small stage.
 */
import { beforeEach, expect, test } from 'vitest';
import { FileError, fateOf } from '../files/file-fate';
import { Assets, lacksPicture, SceneNode, showStoredColors, type LoadFault } from './index';
import { colorAt, letterStage } from './testing/pictures';

const text = (value: string) => new TextEncoder().encode(value).buffer;

async function picture(width: number, height: number): Promise<ArrayBuffer> {
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext('2d')!.fillRect(0, 0, width, height);
  return (await canvas.convertToBlob()).arrayBuffer();
}

/**
 * Holds just two glyphs, 48 for '0' and 43 for '+', so that '1' can be missing. The page name is
 * relative to the folder of the font file.
 */
const FONT = `info face="gold" size=-32
common lineHeight=34 base=26 pages=1
page id=0 file="gold.png"
chars count=2
char id=48 x=0 y=0 width=20 height=30 xoffset=1 yoffset=2 xadvance=22 page=0 chnl=15
char id=43 x=20 y=0 width=10 height=30 xoffset=0 yoffset=2 xadvance=12 page=0
kerning first=43 second=48 amount=-2`;

let assets: Assets;
let files: Record<string, ArrayBuffer>;
let asked: string[];

beforeEach(async () => {
  assets = new Assets();
  asked = [];
  files = { 'a.png': await picture(8, 4), 'fonts/gold.fnt': text(FONT), 'fonts/gold.png': await picture(40, 30) };
  assets.source = {
    async bytes(url) {
      // Logged before the lookup, so a url that fails counts as asked for too.
      asked.push(url);
      const file = files[url];
      if (!file) throw new FileError('FILE_LOST', url);
      return file;
    },
  };
});

const fates = (faults: readonly LoadFault[]) => faults.map(({ url, cause }) => [url, fateOf(cause)]);

test('each url is taken once; those that fail are told with what became of them, and may be asked for again', async () => {
  const steps: string[] = [];
  // Neither load is awaited before the other begins: the second finds 'a.png' under way and shares
  // its promise. Three requests hold two different urls, so progress counts to 2.
  const both = [
    assets.load(['a.png', 'b.png', 'a.png'], (done, of) => steps.push(`${done}/${of}`)),
    assets.load(['a.png']),
  ];
  expect(assets.texture('a.png')).toBeUndefined();
  expect((await Promise.all(both)).map(fates)).toEqual([[['b.png', 'FILE_LOST']], []]);
  expect(asked).toEqual(['a.png', 'b.png']);
  expect(steps).toEqual(['1/2', '2/2']);
  expect(assets.texture('a.png')).toMatchObject({ width: 8, height: 4, destroyed: false });
  expect(assets.texture('b.png')).toBeUndefined();
  // A failed url is dropped from the loader's map, so the next load asks the source again and
  // finds the file.
  files['b.png'] = files['a.png']!;
  expect(await assets.load(['b.png'])).toEqual([]);
  expect(assets.texture('b.png')).toBeDefined();
});

test('JSON comes as it was written, whatever it looks like', async () => {
  const sheet = { frames: { 'a.png': { x: 0, y: 0, w: 1, h: 1 } }, meta: { image: 'a.png' } };
  // The extension is read before the '?', so the dot in '1.2' doesn't matter. Decoding drops the
  // byte order mark, on which JSON.parse would throw. For 'digits.fnt' the kind given in the
  // request outweighs the extension.
  files['sheet.json?v=1.2'] = files['digits.fnt'] = text(`\ufeff${JSON.stringify(sheet)}`);
  files['broken.json'] = text('{');
  const failed = await assets.load(['sheet.json?v=1.2', 'broken.json', { url: 'digits.fnt', kind: 'json' }]);
  expect(fates(failed)).toEqual([['broken.json', 'FILE_BROKEN']]);
  expect(assets.json('sheet.json?v=1.2')).toEqual(sheet);
  expect(assets.json('digits.fnt')).toEqual(sheet);
  expect(asked).not.toContain('a.png');
});

test('a released picture reads destroyed in every cut, and comes anew with another identity', async () => {
  await assets.load(['a.png']);
  const first = assets.texture('a.png')!;
  const cut = first.cut(0, 0, 2, 2);
  assets.release('a.png');
  expect([cut.destroyed, assets.texture('a.png')]).toEqual([true, undefined]);
  // The release ends the second load, which settles with a fault instead of rejecting, so awaiting
  // both is fine. The third has an entry of its own.
  const second = assets.load(['a.png']);
  assets.release('a.png');
  const third = assets.load(['a.png']);
  await Promise.all([second, third]);
  expect(assets.texture('a.png')).toMatchObject({ destroyed: false });
  expect(assets.texture('a.png')!.source).not.toBe(first.source);
});

test('a bitmap font brings its pictures; a file without a font is no failure', async () => {
  files['empty.fnt'] = text('hello');
  // The same font outside its folder looks for 'gold.png' beside itself, which isn't there. The
  // lost page becomes the fault of the font.
  files['torn.fnt'] = files['fonts/gold.fnt']!;
  const failed = await assets.load(['fonts/gold.fnt', 'empty.fnt', 'torn.fnt']);
  expect(fates(failed)).toEqual([['torn.fnt', 'FILE_LOST']]);
  const font = assets.font('fonts/gold.fnt')!;
  expect([font.size, font.lineHeight, font.has('0'), font.has('1')]).toEqual([32, 34, true, false]);
  // '+' advances 12, the kerning before '0' takes 2 back, and each '0' adds 22: 54 in all.
  expect(font.measure('+00')).toBeCloseTo(12 - 2 + 22 + 22);
  expect(assets.font('empty.fnt')).toBeUndefined();
});

test('an expected picture shows nothing until it comes, and again after it was drained', async () => {
  const canvas = new OffscreenCanvas(8, 4);
  const pen = canvas.getContext('2d')!;
  pen.fillStyle = '#ff0000';
  // Only the right half is red, so the cut from x = 4 shows red only if it keeps its offset.
  pen.fillRect(4, 0, 4, 4);
  files['late.png'] = await (await canvas.convertToBlob()).arrayBuffer();
  const stage = await letterStage();
  assets.expect('late.png', 8, 4);
  const texture = assets.texture('late.png')!;
  const node = stage.root.add(new SceneNode());
  node.draw.image(texture.cut(4, 0, 4, 4), 0, 0, 20, 20);
  const look = () => `${colorAt(stage, 10, 10)} ${lacksPicture(stage.root, { x: 10, y: 10 })}`;
  const shown = [look()];
  // The second round proves that a drained texture can be filled again, with the node drawn only
  // once.
  for (let visit = 0; visit < 2; visit++) {
    expect(await assets.load(['late.png'])).toEqual([]);
    shown.push(look());
    assets.drain('late.png');
    shown.push(look());
  }
  expect(lacksPicture(stage.root, { x: 30, y: 10 })).toBe(false);
  expect(assets.texture('late.png')).toBe(texture);
  const [empty, red] = ['#000000 true', '#ff0000 false'];
  expect(shown).toEqual([empty, red, empty, red, empty]);
  assets.release('late.png');
  expect([texture.destroyed, assets.texture('late.png')]).toEqual([true, undefined]);
  stage.destroy();
});

test('an expected picture that gives way while it is decoded comes when it is loaded anew', async () => {
  const decode = globalThis.createImageBitmap;
  let decoding = () => {};
  globalThis.createImageBitmap = ((file: Blob) => {
    decoding();
    return decode(file);
  }) as typeof decode;
  try {
    assets.expect('a.png', 8, 4);
    const texture = assets.texture('a.png')!;
    const first = assets.load(['a.png']);
    // Waits until the bytes have come and decoding starts. The resolver is set at once, before the
    // awaited bytes can reach the decoder.
    await new Promise<void>((resolve) => (decoding = resolve));
    // Aborts the first load and removes its entry, while the empty texture stays for the second to
    // fill. The first bitmap is then refused by the signal check after decoding.
    assets.drainAll((url) => url === 'a.png');
    const second = assets.load(['a.png']);
    expect([(await first).map(({ cause }) => fateOf(cause)), await second]).toEqual([['FILE_LOST'], []]);
    expect(assets.texture('a.png')).toBe(texture);
    expect([texture.destroyed, assets.awaits('a.png')]).toEqual([false, false]);
  } finally {
    // The decoder is global, and later tests load pictures too.
    globalThis.createImageBitmap = decode;
  }
});

// White at alpha 128 over black gives 128, or #80. The second file already stores 128 as its
// colour: multiplied once more, it would give about 64, or #40.
test.each([
  { why: 'plain', stored: '#ffffff80' },
  { why: 'multiplied by its alpha', stored: '#80808080' },
])('white glass whose file has its colour $why looks white', async ({ stored }) => {
  const canvas = new OffscreenCanvas(8, 4);
  const pen = canvas.getContext('2d')!;
  pen.fillStyle = stored;
  pen.fillRect(0, 0, 8, 4);
  files['glass.png'] = await (await canvas.convertToBlob()).arrayBuffer();
  const stage = await letterStage();
  await assets.load(['glass.png']);
  const texture = assets.texture('glass.png')!;
  stage.root.add(new SceneNode()).draw.image(texture, 0, 0, 20, 20);
  showStoredColors(texture);
  // Polled, since the colours are mended without the load waiting for it.
  await expect.poll(() => colorAt(stage, 10, 10)).toBe('#808080');
  assets.drain('glass.png');
  await assets.load(['glass.png']);
  await expect.poll(() => colorAt(stage, 10, 10)).toBe('#808080');
  stage.destroy();
});
