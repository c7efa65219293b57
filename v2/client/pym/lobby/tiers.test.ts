/*
 * Covers the two decisions behind a lobby board: which text a tier's bets become, and which
 * published room a chosen tier leads to. The room cases start from one valid room and change
 * single fields, so each refusal can be traced to one rule.
 */
import { expect, test } from 'vitest';
import type { HallRoom } from '../../../src/records/hall';
import { pymDisplayedBet } from './bet-range';
import { pymLobbySource, resolvePymTier } from './pym-tier-route';

// Zero, negative and non-finite bets are dropped before the range is taken: 100, 50, 100, 200
// gives 50-200, while equal ends print once. The closed tier stays empty although its bet of 1
// would count.
test.each([
  { why: 'lowest to highest, once each', powers: [100, 50, 100, 200], text: '50-200' },
  { why: 'a single bet', powers: [0.01], text: '0.01' },
  { why: 'no bet that counts', powers: [0, -1, Number.NaN, Infinity], text: '' },
  { why: 'a closed tier', powers: [1], available: false, text: '' },
])('a board shows $why', ({ powers, available = true, text }) => {
  expect(pymDisplayedBet({ powers, available })).toBe(text);
});

const shown = {
  productId: 'fishing_08',
  roomTypeId: 'beginner',
  sceneId: 'dragon7001_beginner',
  releaseId: 'r1',
  minimumCoins: '10',
  powers: [10, 50],
  cannonIds: ['1'],
  maxPlayers: 4,
} as HallRoom;

test('a chosen tier leads to its room as it is published now', () => {
  // The name is not among the compared fields, so a renamed room still matches, and the fresh
  // object is returned rather than the one seen earlier.
  const now = { ...shown, name: '改了名字' };
  expect(resolvePymTier('fishing_08', 'beginner', shown, [{ ...now, roomTypeId: 'advanced' }, now])).toBe(now);
  // "toString" is inherited by plain objects, so only the own-property check keeps it from being
  // taken for a product.
  expect(['fishing_01', 'fishing_02', 'fishing_00', 'toString'].map(pymLobbySource)).toEqual([
    7003,
    7004,
    undefined,
    undefined,
  ]);
});

// Fields are compared as JSON, which makes the order of bets count. A foreign `before` is refused
// before the published rooms are looked at.
test.each([
  { why: 'another order of bets', rooms: [{ ...shown, powers: [50, 10] }], sentence: '场次规则已更新' },
  { why: 'another scene', rooms: [{ ...shown, sceneId: 'dragon7001_advanced' }], sentence: '场次规则已更新' },
  { why: 'two rooms', rooms: [shown, shown], sentence: '配置重复' },
  { why: 'no room', rooms: [], sentence: '已关闭' },
  {
    why: "another product's room",
    before: { ...shown, productId: 'fishing_01' },
    rooms: [shown],
    sentence: '场次不匹配',
  },
])('$why keeps the player out', ({ before = shown, rooms, sentence }) => {
  expect(() => resolvePymTier('fishing_08', 'beginner', before, rooms)).toThrow(sentence);
});
