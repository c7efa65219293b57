/*
 * Exercises scene nodes through their public methods: tree order, destruction, display state,
 * scripts, events, point conversion and bounds. Most tests build a small named tree with `tree`,
 * pick nodes out of it with `find`, act on them and compare names or numbers. Where the order of
 * calls matters, they are collected in an array and compared whole. The scripts test depends on a
 * module-wide set of running scripts, which `runScripts` goes through.
 */
import { describe, expect, test, vi } from 'vitest';
import { NodeScript, SceneNode } from '../index';
import { runScripts } from './script';

/** A tree of named nodes: `tree({ a: { b: {} } })` is a root with the child a and its child b. */
type Names = { [name: string]: Names };
/**
 * `add` returns the child, which becomes the parent for the level below. Names are added in turn,
 * so their order becomes the child order.
 */
function tree(names: Names, parent = new SceneNode('root')): SceneNode {
  for (const [name, below] of Object.entries(names)) tree(below, parent.add(new SceneNode(name)));
  return parent;
}
/**
 * The first match in walk order wins. The `!` only quiets the compiler: an unknown name still
 * gives undefined.
 */
const find = (root: SceneNode, name: string) => [...root.walk()].find((node) => node.name === name)!;
const names = (nodes: Iterable<SceneNode>) => [...nodes].map((node) => node.name).join(' ');
const box = (x: number, y: number, width: number, height: number) => ({ x, y, width, height });

describe('tree', () => {
  test('children are added on top, at an index or next to a sibling, and move when they are added again', () => {
    const root = tree({ a: {}, b: {}, c: { d: {} } });
    const [a, b, c, d] = ['a', 'b', 'c', 'd'].map((name) => find(root, name)) as [
      SceneNode,
      SceneNode,
      SceneNode,
      SceneNode,
    ];
    root.add(a);
    expect(names(root.children)).toBe('b c a');
    root.add(a, 0);
    expect(names(root.children)).toBe('a b c');
    // The sibling's index is taken without the moving node: b is at 0 in "b c", so a goes to 1.
    root.addAbove(a, b);
    expect(names(root.children)).toBe('b a c');
    root.addBelow(d.at(3, 4).scale(2), c);
    expect(names(root.children)).toBe('b a d c');
    expect([d.parent, c.children.length, d.x, d.y, d.scaleX]).toEqual([root, 0, 3, 4, 2]);
    // The check comes before any change to the tree, so the order expected below is still intact.
    expect(() => b.add(root)).toThrow('NODE_INSIDE_ITSELF');
    expect([root.child('d'), root.child('none'), names(root.walk())]).toEqual([d, undefined, 'root b a d c']);
  });

  test('children are painted by z, then by child index', () => {
    const root = tree({ a: {}, b: {}, c: {} });
    find(root, 'a').z = 1;
    expect(names(root.painted)).toBe('b c a');
    // Adding b again moves it to the end, giving "a c b". With z at 1 for both a and c, b is
    // painted first and the tie falls back to child index.
    root.add(find(root, 'b'));
    find(root, 'c').z = 1;
    expect([names(root.painted), names(root.children)]).toEqual(['b a c', 'a c b']);
  });

  test('a destroyed node takes its subtree, tells it once, and harms nobody who still holds it', () => {
    const root = tree({ a: { b: { c: {} } }, d: {} });
    const [a, b, c] = ['a', 'b', 'c'].map((name) => find(root, name)) as [SceneNode, SceneNode, SceneNode];
    const told: string[] = [];
    for (const node of [a, b, c]) node.on('destroyed', () => told.push(node.name));
    a.destroy();
    // The second call returns at once, which is why each name is told only once.
    a.destroy();
    expect([a.destroyed, b.destroyed, c.destroyed, names(root.children), told]).toEqual([
      true,
      true,
      true,
      'd',
      ['a', 'b', 'c'],
    ]);
    // Destroying frees the view but leaves it usable, so moving, drawing and clipping must not
    // throw here.
    b.at(1, 2).draw.rect(0, 0, 1, 1, { fill: '#ffffff' });
    b.clip = box(0, 0, 1, 1);
    // `add` hands back the child even when it refuses it, so the missing parent is the only sign
    // of the refusal.
    const late = b.add(new SceneNode());
    expect([late.parent, root.add(c).parent]).toEqual([undefined, undefined]);
    root.destroyChildren();
    expect([root.children.length, root.destroyed]).toEqual([0, false]);
  });
});

