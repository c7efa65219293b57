/*
 * Checks how a fish is placed on a small hand-made path, then the finished path table, which is
 * built once when its module loads.
 */
import { expect, test } from 'vitest';
import { placeOnPath } from './path-point';
import { VOSK_PATHS, WD_BOSS_PACE, WD_BOSS_PATHS } from './path-table';

test('a fish swims evenly from node to node, and on past the last one', () => {
  const nodes = [
    { x: 0, y: 0, ms: 1000 },
    { x: 100, y: 0, ms: 2000 },
    { x: 100, y: 400, ms: 0 },
  ];
  const path = { id: 1, nodes, totalMs: 3000 };
  expect(placeOnPath(path, 500)).toEqual({ x: 50, y: 0, heading: 0 });
  // At exactly 1000 ms the first segment is used up, so the heading is already that of the second.
  expect(placeOnPath(path, 1000)).toEqual({ x: 100, y: 0, heading: Math.PI / 2 });
  // 3000 ms into a segment of 2000 is a share of 1.5, hence y = 600.
  expect(placeOnPath(path, 4000)).toMatchObject({ x: 100, y: 600 });
});

test('the boss of 38002 swims the ways that its pages know', () => {
  const ways = WD_BOSS_PATHS.map((id) => VOSK_PATHS.get(id)!);
  expect(ways.map(({ totalMs }) => totalMs / WD_BOSS_PACE)).toEqual([19_875, 21_560, 21_225]);
  expect(ways.map(({ nodes }) => nodes.length)).toEqual([26, 31, 34]);
  expect(ways[0]!.nodes[0]).toMatchObject({ x: -429.49, y: 744.65 });
});

test('every path begins and ends outside the pond', () => {
  // The borders themselves count as outside.
  const isInside = ({ x, y }: { x: number; y: number }) => x > 0 && x < 1920 && y > 0 && y < 1080;
  const seen = [...VOSK_PATHS.values()].filter(({ nodes }) => isInside(nodes[0]!) || isInside(nodes.at(-1)!));
  expect(seen.map(({ id }) => id)).toEqual([]);
});
