/*
 * Checks a game's second-stage rules from the catalogue and compiles them, or gives undefined when
 * there are none to use.
 */
import { MARL_CONTRACT } from '../../../../src/mirror-marl/contracts';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { isRecord, requireValue } from '../../../../src/primitives';
import type { CatalogGame } from '../../../../src/records/hall';
import { compileMarl5009SpecialRules, type Marl5009SpecialRules } from '../modes/rules';

/** The second stage's rules, where the game has it and the catalogue says so. */
export function stage2Rules(sourceId: MarlSourceId, game: CatalogGame): Marl5009SpecialRules | undefined {
  const { marlStage2Rules: rules, marlRules } = game;
  // Absent rules are normal and switch the stage off; rules that are present but malformed fail
  // below.
  if (!MARL_TRAITS[sourceId].secondStage || rules === undefined) return undefined;
  const code = 'MARL_STAGE2_RULES';
  requireValue(isRecord(rules) && rules.contract === MARL_CONTRACT && isRecord(marlRules), code);
  const { specialConfig: special, ruleVersion } = rules;
  // The version stands in three places and must agree in all of them, so that special rules are
  // never combined with another version of the game's main rules.
  requireValue(ruleVersion === marlRules.ruleVersion && isRecord(special) && special.ruleVersion === ruleVersion, code);
  return compileMarl5009SpecialRules(special);
}
