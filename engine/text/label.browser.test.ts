/*
 * Draws labels on a real stage and judges them by the pixels that come out. One stage in a
 * container of 400 by 200 serves all tests and is emptied before each. It doesn't run by itself,
 * so ink() and pixelsOf() step a frame before they read. The first measures where anything is lit,
 * the second gives an area's pixels as a string to compare. Labels stand at 100, 50, which the
 * expected places include.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { assets, fallbackFont, fontSubsets, Label, startStage, type Rect, type Stage, type TextStyle } from '..';
import { letterPages } from './typeface';

let stage: Stage;

beforeAll(async () => {
  fallbackFont.use(async () => fontSubsets((await import('@fontsource/noto-sans-sc/400.css?inline')).default));
  const container = document.createElement('div');
  Object.assign(container.style, { position: 'absolute', width: '400px', height: '200px' });
  document.body.append(container);
  stage = await startStage({ container, autoStart: false });
});
afterAll(() => stage.destroy());
beforeEach(() => stage.root.destroyChildren());

/** Patient with a busy machine. */
const soon = (check: () => void) => vi.waitFor(check, { timeout: 8000, interval: 10 });

type Style = TextStyle & { width?: number; height?: number };
const show = (text: string, style?: Style) => stage.root.add(new Label(text, style)).at(100, 50);

/** The rectangle of all pixels that aren't black. */
function ink(): Rect {
  stage.step();
  const pixels = new Uint32Array(stage.pixels().buffer);
  // The mask drops the alpha byte, the highest in little-endian order, so opaque black counts as
  // unlit.
  const lit = Array.from(pixels.keys()).filter((index) => (pixels[index]! & 0xffffff) !== 0);
  const xs = lit.map((index) => index % stage.width);
  const ys = lit.map((index) => Math.floor(index / stage.width));
  // Thousands of values spread into one Math.min call could exceed the limit on arguments.
  const low = (values: number[]) => values.reduce((a, b) => Math.min(a, b), Infinity);
  const high = (values: number[]) => values.reduce((a, b) => Math.max(a, b), -Infinity);
  // With nothing lit the width is -Infinity, so a wait for a greater width goes on, and an empty
  // text can be told by it.
  return { x: low(xs), y: low(ys), width: high(xs) + 1 - low(xs), height: high(ys) + 1 - low(ys) };
}

function pixelsOf(area: Rect): string {
  stage.step();
  return stage.pixels(area).join();
}

test('Chinese is legible on a machine without Chinese fonts', async () => {
  const label = show('鱼', { size: 40 });
  const square = { x: 100, y: 50, width: 40, height: 40 };
  // Each try steps another frame, in which the label lays itself out anew once
  // fallbackFont.changes has grown.
  await soon(() => expect(ink().width).toBeGreaterThan(25));
  const fish = pixelsOf(square);
  label.text = '炮';
  await soon(() => expect(ink().width).toBeGreaterThan(25));
  expect(pixelsOf(square)).not.toBe(fish);
  expect(label.textWidth).toBeCloseTo(40, 0);
  // It stands in the file of the first one.
  label.text = '退';
  expect(ink().width).toBeGreaterThan(25);
});

test.each<{ overflow: Style['overflow']; inside: boolean }>([
  { overflow: 'visible', inside: false },
  { overflow: 'shrink', inside: true },
  { overflow: 'hidden', inside: true },
  { overflow: 'ellipsis', inside: true },
])('a long text with overflow $overflow', ({ overflow, inside }) => {
  show('Balance 12,345,678', { size: 24, width: 100, height: 30, overflow });
  const { x, width } = ink();
  expect(x).toBeGreaterThanOrEqual(100);
  // The box ends at 100 + 100 = 200; only 'visible' may draw beyond it.
  expect(x + width <= 200).toBe(inside);
  expect(width).toBeGreaterThan(85);
});

