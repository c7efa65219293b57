/*
 * Drives the sync for locked shots against a fake bullet system and a clock moved by hand, then
 * checks the launch lead as plain arithmetic. The sync tests build a fresh set through `shots`,
 * where poses come in by `receive`, launches by the bullet system's own hook, and time by `frame`.
 * The conversion of points takes 100 off x, so an authority x of 100 is 0 in the game.
 */
import { expect, test } from 'vitest';
import { FakeBulletSystem } from '../../renderer/testing/FakeBulletSystem';
import { pelkoLaunchLead, samplePelkoLaunchLead, type Muzzle } from './lock-muzzle';
import { installPelkoLockedProjectiles } from './locked-projectiles';
import type { ProjectilePose } from './projectile-pose';

const MUZZLE: Muzzle = { pivot: { x: 0, y: 0 }, tip: { x: 0, y: 50 } };

function shots(muzzle?: Muzzle) {
  const bullets = new FakeBulletSystem(0);
  let now = 0;
  const sync = installPelkoLockedProjectiles(
    bullets,
    ({ x, y }) => ({ x: x - 100, y }),
    () => now,
    () => muzzle,
  );
  const pose = (fields: Partial<ProjectilePose> = {}) =>
    ({
      nativeId: 'shot_1',
      nativeTarget: 'fish_1',
      lockMode: 'pelko-homing',
      position: { x: 100, y: 0 },
      direction: { x: 1, y: 0 },
      speed: 1000,
      seat: 0,
      at: 5000,
      free: false,
      ...fields,
    }) as ProjectilePose;
  const launch = (sn = 'shot_1') =>
    bullets.beforeaddBullets({ sn, siteIndex: 0, lockTarget: 'fish_1', info: { actionId: 'a', isCrazy: true } });
  // The clock moves before the update, so shots are placed for the end of the frame. Removal comes
  // last and works on what the update left behind.
  const frame = (ms: number) => {
    now += ms;
    bullets.updateAction();
    bullets.removeBullets();
  };
  return { bullets, sync, pose, launch, frame, first: () => bullets._aryBullets[0]! };
}

test('a homing shot is where the authority has it, a little further on, and lives until it is settled', () => {
  const { bullets, sync, pose, launch, frame, first } = shots();
  sync.receive([pose()]);
  launch();
  launch();
  expect(bullets.added).toMatchObject([{ bulletId: 'shot_1', isPlayer: true, lockTarget: 'fish_1', isCrazy: true }]);
  frame(40);
  expect(first().position).toEqual({ x: 40, y: 0 });
  first().isDead = true;
  // By now 300 ms have passed since the pose, which at speed 1000 would mean x 300. The shot is
  // held at 100 instead, and the death set on it is undone, as the authority has not settled it
  // yet.
  frame(260);
  expect(first()).toMatchObject({ position: { x: 100, y: 0 }, isDead: false, vx: 1000 });
  sync.settle(['shot_1']);
  frame(0);
  expect(bullets._aryBullets).toEqual([]);
  // A settled id stays refused, so a late launch brings no bullet back.
  launch();
  expect(bullets._aryBullets).toEqual([]);
});

test('a shot whose launch is told twice flies once', () => {
  const { bullets, launch } = shots();
  launch();
  launch();
  expect(bullets.added).toHaveLength(1);
});

test('a shot that the authority no longer lists is gone; one that is no longer locked is the game’s', () => {
  const { bullets, sync, pose, launch, frame } = shots();
  sync.receive([pose(), pose({ nativeId: 'shot_2' })]);
  launch();
  launch('shot_2');
  // With `true` the list counts as complete, which is why the missing shot_2 goes.
  sync.receive([pose({ lockMode: 'none' })], true);
  frame(50);
  // The sync would have put the shot at 50 after 50 ms at speed 1000. An x of 1 shows that it left
  // the shot alone.
  expect(bullets._aryBullets).toMatchObject([{ id: 'shot_1', position: { x: 1 } }]);
  expect(() => sync.receive([pose({ speed: 0 })])).toThrow('PELKO_LOCK_POSE_REQUIRED');
  sync.dispose();
  expect(Object.keys(bullets)).not.toContain('updateAction');
});

test('a shot that was just fired leaves the barrel first', () => {
  const { sync, pose, launch, frame, first } = shots(MUZZLE);
  sync.receive([pose({ bornAt: 5000 })]);
  launch();
  expect(first()).toMatchObject({ position: { x: 0, y: 50 }, vx: 0, vy: 1000 });
  // The authority goes on telling of it.
  frame(60);
  // The authority's times decide here: 5120 less the birth at 5000 is the lead's whole 120 ms,
  // though the local clock has moved by 60. The shot is therefore on its course, at 220 - 100 =
  // 120.
  sync.receive([pose({ position: { x: 220, y: 0 }, at: 5120 })]);
  expect(first()).toMatchObject({ position: { x: 120, y: 0 }, vx: 1000, vy: 0 });
});

test('a lead blends smoothly into the authority’s course', () => {
  const lead = pelkoLaunchLead(MUZZLE, { x: 0, y: 50 }, { x: 1000, y: 0 }, 0)!;
  expect(lead).toEqual({ tip: { x: 0, y: 50 }, velocity: { x: 0, y: 1000 }, duration: 0.12, bornAt: 0 });
  const course = (ms: number) => ({ point: { x: ms, y: 50 }, velocity: { x: 1000, y: 0 } });
  const at = (ms: number) => samplePelkoLaunchLead(lead, ms, course(ms));
  // The speed that it tells is the one that it moves with.
  const moved = (at(60.001).point.x - at(59.999).point.x) / 0.000002;
  // `moved` is the slope over 0.002 ms around the same moment, divided by that span in seconds.
  expect(at(60).velocity.x).toBeCloseTo(moved, 3);
  expect(at(120)).toEqual(course(120));
  // With pivot and tip in one point the barrel has no direction, so there is no lead.
  expect(pelkoLaunchLead({ pivot: MUZZLE.tip, tip: MUZZLE.tip }, MUZZLE.tip, { x: 1, y: 0 }, 0)).toBeUndefined();
});