test('displayed and undisplayed reach every node that enters or leaves the stage, and only then', () => {
  const root = new SceneNode();
  root.isRoot = true;
  const a = tree({ b: { c: {} } }, new SceneNode('a'));
  const told: string[] = [];
  for (const node of a.walk()) {
    node.on('displayed', () => told.push(`+${node.name}`));
    node.on('undisplayed', () => told.push(`-${node.name}`));
  }
  // Empties the log as it reads it, so each check sees only what happened since the last one.
  const since = () => told.splice(0).join(' ');
  root.add(a);
  expect(since()).toBe('+a +b +c');
  a.visible = false;
  // The node leaves and joins again before its display state is read anew, so no event is due.
  // Hiding it doesn't count either.
  root.add(a, 0);
  expect(since()).toBe('');
  find(a, 'b').detach();
  expect(since()).toBe('-b -c');
  // A listener that takes a node away in the middle of it all.
  const d = a.add(new SceneNode('d'));
  // `follow` emits on a before it copies a's children, so d is already gone by then and is never
  // displayed.
  a.once('displayed', () => d.detach());
  a.detach();
  root.add(a);
  expect([d.displayed, a.displayed]).toEqual([false, true]);
  a.destroy();
  expect(since()).toBe('-a +a -a');
});

test('scripts run while their node and all above it are displayed and active', () => {
  const calls: string[] = [];
  class Walker extends NodeScript {
    override onUpdate = (now: number) => calls.push(`${this.node.name} ${now}`);
    override onDisable = () => calls.push('disable');
    override onDestroy = () => calls.push('destroy');
  }
  const root = tree({ a: { b: {} } });
  root.isRoot = true;
  const [a, b] = [find(root, 'a'), find(root, 'b')];
  const script = b.addScript(new Walker());
  expect([b.script(Walker), a.script(Walker)]).toEqual([script, undefined]);
  runScripts(1);
  b.visible = false;
  runScripts(2);
  a.active = false;
  runScripts(3);
  a.active = true;
  runScripts(4);
  // Destroying detaches first, which stops the scripts: "disable" therefore comes before
  // "destroy", and the last run finds nothing to update.
  a.destroy();
  runScripts(5);
  expect(calls).toEqual(['b 1', 'b 2', 'disable', 'b 4', 'disable', 'destroy']);
});

test('an event goes up until a listener stops it; a failing listener stops nobody', () => {
  const reported = vi.spyOn(globalThis, 'reportError').mockImplementation(() => {});
  const root = tree({ a: { b: {} } });
  const [a, b] = [find(root, 'a'), find(root, 'b')];
  const heard: string[] = [];
  const listen = (node: SceneNode) =>
    node.on('click', ({ target, currentTarget, trusted }) =>
      heard.push(`${currentTarget.name} of ${target.name} ${trusted}`),
    );
  b.on('click', () => {
    throw new Error('broken');
  });
  b.once('click', () => heard.push('once'));
  [b, a, root].forEach(listen);
  b.click();
  expect(heard.splice(0)).toEqual(['once', 'b of b false', 'a of b false', 'root of b false']);
  // Added after a's logging listener, so a is still heard and only root misses the click.
  const off = a.on('click', (event) => event.stop());
  b.click();
  off();
  expect(heard.splice(0)).toEqual(['b of b false', 'a of b false']);
  expect(reported).toHaveBeenCalledTimes(2);
  reported.mockRestore();
});

