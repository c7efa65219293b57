import { expect, test } from 'vitest';
import { readImport } from '../../import-document';
import { componentsOf, nodesOf } from './prefab';

const SPRITE = [1, 0];
const LABEL = [2, 'x5'];

/** A node whose list of components is that one. Instance 1 is a label. */
const documentWith = (components: readonly unknown[]) =>
  readImport([
    1,
    [],
    [],
    [
      ['cc.Node', ['_name', '_components']],
      ['cc.Sprite', ['_type']],
      ['cc.Label', ['_string']],
    ],
    [
      [0, 0, 1, 2],
      [1, 0, 1],
      [2, 0, 1],
    ],
    [[0, 'Coin', components], LABEL],
    0,
    [0, 0, 1],
    0,
    [],
    [],
  ]);

test.each([
  { why: 'a list of them', components: [SPRITE, LABEL] },
  { why: 'references', components: [SPRITE, 1] },
  { why: 'a list in another, before the kinds of its entries', components: [[SPRITE, -1], 9, 1] },
  { why: 'one that begins with a reference', components: [[-1, SPRITE], 1, 9], kinds: ['cc.Label', 'cc.Sprite'] },
])('a node’s components are $why', ({ components, kinds = ['cc.Sprite', 'cc.Label'] }) => {
  const document = documentWith(components);
  expect(componentsOf(document, nodesOf(document)[0]).map(({ kind }) => kind)).toEqual(kinds);
  expect(componentsOf(document, nodesOf(document)[0], 'cc.Label')).toMatchObject([{ data: { _string: 'x5' } }]);
});
