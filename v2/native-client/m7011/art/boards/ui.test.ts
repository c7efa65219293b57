/*
 * Checks how flat prefabs are read and how their views stand and move, using small bundles written
 * in memory and opened through the real loader. One shared board covers nested prefabs, resting
 * places and clip playback; the other tests build their own nodes for scale, repeated names and
 * the fitting of pictures. Prefab places are y upwards with angles anticlockwise, while the views
 * turn both round, so many expected values have the opposite sign.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { change, identified, named, nested } from '../../../../src/packages/model/testing/prefab-parts';
import { AssetObject, BundleWriter, component, curve, node, sprite } from '../../../../src/packages/write';
import { expandId } from '../../../../src/packages';
import { blankPng } from '../../../kit/testing/plain-package';
import { openGame } from '../testing/game-package';
import { boardOf } from '../testing/ui-nodes';
import { mountLabelBoard } from './label-board';
import { M7011UiView } from './M7011UiView';
import { PrefabParts, readM7011Ui } from './ui-art';

const BOARD = { bundle: 'bonus1', path: '2d/prefab/Board' };

/** A board with two stars, one of which stands for a prefab of its own and is moved there. */
async function openBoard() {
  const bundle = new BundleWriter('bonus1');
  const image = bundle.image('picture', blankPng(100, 100));
  const frame = (name: string, x: number) => bundle.frame(name, image, { rect: { x, y: 0, width: 20, height: 10 } });
  // Two cuts of one image: pale is what the stars show at rest, bright is what the clip's key
  // shows.
  const [pale, bright] = [frame('pale', 0), frame('bright', 50)];
  const star = node('Star', { size: [20, 10], components: [sprite(pale)] });
  // The file id is what an override aims at. Without it the change below would find no node.
  star.fields._prefab = new AssetObject('cc.PrefabInfo', { fileId: 'star' });
  const prefab = bundle.prefab('2d/prefab/Star', star);
  // Switches the inner star off from outside. The path and the target each have a single part, as
  // changesOf skips longer ones.
  const moved = new AssetObject('CCPropertyOverrideInfo', {
    targetInfo: new AssetObject('cc.TargetInfo', { localID: ['star'] }),
    propertyPath: ['_active'],
    value: false,
  });
  const instance = new AssetObject('cc.PrefabInstance', { propertyOverrides: [moved] });
  // Only a placeholder: its record names the star's prefab and the instance with the changes, so
  // the reader puts that prefab's root here and the name "Copy" never appears in a path.
  const copy = node('Copy');
  copy.fields._prefab = new AssetObject('cc.PrefabInfo', { fileId: 'as copy', instance, asset: prefab });
  // Two seconds at double speed take 1000 ms. The curves are keyed in the clip's own seconds, so
  // their end at 2 is reached after 1000 ms.
  const clip = bundle.clip('2d/animation/Board_In', {
    duration: 2,
    speed: 2,
    curves: { Group: [curve('position.y', { 0: 0, 2: 100 }), curve('opacity', { 0: 0, 2: 255 })] },
    frames: [{ path: 'Group/Star', keys: [{ at: 1, frame: bright.id }] }],
  });
  const own = node('Star', {
    at: [5, 7],
    angle: 30,
    size: [20, 10],
    components: [sprite(pale, { tint: '#ff800080' })],
  });
  const animation = component('cc.Animation', { clips: [clip] });
  // An opacity of 51 out of 255 is 0.2, which the view shows before any clip has played.
  const group = node('Group', { at: [3, 4], opacity: 51, children: [own, copy] });
  // The root is placed at 99, 99 and switched off on purpose: the reader has to ignore both and
  // give 0, 0 and visible.
  bundle.prefab(BOARD.path, node('Board', { at: [99, 99], active: false, components: [animation], children: [group] }));
  const loader = await openGame(bundle);
  const document = await loader.prefab(BOARD);
  const inner = await loader.source.read(prefab.id);
  // Every dependency leads to the star's document, which does no harm: the reader looks up only
  // the asset that a node's prefab record names, and needs an instance there as well.
  const nested = new Map(document.dependencies.map(({ uuid }) => [uuid, inner]));
  const clips = await new PrefabParts(loader, BOARD, [document]).clips(['Board_In'], 'MISSING:');
  return { loader, document, clip: clips.get('Board_In')!, nested };
}

test('a board stands as its prefab says, with the prefabs in it, wherever that itself stood', async () => {
  const { loader, document, clip, nested } = await openBoard();
  const art = await readM7011Ui(loader, document, { clips: [clip], nested });
  // The last two share a path, because the nested root brings its own name. The second is hidden
  // by the override, the first is left alone.
  expect(art.nodes.map(({ path, visible }) => [path, visible])).toEqual([
    ['', true],
    ['Group', true],
    ['Group/Star', true],
    ['Group/Star', false],
  ]);
  const view = new M7011UiView(new SceneNode(), art);
  const star = view.node('Group/Star')!;
  // Of two nodes with one path the first is found, here the board's own star. Its place 5, 7 and
  // angle 30 become 5, -7 and -30.
  expect([view.node('')!.x, star.x, star.y, star.rotation]).toEqual([0, 5, -7, -30]);
  // The tint ends in 80, which is 128 of 255, or about 0.502.
  expect(view.picture('Group/Star')!.alpha).toBeCloseTo(0.5, 2);
});

