/*
 * Checks how auto-fish cells are placed and which fish can be chosen, against the real styles in
 * MARL_GAMES, so an edited style can break these numbers as well as edited code. The last test
 * needs no style and tries the matching of word names.
 */
import { expect, test } from 'vitest';
import { mostAlike } from '../../../../src/mirror-marl/art/auto-fish';
import { MARL_GAMES } from '../../games';
import { cellCentre, contentSize } from './cells';
import { choosable, iconName } from './choice';

const styleOf = (game: 5001 | 5004 | 5009) => MARL_GAMES[game].autoFish!;

test('cells stand in lines, or in one strip', () => {
  const { selection, candidates } = styleOf(5009);
  expect(cellCentre(styleOf(5001).candidates!, 4)).toEqual({ x: 720.5, y: 58.5 });
  expect(cellCentre(selection, 6)).toEqual({ x: 341.5, y: 240.5 });
  const view = { width: 300, height: 300 };
  expect(contentSize(selection, 11, view)).toEqual({ width: 1106.5, height: 475.5 });
  // An empty list still counts the room of one cell, and here the view is the larger.
  expect(contentSize(candidates!, 0, view)).toEqual({ width: 300, height: 300 });
});

test.each([
  { game: 5001, order: [25, 7, 5] },
  { game: 5004, order: [5, 7, 25] },
  { game: 5009, order: [107, 7, 25, 5] },
] as const)('game $game lists what can be chosen in its own order', ({ game, order }) => {
  // Fish 9 pays nothing and 26 lies above the ordinary kinds, so neither is listed; 107 gets in
  // just where the style names it as rare.
  const rates = { 5: 2, 7: 40, 25: 30, 26: 90, 107: 80, 9: 0 };
  const catalog = Object.entries(rates).map(([id, rate]) => ({ fishId: Number(id), rate }));
  expect(choosable(styleOf(game), catalog).map(({ fishId }) => fishId)).toEqual(order);
});

test('fish that look alike are listed once', () => {
  // The rates become 2, 3 and 4, so the row dropped is the second fish 5, with rate 4.
  const catalog = [5, 7, 5].map((fishId, i) => ({ fishId, rate: 2 + i }));
  expect(choosable(styleOf(5004), catalog)).toEqual(catalog.slice(0, 2));
});

test('rare fish are shown as those that they are made from', () => {
  expect([iconName(styleOf(5009), 108), iconName(styleOf(5009), 8), iconName(styleOf(5001), 108)]).toEqual([
    '4',
    '8',
    '108',
  ]);
});

test('a word is known by how it ends, whatever the game calls itself', () => {
  const theirs = ['deep_tip_01', 'deep_tip_02', 'deep_zidongbuyu'];
  const found = ['lorva_help_text02', 'lorva_help_zidongbuyu', 'lorva_help_text07'].map((name) =>
    mostAlike(name, theirs),
  );
  expect(found).toEqual(['deep_tip_02', 'deep_zidongbuyu', undefined]);
});
