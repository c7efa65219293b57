/*
 * Checks that `FirstCaptures` does nothing until `FIRST_LOOK` can supply the animation, and that a
 * pose is then turned to suit the player's seat.
 */
import { expect, test } from 'vitest';
import { FishingCaptureAnimation } from '../../../client/src/fishing/captures/FishingCaptureAnimation';
import { FishingPerspective } from '../../../client/src/room/FishingPerspective';
import { SceneNode } from '../../../engine/index';
import type { Scene } from '../battle-driver/driver';
import { FIRST_LOOK } from '../battle-driver/first-look';
import { FirstCaptures } from './FirstCaptures';

const death = { operationId: 'shot', fishId: 'a', species: 'haigui', x: 0, y: 0 };
const pose = { rotation: 30, scale: 2, flipX: true, flipY: false };

test.each([
  { seat: 0, rotation: 30, scaleY: 2 },
  // The field is upside down there, and the fish was not.
  { seat: 2, rotation: -30, scaleY: -2 },
])('for a player on seat $seat a fish dies as it swam', ({ seat, rotation, scaleY }) => {
  const fx = new SceneNode();
  const scene = { fx, view: { perspective: new FishingPerspective(seat) } } as Pick<Scene, 'fx' | 'view'>;
  // The same object is used before and after the animation becomes available, so it must look
  // again at each play.
  const captures = new FirstCaptures(scene);
  captures.tick(0);
  captures.clear();
  expect(captures.play({ ...death, pose }, 0)).toBe(false);
  FIRST_LOOK.captures = (parent) => new FishingCaptureAnimation(parent);
  expect(captures.play({ ...death, pose }, 0)).toBe(true);
  // `flipX` makes `scaleX` -2 for both seats; only seat 2 also negates rotation and `scaleY`.
  expect(fx.children[0]!.children[0]).toMatchObject({ rotation, scaleX: -2, scaleY });
  // The table is shared, and the next seat's case again expects `false` at first.
  delete FIRST_LOOK.captures;
});
