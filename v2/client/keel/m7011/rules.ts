/*
 * Decides from a catalogue entry what may be fired and which bonus fish are off. nativeRuleVersion
 * comes first, since the other functions take its result. Undefined means that no known native
 * rules apply, and then the version switches on neither range shots nor treasure bowls.
 */
import { SOURCE_SPECIAL_CONTRACT } from '../../../src/mirror7011/specials/source-special';
import { BONUS_FISH, BOSS, BOWL_GAMES, CRATE } from '../../../src/mirror7011/specials/symbols';
import { isRecord } from '../../../src/primitives';
import type { CatalogGame } from '../../../src/records/hall';
import { MIRROR7011_BULLET_TYPES } from '../../../src/mirror7011/public-room';
import { MIRROR7011_OWNED_RULES, MIRROR7011_RULES_SCHEMA } from '../../../src/mirror7011/source-state';
import { FREE_SHOT, NORMAL_SHOT, RANGE_SHOT } from '../../../src/mirror7011/weapons';

const CASH_RULES = 'm7011-cash-runtime-v1';

export type M7011RuleVersion = typeof CASH_RULES | typeof MIRROR7011_OWNED_RULES;

/** The treasure bowls of the owned rules. */
const BOWL_SYMBOLS = BOWL_GAMES.map(({ symbolId }) => symbolId);

/** The rules under which the authority steps the bonus games; without them the client does. */
export function nativeRuleVersion({ m7011Rules: rules }: CatalogGame): M7011RuleVersion | undefined {
  // `enabled` must be exactly true; a value such as 1 doesn't count. Rules that don't fit give
  // undefined instead of an error.
  if (!isRecord(rules) || rules.schema !== MIRROR7011_RULES_SCHEMA || rules.enabled !== true) return undefined;
  const { ruleVersion } = rules;
  return ruleVersion === CASH_RULES || ruleVersion === MIRROR7011_OWNED_RULES ? ruleVersion : undefined;
}

/** What a player may ask to fire. */
export const canFire = (bulletType: unknown, ruleVersion: M7011RuleVersion | undefined): boolean =>
  bulletType === RANGE_SHOT ? ruleVersion === MIRROR7011_OWNED_RULES : MIRROR7011_BULLET_TYPES.includes(bulletType);

/**
 * The range shot is listed under the same condition that canFire sets for it.
 */
export const enabledBulletTypes = (game: CatalogGame, ruleVersion: M7011RuleVersion | undefined): number[] => [
  NORMAL_SHOT,
  FREE_SHOT,
  ...(ruleVersion === MIRROR7011_OWNED_RULES ? [RANGE_SHOT] : []),
  ...(game.presentation.paidBulletTypes ?? []),
];

/** Symbols of the bonus fish that are switched off. */
export function disabledSpecials({ presentation }: CatalogGame, ruleVersion: M7011RuleVersion | undefined): number[] {
  const { sourceSpecialContract, enabledSpecialSymbols } = presentation;
  const hasContract = sourceSpecialContract === SOURCE_SPECIAL_CONTRACT;
  // Without the contract the game's own list is ignored and just these two stay on, the same two
  // for which localKind can name a game by itself.
  const enabled: unknown[] =
    hasContract && Array.isArray(enabledSpecialSymbols) ? enabledSpecialSymbols : [BOSS, CRATE];
  const bowls = hasContract && ruleVersion === MIRROR7011_OWNED_RULES ? BOWL_SYMBOLS : [];
  // Under the contract and the owned rules, an empty list switches off the bonus fish but leaves
  // the bowls on, because `bowls` is asked separately.
  return [...BONUS_FISH, ...BOWL_SYMBOLS].filter((symbol) => !enabled.includes(symbol) && !bowls.includes(symbol));
}
