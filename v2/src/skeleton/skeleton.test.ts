/*
 * Exercises skeletons from data to drawing: building them from a document and an atlas, playing
 * animations, both data forms, the atlas text, and painting. The arm and the atlas are shared
 * constants, while `made` builds a new skeleton and player for its caller, so a pose set in one
 * test can't reach the next. A test usually plays an animation by name, advances the player by
 * some seconds, and compares rounded world corners, the draw order or the list of told events.
 * `corners` measures attachments directly, while `drawn` measures what the painter hands over,
 * with y pointing down.
 */
import { expect, test } from 'vitest';
import {
  buildSkeleton,
  readAtlas,
  readSkeletonBinary,
  readSkeletonJson,
  Skeleton,
  SkeletonPainter,
  SkeletonPlayer,
  writeAtlas,
  writeSkeletonBinary,
  type SkeletonDocument,
} from './index';

const PAGES = new Map([['page.png', { width: 100, height: 100 }]]);
/**
 * `turned` is both cut and rotated: only 20 of its 40 columns are kept, starting at column 20, and
 * on the page it takes 10 across and 20 down.
 */
const ATLAS = `
page.png
size: 100,100
format: RGBA8888
filter: Linear,Linear
repeat: none
box
  rotate: false
  xy: 10, 20
  size: 20, 10
  orig: 20, 10
  offset: 0, 0
  index: -1
turned
  rotate: true
  xy: 50, 50
  size: 20, 10
  orig: 40, 10
  offset: 20, 0
  index: -1
é
  xy: 0, 0
  size: 10, 10
`;

/** An arm of two bones, each 10 long, with pictures, a mesh between them, and a hole that cuts. */
const ARM: SkeletonDocument = {
  skeleton: { spine: '3.8', width: 40, height: 30 },
  bones: [{ name: 'root' }, { name: 'upper', parent: 'root', x: 5 }, { name: 'lower', parent: 'upper', x: 10 }],
  slots: [
    { name: 'hole', bone: 'root' },
    { name: 'box', bone: 'lower', attachment: 'box', blend: 'additive', color: 'ff0000ff' },
    { name: 'skin', bone: 'upper', attachment: 'skin' },
  ],
  skins: [
    {
      name: 'default',
      attachments: {
        hole: { hole: { type: 'clipping', end: 'box', vertexCount: 4, vertices: [10, -5, 20, -5, 20, 5, 10, 5] } },
        box: { box: { x: 0, y: 0, width: 20, height: 10 }, other: { path: 'turned', width: 40, height: 10 } },
        skin: {
          skin: {
            type: 'mesh',
            path: 'box',
            uvs: [0, 0, 1, 0, 1, 1],
            triangles: [0, 1, 2],
            // The last corner hangs on both bones.
            vertices: [1, 1, 0, 0, 1, 1, 2, 0, 0, 1, 2, 1, 10, 2, 0.5, 2, 0, 2, 0.5],
          },
        },
      },
    },
  ],
  events: { one: {}, two: {} },
  animations: {
    bend: {
      bones: { upper: { rotate: [{}, { time: 1, angle: 90 }] } },
      slots: {
        box: {
          attachment: [{ time: 0.5, name: 'other' }],
          color: [
            { color: 'ff0000ff', curve: 'stepped' },
            { time: 1, color: 'ff000080' },
          ],
        },
      },
      deform: {
        default: {
          skin: {
            skin: [
              { vertices: [], curve: 0.25, c3: 0.75 },
              { time: 1, offset: 2, vertices: [8] },
            ],
          },
        },
      },
      drawOrder: [{ time: 0.5, offsets: [{ slot: 'skin', offset: -2 }] }, { time: 0.75 }],
      events: [
        { time: 0, name: 'one' },
        { time: 0.9, name: 'two' },
      ],
    },
    wave: {
      bones: { lower: { translate: [{ x: 1 }, { time: 0.5, x: 3, y: 2 }] } },
      events: [{ time: 0.5, name: 'two' }],
    },
  },
};

const build = (document: SkeletonDocument = ARM) => buildSkeleton(document, readAtlas(ATLAS), PAGES);

