/*
 * Checks that a rig written out as skeleton files moves as intended once it is read back and
 * posed. Each test builds parts and extras, and `posed` writes them, reads both the JSON and the
 * binary form, applies the clip `move` at a given second and returns the bones' places. The
 * expected points can be worked out by hand from bones 10 long. Here y points up and turns run
 * anticlockwise, against the rig's own y down and clockwise.
 */
import { expect, test } from 'vitest';
import {
  applyAnimation,
  buildSkeleton,
  readAtlas,
  readSkeletonBinary,
  readSkeletonJson,
  Skeleton,
} from '../../v2/src/skeleton';
import { picture } from '../kit';
import type { Part, Rig } from './rig';
import { skeletonFiles, type SkeletonExtras } from './skeleton';

const box = { image: picture(4, 4, (pen) => pen.fillRect(0, 0, 4, 4)), detail: 1, x: -2, y: -2, w: 4, h: 4 };
/**
 * Flips y and the turn on the way into the rig, so that the numbers in the tests match the places
 * read back from the skeleton.
 */
const joint = (name: string, x: number, y: number, parent?: string, turn = 0): Part => ({
  name,
  parent,
  at: [x, -y],
  turn: -turn,
  art: box,
});

/** A limb that points to the right, each of its two bones 10 long, and a goal for it. */
const limb = (goal: readonly [x: number, y: number]) => [
  joint('thigh', 0, 0),
  joint('shin', 10, 0, 'thigh'),
  joint('foot', 10, 0, 'shin'),
  joint('goal', ...goal),
];
const LENGTHS = { thigh: { length: 10 }, shin: { length: 10 } };
const reaching = { name: 'reach', bones: ['thigh', 'shin'], target: 'goal' };

/** Bones after some seconds, with the places of their x axes: the same from both forms of the file. */
function posed(parts: readonly Part[], extras: SkeletonExtras, seconds = 0, skin?: string) {
  const rig: Rig = { name: 'rig', frameRate: 30, parts, clips: { move: { frames: 60 } } };
  const { json, bin, atlas, page, image } = skeletonFiles(rig, 'rig.png', extras);
  const [one, other] = [readSkeletonJson(JSON.stringify(json)), readSkeletonBinary(bin)].map((document) => {
    const data = buildSkeleton(document, readAtlas(atlas), new Map([[page, image]]));
    const posing = new Skeleton(data);
    if (skin) posing.setSkin(skin);
    // The animation has to be applied before the world transform is updated, since the places read
    // below come out of that update.
    applyAnimation(posing, data.findAnimation('move')!, seconds);
    posing.updateWorldTransform();
    return posing;
  });
  // `ahead` lies 10 units along the bone's own x axis, so it shows both turn and scale: for a bone
  // 10 long it is the tip.
  const tell = (posing: Skeleton) =>
    Object.fromEntries(
      posing.bones.map(({ data, worldX, worldY, a, c, active }) => [
        data.name,
        { at: rounded(worldX, worldY), ahead: rounded(worldX + a * 10, worldY + c * 10), active },
      ]),
    );
  expect(tell(other!)).toEqual(tell(one!));
  return { bones: tell(one!), skeleton: one! };
}
/**
 * `|| 0` turns -0 into 0, because `toEqual` tells the two apart.
 */
const rounded = (...numbers: number[]) => numbers.map((number) => Math.round(number * 10) / 10 || 0);

// The goal at [10, 10] is 14.1 away, which two bones of 10 reach with a right angle at the knee,
// on one side or the other. At 40 the limb can only lie straight and end at 20, unless stretching
// doubles both lengths. Half the mix turns it 45 of 90 degrees, so the knee lands at 10 × 0.71 =
// 7.1.
test.each([
  { why: 'bends anticlockwise', goal: [10, 10], knee: [10, 0], foot: [10, 10] },
  { why: 'bends clockwise', goal: [10, 10], how: { bendPositive: false }, knee: [0, 10], foot: [10, 10] },
  { why: 'points at what is too far', goal: [0, 40], knee: [0, 10], foot: [0, 20] },
  { why: 'stretches its first bone', goal: [0, 40], how: { stretch: true }, knee: [0, 20], foot: [0, 40] },
  {
    why: 'slows down before it is stretched out',
    goal: [0, 19],
    how: { softness: 2 },
    knee: [3.3, 9.4],
    foot: [0, 18.9],
  },
  { why: 'goes half the way', goal: [0, 40], how: { mix: 0.5 }, knee: [7.1, 7.1], foot: [14.1, 14.1] },
] as const)('a limb that reaches for a goal $why', ({ goal, how, knee, foot }) => {
  const { bones } = posed(limb(goal), { bones: LENGTHS, ik: [{ ...reaching, ...how }] });
  expect([bones.shin!.at, bones.foot!.at]).toEqual([knee, foot]);
});

