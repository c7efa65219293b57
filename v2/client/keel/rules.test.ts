/*
 * Checks the rule texts against a made-up catalogue. One helper builds the rows of a single game
 * and turns them into a record by label, so that a test can look up a text by its name.
 */
import { expect, test } from 'vitest';
import { keelRuleLines, keelRules } from './rules';
import { catalogGame, catalogue } from './testing/catalogue';

function lines(fields: Record<string, unknown>) {
  const game = catalogGame('fishing_01', { rulesVersion: 'r1', mathVersion: 'm1', ...fields });
  // Labels become keys here, so two rows with one label would fold into one and the row counts
  // below would fall.
  return Object.fromEntries(keelRuleLines(keelRules(catalogue(game)).rooms[0]!));
}

test('players read amounts in coins and rates in per cent', () => {
  const text = lines({
    volatility: 'wild',
    playerPolicy: {
      enabled: true,
      lossTriggerBps: 2000,
      assistBps: 11000,
      winTriggerBps: 1250,
      coolBps: 9000,
      exitBps: 50,
    },
    poolPolicy: {
      enabled: true,
      seedReserve: 5,
      targetReserve: 9,
      riskMode: 'unreserved-soft',
      maxTargetAdjustmentBps: 150,
    },
  });
  expect(text['入场与每炮金币']).toBe('入场至少 100 金币；每炮 0.25 / 0.5 / 1 金币；4 人桌。');
  expect(text['长期理论返还率']).toMatch(/^96\.50%。/);
  expect(text['波动']).toBe('wild');
  expect(text['个人池']).toMatch(
    /初始统计基数 0 金币.*基数 20% 时修正 ×1\.1，净赢达到 12\.5% 时修正 ×0\.9；回到 0\.5% 以内/,
  );
  expect(text['共享池']).toMatch(/最多上下调整 1\.5 个百分点/);
  // An enabled personal pool takes two rows and a disabled one a single row, hence 10 here and 9
  // without any policy.
  expect(Object.keys(text)).toHaveLength(10);
  expect(Object.keys(lines({}))).toHaveLength(9);
});

test('a closed tier is listed as not available, and another schema refused', () => {
  const [tier] = catalogGame('fishing_01').tiers;
  const closed = catalogue(catalogGame('fishing_01', { tiers: [{ ...tier!, enabled: false }] }));
  expect(keelRules(closed).rooms).toMatchObject([{ available: false }]);
  expect(() => keelRules({ ...closed, schema: 2 })).toThrow('RULES_INVALID');
});
