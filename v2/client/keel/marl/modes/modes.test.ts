/*
 * Tests the special-shot rules through compiling, player requests, awards and split targets, with
 * one compiled rules object shared by the last three. The tables start from a valid base and
 * override the few fields that matter, so a refusal can be put down to that change. Refusals are
 * matched by their code, which makes the order of checks in the tested code part of what the rows
 * rely on.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../../../../src/primitives';
import { STAMP } from '../testing/MarlTable';
import { marl5009SpecialAwardMessage } from './award';
import { marl5009ModeIntent } from './intent';
import type { Marl5009ModeState } from './mode-state';
import { compileMarl5009SpecialRules } from './rules';
import { validateMarl5009SplitTargets } from './split-targets';

/**
 * Only room type 1 has rows, so a split asked for in room type 2 is refused. The charged row has a
 * fishCount of 0 and the free one 5, which lets the target tests tell the built-in floor of two
 * fish from a configured count.
 */
const row = { roomType: 1, enabled: true, multiple: 2, fishCount: 0, excludedSymbols: [9] };
const source = {
  ...STAMP,
  provenance: 'derived',
  enchant: { enabled: true, normal: 1, advanced: 3, superlative: 5 },
  split: { charge: [row], free: [{ ...row, fishCount: 5 }] },
};
const rules = compileMarl5009SpecialRules(source);

test('compiled rules compile to themselves', () => {
  // The added key must be gone from the result, because toEqual reports an extra key that has a
  // defined value.
  expect(compileMarl5009SpecialRules({ ...rules, secret: 1 })).toEqual(rules);
});

// The spread that applies a change is shallow, so `split` has to be written with both of its
// lists, and `enchant` is spread from the source first. Equal multiples fail because 1 < 1 is
// false.
test.each<[string, Fields, string]>([
  ['equal multiples', { enchant: { ...source.enchant, advanced: 1 } }, 'MARL5009_ENCHANT_ORDER'],
  ['two rows of one room', { split: { charge: [row, row], free: [] } }, 'MARL5009_CONFIG_ROWS'],
  ['a fourth room', { split: { charge: [{ ...row, roomType: 4 }], free: [] } }, 'MARL5009_UINT'],
  ['a symbol twice', { split: { charge: [{ ...row, excludedSymbols: [9, 9] }], free: [] } }, 'MARL5009_DUPLICATE'],
])('rules with %s are refused', (_, fields, code) => {
  expect(() => compileMarl5009SpecialRules({ ...source, ...fields })).toThrow(code);
});

// A string in the last column is the code of a refusal; an object holds the fields that the
// command must have. The row that ends with type 0 starts from a multiple of 5 and gets 1 back, as
// choosing no split resets the enchantment too.
test.each<[string, number, Fields, Partial<Marl5009ModeState>, Fields | string]>([
  ['an enchantment', 49, { multiple: 3 }, {}, { enchantMultiple: 3, splitType: 0 }],
  ['one that isn’t offered', 49, { multiple: 2 }, {}, 'MARL5009_ENCHANT_VALUE'],
  ['a field too many', 49, { multiple: 3, extra: 1 }, {}, 'MARL5009_UNTRUSTED_FIELD'],
  ['an enchantment over a split', 49, { multiple: 3 }, { splitType: 31 }, 'MARL5009_MODE_CONFLICT'],
  ['the end of a split', 49, { multiple: 1 }, { splitType: 31 }, { enchantMultiple: 1, splitType: 0 }],
  ['a split', 61, { type: 31 }, {}, { enchantMultiple: 1, splitType: 31 }],
  ['a split over an enchantment', 61, { type: 31 }, { enchantMultiple: 5 }, 'MARL5009_MODE_CONFLICT'],
  ['a split in a room without', 61, { type: 31 }, { roomType: 2 }, 'MARL5009_MODE_DISABLED'],
  ['a free split without shots', 61, { type: 32 }, { freeShotsRemaining: 0 }, 'MARL5009_FREE_SHOTS_EMPTY'],
  ['no split any more', 61, { type: 0 }, { enchantMultiple: 5 }, { enchantMultiple: 1, splitType: 0 }],
  ['a question', 64, {}, {}, { kind: 'marl-5009-mode-query' }],
])('a player asks for %s', (_, cmd, body, state, answer) => {
  // `as const` keeps splitType a literal 0; widened to number it would no longer fit the state's
  // type.
  const mode = {
    uid: '100',
    roomType: 1,
    enchantMultiple: 1,
    splitType: 0,
    freeShotsRemaining: 2,
    revision: 1,
  } as const;
  // The call is wrapped in a function because toThrow has to make it itself to catch the error.
  const ask = () => marl5009ModeIntent(rules, { ...mode, ...state }, { service: 21, cmd, body, operationId: 'op' });
  if (typeof answer === 'string') expect(ask).toThrow(answer);
  else expect(ask()).toMatchObject({ ...STAMP, operationId: 'op', ...answer });
});

