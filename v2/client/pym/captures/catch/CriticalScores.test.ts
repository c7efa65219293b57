/*
 * Plays critical scores through the capture effects on a bare layer, with a small pack of one
 * figure, one font and one score row. The tests then read the layer's children, for the place of
 * the score and for its opacity as `tick` moves the time on, and compare the effect that the call
 * answers.
 */
import { beforeAll, expect, test } from 'vitest';
import { FishingPerspective } from '../../../../../client/src/room/FishingPerspective';
import { SceneNode } from '../../../../../engine/index';
import { award } from '../testing/award';
import { FONT, loadFigures } from '../testing/figures';
import { PymCaptureEffects } from './PymCaptureEffects';

const FIGURE = 1;
/**
 * The lists go by the multiples 3, 7 and 10. The fonts end after two entries, so a multiple of 10
 * finds no label and gives no score, although it has a figure.
 */
const SCORE = {
  id: 3,
  componentName: 'CriticalScoreComponent',
  randomBitmapIDArrayBySelf: [FONT, FONT],
  randomBitmapIDArrayByOther: [FONT, FONT],
  dragonBonesIDArray: [0, FIGURE, FIGURE],
  randomSoundIDArray: [0, 0, 0],
  slotName: 'FNT',
  effectID: 9,
  isAlphaByOther: true,
};

beforeAll(() =>
  loadFigures(
    { [FIGURE]: { slots: ['FNT'], clips: { score: 50 } } },
    { Score: [SCORE], ScoreSet: [{ id: 7, SF_15: '[{"id":3,"elapsedTime":100}]' }] },
  ),
);

function captureEffects(layer: SceneNode): PymCaptureEffects {
  return new PymCaptureEffects({
    parent: layer,
    coinParent: layer,
    criticalParent: layer,
    perspective: () => new FishingPerspective(),
    creditPoint: (seat) => seat,
    rewardObscured: () => false,
  });
}

test("a critical's score can be read where the fish itself can't", () => {
  const layer = new SceneNode();
  const capture = { x: 20, y: 700 };
  const caught = award('dragon7001_7', { capture, payout: { critical: { multiple: 7, baseReward: 10 } } });
  captureEffects(layer).playOriginalCriticalScore(caught);
  // Both coordinates are out of range: 20 is raised to the left limit, 700 is lowered to the
  // bottom one.
  expect(layer.children).toMatchObject([{ x: 270, y: 440 }]);
});

test.each([
  { why: 'shows, and names its effect', species: 'dragon7001_7', multiple: 7, effect: 9, alpha: 1 },
  { why: 'of another player is pale', species: 'dragon7001_7', multiple: 7, own: false, effect: 9, alpha: 0.5 },
  { why: 'without a font for its multiple is left to others', species: 'dragon7001_7', multiple: 10 },
  { why: 'that the pack has none for is left to others', species: 'dragon7001_8', multiple: 7 },
])("a critical's score $why", ({ species, multiple, own = true, effect, alpha }) => {
  const layer = new SceneNode();
  const effects = captureEffects(layer);
  const caught = award(species, { own, payout: { critical: { multiple, baseReward: 10 } } });
  expect(effects.playOriginalCriticalScore(caught)).toBe(effect);
  // The times lie on both sides of each change: the entry's delay ends at 100, and the clip runs
  // for 500 ms after that, so 600 is the first moment without it.
  const shown = [0, 99, 100, 599, 600].map((now) => {
    effects.tick(now);
    return layer.children.filter(({ visible }) => visible).map((node) => node.alpha);
  });
  expect(shown).toEqual(alpha === undefined ? [[], [], [], [], []] : [[], [], [alpha], [alpha], []]);
});
