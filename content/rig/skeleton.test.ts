/*
 * Builds a small fish, turns it into skeleton files, plays those in the skeleton runtime and
 * compares the result with the figure's own geometry. The expected points come from
 * `jointMatrices` and `meshOf`, the shown ones from the slots after `advance` and
 * `updateWorldTransform`, so the two ways share the figure but not the arithmetic of playing. A
 * second test checks names, lengths, events, size and points for a figure made by `pictured`.
 */
import { expect, test } from 'vitest';
import {
  buildSkeleton,
  readAtlas,
  readSkeletonBinary,
  readSkeletonJson,
  Skeleton,
  SkeletonPlayer,
} from '../../v2/src/skeleton';
import { picture } from '../kit';
import { apply } from './matrix';
import { meshOf } from './mesh';
import { both, breathe, drift, spin, swimming, swing } from './motion';
import { pictured } from './pictured';
import { jointMatrices } from './posed';
import { artsOf, bendJoints, type Art, type Part, type Rig } from './rig';
import { skeletonFiles, type SkeletonFiles } from './skeleton';

const filled = (w: number, h: number) => picture(w, h, (pen) => pen.fillRect(0, 0, w, h));
/**
 * At detail 2 the 30 by 20 pixels cover 15 by 10 units, so the fin spans -5 to 10 across and -4 to
 * 6 down. The corners listed in the test below are these four.
 */
const fin: Art = { image: filled(30, 20), detail: 2, x: -5, y: -4, w: 15, h: 10 };
const body: Part = {
  name: 'body',
  at: [40, -10],
  turn: 30,
  art: { image: filled(80, 24), detail: 1, x: -40, y: -12, w: 80, h: 24 },
  bend: { from: -30, to: 30, joints: 4 },
};
const FISH: Rig = {
  name: 'fish',
  frameRate: 30,
  parts: [
    body,
    { name: 'fin', parent: 'body', at: [6, 9], scale: 1.5, art: { up: fin, down: { ...fin, image: filled(30, 20) } } },
  ],
  clips: {
    swim: {
      frames: 60,
      moves: {
        ...swimming(body, { reach: 0.1 }),
        body: both(drift(8, 5), swing(12)),
        fin: both(spin(), breathe(0.3), (share) => ({
          skew: 20 * share,
          alpha: 1 - share / 2,
          show: share < 0.5 ? 'up' : 'down',
        })),
      },
      events: { 30: 'turned' },
    },
  },
};

const opened = ({ atlas, page, image }: SkeletonFiles, document: SkeletonFiles['json']) =>
  buildSkeleton(document, readAtlas(atlas), new Map([[page, image]]));

test.each(['json', 'bin'])('as %s a figure moves as it was drawn', (form) => {
  const files = skeletonFiles(FISH);
  const document = form === 'json' ? readSkeletonJson(JSON.stringify(files.json)) : readSkeletonBinary(files.bin);
  const data = opened(files, document);
  for (const seconds of [0, 0.35, 1, 1.7]) {
    const skeleton = new Skeleton(data);
    const told: string[] = [];
    const player = new SkeletonPlayer(skeleton, { event: (name) => told.push(name) });
    player.play(data.findAnimation('swim')!, false);
    player.advance(seconds);
    skeleton.updateWorldTransform();
    // The clip has 60 frames at 30 a second and so lasts 2 seconds: 1.7 seconds is a share of
    // 0.85.
    const share = seconds / 2;
    const places = jointMatrices(FISH, FISH.clips.swim, share);
    const joints = bendJoints(body).map(({ name, x }) => ({ place: places.get(name)!, x }));
    const drawn = [
      ...meshOf(body, artsOf(body)[0]![1]).points.map(({ x, y, hold }) =>
        hold.reduce(
          ([sumX, sumY], [joint, part]) => {
            // A bent point is the sum of where each joint that holds it would carry it, weighted
            // by its hold. Each joint counts x from its own place, hence the subtraction.
            const [toX, toY] = apply(joints[joint]!.place, x - joints[joint]!.x, y);
            return [sumX! + toX * part, sumY! + toY * part];
          },
          [0, 0],
        ),
      ),
      ...[
        [-5, 6],
        [-5, -4],
        [10, -4],
        [10, 6],
      ].map(([x, y]) => apply(places.get('fin')!, x!, y!)),
    ].flat();
    const shown = skeleton.slots.flatMap((slot) => {
      const out: number[] = [];
      skeleton.worldCorners(slot, slot.attachment!.corners, out);
      return out;
    });
    // Keys are left out where a straight way is near enough.
    const furthest = Math.max(...drawn.map((value, i) => Math.abs(value! - shown[i]! * (i % 2 ? -1 : 1))));
    // The count is compared too, since surplus numbers from the skeleton would go unnoticed in
    // `furthest`, which walks over `drawn` alone.
    expect([shown.length, furthest < 0.5]).toEqual([drawn.length, true]);
    const { attachment, color } = skeleton.findSlot('fin')!;
    expect([attachment!.name, Math.abs(color.a - (1 - share / 2)) < 0.02]).toEqual([share < 0.5 ? 'up' : 'down', true]);
    // Frame 30 falls at exactly 1 second, and an advance that ends there must already tell the
    // event. Each time starts with a new player, so it is told once.
    expect(told).toEqual(seconds < 1 ? [] : ['turned']);
  }
});

test('a picture and a few clips make a skeleton, with places for texts', () => {
  const files = skeletonFiles(
    pictured(
      'target',
      filled(60, 40),
      { In: { seconds: 0.4, move: spin(), events: { 0.2: 'half' } }, Loop: 1 },
      { points: { word: [0, 30] } },
    ),
  );
  const data = opened(files, files.json);
  expect(data.animations.map(({ name, duration, events }) => [name, duration, ...events])).toEqual([
    ['In', 0.4, { time: 0.2, name: 'half' }],
    ['Loop', 1],
  ]);
  // The point lies 30 downwards in the figure, which is -30 in a skeleton, where y grows upwards.
  expect([data.width, data.height, new Skeleton(data).findSlot('word')!.bone.worldY]).toEqual([60, 40, -30]);
});
