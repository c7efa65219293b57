/*
 * Draws through one shared stage and checks the pixels that come out. Commands go to the `draw` of
 * a fresh node, and the stage is then read back either as rows of letters, one for each square of
 * 10 by 10 pixels with a dot for an empty one, or as the colour of a single pixel. Dots at the end
 * of a row and empty rows at the bottom are left out of what is expected. Beside single commands,
 * the tests cover blending, the order of nodes, changes between frames, released textures and a
 * lost context.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { SceneNode, type Drawing, type ImageOptions, type Stage } from './index';
import { colorAt, expectColor, letterStage, loseContext, picture, seen } from './testing/pictures';
import { freeTexture } from './texture';

let stage: Stage;
let node: SceneNode;

beforeAll(async () => void (stage = await letterStage()));
afterAll(() => stage.destroy());
beforeEach(() => {
  // The stage outlives each test, so nodes left from the one before would show up in the next
  // one's rows.
  stage.root.destroyChildren();
  node = stage.root.add(new SceneNode());
});

/**
 * A quarter turn: x becomes 20 - y, and y becomes x. The red cell, centred at 5, 5, goes to 15, 5
 * and the blue one from 5, 15 to 5, 5, hence "br" on top. Without `tx` the picture would lie left
 * of the stage.
 */
const turned = { a: 0, b: 1, c: -1, d: 0, tx: 20, ty: 0 };

