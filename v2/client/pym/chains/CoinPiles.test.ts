/*
 * Checks how the amounts of coin piles stack and hide, with empty nodes in place of the art, so
 * that only the label positions matter.
 */
import { expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import type { ChainStage } from './ChainStage';
import { CoinPiles } from './CoinPiles';

vi.mock('../art', async (original) => ({
  ...(await original<object>()),
  // `add` looks for this row and leaves without a label when it finds none.
  dragonData: () => ({ MovieClipData: [{ id: 202 }] }),
  dragonMovie: () => ({ node: new SceneNode(), tick: () => {}, dispose: () => {} }),
}));

test('amounts of explosions at one place stand above each other, and give way to the total', () => {
  const labels: SceneNode[] = [];
  const amount = () => {
    const label = new SceneNode().size(80, 60);
    labels.push(label);
    return label;
  };
  const piles = new CoinPiles({ root: new SceneNode(), key: 'f', amount } as unknown as ChainStage);
  // The places near 600 overlap; 900 lies apart, so its label stays as high as the first.
  for (const x of [600, 610, 900, 620]) piles.add({ x, y: 300 }, 50, 0, 0);
  const [first, second, apart, third] = labels.map(({ y }) => y) as [number, number, number, number];
  expect(apart).toBe(first);
  expect([first - second, second - third].every((way) => way > 40)).toBe(true);
  piles.sumUp();
  expect(labels.some(({ visible }) => visible)).toBe(false);
});