test.each([
  { whose: 'the player’s own board', asked: 1, shown: 0.7 },
  { whose: 'another’s board', asked: 0.5, shown: 0.5 },
])('$whose has its size', ({ asked, shown }) => {
  const art = boardOf();
  // The prefab's own scale. Asked for 1, the board keeps this 0.7; asked for 0.5, it gets just
  // that and not the product, 0.35.
  Object.assign(art.nodes[0]!, { sx: 0.7, sy: 0.7 });
  const board = { art, clips: new Map(), font: 'plain' };
  const fonts = new Map([['plain', { size: 20, glyphs: new Map() }]]);
  const { view } = mountLabelBoard(new SceneNode(), fonts, board, [0, 0], asked, '');
  expect(view.node('')!.scaleX).toBe(shown);
});

test('rows with one name keep their own icons', () => {
  // The order of the list matters: a child belongs to the latest node with its parent's path, so
  // the second icon and the amount go into the second row.
  const view = new M7011UiView(new SceneNode(), boardOf('Row', 'Row/Icon', 'Row', 'Row/Icon', 'Row/Amount'));
  const rows = view.node('')!.children.filter(({ name }) => name === 'Row');
  expect(rows.map(({ children }) => children.map(({ name }) => name))).toEqual([
    ['picture', 'Icon'],
    ['picture', 'Icon', 'Amount'],
  ]);
  expect(view.node('Row/Icon')!.parent).toBe(rows[0]);
});

test('a clip moves a board at its own speed, and holds its end, also where the next clip begins before a frame has shown it', async () => {
  const { loader, document, clip, nested } = await openBoard();
  const view = new M7011UiView(new SceneNode(), await readM7011Ui(loader, document, { clips: [clip], nested }));
  const group = view.node('Group')!;
  expect(group.alpha).toBeCloseTo(0.2);
  view.tick(clip, 500);
  // After 500 ms the clip is at its second 1, halfway: y is 50 upwards, so -50 here, and opacity
  // is one half. No curve moves x, so it keeps its resting 3.
  expect([group.x, group.y, group.alpha]).toEqual([3, -50, 0.5]);
  // The following clip has no tracks, so the values expected next can only come from the end of
  // the first clip, which was last ticked halfway.
  view.tickAfter(clip, { ...clip, tracks: [] }, 0);
  expect([group.y, group.alpha]).toEqual([-100, 1]);
  view.tick(clip, 500);
  // Far beyond the 1000 ms of the clip, which has to stay at its end and not begin again.
  view.tick(clip, 9000);
  expect([group.y, group.alpha]).toEqual([-100, 1]);
});

test('a picture fills its box, with its clear borders where the sprite says so, and the outer prefab chooses it', async () => {
  const bundle = new BundleWriter('bonus1');
  const image = bundle.image('picture', blankPng(100, 100));
  // The right half of the picture is clear.
  const cut = { rect: { x: 0, y: 0, width: 20, height: 20 }, originalSize: { width: 40, height: 20 } };
  // The offset of -10 puts the 20 wide cut in the left half of its 40 wide original.
  const [pale, bright] = ['pale', 'bright'].map((name) =>
    bundle.frame(name, image, { ...cut, offset: { x: -10, y: 0 } }),
  );
  const plain = component('cc.Sprite', { spriteFrame: pale!, sizeMode: 0 });
  const star = (name: string, picture: AssetObject) => node(name, { size: [80, 40], components: [picture] });
  const prefab = bundle.prefab('Star', named('root', star('Star', identified('picture', plain))));
  // The outer prefab changes two objects of the inner one: the sprite's picture, and the root's
  // name, from which the path "Copy" is made.
  const copy = nested(prefab, [change('picture', ['_spriteFrame'], bright!), change('root', ['_name'], 'Copy')]);
  copy.fields._name = 'Copy';
  bundle.prefab(BOARD.path, node('Board', { children: [star('Whole', sprite(pale!, { stretched: true })), copy] }));

  const loader = await openGame(bundle);
  const inner = new Map([[prefab.id, await loader.source.read(prefab.id)]]);
  const document = await loader.prefab(BOARD);
  // Keyed by the ids as the document has them, but looked up by their expanded form. Dependencies
  // other than the prefab give undefined, which the reader passes over.
  const documents = new Map(document.dependencies.map(({ uuid }) => [uuid, inner.get(expandId(uuid))!]));
  const art = await readM7011Ui(loader, document, { nested: documents });
  const view = new M7011UiView(new SceneNode(), art);
  const shown = (name: string) => view.picture(name)!.drawingBounds();
  // With its borders the 40 by 20 original fills the 80 by 40 box, so the visible left half covers
  // only 40 of the width.
  expect(shown('Whole')).toMatchObject({ x: -40, y: -20, width: 40, height: 40 });
  // Without borders the cut itself is stretched over the whole box.
  expect(shown('Copy')).toMatchObject({ x: -40, y: -20, width: 80, height: 40 });
  expect(expandId(art.nodes.find(({ path }) => path === 'Copy')!.image!)).toBe(bright!.id);
});