test.each<{ what: string; draw: (draw: Drawing) => void; shows: string[] }>([
  {
    what: 'a picture in its own size, another stretched',
    draw: (draw) => draw.image(picture('rg'), 0, 0).image(picture('b'), 30, 0, 20, 20),
    shows: ['rg.bb', '...bb'],
  },
  {
    what: 'a picture through a matrix',
    draw: (draw) => draw.image(picture('rg', 'by'), 0, 0, 20, 20, { matrix: turned }),
    shows: ['br', 'yg'],
  },
  {
    what: 'a picture through four corners of its own',
    // The top-left corner comes first and takes u = 1, the picture's right edge, so the picture is
    // mirrored sideways.
    draw: (draw) => draw.image(picture('rg', 'by'), 0, 0, 20, 20, { uvs: [1, 0, 0, 0, 0, 1, 1, 1] }),
    shows: ['gr', 'yb'],
  },
  {
    what: 'a cut, plain and turned, and a cut of a cut',
    draw: (draw) => {
      const atlas = picture('.rg.', '.by.', '..mc');
      draw.image(atlas.cut(10, 0, 20, 20), 0, 0);
      // A picture "m", "r", "b" from top to bottom would be stored as "brm".
      draw.image(picture('brm').cut(0, 0, 10, 30, true), 30, 0);
      // A second cut counts from the first: 10, 10 inside the part that starts at 10, 0 is 20, 10
      // in the atlas, the yellow cell.
      draw.image(atlas.cut(10, 0, 20, 20).cut(10, 10, 10, 10), 50, 0);
      // In a turned cut the places count in the upright picture, so starting 10 from the top skips
      // "m" and leaves "r" above "b".
      draw.image(picture('brm').cut(0, 0, 10, 30, true).cut(0, 10, 10, 20), 60, 0);
    },
    shows: ['rg.m.yr', 'by.r..b', '...b'],
  },
  {
    what: 'a repeated picture, cut off at the edges',
    // The picture is 20 by 20, so the third column has only 10 of its width left and the second
    // row 10 of its height: each shows just the first half.
    draw: (draw) => draw.tile(picture('rg', 'b.'), 0, 0, 50, 30),
    shows: ['rgrgr', 'b.b.b', 'rgrgr'],
  },
  {
    what: 'a picture that goes on in mirrors, cut off at the edges of its area',
    // The picture lies at 30 to 50 across. From 10 to 30 it is reflected as "gr", and from 0 to 10
    // the right half of an upright copy remains, "g". Downwards, half a reflection fits above and
    // half below, which doubles both rows.
    draw: (draw) =>
      draw.mirror(
        picture('rg', 'by').cut(0, 0, 20, 20),
        { x: 30, y: 10, width: 20, height: 20 },
        { x: 0, y: 0, width: 60, height: 40 },
      ),
    shows: ['ggrrgg', 'ggrrgg', 'yybbyy', 'yybbyy'],
  },
  {
    what: 'nine slices: corners keep their size, sides and middle stretch',
    draw: (draw) => draw.nineSlice(picture('rgb', 'ywc', 'bmr'), [10, 10, 10, 10], 0, 0, 50, 40),
    shows: ['rgggb', 'ywwwc', 'ywwwc', 'bmmmr'],
  },
  {
    what: 'nine slices in too little room: the borders shrink together',
    // Borders of 20 and 20 want 40 pixels where there are 20, so both are scaled by 0.5 to 10.
    // Nothing is left for the green middle, and parts without a size are skipped.
    draw: (draw) => draw.nineSlice(picture('rrgbb', 'rrgbb'), [20, 0, 20, 0], 0, 0, 20, 20),
    shows: ['rb', 'rb'],
  },
  {
    what: 'shapes with fill and outline',
    // Half of the line lies outside: around an edge at 5 a width of 10 covers 0 to 10, which
    // leaves the fill visible from 10 to 30.
    draw: (draw) =>
      draw
        .rect(5, 5, 30, 30, { fill: '#ff0000', line: '#0000ff', lineWidth: 10 })
        .roundRect(50, 10, 20, 20, 4, { fill: '#00ff00' })
        .line(0, 55, 40, 55, '#ffff00', 10),
    shows: ['bbbb', 'brrb.gg', 'brrb.gg', 'bbbb', '', 'yyyy'],
  },
  {
    what: 'a polygon with a bay, and a circle',
    // The bay makes the outline concave, so it needs `fillPolygon`; the other shapes go through
    // `fillConvex`.
    draw: (draw) =>
      draw
        .polygon([0, 0, 40, 0, 40, 40, 30, 40, 30, 10, 10, 10, 10, 40, 0, 40], { fill: '#ff0000' })
        .circle(60, 20, 11, { fill: '#0000ff' }),
    shows: ['rrrr', 'r..r.bb', 'r..r.bb', 'r..r'],
  },
])('draws $what', ({ draw, shows }) => {
  draw(node.draw);
  expect(seen(stage)).toEqual(shows);
});

test('a round corner is round', () => {
  node.draw.roundRect(0, 0, 40, 40, 18, { fill: '#00ff00' });
  // The corner's circle has its centre at 18, 18. The point 2, 2 is about 22 away, beyond the
  // radius of 18, while 8, 8 is about 14 away and gets filled.
  expect([colorAt(stage, 2, 2), colorAt(stage, 8, 8)]).toEqual(['#000000', '#00ff00']);
});

test.each<{ options: ImageOptions; over: string; shows: string }>([
  { options: { alpha: 0.5 }, over: '#000000', shows: '#808080' },
  { options: { tint: '#ff8000' }, over: '#000000', shows: '#ff8000' },
  { options: { tint: '#ff800080', alpha: 0.5 }, over: '#000000', shows: '#402000' },
  { options: { tint: 'rgba(255, 0, 0, 0.2)' }, over: '#0000ff', shows: '#3300cc' },
  { options: { tint: '#400000', blend: 'add' }, over: '#004020', shows: '#404020' },
  { options: { tint: '#ff0080', blend: 'multiply' }, over: '#808080', shows: '#800040' },
  { options: { tint: '#800000', blend: 'screen' }, over: '#808000', shows: '#c08000' },
  // What is there, where the picture is, turned into its opposite.
  { options: { tint: '#ffff00', blend: '775,0' }, over: '#400040', shows: '#bfff00' },
  { options: { blend: 'erase', alpha: 0.5 }, over: '#808080', shows: '#404040' },
])('a white picture with $options over $over shows $shows', ({ options, over, shows }) => {
  // White leaves the tint as it is, so the result can be worked out from the options alone. With
  // tint "#ff800080" and alpha 0.5 the opacity is about 0.25: 255 becomes 64 (40) and 128 becomes
  // 32 (20).
  node.draw.rect(0, 0, 10, 10, { fill: over }).image(picture('w'), 0, 0, 10, 10, options);
  expectColor(stage, 5, 5, shows);
});