const made = (document?: SkeletonDocument) => {
  const data = build(document);
  const skeleton = new Skeleton(data);
  // Events and completions go into one list, so a test also sees which of them came first.
  const told: string[] = [];
  const player = new SkeletonPlayer(skeleton, {
    event: (name) => told.push(name),
    complete: (name) => told.push(`${name} done`),
  });
  const play = (name: string, loop = false) => player.play(data.findAnimation(name)!, loop);
  const queue = (name: string, delay?: number) => player.queue(data.findAnimation(name)!, false, delay);
  /** Where the slot's corners are. */
  const corners = (name: string) => {
    // Advancing the player changes the bones' own values; the world positions have to be worked
    // out again before corners are read.
    skeleton.updateWorldTransform();
    const slot = skeleton.findSlot(name)!;
    const out: number[] = [];
    skeleton.worldCorners(slot, slot.attachment!.corners, out);
    // Rounding to hundredths hides float noise, and `|| 0` turns -0 into 0, which `toEqual` would
    // tell apart.
    return out.map((value) => Math.round(value * 100) / 100 || 0);
  };
  return { data, skeleton, player, told, play, queue, corners };
};

test('a chain of bones carries its pictures, and a mesh hangs on both', () => {
  const { player, play, corners } = made();
  // The box is 20 by 10 around the lower bone at (15, 0). Its corners go clockwise from the lower
  // left.
  expect(corners('box')).toEqual([5, -5, 5, 5, 25, 5, 25, -5]);
  // The third corner is (10, 2) on the upper bone at (5, 0) and (0, 2) on the lower one at (15,
  // 0). Both give (15, 2), so the two halves agree.
  expect(corners('skin')).toEqual([5, 0, 15, 0, 15, 2]);
  play('bend');
  player.advance(1);
  // The arm points up, its elbow is at (5, 10), and it holds the other picture. One corner was pulled 8 further.
  expect(corners('box')).toEqual([10, 10, 0, 10, 0, 30, 10, 30]);
  // The deform offset counts numbers, not corners: 2 is the x of the second corner, so the 8 runs
  // along the lower bone from (5, 10) to (5, 18).
  expect(corners('skin')).toEqual([5, 0, 5, 18, 3, 10]);
});

// A key holds from its exact time on, so 0.5 already shows the other picture. There the offset -2
// takes `skin` from place 2 to 0 and the rest close up; the key at 0.75 has no offsets and brings
// the usual order back. The stepped colour keeps its alpha until the key at 1, whose 80 is 128 of
// 255.
test.each([
  { at: 0.25, shown: 'box', order: 'hole box skin', alpha: 1 },
  { at: 0.5, shown: 'other', order: 'skin hole box', alpha: 1 },
  { at: 0.8, shown: 'other', order: 'hole box skin', alpha: 1 },
  { at: 1.5, shown: 'other', order: 'hole box skin', alpha: 128 / 255 },
])('after $at seconds the slots show what their keys say', ({ at, shown, order, alpha }) => {
  const { skeleton, player, play } = made();
  play('bend');
  player.advance(at);
  expect(skeleton.findSlot('box')!.attachment).toBe(skeleton.attachmentNamed(skeleton.findSlot('box')!, shown));
  expect(skeleton.drawOrder.map(({ data }) => data.name).join(' ')).toBe(order);
  expect(skeleton.findSlot('box')!.color.a).toBeCloseTo(alpha);
});

test('a queued animation begins where the one before ends, within one long step too', () => {
  const { skeleton, player, play, queue, told } = made();
  play('bend');
  queue('wave');
  // `bend` lasts 1 second, so 0.25 is left for `wave`. That is halfway from x 1 to x 3, and 2 on
  // top of the resting 10 makes 12.
  player.advance(1.25);
  expect(told).toEqual(['one', 'two', 'bend done']);
  expect(player.current).toBe('wave');
  // What only the first one moved rests again.
  expect([skeleton.findBone('upper')!.rotation, skeleton.findBone('lower')!.x]).toEqual([0, 12]);
  // Far past the end, the last key stays in force: 10 + 3 = 13, although nothing plays any more.
  player.advance(5);
  expect(told.slice(3)).toEqual(['two', 'wave done']);
  expect([player.isPlaying, skeleton.findBone('lower')!.x]).toEqual([false, 13]);
});

test('a loop tells the events of every round, and gives way at the end of one', () => {
  const { player, play, queue, told } = made();
  play('wave', true);
  // A round takes 0.5 seconds, so 1.25 holds two full rounds and leaves the third one halfway.
  player.advance(1.25);
  expect(told).toEqual(['two', 'wave done', 'two', 'wave done']);
  queue('bend');
  // The two steps bring the time to 1.375 and then to 1.5, the end of the third round. Only there
  // does `bend` take over, and its event at 0 is told within the same step.
  player.advance(0.125);
  expect(player.current).toBe('wave');
  player.advance(0.125);
  expect([player.current, ...told.slice(4)]).toEqual(['bend', 'two', 'wave done', 'one']);
});

