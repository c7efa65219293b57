/*
 * Drives the win effects with small made-up tables and hand-picked times, and checks what stands
 * in the medal layer and which shakes were asked for. Each test gets a fresh instance, layer and
 * shake list, while the figures and tables are loaded once for all. The species' last number picks
 * the table row, and so the medal or effect under test. In these clips one unit lasts 10 ms, which
 * is where expected times such as 400 and 600 come from.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { SceneNode, type Label } from '../../../../../engine/index';
import type { Award } from '../../../battle-base/award';
import { setPymCreditScale } from '../../PymCurrency';
import { award } from '../testing/award';
import { BROKEN_FONT, FONT, loadFigures } from '../testing/figures';
import { PymWinEffects } from './PymWinEffects';

const MEDAL = 5;
const PARTIAL = 6;
const medal = (id: number, more = {}) => ({ id, resID: MEDAL, bitmapLabelID: FONT, scoreSlotName: 'FNT', ...more });
/**
 * Table cells hold their plans as JSON text, here one medal without a delay.
 */
const one = (id: number) => JSON.stringify([{ id, elapsedTime: 0 }]);

// The credit scale is shared module state, so it is put back to 1.
afterAll(() => setPymCreditScale(1));
beforeAll(async () => {
  setPymCreditScale(1000);
  const slots = ['FNT'];
  await loadFigures(
    {
      [MEDAL]: { slots, clips: { Start: 10, Loop: 20, End: 10 } },
      [PARTIAL]: { slots, clips: { Start: 10, Loop: 20 } },
    },
    {
      Medal: [
        medal(1),
        medal(2, { bitmapLabelID: BROKEN_FONT }),
        medal(5, { isBonusMedalByOther: true }),
        medal(14, { resID: PARTIAL }),
      ],
      MedalSet: [
        { id: 100, MN_003: one(1) },
        { id: 101, MN_003: one(14) },
        { id: 102, MN_003: one(2) },
        { id: 103, SF_05: one(5) },
        { id: 901, MN_060: one(2) },
      ],
      WinEffectSet: [{ id: 0, MN_003: JSON.stringify([{ odds: '1-9', effectArray: [1, 2], elapsedTime: 50 }]) }],
      Effect: [
        { id: 1, isShowByOther: false },
        { id: 2, isShowByOther: true },
      ],
    },
  );
});

/**
 * Read through a closure, so a test can cover or free the view after the effects were built.
 */
let covered = false;
let layer: SceneNode;
let wins: PymWinEffects;
let shaken: unknown[];
beforeEach(() => {
  covered = false;
  shaken = [];
  layer = new SceneNode();
  wins = new PymWinEffects(
    new SceneNode(),
    (effect, _, self, at) => shaken.push([effect, self, at]),
    layer,
    () => covered,
  );
});

const places = () => layer.children.map(({ x }) => Math.round(x * 0.75));
const boss = (more?: Partial<Award>) => award('dragon7004_100', more);

test('three medals stand beside a cannon, and the fourth takes the first free place', () => {
  // Each call of `boss()` must bring a key of its own, or the later ones would be dropped as
  // already seen.
  for (let i = 0; i < 4; i++) expect(wins.play(boss())).toBe(true);
  wins.tick(0);
  expect(places()).toEqual([310, 210, 410]);
  // Start 10, loop 20 and end 10 make 40 units, so the medals last 400 ms. At 400 the three leave
  // and the fourth takes the middle place within the same tick.
  wins.tick(399);
  expect(places()).toHaveLength(3);
  wins.tick(400);
  expect(places()).toEqual([310]);
});

test('medals of ordinary catches wait for a free view, others come on time', () => {
  covered = true;
  wins.play(boss({ waitForView: true }));
  wins.play(boss());
  wins.tick(10);
  expect(places()).toHaveLength(1);
  covered = false;
  wins.tick(20);
  expect(places()).toHaveLength(2);
});

test('the others see who plays a bonus game, one game after the other', () => {
  // Only the presence of `sourceBonus` is looked at, so an empty object will do.
  const stones = (own: boolean) => award('dragon7004_103', { own, payout: { sourceBonus: {} as never } });
  expect(wins.play(stones(true))).toBe(false);
  wins.play(stones(false));
  wins.play(stones(false));
  wins.tick(0);
  // Its middle plays twice.
  for (const now of [0, 599]) {
    wins.tick(now);
    expect(places()).toHaveLength(1);
  }
  // Here the loop counts twice: 10 + 2 × 20 + 10 = 60 units, or 600 ms. The first game's medal
  // then leaves and the second takes over; until then it waited although two places were free.
  wins.tick(600);
  wins.tick(601);
  expect(places()).toHaveLength(1);
});

test('a medal without an end of its own fades', () => {
  wins.play(award('dragon7004_101'));
  wins.tick(0);
  // This figure has no end clip. Start and loop take 300 ms, then a fade of 250 ms follows, half
  // done after 125.
  wins.tick(300 + 125);
  expect(layer.children[0]!.alpha).toBeCloseTo(0.5);
  wins.tick(300 + 250);
  expect(layer.children).toEqual([]);
});

test.each([
  { species: 'dragon7004_102', shows: ['+2.5'] },
  { species: 'dragon7004_901', shows: [] },
])('where the medal of $species can not be built, $shows shows', ({ species, shows }) => {
  // 2500 at a scale of 1000 reads 2.5. Symbol 901 lies above the limit for plain amounts, so its
  // failed medal leaves nothing.
  wins.play(award(species, { capture: { reward: 2500 } }));
  wins.tick(0);
  expect(layer.children.map((node) => (node as Label).text)).toEqual(shows);
});

test('an effect shakes the sea of whoever may see it, once, where the odds fit', () => {
  const mine = award('dragon7004_0', { payout: { multiple: 5 } });
  wins.play(mine);
  wins.play(mine);
  wins.play(award('dragon7004_0', { own: false, payout: { multiple: 5 } }));
  wins.play(award('dragon7004_0', { payout: { multiple: 10 } }));
  // The odds 1-9 take a multiple of 5 and refuse 10. The winner gets both effects, others only the
  // one marked for them, and the repeated award adds nothing. No tick is needed, as shakes are
  // asked for during `play`.
  expect(shaken).toEqual([
    [1, true, 50],
    [2, true, 50],
    [2, false, 50],
  ]);
});
