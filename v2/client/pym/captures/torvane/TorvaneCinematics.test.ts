/*
 * Drives the cinematics by hand through play and tick, with small figures and tables, and checks
 * what is visible by the positions of its parts. The tables are loaded once, while each test
 * starts with a fresh layer and nothing covered. The clock is just the number given to tick, so
 * delays and clip lengths can be added up exactly.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { award } from '../testing/award';
import { FONT, loadFigures } from '../testing/figures';
import { TorvaneCinematics } from './TorvaneCinematics';

const MOVIE = 1;
const MEDAL = 2;

beforeAll(() => {
  // Plan cells hold JSON text, here a list with a single entry.
  const plan = (elapsedTime: number, more = {}) => JSON.stringify([{ id: 1, elapsedTime, ...more }]);
  return loadFigures(
    {
      [MOVIE]: { slots: ['Base', 'Sum'], clips: { Win_3: 100, Win_7: 100 } },
      [MEDAL]: { slots: ['FNT'], clips: { Start: 10, Loop: 20, End: 10 } },
    },
    {
      CinematicsSet: [{ id: 301, SF_15: plan(3000) }],
      Cinematics: [{ id: 1, componentName: 'NewTorvaneFXCinematicsComponent' }],
      NewTorvaneConfig: [
        {
          id: 1,
          resID: MOVIE,
          animationName: 'Win_{0}',
          ambientLightFadeTime: 100,
          ambientLightImg: 0,
          firstMedalID: 1,
          secondMedalIDArray: [1, 1, 1],
          passMedalIDArray: [1, 1, 1],
          bitmapLabelID: FONT,
          scoreSlotName: 'Base',
          totalWinSlotName: 'Sum',
        },
      ],
      Medal: [
        { id: 1, resID: MEDAL, bitmapLabelID: FONT, scoreSlotName: 'FNT', componentName: 'NormalMedalComponent' },
      ],
      MedalSet: [{ id: 301, MN_003: plan(500, { odds: '1-20' }) }],
    },
  );
});

let layer: SceneNode;
/**
 * The room reads this through a closure, so a test can change it after the cinematics are built.
 */
let covered: boolean;
let cinematics: TorvaneCinematics;
beforeEach(() => {
  covered = false;
  layer = new SceneNode();
  cinematics = new TorvaneCinematics(layer, { rewardObscured: () => covered, obscured: () => false });
});

const dragon = (more = {}) => award('dragon7004_301', more);
/**
 * The default reward fits the payout, 7 times 100. Another reward breaks that match.
 */
const critical = (reward = 700, more = {}) =>
  dragon({ capture: { reward }, payout: { critical: { multiple: 7, baseReward: 100 } }, ...more });

/** What shows, by the places of its parts. */
const seen = () =>
  layer.children.map(({ children }) => children.filter(({ visible }) => visible).map(({ x, y }) => `${x},${y}`));

test('a medal brings the win to the middle, the movie plays there, and a medal takes the sum back', () => {
  expect(cinematics.play(critical())).toBe(true);
  // The delay puts the movie at 3000, and its clip of 100 lasts until 4000. At 2900 the first
  // medal is halfway between 240,525 and 640,360. The closing medal's 10, 20 and 10 take another
  // 400, so the layer is empty at 4400.
  const course = [0, 2500, 2900, 3000, 3999, 4000, 4300, 4400].map((now) => {
    cinematics.tick(now);
    return [seen()[0]?.join(' '), cinematics.blocking];
  });
  expect(course).toEqual([
    ['', true],
    ['240,525', true],
    ['440,442.5', true],
    ['640,360 640,360', true],
    ['640,360', true],
    ['640,360', false],
    ['240,525', false],
    [undefined, false],
  ]);
});

test('while a movie plays, another critical shows its medal alone', () => {
  cinematics.play(critical());
  cinematics.play(critical(700, { now: 1000, own: false }));
  // This is 2550 after the second capture, so its medal is out while the first movie still runs.
  cinematics.tick(3550);
  expect(cinematics.evidence()).toMatchObject({ movies: 1, passes: 1 });
  expect(seen()).toEqual([['640,360'], ['240,525']]);
});

test.each([
  { why: 'a sum that is not the multiple', caught: () => critical(699) },
  { why: 'a weapon without a medal', caught: () => dragon({ type: 5 }) },
  { why: 'a multiple beyond the odds', caught: () => dragon({ payout: { multiple: 21 } }) },
])('$why is left to others', ({ caught }) => {
  expect(cinematics.play(caught())).toBe(false);
  // A refused award must not leave an empty node in the layer.
  expect(layer.children).toEqual([]);
});

test('a plain medal waits for a free view and then plays its whole life, beside those that are there', () => {
  covered = true;
  cinematics.play(dragon());
  cinematics.play(dragon());
  // Far beyond the delay of 500, so just the cover can be holding the medals back.
  cinematics.tick(5000);
  expect(seen()).toEqual([[], []]);
  covered = false;
  cinematics.tick(6000);
  expect(
    seen()
      .map(([place]) => Math.round(Number(place?.split(',')[0]) * 0.75))
      .toSorted(),
  ).toEqual([210, 310]);
  // The life of 400 counts from 6000, when the view became free, and not from the capture.
  cinematics.tick(6399);
  expect(layer.children).toHaveLength(2);
  cinematics.tick(6400);
  expect(layer.children).toEqual([]);
});
