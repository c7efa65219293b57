/*
 * Checks in a real browser what prefabs look like once they are turned into clips. Small prefabs
 * are written into a bundle, opened again and loaded through loadPrefabVisual, then drawn on a
 * stage that is read back as rows of letters, one for a cell of ten pixels. The stage and the
 * encoded picture are made once and shared by the tests, while the node that is drawn into is new
 * for each of them. The cases go from standing nodes to moving ones and end with the errors for
 * what a prefab lacks.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { SceneNode, type Stage } from '../../../../engine/index';
import { letterStage, seen } from '../../../../engine/testing/pictures';
import {
  animation,
  BundleWriter,
  component,
  curve,
  flipbook,
  node,
  sprite,
  type AssetLink,
  type AssetObject,
} from '../../../src/packages/write';
import { drawClip } from '../picture/draw-clip';
import { openBundles } from '../testing/plain-package';
import { loadPrefabVisual } from './prefab-visual';
import type { VisualOptions } from './visual-options';

/** Cells of ten pixels: four of one colour each, and a picture "wc" that is stored on its side. */
const COLORS = { r: '#ff0000', g: '#00ff00', b: '#0000ff', y: '#ffff00', w: '#ffffff', c: '#00ffff' };
/**
 * The colours with an upright frame of their own. "w" and "c" are left out because they are
 * reached only through the frame "turned".
 */
type Letter = 'r' | 'g' | 'b' | 'y';

let stage: Stage;
/**
 * The node that clips are drawn into, made anew before each test.
 */
let shown: SceneNode;
let png: Uint8Array;

beforeAll(async () => {
  stage = await letterStage();
  const canvas = new OffscreenCanvas(50, 20);
  const context = canvas.getContext('2d')!;
  for (const [i, color] of Object.values(COLORS).entries()) {
    context.fillStyle = color;
    // The first five colours lie side by side at x 0 to 40. The sixth, "c", goes below "w" at (40,
    // 10), so that these two form an upright strip for the picture stored on its side.
    context.fillRect(Math.min(i, 4) * 10, i === 5 ? 10 : 0, 10, 10);
  }
  png = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
});
afterAll(() => stage.destroy());
beforeEach(() => {
  // The stage outlives the single test, so what the last one drew has to go first.
  stage.root.destroyChildren();
  // The middle of a cell: column 45 / 10 and row 35 / 10, counted from 0, are 4 and 3. A picture
  // at the root's own place therefore reads as "....r" in the fourth row.
  shown = stage.root.add(new SceneNode()).at(45, 35);
});

/**
 * What a case builds its prefab from: finished links to the frames, and the bundle for adding
 * clips or materials of its own.
 */
interface Art {
  pictures: Record<Letter | 'turned', AssetLink>;
  bundle: BundleWriter;
}

/** What a prefab shows, its root in the cell of the fifth column and the fourth row. */
async function show(make: (art: Art) => AssetObject, options: VisualOptions, ...times: number[]): Promise<string[][]> {
  const bundle = new BundleWriter('Quillvane');
  const image = bundle.image('texture/colors', png);
  const cell = (x: number) => ({ rect: { x, y: 0, width: 10, height: 10 } });
  // The letter's place in the list gives its place in the picture: "b" is number 2 and starts at x
  // 20. The list below must keep the order of COLORS.
  const frame = (letter: Letter, i: number) => [letter, bundle.frame(`texture/${letter}`, image, cell(i * 10))];
  // The rect gives the size of the upright picture, 20 by 10, though it fills 10 by 20 pixels of
  // the image.
  const turned = bundle.frame('texture/turned', image, {
    rect: { x: 40, y: 0, width: 20, height: 10 },
    rotated: true,
  });
  const pictures = { ...Object.fromEntries((['r', 'g', 'b', 'y'] as const).map(frame)), turned } as Art['pictures'];
  // Frames, and whatever clips or materials the case adds, are in the bundle before the prefab
  // that links to them.
  bundle.prefab('prefab/it', make({ pictures, bundle }));
  const { source } = await openBundles(bundle);
  const visual = await loadPrefabVisual(source, 'prefab/it', options);
  // Each time is drawn and read before the next one, since all of them go into the same node.
  return times.map((ms) => {
    drawClip(shown, visual, ms, options.loop);
    return seen(stage);
  });
}

