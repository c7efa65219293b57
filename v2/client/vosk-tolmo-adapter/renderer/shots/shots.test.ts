/*
 * Launches shots in rooms with a fake hosted game and checks what becomes of its bullets and free
 * shots. The clock is moved by hand, so each place of a locked shot can be worked out exactly.
 */
import { expect, test } from 'vitest';
import { openRoom } from '../testing/open-room';
import type { VoskProjectileView } from '../TolmoRenderer';

const shot: VoskProjectileView = { seat: 0, bulletId: 7, weaponLevel: 1, rotation: 90, free: true };
const flight = { position: { x: 1890, y: 500 }, direction: { x: 1, y: 0 }, speed: 1000 };

test('a free shot from before the page came isn’t counted again, whatever comes of its launch', () => {
  const { game, renderer } = openRoom(38001);
  renderer.launch({ ...shot, resume: true });
  expect(game.freeShots).toBe(10);
  game.main._onGetBulletCanFire = () => {
    throw new Error('broken');
  };
  expect(() => renderer.launch({ ...shot, resume: true })).toThrow('broken');
  // The failed launch must not leave the counter switched off: this call takes one off again, from
  // 10 to 9.
  game.main.achievementMsg!.updateSubFreeShotLB!();
  expect(game.freeShots).toBe(9);
});

test('strikes of 38002 have no bullet', () => {
  const { game, renderer } = openRoom(38002);
  renderer.launch({ ...shot, weaponLevel: 6, ...flight });
  renderer.launch({ ...shot, bulletId: 8, weaponLevel: 5, ...flight });
  // The level 6 strike with id 7 left nothing in the list, while level 5 made a bullet.
  expect(game.bullets.totalBulletScriptList).toMatchObject([{ id: 8, x: 1890, velocityX: 1000 }]);
});

test('a locked shot flies where the authority has it, a little ahead of the last news', () => {
  const { game, renderer, clock } = openRoom(14003);
  const locked = { ...shot, ...flight, lockMode: 'first3-straight', targetLocalId: 3 } as const;
  renderer.launch({ ...shot, bulletId: 8 });
  renderer.launch(locked);
  renderer.projectiles([locked]);
  const [free, posed] = [8, 7].map((id) => game.bullets.getBulletScriptByID(id)!);
  const step = (ms: number) => {
    clock.now += ms;
    game.bullets.updateBulletsPosition();
    return [free!.x, posed!.x];
  };
  // The fake step moves the free bullet by 1. The posed one is at 1890 + 1000 * 0.02 = 1910.
  expect(step(20)).toEqual([1, 1910]);
  // The news is 520 ms old but counts as 100, hence 1990.
  expect(step(500)).toEqual([2, 1990]);
  // Its fish is gone: now it bounces off the walls.
  renderer.projectiles([{ ...locked, lockMode: 'none' }]);
  // Fifty points from 1890 reach the wall at 1920 after 30 and come back 20, to 1900.
  expect(step(50)).toEqual([3, 1900]);
  expect(posed).toMatchObject({ velocityX: -1000, isAllowCollision: false });
  expect(() => renderer.projectiles([{ ...locked, speed: 0 }])).toThrow('VOSK_LOCK_POSE_REQUIRED');
  // A full list without the shot drops its pose and hides its bullet.
  renderer.projectiles([], true);
  expect(posed!.node.active).toBe(false);
});
