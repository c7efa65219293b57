/*
 * Checks how a fish's key leads to a collision profile and how large a circle holds its body. Most
 * tests read the real catalogue; two build a small one with `fishCollisions` to try aliases and an
 * animated skeleton by themselves. The last goes through `fishBodyBound`, which adds dragons and a
 * fallback.
 */
import { expect, test } from 'vitest';
import type { FishCollisionAlias, FishCollisionPrefab } from '../records/fish-collision';
import { fishBodyBound, fishCollisionBound, fishCollisionProfile, fishCollisions } from './FishCollision';
import { FISHING_FISH_COLLISION_CATALOG } from './fishingFishCollisionCatalog';

test.each(['1', '001', 'fish1', 'fish_1', 'fish_001'])('"%s" is the first prefab', (key) => {
  // The profile keeps the key as it was spelled, though all five lead to prefab 1. Asking again
  // must give the very same object, since profiles are kept.
  expect(fishCollisionProfile(key)).toMatchObject({ key, countType: 1 });
  expect(fishCollisionProfile(key)).toBe(fishCollisionProfile(key));
});

// The pattern wants lower case and at least one digit. The last key fits it, but there is no
// prefab 999.
test.each(['fish', 'fish_', '', 'FISH_1', 'fish_999'])('"%s" has no profile', (key) => {
  expect(fishCollisionProfile(key)).toBeUndefined();
  expect(fishCollisionBound(key)).toBeUndefined();
});

test.each([
  [1, 20.5],
  [2, 104.0077],
  [3, 24.8052],
  [4, 172.6013],
  [5, 31.1],
  [6, 170.9024],
  [7, 32.5],
  [8, 69],
])('prefab %i reaches %d', (key, radius) => {
  expect(fishCollisionBound(key)).toBeCloseTo(radius, 4);
  // A negative scale mirrors the fish and counts by its size. Doubling also doubles the rounding
  // error of the listed radius, hence one decimal less.
  expect(fishCollisionBound(key, -2)).toBeCloseTo(2 * radius, 3);
});

test('aliases decide the clip, and a group has no body', () => {
  const alias = { countType: 4, sharpScale: 1, turn: 0, checkToward: 1 } as const;
  const { prefabs } = FISHING_FISH_COLLISION_CATALOG;
  const aliases = new Map<string, FishCollisionAlias>([
    ['bursting', { ...alias, clipName: 'dead_02' }],
    ['group', { ...alias, countType: 0 }],
    ['lost', { ...alias, countType: 999 }],
  ]);
  const { bound } = fishCollisions({ prefabs, aliases });
  // The same prefab 4 reaches 172.6 without this clip, so radii have to be kept by prefab and clip
  // together.
  expect(bound('bursting')).toBeCloseTo(517.8039, 4);
  expect(bound('group')).toBe(0);
  expect(bound('lost')).toBeUndefined();
});

test('a box below a moving, growing node reaches as far as its widest pose', () => {
  const [first] = FISHING_FISH_COLLISION_CATALOG.prefabs.values();
  // The box has a half diagonal of 5. The tail's widest place is (6, 8), which is 10 away, since
  // the clip's -6 and 8 beat the layout's 3 and 4. The root's 500s must not count, and its scale
  // counts as growth from 2 to 4.
  const prefab: FishCollisionPrefab = {
    ...first!,
    nodes: [
      { name: 'root', parent: -1, x: 500, y: 500, scaleX: 2, scaleY: 2 },
      { name: 'tail', parent: 0, x: 3, y: 4, scaleX: 1, scaleY: 1 },
    ],
    colliders: [{ node: 1, enabled: true, offset: { x: 0, y: 0 }, kind: 'box' as const, width: 6, height: 8 }],
    animations: [
      {
        node: 0,
        defaultClip: 'swim',
        clips: {
          swim: {
            duration: 1,
            speed: 1,
            tracks: [
              {
                node: 1,
                props: { x: [{ frame: 0, value: -6 }], y: [{ frame: 0, value: 8 }], scale: [{ frame: 0, value: 3 }] },
              },
              { node: 0, props: { scaleX: [{ frame: 0, value: 4 }] } },
            ],
          },
        },
      },
    ],
  };
  const { bound } = fishCollisions({ prefabs: new Map([[1, prefab]]), aliases: new Map() });
  // (5 x 3 + 10) x 4 / 2
  expect(bound(1)).toBeCloseTo(50, 6);
});

test('a body is bounded by its own family first', () => {
  expect(fishBodyBound({ species: 'dragon7001_0' })).toBeCloseTo(51.264, 3);
  // Prefab 8 reaches 69, doubled by the scale. The fish below has no name at all and gets the
  // radius for unknown ones.
  expect(fishBodyBound({ key: 'fish_8', visualScale: 2 })).toBe(138);
  expect(fishBodyBound({})).toBe(38);
});
