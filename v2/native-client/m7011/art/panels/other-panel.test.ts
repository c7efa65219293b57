/*
 * Drives the panel by hand with chosen frame times instead of a clock. Records go in through
 * `observe` or the constructor, touches are clicked on the pockets, and the picks, sounds, nodes
 * and pointer turns that come out are compared. The art consists of bare nodes and clips that last
 * 1000 ms.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import { MIRROR7011_JACKPOT_MODE } from '../../../../src/mirror7011/source-state';
import type { M7011BitmapFont } from '../package/letters';
import { boardOf, still } from '../testing/ui-nodes';
import { M7011OtherPanel, type PanelRoomArt } from './M7011OtherPanel';
import type { M7011OtherPanelArt, M7011PanelKind } from './panel-art';

const numbers = (count: number, name: string) =>
  Array.from({ length: count }, (_, i) => `${name}_${String(i + 1).padStart(2, '0')}`);
const POCKETS = numbers(5, 'GoldenPocket');
const SCORES = numbers(5, 'Bonus_RedPocket_Score');

const panel: M7011OtherPanelArt = {
  art: boardOf(...POCKETS, ...SCORES),
  intro: still(1),
  idle: still(1),
  out: still(1),
  targets: POCKETS,
  scores: SCORES,
  pointers: [],
  // There are no clips for single parts, so nothing stretches a step beyond its least time.
  part: () => undefined,
};
const font: M7011BitmapFont = {
  size: 20,
  glyphs: new Map(Array.from('0123456789.,', (each) => [each, { advance: 10, x: 0, y: 0 }])),
};
const sums = {
  art: boardOf('Bonus_Grand', 'Bonus_TotalWin'),
  clips: new Map([
    ['Bonus_Grand', still(1)],
    ['Bonus_TotalWin', still(1)],
  ]),
  font: 'plain',
};
const FIELDS = numbers(10, 'Bonus_Wheel_Board');
const faces = (field: string) => ['', '/Board', '/Board/Board_G', '/Board/Board_R'].map((part) => field + part);
const wheel: M7011OtherPanelArt = {
  ...panel,
  art: boardOf('Pointer', ...FIELDS.flatMap(faces)),
  targets: FIELDS,
  scores: [],
  pointers: ['Pointer'],
};
const panels = new Map<M7011PanelKind, M7011OtherPanelArt>([
  ['gold-draw', panel],
  ['roulette', wheel],
]);
/**
 * No font is known by id here, so the panel keeps no labels.
 */
const set = { panels, fonts: new Map() };
const art = {
  camera: { width: 1564, height: 640 },
  fonts: new Map([['plain', font]]),
  tableBonus: { ownerWin: sums, otherWin: sums },
  ownerPanels: set,
  otherPanels: set,
} as unknown as PanelRoomArt;

const stage = (index: number, choice?: number) => ({
  index,
  reward: '10000',
  options: 5,
  defaultChoice: 0,
  ...(choice !== undefined && { choice }),
});
/**
 * Each number is the pick of one stage. None or one leaves the game at a choice; two end it, and
 * `stage` then lies past the last.
 */
const special = (...choices: number[]) =>
  ({
    id: 'one',
    kind: 'gold-draw',
    phase: choices.length > 1 ? 'ended' : 'choice',
    stage: choices.length,
    revision: choices.length,
    totalReward: '20000',
    stages: [stage(0, choices[0]), stage(1, choices[1])],
    sourceResult: {},
  }) as unknown as Mirror7011Special;

function open() {
  const picks: number[] = [];
  const heard: number[] = [];
  const parent = new SceneNode();
  const owner = { choose: (_: unknown, index: number) => picks.push(index), sound: (id: number) => heard.push(id) };
  const shown = new M7011OtherPanel(parent, art, 'gold-draw', special(), 782, 0, 10000, owner);
  const touch = (pocket: number) =>
    [...shown.node.walk()]
      .find(({ name }) => name === POCKETS[pocket])!
      .children.find(({ name }) => name === 'touch')!
      .click();
  return { shown, picks, heard, touch, parent };
}