test('alpha multiplies down the tree, and a blend mode holds for children without one', () => {
  node.draw.rect(0, 0, 10, 10, { fill: '#0000ff' });
  const glow = node.add(new SceneNode());
  glow.blend = 'add';
  glow.alpha = 0.5;
  const inner = glow.add(new SceneNode());
  inner.alpha = 0.5;
  inner.draw.rect(0, 0, 10, 10, { fill: '#ff0000' });
  // The two alphas make 0.25, and `inner` adds its red by the mode of `glow`: 64 (40) of red on
  // top of the full blue.
  expectColor(stage, 5, 5, '#4000ff');
  // A mode of its own wins over the inherited one. Now a quarter of the blue gets covered, and 191
  // (bf) remains.
  inner.blend = 'normal';
  expectColor(stage, 5, 5, '#4000bf');
});

test('a drawing may change in every way from frame to frame', () => {
  const [red, green] = [picture('r'), picture('g')];
  // Its green square in the sixth row has to survive whatever happens to the drawing of `node`,
  // which comes before it.
  const other = stage.root.add(new SceneNode()).at(0, 50);
  other.draw.image(green, 0, 0);
  const frames: [(draw: Drawing) => void, string[]][] = [
    [(draw) => draw.image(red, 0, 0), ['r', '', '', '', '', 'g']],
    [(draw) => draw.clear().image(green, 10, 0), ['.g', '', '', '', '', 'g']],
    [(draw) => draw.image(red, 20, 0).image(red, 30, 0), ['.grr', '', '', '', '', 'g']],
    [(draw) => draw.clear().image(red, 0, 0).image(red, 10, 0).image(red, 20, 0), ['rrr', '', '', '', '', 'g']],
    [(draw) => draw.clear().image(red, 0, 10), ['', 'r', '', '', '', 'g']],
    [(draw) => draw.clear(), ['', '', '', '', '', 'g']],
    [() => other.draw.clear(), []],
    [(draw) => draw.image(green, 0, 0).image(picture('b'), 10, 0), ['gb']],
  ];
  // The frames build on each other: a change without `clear()` adds to what the last one left,
  // which is why the third shows the green square of the second.
  for (const [change, shows] of frames) {
    change(node.draw);
    expect(seen(stage)).toEqual(shows);
  }
});

test('a drawing follows its node, and what was hidden meanwhile is drawn when it shows again', () => {
  node.draw.image(picture('rg'), 0, 0);
  expect(seen(stage)).toEqual(['rg']);
  node.at(20, 10);
  expect(seen(stage)).toEqual(['', '..rg']);
  // Mirrored around x = 20, the picture from 0 to 20 lands on the same 20 pixels with its ends
  // swapped.
  node.at(20, 0).scale(-1, 1);
  expect(seen(stage)).toEqual(['gr']);
  node.visible = false;
  // Scale and picture both change while nothing is drawn; the place at 20, 0 stays, so blue
  // appears in the third column.
  node.scale(1).draw.clear().image(picture('b'), 0, 0);
  expect(seen(stage)).toEqual([]);
  node.visible = true;
  expect(seen(stage)).toEqual(['..b']);
});

