import { keelRuleLines, keelRules, type RuleLine } from '../../client/keel/rules';

export interface RuleTier {
  readonly name: string;
  readonly lines: readonly RuleLine[];
}

/** A game's published rules, tier by tier. */
export interface RuleGame {
  readonly name: string;
  readonly tiers: RuleTier[];
}

const UNKNOWN: RuleLine = ['当前状态', '该场次未提供可核对的参数，不能据此判断实际概率。'];

export function readRuleGames(catalog: unknown): { revision: string; games: RuleGame[] } {
  const { revision, rooms } = keelRules(catalog);
  const games = new Map<string, RuleGame>();
  for (const row of rooms) {
    const game = games.get(row.productId) ?? { name: row.productName, tiers: [] };
    games.set(row.productId, game);
    const lines = row.available ? keelRuleLines(row) : [UNKNOWN];
    game.tiers.push({ name: row.name, lines: [['规则版本', row.releaseId], ...lines] });
  }
  return { revision, games: [...games.values()] };
}
