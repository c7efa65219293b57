/*
 * Groups the catalogue's flat list of rooms into games, with one tier for each room.
 */
import { keelRules, type RuleLine } from '../../client/keel/rules';
import { ruleLines } from '../../client/rule-lines';

export interface RuleTier {
  readonly name: string;
  readonly lines: readonly RuleLine[];
}

/** A game's published rules, tier by tier. */
export interface RuleGame {
  readonly name: string;
  readonly tiers: RuleTier[];
}

export function readRuleGames(catalog: unknown): { revision: string; games: RuleGame[] } {
  const { revision, rooms } = keelRules(catalog);
  const games = new Map<string, RuleGame>();
  for (const row of rooms) {
    // The first row of a product names the game and fixes its place; later rows only add tiers,
    // even when other products stand between.
    const game = games.get(row.productId) ?? { name: row.productName, tiers: [] };
    games.set(row.productId, game);
    game.tiers.push({ name: row.name, lines: ruleLines(row) });
  }
  return { revision, games: [...games.values()] };
}
