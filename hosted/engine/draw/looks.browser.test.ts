/*
 * Draws sprites, masks, texts and widgets on one stage of 80 by 60 pixels and compares what can be
 * seen with rows of letters, one letter for a cell of ten pixels. The stage and the game are set
 * up once, while each test starts with a scene of its own. `frameOf` makes a picture from such
 * rows and `show` puts it at the stage's lower left corner, so expected rows can be read as a map
 * from the top down. Sizes that a component gives its node are checked on the node's box instead.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { Stage } from '../../../engine/index';
import { expectColor, letterStage, picture, seen } from '../../../engine/testing/pictures';
import {
  Color,
  director,
  game,
  Graphics,
  ImageAsset,
  Label,
  Mask,
  Node,
  Rect,
  RichText,
  Scene,
  Size,
  Sprite,
  SpriteAtlas,
  SpriteFrame,
  UIOpacity,
  UITransform,
  Vec2,
  Widget,
} from '..';

let stage: Stage;
let scene: Scene;

beforeAll(async () => {
  stage = await letterStage();
  await game.init({ stage, overrideSettings: { screen: { designResolution: { width: 80, height: 60 } } } });
});
afterAll(() => stage.destroy());
beforeEach(() => director.runScene((scene = new Scene())));

/** A frame of the given cells. */
function frameOf(rows: string[], more: Partial<SpriteFrame> = {}): SpriteFrame {
  const frame = new SpriteFrame();
  const texture = picture(...rows);
  frame.rect = new Rect(0, 0, texture.width, texture.height);
  frame.originalSize = new Size(texture.width, texture.height);
  frame.image = Object.assign(new ImageAsset(), { texture });
  // Comes last, so that a case can replace the size that was just taken from the texture.
  return Object.assign(frame, more);
}

/** A sprite whose lower left corner is that of the stage. */
function show(frame: SpriteFrame, looks: Partial<Sprite> = {}, size?: [number, number]): Node {
  const node = new Node();
  scene.addChild(node);
  const box = node.addComponent(UITransform);
  box.setAnchorPoint(0, 0);
  const sprite = node.addComponent(Sprite);
  // Without a size the box is left to the sprite, which gives it the frame's own.
  if (size) sprite.sizeMode = Sprite.SizeMode.CUSTOM;
  if (size) box.setContentSize(...size);
  Object.assign(sprite, looks);
  sprite.spriteFrame = frame;
  return node;
}

const { Type, FillType } = Sprite;
const bars = ['rgb', 'rgb'];

test.each<{
  what: string;
  frame: () => SpriteFrame;
  looks?: Partial<Sprite>;
  size?: [number, number];
  shows: string[];
}>([
  { what: 'in its own size', frame: () => frameOf(['rg', 'by']), shows: ['rg', 'by'] },
  {
    what: 'with the clear borders that were cut off',
    // The picture begins (30 - 10) / 2 + 10 = 20 pixels from the left and (40 - 10) / 2 - 5 = 10
    // from the top of its 40, hence the third cell of the second row from above.
    frame: () => frameOf(['r'], { originalSize: new Size(30, 40), offset: new Vec2(10, 5) }),
    shows: ['..r', '', ''],
  },
  { what: 'stretched', frame: () => frameOf(['rg']), size: [40, 20], shows: ['rrgg', 'rrgg'] },
  {
    what: 'stored turned',
    // The stored cells are the expected ones after a quarter turn clockwise.
    frame: () => frameOf(['br', 'yg'], { rotated: true }),
    shows: ['rg', 'by'],
  },
  {
    what: 'with borders that keep their width',
    // Of the 60 pixels, 10 at each side keep their width and the green middle is stretched to 40.
    frame: () => frameOf(bars, { capInsets: [10, 0, 10, 0] }),
    looks: { type: Type.SLICED },
    size: [60, 10],
    shows: ['rggggb'],
  },
  {
    what: 'repeated',
    // Three copies of 20 pixels begin within 50, and the last is cut to its red half.
    frame: () => frameOf(['rg']),
    looks: { type: Type.TILED },
    size: [50, 20],
    shows: ['rgrgr', 'rgrgr'],
  },
  {
    what: 'filled from the right',
    // A negative range runs back from the start: from 1 to 1/3, which leaves out the red third.
    frame: () => frameOf(bars),
    looks: { type: Type.FILLED, fillStart: 1, fillRange: -2 / 3 },
    shows: ['.gb', '.gb'],
  },
  {
    what: 'filled from below',
    // Shares of the height count from below, so 0 to 2/3 leaves out the top cell.
    frame: () => frameOf(['r', 'g', 'b']),
    looks: { type: Type.FILLED, fillType: FillType.VERTICAL, fillRange: 2 / 3 },
    shows: ['', 'g', 'b'],
  },
  {
    what: 'filled around its middle',
    // A quarter turn points straight up, and half a turn anticlockwise from there sweeps the left
    // half.
    frame: () => frameOf(['rg', 'by']),
    looks: { type: Type.FILLED, fillType: FillType.RADIAL, fillStart: 0.25, fillRange: 0.5 },
    shows: ['r', 'b'],
  },
  {
    what: 'filled clockwise',
    // Three quarters clockwise from the top end at the left, so just the upper left cell stays
    // clear.
    frame: () => frameOf(['rg', 'by']),
    looks: { type: Type.FILLED, fillType: FillType.RADIAL, fillStart: 0.25, fillRange: -0.75 },
    shows: ['.g', 'by'],
  },
])('a sprite shows its picture $what', ({ frame, looks, size, shows }) => {
  show(frame(), looks, size);
  // Filling up to the stage's six rows makes the slice below count from the bottom of the stage.
  // Rows above the expected ones aren't compared.
  const rows = [...seen(stage), ...Array.from({ length: 6 }, () => '')].slice(0, 6);
  expect(rows.slice(-shows.length)).toEqual(shows);
});

