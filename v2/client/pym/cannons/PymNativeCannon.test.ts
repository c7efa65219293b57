/*
 * Puts a PymNativeCannon through changes of bet and mode on a tiny pack and watches the labels
 * that its figures play. The factory passed to the constructor records each body made, so a test
 * can tell whether a figure was kept, replaced at once or left to animate out. Times are handed in
 * as plain numbers, so nothing waits for a real clock.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { dragonSourceFigure, loadSourcePack, type PymFigure } from '../art';
import { FIGURE_ATLAS, figureFile } from '../art/testing/figure';
import { TinyPacks } from '../art/testing/tiny-packs';
import { pymNativeNets } from './nets';
import { PymNativeCannon } from './PymNativeCannon';
import type { PymCannonState } from './PymNativeCannonRules';

/**
 * Six bets split at the third and the fifth: up to 3 is the lowest level, up to 5 the middle one,
 * and 6 the highest.
 */
const LOW: PymCannonState = { power: 1, powers: [1, 2, 3, 4, 5, 6] };
const MIDDLE = { ...LOW, power: 5 };
/** The pack has no cannon for it. */
const HIGH = { ...LOW, power: 6 };
const START = 1000;
/** Of every animation here. */
const SECOND = 1000;

let bodies: PymFigure[];
let cannon: PymNativeCannon;

/** What each body that still stands plays. */
const playing = () => bodies.flatMap(({ node, label }) => (node.destroyed ? [] : label));

beforeAll(async () => {
  // Without Normal_Gun_3 the highest level has no body to show.
  const figures = ['Normal_Gun_1', 'Normal_Gun_2', 'Normal_Gun_1_Hit'];
  const files = {
    Battle_FishGun_ske_json: figureFile(figures, ['Idle', 'Fire', 'In', 'Out']),
    Battle_FishGun_tex_json: FIGURE_ATLAS.regions,
    Battle_FishGun_tex_png: FIGURE_ATLAS.image,
  };
  new TinyPacks({ files }).install();
  await loadSourcePack(7003);
});

beforeEach(() => {
  bodies = [];
  cannon = new PymNativeCannon(7003, new SceneNode(), LOW, undefined, (...row) => {
    const body = dragonSourceFigure(...row);
    bodies.push(body);
    return body;
  });
});

// The lock mode at the same level has the same body and idle label, so the figure stays and only
// its labels are replaced. The next level needs another body, but its look group is the same, so
// the old one goes without an animation.
test.each([
  { change: 'another mode of the same cannon', state: { ...LOW, mode: 'lock' as const }, fort: 21, made: 1 },
  { change: 'the next cannon of the same mode', state: MIDDLE, fort: 12, made: 2 },
])('$change shows at once and fires at once', ({ state, fort, made }) => {
  cannon.configure(state, START);
  expect(cannon.evidence()).toMatchObject({ fortId: fort });
  expect(cannon.isChangingAt(START)).toBe(false);
  expect(playing()).toEqual(['Idle']);
  expect(bodies).toHaveLength(made);
  cannon.attack(START);
  expect(playing()).toEqual(['Fire']);
  cannon.tick(START + SECOND);
  expect(playing()).toEqual(['Idle']);
});

test('a cannon of another kind comes in while the old one leaves, and fires only then', () => {
  // Fort 22 differs from 11 in both body and look group, which is what makes the two overlap.
  cannon.configure({ ...MIDDLE, mode: 'lock' }, START);
  expect(playing()).toEqual(['Out', 'In']);
  // Dropped, not queued: after its arrival the cannon rests instead of firing.
  cannon.attack(START + 1);
  cannon.tick(START + SECOND - 1);
  expect(playing()).toEqual(['Out', 'In']);
  expect(cannon.isChangingAt(START + SECOND - 1)).toBe(true);
  cannon.tick(START + SECOND);
  expect(playing()).toEqual(['Idle']);
  expect(cannon.isChangingAt(START + SECOND)).toBe(false);
});

test('a cannon that the pack lacks leaves the old one in place, and is asked for again', () => {
  // The new figure is made before anything is stored, so the throw leaves spec and body as they
  // were, and the second round tries again and throws too.
  for (const state of [HIGH, HIGH]) {
    expect(() => cannon.configure(state, START)).toThrow('7001_ARMATURE_MISSING Normal_Gun_3');
    expect(playing()).toEqual(['Idle']);
    expect(cannon.evidence()).toMatchObject({ fortId: 11, changing: false });
  }
});

test('nothing is left of a cannon that ends while it changes', () => {
  cannon.configure({ ...MIDDLE, mode: 'lock' }, START);
  cannon.dispose();
  // The root is destroyed, so this returns before it makes a body.
  cannon.configure(LOW, START);
  cannon.attack(START);
  expect(playing()).toEqual([]);
  expect(cannon.isChangingAt(START)).toBe(false);
});

test('a net lasts as long as its animation', () => {
  const [net] = pymNativeNets(7003, LOW);
  expect(net).toMatchObject({ delayMs: 0, durationMs: SECOND });
  net!.dispose();
});