/**
 * By default a fish that may be struck beside the main one: class 1 isn't the class that stays
 * alone, and symbol 2 isn't the excluded 9.
 */
const target = (number: number, fields: Fields = {}) => ({
  fishId: `fish_${number}`,
  symbolId: 2,
  fishClass: 1,
  alive: true,
  inScene: true,
  ...fields,
});

/**
 * The amounts agree: the parts pay 100 + 50 and 30 is unmatched, which makes 180, and the extras
 * 20 + 0 make 20. Changing one amount alone upsets this, as the row with 181 does.
 */
const award = (fields: Fields) => {
  const part = (number: number, rewardUnits: string, extraRewardUnits: string) => ({
    fishId: `fish_${number}`,
    symbolId: 2,
    rewardUnits,
    extraRewardUnits,
  });
  return marl5009SpecialAwardMessage(rules, {
    ...STAMP,
    uid: '100',
    bulletid: '7',
    balanceUnits: '900',
    rewardUnits: '180',
    extraRewardUnits: '20',
    unmatchedRewardUnits: '30',
    parts: [part(1, '100', '20'), part(2, '50', '0')],
    eligibleTargets: [target(1), target(2), target(3)],
    splitType: 31,
    roomType: 1,
    mainFishId: 'fish_1',
    relatedFishIds: ['fish_2', 'fish_3'],
    ...fields,
  });
};

test('a split shot shows all that it struck', () => {
  // fish_3 is related but has no part, so it appears as struck and not as dead. toMatchObject lets
  // objects have further fields, while the arrays must have exactly these lengths.
  expect(award({})).toMatchObject({
    cmd: 42,
    body: {
      weapon_type: 31,
      main_fish_id: '1',
      related_fish: ['2', '3'],
      dead_fish: [{ fish_id: '1', bonus: '100', reward: '20' }, { fish_id: '2' }],
      dead_no_fish: [{ bonus: '30' }],
    },
  });
});

// A key set to undefined still overrides the base in a spread, so the first row really removes the
// 31.
test.each<[string, Fields, string]>([
  ['without a split', { splitType: undefined }, 'MARL5009_NORMAL_AWARD'],
  ['of another amount', { rewardUnits: '181' }, 'MARL5009_AWARD_CONSERVATION'],
  ['for a dead fish', { eligibleTargets: [target(1, { alive: false }), target(2)] }, 'MARL5009_AWARD_TARGET'],
  ['for bullet 0', { bulletid: '0' }, 'MARL5009_ZERO_ID'],
  ['under other rules', { ruleVersion: 'rules-2' }, 'MARL5009_AWARD_RULE'],
])('an award %s is refused', (_, fields, code) => {
  expect(() => award(fields)).toThrow(code);
});

// An undefined code means that the check must pass. Three related fish are too many for 31, whose
// count of 0 is raised to 2, but fit 32 with its count of 5. The changed fields go to fish_4
// alone, and fish_5 is not among the targets.
test.each<[string, 31 | 32, string[], Fields, string | undefined]>([
  ['two at least', 31, ['fish_2', 'fish_3'], {}, undefined],
  ['no more', 31, ['fish_2', 'fish_3', 'fish_4'], {}, 'MARL5009_TARGET_CAP'],
  ['as many as the rule says', 32, ['fish_2', 'fish_3', 'fish_4'], {}, undefined],
  ['the main fish again', 31, ['fish_1'], {}, 'MARL5009_DUPLICATE'],
  ['an excluded symbol', 31, ['fish_4'], { symbolId: 9 }, 'MARL5009_RELATED_TARGET'],
  ['a fish that stays alone', 31, ['fish_4'], { fishClass: 8 }, 'MARL5009_RELATED_TARGET'],
  ['a stranger', 31, ['fish_5'], {}, 'MARL5009_RELATED_TARGET'],
])('a split may take %s', (_, type, related, fourth, code) => {
  const targets = [target(1), target(2), target(3), target(4, fourth)];
  const check = () => validateMarl5009SplitTargets(rules, 1, type, 'fish_1', related, targets);
  // validateMarl5009SplitTargets returns nothing, so for a passing row the bare call is the test:
  // an error would fail it.
  if (code) expect(check).toThrow(code);
  else check();
});