test('a player opens one pocket after the other, never the same twice, and sees the sum in the end', () => {
  const { shown, picks, heard, touch, parent } = open();
  touch(1);
  // The intro lasts until 1000, so the touches before the first tick and at 900 count for nothing.
  shown.tick(900, true);
  touch(1);
  expect(picks).toEqual([]);
  shown.tick(1000, true);
  touch(1);
  expect(picks).toEqual([1]);

  shown.observe(special(1));
  // Pocket 1 begins to open at 1100, and a touch meanwhile is ignored. At 2100 it is done: pocket
  // 1 is refused because it is open, pocket 3 is taken.
  shown.tick(1100, true);
  touch(2);
  shown.tick(2100, true);
  touch(1);
  touch(3);
  expect(picks).toEqual([1, 3]);

  shown.observe(special(1, 3));
  // The second pocket opens at 2200 and is done at 3200, where the sum's board joins the panel
  // under the parent.
  shown.tick(2200, true);
  shown.tick(3200, true);
  expect(parent.children.map(({ name }) => name)).toEqual(['panel gold-draw', 'board']);
  // The room forgets it meanwhile.
  shown.tick(6300, false);
  // The end counts from 3200: after 3100 ms the panel still stands, after 3200 ms it is gone
  // together with the board.
  expect(shown.node.destroyed).toBe(false);
  shown.tick(6400, false);
  expect([shown.node.destroyed, parent.children.length]).toEqual([true, 0]);
  // One sound for the panel, one for each of the two pockets and one from the sum's board.
  expect(heard).toEqual([23008, 23002, 23002, 21019]);
});

test('a bonus game that is taken away takes its panel along', () => {
  const { shown, parent } = open();
  // At 1500 the intro is over but the game is still at a choice, so losing it removes the panel at
  // once.
  shown.tick(1500, false);
  expect([shown.node.destroyed, parent.children.length]).toEqual([true, 0]);
});

test('a wheel’s pointer stops after seven seconds where the authority has said, and the jackpot lights up there', () => {
  const jackpot = { jackpotMode: MIRROR7011_JACKPOT_MODE, jackpotTier: 'grand', jackpotWin: '10000' };
  // The pick is 1 but the stop is 3, which shows that the pointer goes by `pointerStopIndices`.
  const won: Mirror7011Special = {
    ...special(1),
    kind: 'roulette',
    phase: 'ended',
    stages: [{ ...stage(0, 1), options: 10 }],
    sourceResult: { wheelList: [Array(10).fill(5)], pointerStopIndices: [3], ...jackpot },
  };
  const heard: number[] = [];
  const owner = { choose: () => {}, sound: (id: number) => heard.push(id) };
  const shown = new M7011OtherPanel(new SceneNode(), art, 'roulette', won, 782, 0, 10000, owner);
  const named = (name: string) => Array.from(shown.node.walk()).filter((node) => node.name === name);
  // There is one Board_R for each field, so the position in this list stands for the field's
  // number.
  const lit = () => named('Board_R').flatMap(({ visible }, field) => (visible ? field : []));
  shown.tick(1000, true);
  // The spin begins at 1000, so 7900 is 6900 ms into it and 8000 is the full seven seconds.
  shown.tick(7900, true);
  expect([lit(), heard]).toEqual([[], [22007, 22003]]);
  shown.tick(8000, true);
  // Eight full turns and three fields of 36 degrees each make 2988.
  expect([lit(), heard, named('Pointer')[0]!.rotation]).toEqual([[3], [22007, 22003, 22006], 8 * 360 + 3 * 36]);
});

test('a plain wheel that pays in several turns has one pointer for all of them', () => {
  const won: Mirror7011Special = {
    ...special(1),
    kind: 'roulette',
    phase: 'ended',
    stages: [0, 1].map((index) => ({ ...stage(index, 0), options: 10 })),
    sourceResult: { pointerStopIndices: [3, 5] },
  };
  const shown = new M7011OtherPanel(new SceneNode(), art, 'roulette', won, 782, 0, 10000);
  const pointer = Array.from(shown.node.walk()).find(({ name }) => name === 'Pointer')!;
  // The first spin begins at 1000 and stands by 8400. At 8500 its rest is over and the second
  // begins, which stands by 15900.
  const turns = [1000, 8400, 8500, 15_900].map((now) => (shown.tick(now, true), pointer.rotation));
  expect([turns[1], turns[3]]).toEqual([8 * 360 + 3 * 36, 8 * 360 + 5 * 36]);
});
