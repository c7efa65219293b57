/*
 * Tests the countdown of higher pay on small hand-made trees of nodes instead of the game's art.
 * The trees carry the names that the preparation looks up, so a changed name there makes
 * `openRoom` fail. Messages give their times in seconds, while draws and catches use milliseconds.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { blankMarlArt } from '../testing/blank-marl-art';
import { prepareMarl5009ProfitAdd } from './Marl5009ProfitAdd';

/** A node with children, by their names. */
function tree(name: string, ...children: SceneNode[]): SceneNode {
  const node = new SceneNode(name).size(100, 20);
  for (const child of children) node.add(child);
  return node;
}

const texts = () => [tree('val'), tree('time')];
const ownView = () =>
  tree(
    'profitAddProgress',
    tree('New Sprite', ...texts()),
    tree('New ProgressBar', tree('bar', tree('loading_guang'))),
  );

async function openRoom() {
  // The clip's `draw` does nothing; the tests read only where its node was put.
  const clip = { node: new SceneNode('glow'), duration: 1, draw() {} };
  const { art, written } = blankMarlArt(5009, {
    battleNode: async () => ownView(),
    prefabNode: async () => tree('New Node', tree('word02_profitAdd'), ...texts()),
    originalClip: async () => clip,
  });
  const hud = new SceneNode();
  const profit = await prepareMarl5009ProfitAdd(
    art,
    hud,
    [0, 1, 2, 3].map(() => new SceneNode()),
  );
  return { profit, hud, written: () => Array.from(written.values()), glow: clip.node };
}

const opens = (start: number, end: number, addition = 15) => ({
  addition,
  addition_start_time: String(start),
  addition_end_time: String(end),
});

test('a time that pays more is counted down, and its bar shrinks', async () => {
  const { profit, hud, written, glow } = await openRoom();
  profit.update(opens(10, 40), 'me', 0, 9000);
  profit.draw(9500, 'me');
  // The window is stored but starts at 10,000, so nothing shows yet.
  expect(hud.children[0]!.visible).toBe(false);
  profit.draw(27_660, 'me');
  // 12,340 ms are left: 13 seconds when rounded up, and a bar of 124, from which the glow stands
  // 24.4 back.
  expect([written(), Math.round(glow.x + 24.4)]).toEqual([['15:', '13'], 124]);
  profit.draw(40_000, 'me');
  // The draw at the end deleted the window, so even a catch dated before the end finds none.
  expect([hud.children[0]!.visible, profit.logo('me', 39_000)]).toEqual([false, false]);
});

test('the first catch of such a time says nothing of it, all later ones do', async () => {
  const { profit } = await openRoom();
  const logos = () => [1, 2].map(() => profit.logo('me', 15_000));
  // 31 seconds are more than `readAddition` accepts, so no window opens.
  profit.update(opens(10, 41), 'me', 0, 9000);
  expect(logos()).toEqual([false, false]);
  for (let twice = 0; twice < 2; twice++) {
    profit.update(opens(10, 40), 'me', 0, 9000);
    expect(logos()).toEqual([false, true]);
    // Deletes the window together with its `hasCaught`, so the second round starts with a silent
    // first catch again.
    profit.update({ addition: 0 }, 'me', 0, 15_000);
  }
});
