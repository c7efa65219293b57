/*
 * Checks how the captures of one impact are split into chains: which fish a chain takes, what
 * total it reports and which sources get no chain. Small builders make captures and authority
 * accounts whose amounts agree unless a case overrides them. Plans are matched in part, so fields
 * absent from an expectation go unchecked.
 */
import { expect, test } from 'vitest';
import type { PymCapture, PymPayout, PymSourceSpecialResult } from '../../../src/records/pym-capture';
import { ombrelChainPlans } from './ombrelChainPlans';

const capture = (fishId: string, symbol: number, payout: object = {}, more: Partial<PymCapture> = {}): PymCapture => ({
  fishId,
  species: `dragon7003_${symbol}`,
  generation: 1,
  x: 100,
  y: 100,
  reward: 10,
  cause: 'lightning',
  projectileId: 'shot',
  payout: { multiple: 5, ...payout } as PymPayout,
  ...more,
});

const result = (provenance: PymSourceSpecialResult['provenance'], fish: object[], totalReward = 10) => ({
  sourceSpecialResult: {
    schema: 1,
    eventId: 'event',
    sourceId: 7003,
    symbolId: 106,
    code: 'SF_35',
    totalReward,
    rewardAlreadyIncluded: true,
    provenance,
    stages: [{ index: 0, reward: 10, fish }],
  },
});

const shown = (more: object = {}) => ({ displayId: 'd', symbolId: 3, displayOnly: true, reward: 10, ...more });
const LIVE = 'authoritative-live-chain-total-preserving';
const SHOWN = 'total-preserving-migration-presentation';
const critical = { critical: { multiple: 3, baseReward: 3 } };

test('without an account of the authority a chain takes the rest of its shot, and no fish is taken twice', () => {
  // The lightning comes first and claims 'a', so 10 + 10 = 20 and the bubbles keep just their own
  // 10. Another projectile, a cause outside bomb and lightning, or a critical payout each keeps a
  // fish from being taken.
  const plans = ombrelChainPlans([
    capture('lightning', 106),
    capture('a', 3),
    capture('bubbles', 107),
    capture('other shot', 3, {}, { projectileId: 'other' }),
    capture('direct hit', 3, {}, { cause: 'shot' }),
    capture('critical', 3, critical),
  ]);
  expect(plans).toMatchObject([
    { kind: 106, total: 20, targets: [{ fishId: 'a' }] },
    { kind: 107, total: 10, targets: [] },
  ]);
});

test('an account with real fish shows them where they were, one without them around the middle', () => {
  const [live] = ombrelChainPlans([
    capture('f', 106, { ...critical, ...result(LIVE, [shown({ worldFishId: 'w', generation: 2, x: 7, y: 8 })]) }),
  ]);
  // The live provenance lets a critical source have a chain. Its reward becomes 0 because the
  // stages hold it, while the total stays 10.
  expect(live).toMatchObject({ eventId: 'event', total: 10, source: { reward: 0 }, stageRewards: [10] });
  expect(live!.targets).toMatchObject([{ species: 'dragon7003_3', reward: 10, x: 7, y: 8, worldFishId: 'w' }]);
  const [display] = ombrelChainPlans([capture('f', 106, result(SHOWN, [shown()]))]);
  // Index 0 has angle 0 and radius 100, so x is 640 + 100 and y is 320 + 0.
  expect(display!.targets).toMatchObject([{ x: 740, y: 320, displayOnly: true }]);
});

test.each([
  { why: 'is critical without one', payout: critical },
  { why: "has one that doesn't add up", payout: result(LIVE, [], 11) },
  { why: 'opens a bonus game', payout: { sourceBonus: {} } },
])('a fish that $why has no chain, and no other chain takes it', ({ payout }) => {
  // The bubbles pass over 'f' because its species is itself a chain source, even though it got no
  // plan.
  expect(ombrelChainPlans([capture('f', 106, payout), capture('g', 107)])).toMatchObject([{ kind: 107, targets: [] }]);
});
