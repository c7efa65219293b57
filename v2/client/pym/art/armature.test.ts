/*
 * Checks how figures of a loaded pack are built, paced, posed and disposed of. One pack serves all
 * the tests, so they share its clock: tickDragon7001 moves the figures that are still on it.
 * Results are read from the armature itself, from the name of its last animation or the place of
 * its "arm" bone, and no picture is compared.
 */
import { beforeAll, expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { activePack, tickDragon7001 } from './active-pack';
import type { PymArmatureActor } from './actors';
import { dragonArmature, dragonSourceArmature, poseArmature } from './armature';
import { loadSourcePack } from './load-pack';
import { TinyPacks } from './testing/tiny-packs';
import { dragonAnimationTimeline } from './timeline';

const figure = {
  dragonBonesName: 'Figure',
  armatureName: 'Figure',
  timeScale: 2,
  offsetX: 5,
  offsetY: 7,
  scale: 3,
} as PymDisplayRecord;

const playing = ({ armature }: PymArmatureActor) => armature.animation.lastAnimationName;
/**
 * In "wave" the arm travels 24 pixels a second. Rounding drops the tiny step that play applies at
 * once.
 */
const reach = ({ armature }: PymArmatureActor) => Math.round(armature.getBone('arm')!.globalTransformMatrix.tx);

beforeAll(async () => {
  new TinyPacks().install();
  await loadSourcePack(7003);
});

// Without a name "idle" is asked for, which this figure lacks as it lacks "fly": both fall back to
// its first animation.
test.each([
  { asked: 'wave', plays: 'wave' },
  { asked: 'fly', plays: 'swim' },
  { asked: undefined, plays: 'swim' },
])('asked for $asked, a figure with "swim" and "wave" plays $plays', ({ asked, plays }) => {
  const actor = dragonArmature('Figure', 'Figure', asked);
  expect(playing(actor)).toBe(plays);
  actor.dispose();
});

test('a row of the tables places, sizes and paces its figure; the clock skips no further than a tenth of a second', () => {
  const actor = dragonSourceArmature(figure, 'wave');
  expect([actor.node.x, actor.node.y, actor.node.scaleX]).toEqual([-5, -7, 3]);
  tickDragon7001(-1);
  expect(reach(actor)).toBe(0);
  tickDragon7001(5);
  // The five seconds count as 0.1, and the row's pace doubles them: 4.8 pixels, rounded to 5.
  expect(reach(actor)).toBe(Math.round(24 * 0.1 * 2));
  expect(playing(dragonSourceArmature(figure, 'NULL'))).toBe('swim');
  expect(() => dragonArmature('Figure', 'Nobody')).toThrow('7001_ARMATURE_MISSING Nobody');
});

test('a figure that is held at a moment shows it in the same frame', () => {
  const actor = dragonArmature('Figure', 'Figure');
  // The first pose starts "wave" anew, the second finds it held and only sets its time, here
  // backwards.
  for (const seconds of [0.5, 0.25]) {
    poseArmature(actor.armature, 'wave', seconds);
    expect(reach(actor)).toBe(24 * seconds);
  }
  actor.dispose();
});

test('a figure ends with its owner, with its parent, or twice, and leaves the clock and the next figure alone', () => {
  const parent = new SceneNode();
  const actor = dragonArmature('Figure', 'Figure');
  parent.add(actor.node);
  parent.destroy();
  tickDragon7001(0.01);
  expect(activePack().factory.clock.contains(actor.armature)).toBe(false);
  tickDragon7001(0.01);
  // The runtime gives the same armature out again.
  const next = dragonArmature('Figure', 'Figure', 'wave');
  expect(next.armature).toBe(actor.armature);
  // The armature now displays the next figure's node, so the old actor's calls must not reach it.
  actor.play('swim');
  actor.dispose();
  expect(playing(next)).toBe('wave');
  next.dispose();
  expect(next.node.destroyed).toBe(true);
  next.dispose();
});

test('the times of an animation follow the pace of its row', () => {
  expect(dragonAnimationTimeline(figure, 'wave')).toEqual({ durationMs: 500, events: [{ atMs: 250, name: 'Hello' }] });
  // Unlike play, the timeline does not fall back to the first animation.
  expect(dragonAnimationTimeline(figure, 'fly')).toEqual({ durationMs: 0, events: [] });
});
