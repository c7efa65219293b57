/*
 * Tests the weapon effects on blank art, with a scene that answers from fixed values and a clock
 * moved by hand. `openRoom` mounts the effects and gives the sounds heard and the layer whose
 * children are the running effects.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { blankMarlArt } from '../testing/blank-marl-art';
import { marlWeaponBombPoints } from './bomb-points';
import { prepareMarlWeaponArt } from './MarlWeaponArt';

async function openRoom(isShown = true) {
  const layer = new SceneNode();
  const heard: string[] = [];
  const muzzle = () => (isShown ? { x: 0, y: 0 } : undefined);
  // Fish 2 is left out on purpose: it plays the one off the screen.
  const fish: Record<string, { x: number; y: number }> = { 1: { x: 100, y: 100 }, 3: { x: 300, y: 100 } };
  const weapons = (await prepareMarlWeaponArt(blankMarlArt(5001).art)).mount(layer, {
    toScreen: (point) => point,
    fish: (id) => fish[id],
    cannon: muzzle,
    muzzle,
    rotation: () => 0,
    scale: () => 1,
    sound: (name) => heard.push(name),
    fire() {},
  });
  const [effects] = layer.children;
  // Draws every 20 ms, without `to` itself: `pass(0, 810)` ends with the frame at 800.
  const pass = (from: number, to: number) => {
    for (let at = from; at < to; at += 20) weapons.draw(at);
  };
  return { weapons, heard, effects: effects!, pass };
}

const bomb = { x: 500, y: 500, angel: 0 };
const bombs = (count: number) => ({
  uid: 7,
  weapon_type: 17,
  weapon: { bulletid: '5', bomb: Array.from({ length: count }, () => bomb) },
});
const award = (stage: number) => ({ uid: '7', bulletid: '5', weapon_type: 17, grant_stage: stage });

test('each bomb lands when the authority pays for it, and never before it has arrived', async () => {
  const { weapons, heard, effects, pass } = await openRoom();
  // The second, equal use must be ignored, or six shots would be heard.
  for (let twice = 0; twice < 2; twice++) weapons.use(bombs(3), 0, 0);
  weapons.award(award(1), 100);
  // There is no fourth bomb, so this award has to change nothing.
  weapons.award(award(4), 100);
  // All three have left by 200, and the first doesn't arrive before 820, though its award came at
  // 100.
  pass(0, 810);
  expect(heard).toEqual(['Weapon52', 'Weapon52', 'Weapon52']);
  pass(820, 2000);
  expect(heard.slice(3)).toEqual(['Weapon52_1']);
  // The second bomb arrived at 920 and has waited since, so it goes off at 2000, the time of its
  // award.
  weapons.award(award(2), 2000);
  pass(2000, 4200);
  // The blank track has no `shootOver`, so the explosion takes its 600 ms and is over by 2600; the
  // volley ends at 4000.
  expect([heard.slice(4), effects.children.length]).toEqual([['Weapon52_1'], 0]);
  // The volley is gone by now, so the third award makes no sound: three shots and two landings
  // remain.
  weapons.award(award(3), 5000);
  pass(5000, 6000);
  expect(heard).toHaveLength(5);
});

test.each([
  { why: 'two bombs', room: openRoom(), use: bombs(2) },
  { why: 'a sea that is not shown', room: openRoom(false), use: bombs(3) },
  { why: 'another game', room: openRoom(), use: { ...bombs(3), weapon_type: 52 } },
])('$why shows nothing', async ({ room, use }) => {
  const { weapons, effects } = await room;
  weapons.use(use, 0, 0);
  expect(effects.children).toHaveLength(0);
});

test('lightning jumps over fish that are off the screen', async () => {
  const { weapons, effects } = await openRoom();
  weapons.use({ uid: 7, weapon_type: 18, weapon: { bulletid: '6', fish_id: '1', related_fish: ['2', '3'] } }, 0, 0);
  const [link, ...bursts] = effects.children[0]!.children;
  // The link's node lies midway between fish 1 and 3: (100 + 300) / 2 = 200.
  expect([link!.x, link!.y, link!.rotation, bursts.length]).toEqual([200, 100, -90, 2]);
});

test('bombs fall where the authority lets them', () => {
  const bounds = { minX: 0, maxX: 1280, minY: 0, maxY: 720 };
  for (let i = 0; i < 100; i++) {
    const [centre, ...others] = marlWeaponBombPoints({ x: 5000, y: -50 }, bounds, () => 12);
    // Held to 20 beyond the edges: 5000 becomes 1280 + 20, and -50 becomes 0 - 20.
    expect(centre).toEqual({ x: 1300, y: -20, angel: 12 });
    // Other points lie at most 150 from the centre, so x stays at 1150 or more and y at 130 or
    // less, within these limits.
    for (const { x, y } of others) expect([x <= 1300, x > 1140, y >= -20, y < 140]).toEqual([true, true, true, true]);
  }
});
