/*
 * Checks what an accepted split of a boss's payout shows, and with which error code a broken one
 * is refused.
 */
import { expect, test } from 'vitest';
import { projectKeelVoskBossDisplay } from './boss-display';

/**
 * The amounts agree at both levels: 75000 and 25000 make 100000, and the points' 5000 and 20000
 * make the 25000. Each refused case below can therefore break one rule alone.
 */
const split = {
  schema: 1,
  ruleVersion: 'rule-1',
  sourceSymbolId: 22,
  baseUnits: '75000',
  welfareUnits: '25000',
  totalUnits: '100000',
  bps: [
    { x: 10, y: 20, p: '5000' },
    { x: 30, y: 40, p: '20000' },
  ],
};
const capture = {
  sourceId: 38002,
  sourceSymbolId: 22,
  captured: true,
  free: false,
  rootUnits: '100000',
  costUnits: '10000',
  ownerSessionId: 'session_0',
  eventSessionId: 'session_0',
  fishId: 'fish_1',
  split,
};

test('a boss shows its catch and its welfare share apart', () => {
  expect(projectKeelVoskBossDisplay(capture)).toMatchObject({
    applied: true,
    captureUnits: '75000',
    rate: 7.5,
    welfareReward: '2.5',
    source: { bp: 2.5, bps: [{ p: 0.5 }, { p: 2 }] },
    contract: { totalUnits: '100000', rewardDelta: '0' },
  });
  // Without a split the whole 100000 counts as the catch, so the rate is 100000 / 10000 = 10
  // rather than 7.5.
  expect(projectKeelVoskBossDisplay({ ...capture, split: undefined })).toMatchObject({ applied: false, rate: 10 });
});

// The code tells which check refused. The far point, for one, carries the full 25000, so only its
// position can be at fault.
test.each([
  ['points that miss a unit', { split: { ...split, bps: [{ x: 0, y: 0, p: '24999' }] } }, 'POINTS'],
  ['shares that are more than was paid', { split: { ...split, baseUnits: '80000' } }, 'TOTAL'],
  ['a free shot', { free: true }, 'SCOPE'],
  ['another player’s shot', { eventSessionId: 'session_1' }, 'OWNER'],
  ['two names for its rules', { split: { ...split, version: 'rule-2' } }, 'IDENTITY'],
  ['a point far off', { split: { ...split, bps: [{ x: 20_001, y: 0, p: '25000' }] } }, 'POSITION'],
])('refuses a split with %s', (_, change, code) => {
  expect(() => projectKeelVoskBossDisplay({ ...capture, ...change })).toThrow(`KEEL_VOSK_BOSS_DISPLAY_${code}`);
});
