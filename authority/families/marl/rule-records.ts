import { MARL_CONTRACT } from '../../../v2/src/mirror-marl/contracts';
import { MARL_LASER_TERMS } from '../../../v2/src/mirror-marl/laser-terms';
import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import { MARL_TRAITS } from '../../../v2/src/mirror-marl/traits';
import type { Fields } from '../../../v2/src/primitives';
import type { TierOf } from '../../../v2/src/primitives/tiers';

/** Names the rules that rows and events follow; a client refuses a feature that changes them. */
export const RULE_VERSION = 'keel-marl-1';

/** What all rows and events of the family's features carry. */
export const STAMP = { contract: MARL_CONTRACT, ruleVersion: RULE_VERSION } as const;

export const LASER = { ...MARL_LASER_TERMS, ruleVersion: RULE_VERSION } as const;

/** How special shots are charged. */
export const ENCHANTS = { normal: 1, advanced: 3, superlative: 5 } as const;
export const SPLIT = { multiple: 2, fishCount: 3 } as const;

const splitRows = [1, 2, 3].map((roomType) => ({ roomType, enabled: true, ...SPLIT, excludedSymbols: [] }));

const SPECIAL_SHOTS = {
  ...STAMP,
  provenance: 'derived',
  enchant: { enabled: true, ...ENCHANTS },
  split: { charge: splitRows, free: splitRows },
};

const TIER_BASES: Readonly<Record<TierOf<5004>, string>> = {
  beginner: '1000',
  intermediate: '10000',
  advanced: '100000',
};

/** The rule records that the catalogue publishes with a game: they turn the client's features on. */
export function marlRuleRecords(sourceId: MarlSourceId): Fields {
  const { festival, laser, secondStage, tierBases } = MARL_TRAITS[sourceId];
  return {
    marlRules: { ...STAMP, ...(tierBases && { fixedAwardBaseUnitsByTier: TIER_BASES }) },
    ...(laser && { marlLaser5004Rules: LASER }),
    ...(festival === 'own' && { marlTanabataRules: { ruleVersion: RULE_VERSION } }),
    ...(secondStage && { marlStage2Rules: { ...STAMP, specialConfig: SPECIAL_SHOTS } }),
  };
}
