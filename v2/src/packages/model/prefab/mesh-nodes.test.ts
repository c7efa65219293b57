/*
 * Checks how a nested prefab's root is placed and how far a node's chain of transforms reaches.
 * The documents are bare arrays with stub lookups, so only the shape of the rows matters.
 */
import { expect, test } from 'vitest';
import type { AssetDocument } from '../asset-source';
import { localTransforms, rootOverride } from './mesh-nodes';

/** Rows as packages have them: a class number, the property's way, the target and the value. */
const row = (name: string, value: readonly number[]) => [5, [name], 3, value];
/**
 * The leading number is not a coordinate: this is x = 0, y = 7, z = 0.
 */
const UP = [1, 0, 7, 0];
const LARGE = [1, 2, 2, 2];

/** Every instance is a node whose prefab info is the instance itself. */
const documentOf = (...instances: unknown[]): AssetDocument => ({
  id: 'prefab',
  instances,
  dependencies: [],
  fields: (raw) => ({ kind: 'cc.Node', data: { _prefab: raw } }),
  resolve: (raw) => raw,
});

// In the first case the outer `_lpos` is met before the nested one, so y is 7 and not 2. The last
// two share one document, and only the bullet flag makes its rows count.
test.each([
  {
    why: 'of the first family',
    document: documentOf([9, [[row('_lpos', UP), [row('_lpos', LARGE)]]], row('_lscale', LARGE)]),
    firstFamily: true,
    y: 7,
    scale: 2,
  },
  { why: 'of another', document: documentOf([17, 0, 0, 0, [0, 0, 0, 0, 0, 0, [[row('_lpos', UP)]]]]), y: 7, scale: 1 },
  {
    why: 'of a bullet',
    document: documentOf([17, 0, 0, 0, [0, 0, 0, 0, 0, [[row('_lscale', LARGE)]]]]),
    plainBullet: true,
    y: 0,
    scale: 2,
  },
  {
    why: 'that says nothing',
    document: documentOf([17, 0, 0, 0, [0, 0, 0, 0, 0, [[row('_lscale', LARGE)]]]]),
    y: 0,
    scale: 1,
  },
])('a prefab $why places the one that it is made from', ({ document, firstFamily, plainBullet, y, scale }) => {
  const { p, s } = rootOverride(document, firstFamily, plainBullet);
  expect([p.y, s.x]).toEqual([y, scale]);
});

test('a node that lies too deep keeps the transforms of the nearest sixteen', () => {
  const chain = Array.from({ length: 20 }, (_, i) => ({ _parent: i + 1, _lpos: [1, i, 0, 0] }));
  const document: AssetDocument = {
    ...documentOf(...chain),
    fields: (raw) => ({ kind: 'cc.Node', data: raw as object as never }),
  };
  // Each node's x is its own index, so the result shows both the order, nearest first, and the cut
  // after index 15.
  expect(localTransforms(document, chain[0]!).map(({ p }) => p.x)).toEqual(Array.from({ length: 16 }, (_, i) => i));
});
