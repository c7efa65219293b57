/*
 * Tests which lanterns the contract accepts, where their bubbles rest, and how the effects play a
 * purple lantern to its end. Each case starts as rows of amounts, from which one helper builds a
 * whole award, so the contract, the stages and the reward agree unless a case overrides the
 * reward. The figures and tables are loaded once, before the first test, with clip lengths small
 * enough for a whole lantern to play in simulated time. No real clock is involved: the last test
 * passes its own times to `tick`.
 */
import { beforeAll, expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import type { PymLantern } from '../../../../src/records/pym';
import { setPymCreditScale } from '../../PymCurrency';
import { award } from '../testing/award';
import { FONT, loadFigures } from '../testing/figures';
import { lanternContract } from './lantern-contract';
import { lanternPoints } from './lantern-points';
import type { LanternRow } from './lantern-row';
import { TorvaneLanternEffects } from './TorvaneLanternEffects';

const FLYING = 1;
const FLOWER = 2;
const BALL = 3;
const MEDAL = 4;

const config = {
  firstShiftDB: FLYING,
  purpleDB: FLOWER,
  blueBallDB: BALL,
  yellowBallDB: BALL,
  yellowOdds: 1000,
  labelID: FONT,
  upgradeLabelID: FONT,
  medalID: 1,
  flyToCenterShiftTime: 0,
  flyToMedalShiftTime: 0,
  flyToMedalIntervalTime: 100,
  upgradeRandomTime: [0, 0],
  notifyMedalElapsedTime: 0,
  collectElapsedTime: 0,
  mainBeforeShiftTime: 0,
  ambientLightFadeTime: 1,
  ambientLightImg: 0,
  areaWidth: 150,
  areaHeight: 130,
  boundaryWidth: 140,
  boundaryHeight: 100,
  excludePoints: [8],
  upgradePoints: [1],
} satisfies LanternRow;

/** Rows of final amounts; purple lanterns show half of them first. */
function lantern(rows: number[][], { reward = rows.flat().reduce((sum, win) => sum + win, 0), event = 'event' } = {}) {
  // A second row is what makes a lantern purple. [[50], [10, 30]] begins as [[25], [5, 15]], while
  // the single row [[10, 20, 30]] begins with its final amounts.
  const purple = rows.length > 1;
  const begin = rows.map((row) => row.map((win) => (purple ? win / 2 : win)));
  const contract: PymLantern = {
    flag: true,
    flagPurple: purple,
    flagBang: false,
    awardFinalWin: rows,
    awardBeginWin: begin,
    awardFinalOdds: rows,
    awardBeginOdds: begin,
    rewardAlreadyIncluded: true,
  };
  const fish = (row: number, win: number, i: number) => ({
    displayId: `${row}:${i}`,
    symbolId: 104,
    displayOnly: true as const,
    reward: win,
  });
  const stages = rows.map((row, index) => ({
    index,
    reward: row.reduce((sum, win) => sum + win, 0),
    fish: row.map((win, i) => fish(index, win, i)),
  }));
  const result = {
    schema: 1 as const,
    eventId: event,
    lantern: contract,
    sourceId: 7004 as const,
    symbolId: 104,
    code: 'SF_19',
    totalReward: reward,
    rewardAlreadyIncluded: true as const,
    provenance: 'total-preserving-migration-presentation' as const,
    stages,
  };
  // The same reward goes into the capture and into the result's total. By default it is the sum of
  // all rows; a case that passes 61 for rows worth 60 breaks just that sum.
  return award('dragon7004_104', { capture: { reward }, payout: { sourceSpecialResult: result } });
}

/**
 * One row of equal bubbles worth 10 each, wrapped in an outer array so that two calls can be
 * spread into two rows.
 */
const bubbles = (count: number) => [Array.from({ length: count }, () => 10)];

test.each([
  { why: 'bubbles that add up', rows: [[10, 20, 30]], fits: true },
  { why: 'bubbles that miss the reward', rows: [[10, 20, 30]], reward: 61, fits: false },
  { why: 'two rows that grow', rows: [[10], [20]], fits: true },
  { why: 'too many in a row', rows: bubbles(13), fits: false },
  { why: 'too many in all', rows: [...bubbles(10), ...bubbles(9)], fits: false },
])('$why: $fits', ({ rows, reward, fits }) => {
  // A case without a reward passes none, so the helper's sum applies. The refused cases have 13
  // bubbles in one row and 10 + 9 = 19 in all; twelve in a row are accepted, as the next test
  // relies on.
  expect(lanternContract(lantern(rows, { ...(reward && { reward }) }).capture) !== undefined).toBe(fits);
});

test('bubbles rest apart from each other, at the same places for everybody; those that grow have their own', () => {
  const places = (rows: number[][], event = 'event') => {
    const contract = lanternContract(lantern(rows).capture)!;
    // The stub hands out cells 6 and 10 for the bubbles that grow. Rounding to whole numbers lets
    // places be compared as strings.
    return lanternPoints(config, () => [6, 10], contract, event).map(({ x, y }) => `${x.toFixed()},${y.toFixed()}`);
  };
  const plain = places(bubbles(12));
  expect(new Set(plain).size).toBe(12);
  expect(places(bubbles(12))).toEqual(plain);
  // The event's id seeds the places, so another event must spread the same twelve bubbles
  // differently.
  expect(places(bubbles(12), 'another')).not.toEqual(plain);
  // Cells 6 and 10, at both ends of the middle row.
  expect(places([[10], [20]]).toSorted()).toEqual(['1040,360', '240,360']);
});

beforeAll(() => {
  // With a scale of 1 the counter's text equals the raw amounts, which the last test compares.
  setPymCreditScale(1);
  const balls = { slots: ['Blue_FNT', 'Purple_FNT'], clips: { In: 10, Loop: 10, Upgrade: 20, Upgrade_Loop: 10 } };
  return loadFigures(
    {
      [FLYING]: { clips: { Purple_Start: 10 } },
      [FLOWER]: { clips: { Split2_toA: { frames: 100, events: { 10: 'bubble', 20: 'bubble', 50: 'upgrade' } } } },
      [BALL]: balls,
      [MEDAL]: { slots: ['FNT'], clips: { Start: 10, End: 10 } },
    },
    {
      BigLanternCinamaticsConfig: [config],
      Medal: [{ id: 1, resID: MEDAL, bitmapLabelID: FONT, scoreSlotName: 'FNT', soundID: 0 }],
    },
  );
});

test('a purple lantern counts its bubbles up to the reward, the smallest first, and goes', () => {
  const layer = new SceneNode();
  const effects = new TorvaneLanternEffects(layer);
  // Shown first as 25, 5 and 15, these grow to 50, 10 and 30, together 90.
  const caught = lantern([[50], [10, 30]]);
  // Playing the same award again still answers true, but it is counted as a duplicate and adds no
  // second lantern.
  expect([effects.play(caught), effects.play(caught)]).toEqual([true, true]);
  const texts = (node: SceneNode): string[] => [node.name, ...node.children.flatMap(texts)];
  const counted = new Set<string>();
  let now = 0;
  // Runs until the layer is empty, with 5000 as a stop for a lantern that never goes. The lantern
  // must be in the layer before the first tick, or the loop would not run at all.
  for (; layer.children.length > 0 && now < 5000; now += 20) {
    effects.tick(now);
    const medal = layer.children[0]?.children.at(-1);
    // Names are gathered from the whole subtree, and only those made of digits alone count as
    // amounts.
    for (const text of medal ? texts(medal) : []) if (/^\d+$/.test(text)) counted.add(text);
  }
  // A set keeps the order of first appearance, so this checks the sequence too: 0, then 10, 10 +
  // 30 = 40, and 40 + 50 = 90, although 50 stands in the first row.
  expect([...counted].slice(-4)).toEqual(['0', '10', '40', '90']);
  expect(effects.evidence()).toMatchObject({ purple: 1, bubbles: 3, upgrades: 3, collected: 3, duplicates: 1 });
  expect(now).toBeLessThan(3000);
});
