/*
 * Checks the second family's fish, partly through the whole actor and partly through single
 * manners, bodies and playbacks. Small packs are installed once for all tests, and each test gets
 * a new parent node. Tint, transparency and shaking are read from that parent, because the actor
 * puts them there and not on the art. A pack has to be loaded before a fish or figure of it is
 * made.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { dragonSymbol } from '../../../src/numeric/source-packs';
import type { FishFrost } from '../../../src/records/view-fish';
import { tickDragon7001 } from '../art/active-pack';
import type { PymMovieActor } from '../art/actors';
import { dragonArmature } from '../art/armature';
import { dragonFigure } from '../art/figure';
import { loadSourcePack } from '../art/load-pack';
import { ownSymbol } from '../art/pack-symbols';
import { TinyPacks } from '../art/testing/tiny-packs';
import { createDragonFish } from './dragon-fish';
import { DRAGON_HIT_MATRIX } from './fish-tint';
import { weaponManner } from './manners';
import { movieBody } from './movie-body';
import { torvaneDeathShift } from './torvane-death';
import { createTorvaneScreenPlayback } from './TorvaneScreenPlayback';

let parent: SceneNode;

beforeAll(() => new TinyPacks().install());
beforeEach(() => {
  parent = new SceneNode();
});

/**
 * Tests of single parts spread this and change only what they are about.
 */
const moment = { seconds: 0, pose: {}, frost: undefined, now: 0, weapon: 0 };

async function fish(species: string) {
  // The four digits after "dragon" are the pack: "dragon7001_14" loads 7001.
  await loadSourcePack(Number(species.slice(6, 10)));
  return createDragonFish(species, parent)!;
}

const tint = () => {
  const [filter] = parent.filters ?? [];
  if (!filter) return 'none';
  // Only two tints have a filter, so one that isn't the hit matrix counts as frost.
  return filter.values.every((value, i) => value === DRAGON_HIT_MATRIX[i]) ? 'hit' : 'frost';
};

test('a hit flashes for 300 ms after the last one, over the frost', async () => {
  const actor = await fish('dragon7001_14');
  const frost: FishFrost = { priorDelay: 0, startedAt: 1000, until: 2000, speedFactor: 0 };
  const tintAt = (now: number) => {
    actor.draw(now / 1000, {}, frost, now);
    return tint();
  };
  actor.hit(1000);
  expect(tint()).toBe('hit');
  actor.hit(1100);
  // The hit at 1100 moves the flash's end from 1300 to 1400. Both ends are exclusive: at 1400 the
  // frost shows, and at 2000 it is over.
  expect([1399, 1400, 1999, 2000].map(tintAt)).toEqual(['hit', 'frost', 'frost', 'none']);
  // Lights the flash again, so that the next lines prove that death puts it out and that a later
  // hit doesn't bring it back.
  actor.hit(2100);
  expect(actor.die()).toEqual({ durationMs: 1000, label: 'swim', exact: true });
  expect(tint()).toBe('none');
  actor.hit(2200);
  expect(tint()).toBe('none');
});

test('fish that no pack has are not drawn', () => expect(createDragonFish('fish_3', parent)).toBeUndefined());

test('the abyss boss keeps his pace where the pack tells none', () => {
  const boss = dragonSymbol('dragon7001_102')!;
  const row = { id: boss.sourceSymbol.symbolResID, dragonBonesName: 'Beast', armatureName: 'Walk' };
  // The row has no timeScale, so the 0.5 has to come from the symbol.
  expect(ownSymbol({ DragonBones: [row] }, boss).art.config).toMatchObject({ ...row, timeScale: 0.5 });
});

