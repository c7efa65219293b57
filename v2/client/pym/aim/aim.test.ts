/*
 * Runs both aim classes with times given by hand and reads the outcome from real scene nodes. Only
 * the art module is mocked: its actors are plain nodes that record the labels they are asked to
 * play.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import type { AimTarget } from '../../battle-base/part';
import { pymGame } from '../games';
import { OmbrelAimEffects } from './OmbrelAimEffects';
import { TorvaneAimEffects } from './TorvaneAimEffects';

/**
 * Vitest moves `vi.mock` above the imports, so the list that its factory writes to has to be
 * hoisted as well.
 */
const art = vi.hoisted(() => ({ labels: [] as string[] }));

vi.mock('../art', () => {
  const actor = ({ clipName, armatureName }: Record<string, string>) => {
    const node = new SceneNode(clipName ?? armatureName);
    // The width of 40 is what the line's expected stretch is divided by further down.
    node.draw.rect(0, -4, 40, 8, { fill: '#ffffff' });
    const playLabel = (label: string) => (art.labels.push(label), true);
    return { node, playLabel, tick() {}, dispose: () => node.destroy() };
  };
  // The ids are the positions plus one, which puts the point at 3 and the line at 4, where the
  // lock figures look for them.
  const clips = ['Press', 'Press', 'AimGun_FirePoint', 'AimGun_FireLine'];
  const tables = {
    MovieClipData: clips.map((clipName, i) => ({ id: i + 1, clipName })),
    DragonBones: ['FRZ_EX_Effect', 'FRZ_EX_Ball'].map((armatureName, i) => ({ id: 117 + i, armatureName })),
  };
  return {
    dragonData: () => tables,
    dragonImage: () => ({ width: 0, height: 0, destroyed: true }),
    dragonMovie: actor,
    dragonSourceArmature: actor,
  };
});

beforeEach(() => void art.labels.splice(0));

test('the reticle closes in on each new fish, and opens when the lock is gone', () => {
  const layer = new SceneNode();
  const aim = new OmbrelAimEffects(layer);
  const show = (now: number, key?: string) => {
    aim.tick(now, key ? { x: 5, y: 6, key } : undefined);
    const { scaleX, alpha, visible, rotation } = layer.children[0]!;
    // Dividing by 4/3 takes out the source scale and leaves the ring's own factor, 2 when wide and
    // 1 when closed.
    return visible ? [scaleX / (4 / 3), alpha, rotation].map((value) => Math.round(value * 100) / 100) : 'hidden';
  };
  // At 150 of 300 ms the factor is 2 - 0.5 = 1.5, and the turn is 150 * 0.042 = 6.3 degrees.
  expect([show(0, 'a'), show(150, 'a'), show(1000, 'a')]).toEqual([
    [2, 1, 0],
    [1.5, 1, 6.3],
    [1, 1, 42],
  ]);
  expect(show(1100, 'b')).toEqual([2, 1, 0]);
  // The fade starts with the first tick that has no target, so 1500 still shows the full ring and
  // 1650 is halfway. The lock at 1700 cancels that fade, and the next one runs from 1800 to 2100.
  expect([show(1500), show(1650), show(1700, 'b'), show(1800), show(2100)]).toEqual([
    [1, 1, 0],
    [1.5, 0.5, 0],
    [2, 1, 0],
    [1, 1, 0],
    'hidden',
  ]);
});

test.each([
  { pack: 7001, labels: ['AA', 'BB'], holdsAt: 34 },
  { pack: 7003, labels: ['Touch', 'TouchLock'], holdsAt: 467 },
])('a press in $pack is marked until it is let go', ({ pack, labels, holdsAt }) => {
  const layer = new SceneNode();
  const aim = new OmbrelAimEffects(layer);
  const look = pymGame(pack).aim.ground!;
  aim.pressGround({ x: 1, y: 1 }, 0, look);
  // A second press during the first only moves the mark. The hold time still counts from 0, not
  // from 10.
  aim.pressGround({ x: 7, y: 8 }, 10, look);
  aim.tick(holdsAt - 2);
  expect(art.labels).toEqual(labels.slice(0, 1));
  aim.tick(holdsAt);
  expect(art.labels).toEqual(labels);
  aim.releaseGround(1000);
  // A fading mark no longer follows, so it stays at 7, 8.
  aim.moveGround({ x: 0, y: 0 });
  aim.tick(1150);
  expect(layer.children.map(({ x, y, alpha }) => [x, y, alpha])).toEqual([[7, 8, 0.5]]);
  aim.tick(1300);
  expect(layer.children).toEqual([]);
});

test.each([
  { lights: 'line', shown: ['AimGun_FirePoint', 'AimGun_FirePoint', 'torvane-lock-line'] },
  { lights: 'none', shown: [] },
  { lights: 'frost', shown: ['FRZ_EX_Ball', 'torvane-lock-line'] },
] as const)('a lock with lights "$lights" shows $shown', ({ lights: kind, shown }) => {
  const [front, behind] = [new SceneNode(), new SceneNode()];
  const aim = new TorvaneAimEffects(front, behind);
  // From the origin, 300 and 400 make a distance of 500 and an angle of about 53 degrees. Symbol
  // 103 has the lower scale 2.8.
  const target: AimTarget = { key: 'fish:1', point: { x: 300, y: 400 }, world: { x: 300, y: 320 }, symbol: 103 };
  const lights = () =>
    [...front.children, ...behind.children]
      .filter(({ visible, name }) => visible && name !== 'torvane-lock-target')
      .map(({ name }) => name)
      .toSorted();
  const tick = (now: number) => aim.tick(now, target, kind, { x: 0, y: 0 });
  tick(0);
  expect([lights(), front.children.some(({ name }) => name === 'torvane-lock-target')]).toEqual([shown, true]);
  const line = front.child('torvane-lock-line');
  if (line) expect([line.scaleX, Math.round(line.rotation)]).toEqual([500 / 40, 53]);
  expect(behind.children.map(({ scaleX }) => scaleX)).toEqual(kind === 'line' ? [(4 / 3) * 2.8] : []);
  // The flash that began at 0 ends at exactly 1000, as the end is not part of it.
  tick(1000);
  expect(lights()).toEqual([]);
  aim.flashLine(1000);
  tick(1500);
  expect(lights()).toEqual(shown);
  // The reticle has to leave the front layer too, not just the lights.
  aim.clear();
  expect([front.children, behind.children]).toEqual([[], []]);
});