/**
 * The sprite comes before the components that are given. Both are joined here, as the spread
 * options alone would let one list replace the other.
 */
const picture = (name: string, link: AssetLink, options: Parameters<typeof node>[1] = {}) =>
  node(name, { ...options, components: [sprite(link), ...(options.components ?? [])] });

test.each<{ why: string; make: (art: Art) => AssetObject; options?: VisualOptions; shows: string[] }>([
  {
    why: 'nodes above those before them, y upwards, and none that is switched off',
    // The root shows although it is switched off itself. "in" lands at 10 + 10 = 20 to the right
    // and 10 up, exactly where "two" is, and "two" covers it because it comes later. "off" would
    // be in the fifth row and takes its child with it.
    make: ({ pictures: { r, g, b, y } }) =>
      picture('root', r, {
        active: false,
        children: [
          picture('one', g, { at: [10, 10], children: [picture('in', b, { at: [10, 0] })] }),
          picture('two', y, { at: [20, 10] }),
          picture('off', b, { at: [0, -10], active: false, children: [picture('in', b)] }),
        ],
      }),
    shows: ['', '', '.....gy', '....r'],
  },
  {
    why: 'a part of it in the middle, with a node switched on',
    // Without centerRoot, "b" would be 30 to the right, in column 7. "off" shows only because
    // activate names it.
    make: ({ pictures: { r, g, b } }) =>
      picture('root', r, {
        children: [
          node('a', {
            children: [picture('b', g, { at: [30, 0], children: [picture('off', b, { at: [10, 0], active: false })] })],
          }),
        ],
      }),
    options: { root: 'a/b', centerRoot: true, activate: ['off'] },
    shows: ['', '', '', '....gb'],
  },
  {
    why: 'turned and scaled nodes with all that is in them, and a picture that is stored on its side',
    // A quarter turn anticlockwise takes (20, 0) to (0, 20), two rows up. It takes (-10, 5) to
    // (-5, -10), one row down, where the picture's own -90 sets it upright again. Being 20 wide,
    // it covers columns 3 and 4.
    make: ({ pictures: { g, turned } }) =>
      node('root', {
        angle: 90,
        children: [picture('right', g, { at: [20, 0] }), picture('stored', turned, { angle: -90, at: [-10, 5] })],
      }),
    shows: ['', '....g', '', '', '...wc'],
  },
  {
    why: 'a picture stretched into its box, hung up at a corner',
    // With the anchor in the lower left corner, the box starts at x 45 - 5 = 40 and y 35 + 5 = 40
    // and goes 30 to the right and 20 up: columns 4 to 6 in rows 2 and 3.
    make: ({ pictures: { r } }) =>
      node('root', {
        at: [-5, -5],
        size: [30, 20],
        anchor: [0, 0],
        components: [sprite(r, { stretched: true })],
      }),
    shows: ['', '', '....rrr', '....rrr'],
  },
  {
    why: 'light that a material adds to what is behind it',
    // Red #ff0000 and green #00ff00 add up to #ffff00, which reads as "y". A light that merely
    // covered the root would read as "g".
    make: ({ pictures: { r, g }, bundle }) => {
      const states = [{ blendState: { targets: [{ blendDst: 1 }] } }];
      const customMaterial = bundle.asset('material/adding', 'cc.Material', { _states: states });
      const light = component('cc.Sprite', { spriteFrame: g, sizeMode: 2, customMaterial });
      return picture('root', r, { children: [node('light', { components: [light] })] });
    },
    shows: ['', '', '', '....y'],
  },
])('a prefab shows $why', async ({ make, options = {}, shows }) => {
  expect(await show(make, options, 0)).toEqual([shows]);
});