test('siblings are drawn by z, then by child index, above the drawing of their parent', () => {
  const square = (name: string, color: string) => {
    const child = new SceneNode(name);
    child.draw.rect(0, 0, 10, 10, { fill: color });
    return child;
  };
  node.draw.rect(0, 0, 20, 10, { fill: '#0000ff' });
  const red = node.add(square('red', '#ff0000'));
  const green = node.add(square('green', '#00ff00'));
  expect(seen(stage)).toEqual(['gb']);
  red.z = 1;
  expect(seen(stage)).toEqual(['rb']);
  // With equal z the child index decides again, and green was added later.
  green.z = 1;
  expect(seen(stage)).toEqual(['gb']);
  // Adding a child again moves it to the end, above its sibling of the same z.
  node.add(red);
  expect(seen(stage)).toEqual(['rb']);
  node.addBelow(red, green);
  expect(seen(stage)).toEqual(['gb']);
  node.draw.clear();
  expect(seen(stage)).toEqual(['g']);
});

test('triangles follow the arrays that they were given', () => {
  const positions = new Float32Array([0, 0, 20, 0, 20, 20, 0, 20]);
  const uvs = new Float32Array([0, 0, 1, 0, 1, 1, 0, 1]);
  const indices = new Uint16Array([0, 1, 2, 0, 2, 3]);
  const triangles = node.draw.triangles(picture('rg', 'by'), positions, uvs, indices);
  expect(seen(stage)).toEqual(['rg', 'by']);
  positions.set([20, 0, 40, 0, 40, 20, 20, 20]);
  // Rewriting the array isn't enough: the list has to be told before the next frame.
  triangles.changed();
  expect(seen(stage)).toEqual(['..rg', '..by']);
  uvs.set([1, 0, 0, 0, 0, 1, 1, 1]);
  indices.set([1, 1, 1], 3); // the upper right half alone
  triangles.changed();
  node.at(-20, 0);
  // Three equal corners make an empty triangle, so the lower left stays black. The mirrored uvs
  // bring red to the upper right.
  expect([colorAt(stage, 15, 5), colorAt(stage, 5, 15)]).toEqual(['#ff0000', '#000000']);
  node.draw.clear();
  expect(seen(stage)).toEqual([]);
});

test('missing and released textures draw nothing and raise nothing', () => {
  const [kept, released] = [picture('r'), picture('g')];
  const cut = released.cut(0, 0, 10, 10);
  node.draw.image(undefined, 0, 0).tile(undefined, 0, 0, 10, 10).nineSlice(undefined, [0, 0, 0, 0], 0, 0, 10, 10);
  // Even without a texture there is an object to call `changed()` on, so callers needn't check.
  node.draw.triangles(undefined, new Float32Array(), new Float32Array(), new Uint16Array()).changed();
  expect(node.draw.empty).toBe(true);
  node.draw.image(kept, 0, 0).image(cut, 10, 0);
  expect(seen(stage)).toEqual(['rg']);
  // The cut shares the picture of `released` and is destroyed along with it. Its quad is still in
  // the drawing but must no longer show.
  freeTexture(released);
  expect([cut.destroyed, kept.destroyed]).toEqual([true, false]);
  expect(seen(stage)).toEqual(['r']);
  node.draw.clear().image(cut, 0, 0).image(kept, 10, 0);
  expect(seen(stage)).toEqual(['.r']);
});

test('more pictures than a batch binds by itself come back with a lost context', async () => {
  const rows = ['rgbymcwr', 'gbymcwrg', 'bymcwrgb', 'ymcwrgby'];
  // No cell repeats the letter drawn before it, so neighbours can't be joined into one run: 32
  // cells make 32 pieces.
  for (const [y, row] of rows.entries()) [...row].forEach((cell, x) => node.draw.image(picture(cell), x * 10, y * 10));
  expect(seen(stage)).toEqual(rows);
  await loseContext(stage);
  // No command was given in between, so the pictures must come back from what the engine has kept.
  expect(seen(stage)).toEqual(rows);
});