// At second 1 the thigh turns fully to the goal and takes on its distance, 5 or 20. At 0.5 the mix
// is halfway between its keys: the bone turns 45 degrees, and its length stays, as the goal is
// just 10 away.
test.each([
  { why: 'shorter', goal: [0, 5], ahead: [0, 5] },
  { why: 'longer', goal: [0, 20], ahead: [0, 20] },
  { why: 'and turns only half the way in the middle of its keys', goal: [0, 10], seconds: 0.5, ahead: [7.1, 7.1] },
] as const)('a single bone that points at a goal grows $why', ({ goal, seconds = 1, ahead }) => {
  const { bones } = posed(
    limb(goal),
    {
      bones: LENGTHS,
      ik: [{ name: 'point', bones: ['thigh'], target: 'goal', compress: true, stretch: true }],
      animations: {
        move: {
          ik: {
            point: [
              { mix: 0, compress: true, stretch: true },
              { time: 1, compress: true, stretch: true },
            ],
          },
        },
      },
    },
    seconds,
  );
  expect(bones.thigh!.ahead).toEqual(ahead);
});

// The head stands at [5 + 15, 5] = [20, 5] and points up. An x of 3 therefore moves the eye up to
// [20, 8], and -90 degrees turn it back to the right. The last case adds the head's local values
// instead, 15 along x and 90 degrees, to the eye at the origin.
test.each([
  { why: 'goes where it is', how: {}, at: [20, 5], ahead: [20, 15] },
  { why: 'keeps its distance and its turn', how: { x: 3, rotation: -90 }, at: [20, 8], ahead: [30, 8] },
  {
    why: 'takes its place alone, and half of it',
    how: { translateMix: 0.5, rotateMix: 0 },
    at: [10, 2.5],
    ahead: [20, 2.5],
  },
  { why: 'adds what it does', how: { relative: true, local: true }, at: [15, 0], ahead: [15, 10] },
] as const)('an eye that follows a head $why', ({ how, at, ahead }) => {
  const parts = [joint('neck', 5, 5), joint('head', 15, 0, 'neck', 90), joint('eye', 0, 0)];
  const { bones } = posed(parts, { transform: [{ name: 'look', bones: ['eye'], target: 'head', ...how }] });
  expect([bones.eye!.at, bones.eye!.ahead]).toEqual([at, ahead]);
});

// The lower order runs first: the goal is carried to [0, 40] before the limb reaches for it. The
// other way round the limb would reach for the goal's old place at the origin. The toe is in no
// constraint and follows its parent.
test('constraints work one after the other, and what hangs on a moved bone goes with it', () => {
  const { bones } = posed([...limb([0, 0]), joint('place', 0, 40), joint('toe', 5, 0, 'foot')], {
    bones: LENGTHS,
    ik: [{ ...reaching, order: 1 }],
    transform: [{ name: 'carry', order: 0, bones: ['goal'], target: 'place' }],
  });
  expect([bones.foot!.at, bones.toe!.at]).toEqual([
    [0, 20],
    [0, 25],
  ]);
});

/** 20 to the right and then 20 up. Its handles lie on its knots. */
const CORNER = {
  type: 'path',
  vertexCount: 9,
  vertices: [0, 0, 0, 0, 0, 0, 20, 0, 20, 0, 20, 0, 20, 20, 20, 20, 20, 20],
};
const links = ['one', 'two', 'three'];

// The path is 40 long with its corner at 20. Links 10 long start at 0, 10 and 20; a position of
// 0.25 moves all of them on by 10. A spacing of 0.375 is 15 units, so the links lie at 0, 15 and
// 30, and the last is stretched to 1.5 times its length to point at 45, which is 5 past the end.
test.each([
  { why: 'point at the next one', how: { rotateMode: 'chain' }, two: [10, 0], three: [20, 0], ahead: [20, 10] },
  { why: 'lie along it', how: { position: 0.25 }, two: [20, 0], three: [20, 10], ahead: [20, 20] },
  {
    why: 'reach for their neighbours',
    how: { rotateMode: 'chainScale', spacingMode: 'percent', spacing: 0.375 },
    two: [15, 0],
    three: [20, 10],
    ahead: [20, 25],
  },
  { why: 'go on straight ahead after its end', how: { position: 1 }, two: [20, 30], three: [20, 40], ahead: [20, 50] },
] as const)('links on a path $why', ({ how, two, three, ahead }) => {
  // The road has no picture of its own, so the clip puts the path into its slot.
  const { bones } = posed([{ name: 'road' }, ...links.map((name) => joint(name, 0, 0))], {
    bones: Object.fromEntries(links.map((name) => [name, { length: 10 }])),
    skins: [{ name: 'default', attachments: { road: { road: { ...CORNER, lengths: [20, 40, 60] } } } }],
    path: [{ name: 'lie', bones: links, target: 'road', ...how }],
    animations: { move: { slots: { road: { attachment: [{ name: 'road' }] } } } },
  });
  expect([bones.two!.at, bones.three!.at, bones.three!.ahead]).toEqual([two, three, ahead]);
});