/** A fish whose fin moves and changes when it is hit; its lamp goes on blinking. */
function fish({ pictures: { r, g, b, y }, bundle }: Art): AssetObject {
  // The steps hold a value until the next key, so at 1.6 seconds the fin is still at 10. A
  // straight line between the keys would have it at 26 by then.
  const swim = bundle.clip('swim', { duration: 2, curves: { fin: [curve('position.x', { 0: 10, 2: 30 }, 'steps')] } });
  // It drives the same fin as "swim" does, in place and in picture: "g" for the first half second,
  // "b" for the second, and two cells from the root instead of one.
  const hurt = bundle.clip('hurt', {
    duration: 1,
    frames: [flipbook([g, b], 2, 'fin')],
    curves: { fin: [curve('position.x', { 0: 20 })] },
  });
  // One picture a second, from a component on the lamp itself. It runs on whatever clip the fish
  // is asked for.
  const blink = bundle.clip('blink', { duration: 2, frames: [flipbook([y, r], 1)] });
  return picture('fish', r, {
    components: [animation([swim, hurt])],
    children: [
      picture('fin', g, { at: [10, 0] }),
      picture('lamp', y, { at: [0, -10], components: [animation([blink])] }),
    ],
  });
}

test.each([
  { why: 'by itself', options: {}, shows: ['....rg,....y', '....rg,....r', '....rg,....y'] },
  {
    why: 'when it is hit, and rests at the end',
    options: { motion: 'hurt', loop: false },
    shows: ['....r.g,....y', '....r.b,....r', '....r.b,....y'],
  },
  {
    why: 'when it is hit again and again',
    options: { motion: 'hurt' },
    shows: ['....r.g,....y', '....r.b,....r', '....r.g,....y'],
  },
])('a prefab moves $why', async ({ options, shows }) => {
  // At 1600 a clip of one second is over, or 600 into its second round. At 2100 it is 100 into its
  // third, and the lamp's clip of two seconds is 100 into its second.
  const pictures = await show(fish, options, 0, 1600, 2100);
  expect(pictures.map((rows) => rows.slice(3).join())).toEqual(shows);
});

/** Its dot goes round by itself. */
function ring({ pictures: { r }, bundle }: Art): AssetObject {
  // The dot jumps two cells at half time. At 1600 the clip is 600 into a round, so the dot is
  // away; at 2100 it is back.
  const round = bundle.clip('round', {
    duration: 1,
    curves: { dot: [curve('position.x', { 0: 0, 0.5: 20 }, 'steps')] },
  });
  // Touches nothing but the root's opacity, so the dot can move only by "round", which has to go
  // on looping though "hurt" is played once.
  const hurt = bundle.clip('hurt', { duration: 1, curves: { '': [curve('opacity', { 0: 255 })] } });
  return node('ring', { components: [animation([round, hurt])], children: [picture('dot', r)] });
}

/** Two that go the same way. */
function pair({ pictures: { r, g }, bundle }: Art): AssetObject {
  // The empty path is the node that has the animation. Played once, the clip rests at 20 by 1600;
  // looping, it would be back at 0.
  const go = bundle.clip('go', { duration: 1, curves: { '': [curve('position.x', { 0: 0, 1: 20 }, 'steps')] } });
  const parts = [
    picture('one', r, { components: [animation([go])] }),
    picture('two', g, { components: [animation([go])] }),
  ];
  return node('pair', { children: [parts[0]!, node('below', { at: [0, -10], children: [parts[1]!] })] });
}

test.each([
  { why: 'what it does by itself, besides', make: ring, motion: 'hurt', shows: ['....r', '......r', '....r'] },
  { why: 'what is asked, in all its nodes once', make: pair, motion: 'go', shows: ['....r,....g', '......r,......g'] },
])('a prefab does $why', async ({ make, motion, shows }) => {
  // Takes as many times as the case has expectations: three for the ring, two for the pair.
  const pictures = await show(make, { motion, loop: false }, ...[0, 1600, 2100].slice(0, shows.length));
  expect(pictures.map((rows) => rows.slice(3).join())).toEqual(shows);
});

test('what a prefab lacks is told', async () => {
  await expect(show(fish, { motion: 'fly' }, 0)).rejects.toThrow('ART_PREFAB_MOTION: fly');
  await expect(show(fish, { root: 'fin/eye' }, 0)).rejects.toThrow('ART_PREFAB_NODE: fin/eye');
  // A lone name that isn't found passes the check for paths, which asks for a slash. Nothing is
  // read then, and the lack of pictures is what gets told.
  await expect(show(fish, { root: 'eye' }, 0)).rejects.toThrow('ART_PREFAB_SPRITES: prefab/it');
});