test('light is added, colours multiply, and opacity runs down the tree', () => {
  const below = show(frameOf(['r']));
  const glow = show(frameOf(['g']), { dstBlendFactor: 1 });
  expectColor(stage, 5, 55, '#ffff00');
  // The green 255 becomes 128 through the colour, and is then added to the red below.
  glow.getComponent(Sprite)!.color = new Color(255, 128, 0);
  expectColor(stage, 5, 55, '#ff8000');
  below.addChild(glow);
  // Now the glow is a child, so both are halved: 255 to 128 and 128 to 64.
  below.addComponent(UIOpacity).opacity = 128;
  expectColor(stage, 5, 55, '#804000');
  // The sprite's alpha halves them once more, its child included.
  below.getComponent(Sprite)!.color = new Color(255, 255, 255, 128);
  expectColor(stage, 5, 55, '#402000');
  // The alpha goes with the sprite that had it. What is left is the glow's 128, halved by the
  // node's opacity alone.
  below.removeComponent(below.getComponent(Sprite));
  expectColor(stage, 5, 55, '#004000');
});

test('a mask shows what lies in its node’s box or ellipse', () => {
  const window = new Node();
  scene.addChild(window);
  window.setPosition(20, 20);
  window.addComponent(UITransform).setContentSize(40, 40);
  const mask = window.addComponent(Mask);
  window.addChild(show(frameOf(Array.from({ length: 4 }, () => 'rrrrrr'))));
  // The picture now spans 10 to 70 across and the window 0 to 40, so three columns remain, with a
  // clear one before them.
  window.children[0]!.setPosition(-10, -20);
  expect(seen(stage)).toEqual(['', '', '.rrr', '.rrr', '.rrr', '.rrr']);
  mask.enabled = false;
  mask.type = Mask.Type.ELLIPSE;
  mask.enabled = true;
  // The ellipse has a radius of 20 around (20, 20). The middle of an outer corner cell is about 21
  // away and falls outside.
  expect(seen(stage)).toEqual(['', '', '.rr', '.rrr', '.rrr', '.rr']);
  mask.enabled = false;
  expect(seen(stage)[2]).toBe('.rrrrrr');
});

test('strokes rub a cover away, or show what lies under them', () => {
  const card = new Node();
  scene.addChild(card);
  card.setPosition(30, 30);
  card.addComponent(UITransform).setContentSize(60, 60);
  const graphics = card.addComponent(Graphics);
  const mask = card.addComponent(Mask);
  Object.assign(mask, { type: Mask.Type.GRAPHICS, inverted: true });
  const cover = show(frameOf(['rrr', 'rrr', 'rrr']));
  card.addChild(cover);
  cover.setPosition(-30, -30);
  // An inverted mask without any strokes hides nothing.
  expect(seen(stage)).toEqual(['', '', '', 'rrr', 'rrr', 'rrr']);
  graphics.lineWidth = 10;
  // The card's middle is at 30, so this line of width 10 covers heights 20 to 30, the cover's top
  // row.
  graphics.moveTo(-30, -5);
  graphics.lineTo(0, -5);
  graphics.stroke();
  // A figure after `stroke` begins a new set, so `fill` draws the square alone while the stroke
  // stays on the sheet.
  graphics.rect(-30, -30, 10, 10);
  graphics.fill();
  expect(seen(stage)).toEqual(['', '', '', '', 'rrr', '.rr']);
  mask.inverted = false;
  expect(seen(stage)).toEqual(['', '', '', 'rrr', '', 'r']);
  mask.enabled = false;
  expect(seen(stage)).toEqual(['', '', '', 'rrr', 'rrr', 'rrr']);
});