// The hand's place goes through the arm in every mode, 10 × 2 = 20 up. The mode decides only what
// its axis inherits: turn and scale, neither, the scale alone or the turn alone.
test.each([
  { transform: 'normal', ahead: [0, 40] },
  { transform: 'onlyTranslation', ahead: [10, 20] },
  { transform: 'noRotationOrReflection', ahead: [20, 20] },
  { transform: 'noScale', ahead: [0, 30] },
] as const)('a hand on a large arm that points up: $transform', ({ transform, ahead }) => {
  const parts = [{ ...joint('arm', 0, 0, undefined, 90), scale: 2 }, joint('hand', 10, 0, 'arm')];
  const { hand } = posed(parts, { bones: { hand: { transform } } }).bones;
  expect([hand!.at, hand!.ahead]).toEqual([[0, 20], ahead]);
});

// The wheel points down at 0.5 and up at 1.5, so it completes a full circle clockwise. Had it
// swung back after the half turn, it would point down both times.
test('after half a turn a bone goes on the same way', () => {
  const rotate = [{}, { time: 1, angle: 180 }, { time: 2 }];
  const ahead = [0.5, 1.5].map(
    (seconds) =>
      posed([joint('wheel', 0, 0)], { animations: { move: { bones: { wheel: { rotate } } } } }, seconds).bones.wheel!
        .ahead,
  );
  expect(ahead).toEqual([
    [0, -10],
    [0, 10],
  ]);
});

// No skin names the sword, yet it wakes with the knight because the blade hangs on it. The
// constraint belongs to the archer, so only there does the foot leave [20, 0] for the goal.
test('a hero has the weapon of the skin that it wears, and the constraints', () => {
  const weapons: SkeletonExtras = {
    bones: { ...LENGTHS, sword: { skin: true }, blade: { skin: true }, bow: { skin: true } },
    skins: [
      { name: 'knight', bones: ['blade'] },
      { name: 'archer', bones: ['bow'], ik: ['reach'] },
    ],
    ik: [{ ...reaching, skin: true }],
  };
  const parts = [
    ...limb([0, 20]),
    joint('sword', 0, 0, 'foot'),
    joint('blade', 5, 0, 'sword'),
    joint('bow', 0, 0, 'foot'),
  ];
  const worn = [undefined, 'knight', 'archer'].map((skin) => {
    const { sword, bow, foot } = posed(parts, weapons, 0, skin).bones;
    return [sword!.active, bow!.active, foot!.at];
  });
  expect(worn).toEqual([
    [false, false, [20, 0]],
    [true, false, [20, 0]],
    [false, true, [0, 20]],
  ]);
});

test('a linked mesh shows its own picture in the shape of another one, and may bend with it', () => {
  const flag = { ...box, w: 40, image: picture(40, 4, (pen) => pen.fillRect(0, 0, 40, 4)) };
  const red = { ...flag, image: picture(40, 8, (pen) => pen.fillRect(0, 0, 40, 8)) };
  const parts: Part[] = [{ name: 'flag', art: { flag, red }, bend: { from: 0, to: 36, joints: 3 } }];
  const linked = { type: 'linkedmesh', skin: 'default', parent: 'flag', path: 'red' };
  const extras: SkeletonExtras = {
    skins: [
      { name: 'red', attachments: { flag: { flag: linked } } },
      { name: 'stiff', attachments: { flag: { flag: { ...linked, deform: false } } } },
    ],
    animations: { move: { deform: { default: { flag: { flag: [{ vertices: [0, 50] }] } } } } },
  };
  const [plain, bent, stiff] = [undefined, 'red', 'stiff'].map((skin) => {
    const { skeleton } = posed(parts, extras, 0, skin);
    const slot = skeleton.findSlot('flag')!;
    const corners: number[] = [];
    // The flag ends at x = 38, so a largest number below 40 means that the shape is undeformed;
    // the key's 50 lifts a corner beyond that.
    skeleton.worldCorners(slot, slot.picture!.corners, corners);
    return { top: Math.max(...corners), picture: slot.picture!.uvs.join() };
  });
  expect([plain!.top, bent!.top, stiff!.top < 40]).toEqual([plain!.top, plain!.top, true]);
  expect(bent!.picture).toBe(stiff!.picture);
  expect(bent!.picture).not.toBe(plain!.picture);
});