test('both forms hold the same', () => {
  const text = JSON.stringify(ARM);
  const [json, bin] = [readSkeletonJson(text), readSkeletonBinary(writeSkeletonBinary(ARM))];
  // The times fall before, between and after the keys at 0.5 and 0.75, and on the last key.
  for (const seconds of [0, 0.3, 0.6, 1]) {
    const [one, other] = [json, bin].map((document) => {
      const { skeleton, player, play, corners } = made(document);
      play('bend');
      player.advance(seconds);
      const { drawOrder } = skeleton;
      return {
        box: corners('box'),
        skin: corners('skin'),
        slots: drawOrder.map(({ data, color }) => ({ ...data, now: { ...color } })),
      };
    });
    expect(other).toEqual(one);
  }
  // Data cut short have to be refused as a whole, not read as half a skeleton.
  expect(() => readSkeletonBinary(writeSkeletonBinary(ARM).subarray(0, 200))).toThrow('NATIVE_SPINE38_DATA');
});

test('the atlas keeps its pictures, turned and cut ones too', () => {
  const { regions } = readAtlas(ATLAS);
  // Reading, writing and reading again has to give equal regions, which covers rotation, original
  // size and offset.
  const again = readAtlas(writeAtlas({ 'page.png': { width: 100, height: 100 } }, [...regions.values()]));
  expect(again.regions).toEqual(regions);
  const { corners, skeleton } = made();
  skeleton.setAttachment('box', 'other');
  // The left half of the picture was clear.
  expect(corners('box')).toEqual([15, -5, 15, 5, 35, 5, 35, -5]);
  // On the page of 100 by 100 the picture spans 50 to 60 across and 50 to 70 down, which gives the
  // hundredths below.
  const other = skeleton.findSlot('box')!.attachment as { uvs: Float32Array };
  // The page has it lying on its left side: its lower left corner is the lower right one there.
  expect(Array.from(other.uvs, (value) => Math.round(value * 100))).toEqual([60, 70, 50, 70, 50, 50, 60, 50]);
});

// The atlas name `é` is the two bytes C3 A9 in UTF-8; read as one character each they become `Ã©`,
// and the picture is still found. `龙` doesn't fit in one byte, so that name can't come from such a
// misreading, and the slot stays empty without the build failing.
test.each([
  { why: 'read byte by byte', path: 'Ã©', found: true },
  { why: 'beyond repair', path: '龙ÿ', found: false },
])('a picture whose name was $why is found: $found', ({ path, found }) => {
  const attachments = { box: { box: { path } } };
  // The arm's own animations move the mesh, which these skins lack, and data without an animation
  // are refused, so an empty one stands in.
  const data = build({ ...ARM, skins: [{ name: 'default', attachments }], animations: { still: {} } });
  expect(!!new Skeleton(data).findSlot('box')!.attachment).toBe(found);
});

test.each([
  { why: 'no bones', document: { ...ARM, bones: [] } },
  { why: 'no animations', document: { ...ARM, animations: {} } },
  { why: 'a slot on a bone that is not there', document: { ...ARM, slots: [{ name: 'box', bone: 'leg' }] } },
])('data with $why are refused', ({ document }) => {
  expect(() => build(document)).toThrow('NATIVE_SPINE38_DATA');
});

/** The boxes around what is drawn, with colour and blending. */
function drawn({ skeleton }: ReturnType<typeof made>, hide?: string) {
  const lists: unknown[] = [];
  const painter = new SkeletonPainter(new Map([['page.png', 'picture']]));
  if (hide) painter.hidden.add(hide);
  painter.paint(skeleton, {
    triangles: (_, positions, _uvs, indices, { tint, blend }) => {
      // Only corners that a triangle uses count towards the box.
      const shown = Array.from(indices, (index) => [positions[index * 2]!, positions[index * 2 + 1]!] as const);
      const [xs, ys] = [shown.map(([x]) => x), shown.map(([, y]) => y)];
      // Flipping y can leave -0 as the largest value; adding 0 makes it 0 for `toEqual`.
      lists.push([Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys) + 0, tint, blend]);
    },
  });
  return lists;
}

test('a clipping cuts up to its last slot, whether that one is drawn or not', () => {
  const arm = made();
  const skin = [5, -2, 15, 0, '#ffffff', 'normal'];
  expect(drawn(arm)).toEqual([[5, -5, 25, 5, '#ff0000', 'add'], skin]);
  // The hole spans x 10 to 20, so the box from 5 to 25 is cut to that. `skin` comes after the end
  // slot and stays whole, even when the end slot is hidden.
  arm.skeleton.setAttachment('hole', 'hole');
  expect(drawn(arm)).toEqual([[10, -5, 20, 5, '#ff0000', 'add'], skin]);
  expect(drawn(arm, 'box')).toEqual([skin]);
});
