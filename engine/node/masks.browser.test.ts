/*
 * Checks clips and masks by what ends up on the stage, once in a wide window and once in an
 * upright one. Each test starts from a red square of 40 by 40 at the origin and compares
 * `seen(stage)`, rows of letters in which a letter covers 10 by 10 units and a dot is an empty
 * cell. Empty cells at the end of a row and empty rows at the end are left out.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { SceneNode, type Stage } from '../index';
import { colorAt, letterStage, picture, seen } from '../testing/pictures';

let stage: Stage;
let node: SceneNode;

describe.each(['wide', 'upright'] as const)('in a window that is %s', (window) => {
  beforeAll(async () => void (stage = await letterStage(window)));
  afterAll(() => stage.destroy());
  beforeEach(() => {
    // The stage is shared by the tests of one window, so the nodes of the last test have to go
    // first.
    stage.root.destroyChildren();
    node = stage.root.add(new SceneNode());
    node.draw.rect(0, 0, 40, 40, { fill: '#ff0000' });
  });

  /** A node that draws a white rectangle. */
  function shape(x: number, y: number, width: number, height: number): SceneNode {
    const made = new SceneNode();
    made.draw.rect(x, y, width, height, { fill: '#ffffff' });
    return made;
  }

  test('a clip may change every frame, under a mirrored parent too, and cuts the children', () => {
    const child = node.add(new SceneNode()).at(20, 0);
    child.draw.rect(0, 0, 40, 10, { fill: '#00ff00' });
    node.clip = { x: 10, y: 0, width: 20, height: 20 };
    expect(seen(stage)).toEqual(['.rg', '.rr']);
    node.clip = { x: 0, y: 0, width: 30, height: 10 };
    expect(seen(stage)).toEqual(['rrg']);
    // The mirrored parent maps y to 60 - y, so the clipped strip from 0 to 10 lands between 50 and
    // 60, the sixth row.
    stage.root.add(new SceneNode()).at(0, 60).scale(1, -1).add(node);
    expect(seen(stage)).toEqual(['', '', '', '', '', 'rrg']);
    // A clip without size hides everything, unlike `undefined`, which lifts the clip.
    node.clip = { x: 0, y: 20, width: 0, height: 0 };
    expect(seen(stage)).toEqual([]);
    node.clip = undefined;
    expect(seen(stage)).toEqual(['', '', 'rrrr', 'rrrr', 'rrrr', 'rrgggg']);
  });

  test('clips within clips show what lies in all of them', () => {
    node.clip = { x: 0, y: 0, width: 30, height: 40 };
    const inner = node.add(new SceneNode()).at(10, 10);
    inner.draw.rect(0, 0, 40, 40, { fill: '#0000ff' });
    // On the stage this clip spans x 20 to 60 and y 10 to 30. The outer one ends at x 30, which
    // leaves one blue column in two rows.
    inner.clip = { x: 10, y: 0, width: 40, height: 20 };
    expect(seen(stage)).toEqual(['rrr', 'rrb', 'rrb', 'rrr']);
  });

  test('a clip turns with its node, and holds for what is drawn by way of a mask of its own', () => {
    node.clip = { x: 0, y: 0, width: 30, height: 10 };
    expect(seen(stage)).toEqual(['rrr']);
    // A quarter turn maps x, y to 40 - y, x: the strip of 30 by 10 now stands upright between x 30
    // and 40.
    node.at(40, 0).rotation = 90;
    expect(seen(stage)).toEqual(['...r', '...r', '...r']);
    node.at(0, 0).rotation = 45;
    stage.step();
    // Turned back by 45 degrees, 10, 15 lies at about 17.7, 3.5 within the strip, and 15, 5 at
    // about 14.1, -7.1 above it.
    expect([colorAt(stage, 10, 15), colorAt(stage, 15, 5)]).toEqual(['#ff0000', '#000000']);
    node.rotation = 0;
    const child = node.add(new SceneNode());
    child.draw.rect(0, 0, 40, 40, { fill: '#0000ff' });
    child.mask = new SceneNode();
    child.mask.draw.image(picture('.w.w', 'wwww'), 0, 0);
    // The mask lets blue through in the second and fourth columns of the first row; the clip cuts
    // the fourth and the second row away.
    expect(seen(stage)).toEqual(['rbr']);
  });

  test('a mask can be read, replaced and put back', () => {
    const [left, right] = [shape(0, 0, 10, 40), shape(30, 0, 10, 20)];
    node.mask = left;
    expect(node.mask).toBe(left);
    expect(seen(stage)).toEqual(['r', 'r', 'r', 'r']);
    node.mask = right;
    expect(seen(stage)).toEqual(['...r', '...r']);
    node.mask = left;
    expect(seen(stage)).toEqual(['r', 'r', 'r', 'r']);
    node.mask = undefined;
    expect(seen(stage)).toEqual(['rrrr', 'rrrr', 'rrrr', 'rrrr']);
  });

  test('a mask without a parent lies in the space of its node, one in the tree where it stands', () => {
    const mask = shape(0, 0, 20, 10);
    node.at(20, 10).mask = mask;
    expect(seen(stage)).toEqual(['', '..rr']);
    // With a parent, the mask's own place counts: x 40 to 60, y 20 to 30 on the stage, where the
    // node still has red to show.
    stage.root.add(mask).at(40, 20);
    expect(seen(stage)).toEqual(['', '', '....rr']);
    mask.detach();
    expect(seen(stage)).toEqual([]); // 40, 20 in the node's space lies beside its picture
    node.mask = undefined;
    // No longer a mask, the shape is drawn like any other node, white in the first row.
    stage.root.add(mask).at(0, 0);
    expect(seen(stage)).toEqual(['ww', '..rrrr', '..rrrr', '..rrrr', '..rrrr']);
  });

  test('a picture masks by its own alpha', () => {
    const mask = new SceneNode();
    mask.draw.image(picture('.w.', 'w.w'), 0, 0);
    node.mask = mask;
    expect(seen(stage)).toEqual(['.r', 'r.r']);
    // The mask is redrawn in place, and the node has to follow without `mask` being set again.
    mask.draw.clear().rect(0, 0, 20, 20, { fill: '#ffffff' });
    expect(seen(stage)).toEqual(['rr', 'rr']);
  });

  test('shapes of one mask may overlap', () => {
    const mask = shape(0, 0, 20, 20);
    node.mask = mask;
    expect(seen(stage)).toEqual(['rr', 'rr']);
    // The bar and the column share the cell at 10, 0, which must stay visible and not cancel out.
    mask.draw.clear().rect(0, 0, 30, 10, { fill: '#ffffff' }).rect(10, 0, 10, 30, { fill: '#ffffff' });
    expect(seen(stage)).toEqual(['rrr', '.r', '.r']);
  });

  test('a destroyed mask lets go of its node, a destroyed node of its mask', () => {
    const mask = shape(0, 0, 10, 10);
    node.mask = mask;
    mask.destroy();
    expect(node.mask).toBeUndefined();
    expect(seen(stage)).toEqual(['rrrr', 'rrrr', 'rrrr', 'rrrr']);
    const kept = stage.root.add(shape(0, 0, 20, 10));
    node.mask = kept;
    node.destroy();
    // Once its node is gone, the former mask lives on in the tree and shows its own white again.
    expect([kept.destroyed, seen(stage)]).toEqual([false, ['ww']]);
  });
});