test('whoever puts himself around a mask may lend its node another box', () => {
  const layer = new Node();
  scene.addChild(layer);
  const box = layer.addComponent(UITransform);
  box.setContentSize(20, 20);
  box.setAnchorPoint(0, 0);
  const mask = layer.addComponent(Mask);
  layer.addChild(show(frameOf(Array.from({ length: 4 }, () => 'rrrr'))));
  expect(seen(stage)).toEqual(['', '', '', '', 'rr', 'rr']);
  let built = 0;
  // Replaced on this one mask; the prototype's method still does the work while the box is larger.
  mask.updateGraphics = function () {
    built++;
    box.setContentSize(30, 40);
    Mask.prototype.updateGraphics.call(this);
    box.setContentSize(20, 20);
  };
  mask.updateGraphics();
  // The mask keeps the lent 30 by 40, though the box is back at its own size.
  expect([seen(stage), box.width]).toEqual([['', '', 'rrr', 'rrr', 'rrr', 'rrr'], 20]);
  stage.step();
  stage.step();
  // One build is the call above, and a single one may follow. If resizing the box within a build
  // asked for another, the count would grow with the frames.
  expect(built).toBe(2);
});

test('a text of many looks is wrapped, and has pictures among its words', () => {
  const node = new Node();
  scene.addChild(node);
  node.setPosition(0, 60);
  node.addComponent(UITransform).setAnchorPoint(0, 1);
  const text = node.addComponent(RichText);
  const star = frameOf(['y']);
  text.imageAtlas = new SpriteAtlas();
  text.imageAtlas.frames.set('star', star);
  Object.assign(text, {
    fontSize: 10,
    maxWidth: 40,
    string: "<img src='star'/><br/><color=#00ff00>█</color><img src='star'/>",
  });
  stage.step();
  // The width is `maxWidth`, however short the lines are; the height is two lines of the font's
  // size, 10 each.
  expect(node.getComponent(UITransform)!.contentSize).toEqual(new Size(40, 20));
  expect(seen(stage)[0]).toBe('y');
  text.string = 'one two three four five';
  // A new string is noticed in `lateUpdate`, so a tick has to come before the step that paints.
  director.tick(0);
  stage.step();
  expect(node.getComponent(UITransform)!.height).toBeGreaterThan(20);
});

test('a text takes its place in the node’s box, or gives the box its size', () => {
  const node = new Node();
  scene.addChild(node);
  const label = node.addComponent(Label);
  label.string = 'HH';
  label.fontSize = 20;
  stage.step();
  const box = node.getComponent(UITransform)!;
  expect(box.height).toBe(20);
  expect(box.width).toBeGreaterThan(20);
  label.overflow = Label.Overflow.SHRINK;
  label.horizontalAlign = Label.HorizontalAlign.RIGHT;
  // Around x = 75 this box spans 70 to 80, narrower than the text measured above, which therefore
  // has to shrink.
  box.setContentSize(10, 60);
  node.setPosition(75, 30);
  stage.step();
  // Tells whether a strip ten pixels wide has any light. Every fourth value is alpha and is
  // skipped, as it says nothing about colour.
  const lit = (x: number) =>
    stage.pixels({ x, y: 0, width: 10, height: 60 }).some((value, i) => i % 4 < 3 && value > 0);
  expect([lit(60), lit(70)]).toEqual([false, true]);
});

test('a widget keeps its node at the edges of the box around it', () => {
  const panel = new Node();
  scene.addChild(panel);
  panel.setPosition(40, 30);
  panel.addComponent(UITransform).setContentSize(60, 40);
  const node = new Node();
  node.addComponent(UITransform).setContentSize(10, 10);
  const widget = node.addComponent(Widget);
  Object.assign(widget, { right: 5, top: 5, bottom: 0 });
  // The widget aligns as its node joins the panel; no frame passes before the checks.
  panel.addChild(node);
  // The panel reaches from -30 to 30 and -20 to 20. The right edge at 25 puts the middle at 20;
  // top 15 and bottom -20 give a height of 35 around -2.5.
  expect([node.position.x, node.position.y]).toEqual([20, -2.5]);
  expect(node.getComponent(UITransform)!.contentSize).toEqual(new Size(10, 35));
  const inner = new Node();
  inner.setPosition(10, 10);
  panel.addChild(inner);
  inner.addChild(node);
  // Distances now refer to the panel although `inner` lies between. With no bottom the height
  // stays 35: 65 - 5 = 60 across, 45 - 17.5 = 27.5 up.
  Object.assign(widget, { target: panel, bottom: null }).updateAlignment();
  expect(node.worldPosition).toMatchObject({ x: 60, y: 27.5 });
});