// With H taken as about 15 wide, the free space is 105 - 15 = 90 across and 60 - 20 = 40 down; the
// middle takes half of each.
test.each<{ style: Style; left: number; top: number }>([
  { style: { align: 'left', valign: 'top' }, left: 0, top: 0 },
  { style: { align: 'center', valign: 'middle' }, left: 45, top: 20 },
  { style: { align: 'right', valign: 'bottom' }, left: 90, top: 40 },
])('$style.align and $style.valign place the text in its box', ({ style, left, top }) => {
  show('H', { size: 20, width: 105, height: 60, ...style });
  const seen = ink();
  expect(Math.abs(seen.x - 100 - left)).toBeLessThan(4);
  expect(Math.abs(seen.y - 50 - top)).toBeLessThan(6);
});

test('a shadow lies beside the letters and fades', () => {
  const own = () => {
    show('H', { size: 40, color: '#0000ff' });
    return ink();
  };
  const { x, y, width, height } = own();
  stage.root.destroyChildren();
  const label = show('H', { size: 40, color: '#0000ff', shadow: { color: '#00ff00', x: 50, y: 10 } });
  expect(ink()).toEqual({ x, y, width: width + 50, height: height + 10 });
  label.restyle({ shadow: { color: '#00ff00', x: 50, y: 10, blur: 4 } });
  const soft = ink();
  expect([soft.x, soft.width > width + 51, soft.height > height + 11]).toEqual([x, true, true]);
  // The sharp shadow ends just before this column, so green here comes from the blur alone.
  const [, faint = 0] = stage.pixels({ x: x + width + 50, y: y + 10 + Math.round(height / 2), width: 1, height: 1 });
  expect([faint > 10, faint < 240]).toEqual([true, true]);
});

test('a text that was enlarged is as sharp as a larger one', () => {
  const area = { x: 100, y: 50, width: 100, height: 50 };
  const label = show('Fish', { size: 20 });
  stage.step();
  label.scale(2);
  // At a pixel ratio of 1, the jump from 1 to 2 counts as coarse and is painted for 4 at first, as
  // if growth went on. The ninth frame is the eighth without a change of scale and brings the
  // sharpness down to 2.
  for (let frame = 0; frame < 10; frame++) stage.step();
  const enlarged = pixelsOf(area);
  label.destroy();
  show('Fish', { size: 40 });
  expect(enlarged).toBe(pixelsOf(area));
});

test('a text stays when the letters’ pages are full and begun anew', () => {
  show('Fish', { size: 20 });
  const before = ink();
  // Layout and sharpness stay the same, so the grown generation alone makes refresh() paint again.
  letterPages.empty();
  expect(ink()).toEqual(before);
});

test('a label without a size takes its text’s, for the pointer too', () => {
  const label = show('wide\nlines', { size: 20, leading: 6 });
  // Two lines of 20 and one leading of 6 between them make 46.
  expect(label.height).toBe(46);
  expect(label.width).toBe(label.textWidth);
  label.text = 'wide lines';
  expect(label.height).toBe(20);
  label.width = 300;
  expect(label.width).toBe(300);
  expect(label.textWidth).toBeLessThan(120);
});

test('a bitmap font draws scaled and in its own colours until it is taken away', async () => {
  const canvas = new OffscreenCanvas(10, 16);
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#00ff00';
  context.fillRect(0, 0, 10, 16);
  const page = await (await canvas.convertToBlob()).arrayBuffer();
  const file = new TextEncoder().encode(`info size=16
common lineHeight=16
page id=0 file="digits.png"
char id=49 x=0 y=0 width=10 height=16 xoffset=0 yoffset=0 xadvance=12 page=0`);
  assets.source = { bytes: async (url) => (url.endsWith('.png') ? page : file.buffer) };
  await assets.load(['digits.fnt']);
  const label = show('11', { size: 32, color: '#ff0000' });
  label.bitmapFont = assets.font('digits.fnt');
  // Size 32 over the font's 16 doubles everything: the second digit starts at 12 * 2 = 24 and is
  // 20 wide, which makes 44.
  expect(ink()).toEqual({ x: 100, y: 50, width: 44, height: 32 });
  expect([...stage.pixels({ x: 110, y: 60, width: 1, height: 1 })]).toEqual([0, 255, 0, 255]);
  label.bitmapFont = undefined;
  expect(ink().width).toBeLessThan(44);
  label.text = '';
  expect(ink().width).toBe(-Infinity);
});