describe('space', () => {
  test('points convert between any two nodes, through mirrored, turned and scaled parents', () => {
    const root = tree({ field: { fish: {} }, hud: {} });
    root.isRoot = true;
    root.at(500, 500); // how the stage lies in the window is no concern of its nodes
    const [field, fish, hud] = ['field', 'fish', 'hud'].map((name) => find(root, name)) as [
      SceneNode,
      SceneNode,
      SceneNode,
    ];
    field.at(0, 720).scale(1, -1);
    // Traced for the point (20, 0): less the pivot (10, 0), scaled (20, 0), turned (0, 20), placed
    // (100, 120). The field then makes y 720 - 120 = 600.
    fish.at(100, 100).pivot(10, 0).scale(2).rotation = 90;
    hud.at(50, 0);
    // 10 beyond the pivot, twice as large, a quarter turn clockwise, then mirrored.
    expect(fish.toStage({ x: 20, y: 0 })).toEqual({ x: expect.closeTo(100), y: expect.closeTo(600) });
    expect(fish.toNode({ x: 20, y: 0 }, hud)).toEqual({ x: expect.closeTo(50), y: expect.closeTo(600) });
    expect(fish.fromStage({ x: 100, y: 600 })).toEqual({ x: expect.closeTo(20), y: expect.closeTo(0) });
  });

  test.each([
    { name: 'a mirror', matrix: { a: 1, b: 0, c: 0, d: -1, tx: 3, ty: 4 }, scale: [1, -1], rotation: 0 },
    { name: 'a turn', matrix: { a: 0, b: 2, c: -2, d: 0, tx: 3, ty: 4 }, scale: [2, 2], rotation: 90 },
    { name: 'a skew', matrix: { a: 1, b: 0, c: 1, d: 1, tx: 3, ty: 4 }, scale: [1, Math.SQRT2], rotation: 0 },
    {
      name: 'a mirrored skew',
      matrix: { a: 1, b: 2, c: 3, d: -1, tx: 3, ty: 4 },
      scale: undefined,
      rotation: undefined,
    },
  ])('a node takes over $name from a matrix, pivot or not', ({ matrix, scale, rotation }) => {
    // A pivot shifts the position that `setMatrix` has to store. For the turn with pivot 5, y
    // becomes 4 + 2 * 5 = 14, while the matrix still reads ty = 4.
    for (const pivot of [0, 5]) {
      const given = { ...matrix };
      const node = new SceneNode().pivot(pivot, 0);
      node.setMatrix(given);
      // Changing the object afterwards must not reach the node, whose values were copied.
      given.a = 99;
      for (const [key, value] of Object.entries(matrix)) expect(node.matrix).toHaveProperty(key, expect.closeTo(value));
      if (scale) expect([node.scaleX, node.scaleY]).toEqual(scale.map((value) => expect.closeTo(value)));
      if (rotation !== undefined) expect(node.rotation).toBeCloseTo(rotation);
    }
  });

  test('bounds cover the own drawing alone, or all that the subtree shows, in any space', () => {
    const root = tree({ field: { fish: { fin: {}, ghost: {} } } });
    const [field, fish, fin, ghost] = ['field', 'fish', 'fin', 'ghost'].map((name) => find(root, name)) as [
      SceneNode,
      SceneNode,
      SceneNode,
      SceneNode,
    ];
    field.at(0, 720).scale(1, -1);
    // The large box is there to show that width and height have no part in the bounds.
    fish.at(100, 100).size(999, 999).draw.rect(0, 0, 20, 10, { fill: '#ffffff' });
    fin.at(20, 0).scale(2).draw.rect(0, 0, 10, 10, { fill: '#ffffff' });
    ghost.draw.rect(500, 500, 10, 10, { fill: '#ffffff' });
    ghost.visible = false;
    expect(fish.drawingBounds()).toEqual(box(0, 0, 20, 10));
    // The fin covers x 20 to 40 and y 0 to 20 in the fish's space, its scale of 2 included. The
    // hidden ghost at 500 adds nothing.
    expect(fish.bounds()).toEqual(box(0, 0, 40, 20));
    // In the field y runs from 100 to 120, which the mirror turns into 600 to 620.
    expect(fish.bounds(root)).toEqual(box(100, 600, 40, 20));
    fin.clip = box(0, 0, 5, 5);
    // The clip is in the fin's own space, so 5 by 5 counts as 10 by 10 here and ends at x = 30.
    expect(fish.bounds()).toEqual(box(0, 0, 30, 10));
    expect(new SceneNode().bounds()).toEqual(box(0, 0, 0, 0));
  });
});
