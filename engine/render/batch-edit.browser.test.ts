/*
 * Makes random changes to a tree of letter nodes and compares what the stage shows with a plain
 * model after every step. `draw` gives a node its letter as picture and as name, `painted` works
 * out the expected rows from the names, and `seen` reads the stage. The seed is fixed, so a
 * failing step fails again in the same way.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { SceneNode, type Stage } from '../index';
import { letterStage, picture, seen } from '../testing/pictures';

let stage: Stage;
beforeAll(async () => void (stage = await letterStage()));
afterAll(() => stage.destroy());

const COLUMNS = 8;
const ROWS = 6;
const LETTERS = 'rgbymcw';
/** Two files, so that some changes need another picture in the batch. */
const files = ['rgby', 'mcw'].map((letters) => ({ letters, texture: picture(letters) }));

/** A repeatable sequence of numbers from 0 up to a limit. */
function dice(seed: number): (sides: number) => number {
  let state = seed;
  return (sides) => {
    // The product stays far below 2^53, so it is exact. From 7919 the first state is 382,258,049,
    // and `roll(4)` gives 1, which means two changes in the first step.
    state = (state * 48_271) % 2_147_483_647;
    return state % sides;
  };
}

/** A letter that covers two cells beside each other, of one picture or of two. */
function draw(node: SceneNode, roll: (sides: number) => number): void {
  const letter = LETTERS[roll(LETTERS.length)]!;
  const { letters, texture } = files.find((file) => file.letters.includes(letter))!;
  const cell = texture.cut(letters.indexOf(letter) * 10, 0, 10, 10);
  node.name = letter;
  node.draw.clear();
  if (roll(2)) node.draw.image(cell, 0, 0, 20, 10);
  else node.draw.image(cell, 0, 0, 10, 10).image(cell, 10, 0, 10, 10);
}

function letterNode(roll: (sides: number) => number): SceneNode {
  // The column stops at 6, so that both cells of a letter fit into the 8 columns.
  const node = new SceneNode().at(roll(COLUMNS - 1) * 10, roll(ROWS) * 10);
  if (roll(2)) draw(node, roll);
  return node;
}

/** What the stage has to show, painted node by node. */
function painted(root: SceneNode): string[] {
  const rows = Array.from({ length: ROWS }, () => Array.from({ length: COLUMNS }, () => '.'));
  const paint = (node: SceneNode, x: number, y: number, end: number): void => {
    if (!node.visible) return;
    const [column, row] = [(x + node.x) / 10, (y + node.y) / 10];
    // Cutting on the right is enough: children are added at x 0 of their parent, so nothing
    // reaches past a clip's left edge.
    const last = node.clip ? Math.min(end, column) : end;
    if (LETTERS.includes(node.name) && node.name) {
      for (const each of [column, column + 1]) if (rows[row]?.[each] && each <= last) rows[row]![each] = node.name;
    }
    for (const child of node.painted) paint(child, x + node.x, y + node.y, last);
  };
  paint(root, 0, 0, COLUMNS);
  const shown = rows.map((row) => row.join('').replace(/\.+$/, ''));
  while (shown.at(-1) === '') shown.pop();
  return shown;
}

test('whatever comes, goes, hides and moves is painted in its order', { timeout: 60_000 }, () => {
  const roll = dice(7919);
  stage.root.destroyChildren();
  const layers = Array.from({ length: 3 }, () => stage.root.add(new SceneNode()));
  for (let step = 0; step < 300; step++) {
    for (let change = roll(4); change >= 0; change--) {
      const layer = layers[roll(layers.length)]!;
      // An empty layer rolls with 1 rather than 0, as a remainder by 0 is NaN. It finds no child,
      // and a letter is added.
      const child = layer.children[roll(layer.children.length || 1)];
      const action = roll(11);
      if (!child || action < 3) layer.add(letterNode(roll), roll(2) ? undefined : roll(layer.children.length + 1));
      else if (action === 3) child.destroy();
      else if (action === 4) child.visible = !child.visible;
      else if (action === 5) layers[roll(layers.length)]!.add(child);
      else if (action === 6) child.z = roll(3);
      // One letter wide.
      else if (action === 7) child.clip = child.clip ? undefined : { x: 0, y: 0, width: 10, height: 60 };
      else if (action > 8) draw(child, roll);
      else if (roll(4) === 0) layer.visible = !layer.visible;
      else child.add(letterNode(roll)).at(0, 10);
    }
    expect(seen(stage), `step ${step}`).toEqual(painted(stage.root));
  }
});