// Weapons 0 to 2 set the level to one more than their number. Weapon 12 leaves it alone, so the
// crab stays at the level 2 that weapon 1 gave it.
test.each([
  { weapons: [0], plays: 'swim_LV1' },
  { weapons: [1], plays: 'swim_LV2' },
  { weapons: [1, 12], plays: 'swim_LV2' },
  { weapons: [1, 3], plays: 'stone' },
])('for the weapons $weapons the upgrade crab of 7001 plays "$plays"', async ({ weapons, plays }) => {
  await loadSourcePack(7001);
  const figure = dragonFigure('Symbol_Weapon', 'Symbol_201');
  const manner = weaponManner(figure, 7001, dragonSymbol('dragon7001_201')!.sourceSymbol, 201);
  // One manner sees all the weapons in turn, since it remembers the level between draws.
  for (const weapon of weapons) manner.draw({ ...moment, weapon });
  expect(figure.label).toBe(plays);
});

test('a weapon fish of 7003 is stone while the weapon in hand passes it by', async () => {
  const actor = await fish('dragon7003_200');
  const alphaFor = (weapon: number) => {
    actor.draw(1, { animation: 'Swim' }, undefined, 0, weapon);
    return parent.alpha;
  };
  // The last weapon shows that the fish becomes opaque again after having been stone.
  expect([0, 4, 5].map(alphaFor)).toEqual([1, 0.5, 1]);
});

test('a dying screen dragon holds its pose, shakes and fades late', async () => {
  const actor = await fish('dragon7004_301');
  const [node] = parent.children;
  // The flight's end hides the dragon, and death has to bring it back to be seen dying.
  actor.draw(1, { animationTimeSeconds: 1, ended: true }, undefined);
  expect(node!.visible).toBe(false);
  parent.y = 100;
  expect(actor.die()).toMatchObject({ fadeDelayMs: 1500, durationMs: 1500 + 1000 });
  expect(node!.visible).toBe(true);
  actor.tickDeath(50);
  // The shake is added to the height at which the parent stood when the fish died.
  expect(parent.y).toBeCloseTo(100 + 40 / 3);
});

// At 25 ms the shift is half of the 40 / 3 that the test above finds at 50 ms, and at 2050 ms the
// shaking is over.
test.each([
  [0, 0],
  [25, 20 / 3],
  [100, -40 / 3],
  [2000, -16 / 3],
  [2050, 0],
])('%i ms after its death a screen dragon has shaken by %f', (ms, shift) => {
  expect(torvaneDeathShift(ms)).toBeCloseTo(shift);
});

test('a movie fish ages more slowly in frost, never grows younger, and jumps when it is hit', () => {
  const ticks: number[] = [];
  const movie = { tick: (seconds: number) => ticks.push(seconds), shiftHitFrame: () => 9 } as unknown as PymMovieActor;
  // Plays 24 frames a second, and 10 in frost.
  const body = movieBody(movie, dragonSymbol('dragon7001_0')!);
  const draw = (seconds: number, frozen = false) => body.draw({ ...moment, seconds }, frozen);
  draw(5);
  draw(6);
  draw(7, true);
  draw(2);
  body.shake!();
  draw(3);
  // In frames: 5 s is 120, another second adds 24, and a frozen one adds 10. Going back to 2 s
  // adds nothing. The hit sets the age to 9 s, and the second from 2 to 3 adds 24 frames to that.
  expect(ticks.map((at) => Math.round(at * 24))).toEqual([120, 144, 154, 154, 9 * 24 + 24]);
});

test('a screen playback applies whole frames at once and leaves nothing to the clock', async () => {
  await loadSourcePack(7004);
  const { armature } = dragonArmature('Figure', 'Figure');
  const playback = createTorvaneScreenPlayback(armature, 'wave');
  const armAt = (seconds: number) => {
    playback.draw(seconds, false);
    tickDragon7001(0.1);
    return Math.round(armature.getBone('arm')!.globalTransformMatrix.tx);
  };
  // The arm stands at the number of its frame, at 24 a second: 0.52 s is 12.48, so frame 12. Had
  // the clock still moved the dragon, its 0.1 s would show here.
  expect([0.52, 0.1, Number.NaN, 0.99, -1].map(armAt)).toEqual([12, 2, 0, 23, 0]);
});
