import { MARL_LASER5004_CONTRACT } from '../../../../src/mirror-marl/contracts';
import { readLabel } from '../../../../src/mirror-marl/values';
import { isRecord, requireValue } from '../../../../src/primitives';
import type { CatalogGame } from '../../../../src/records/hall';

/** How the laser of 5004 is funded. There is one way only; a client that knew another would show wrong charges. */
const TERMS = {
  contract: MARL_LASER5004_CONTRACT,
  provenance: 'derived',
  enabled: true,
  budgetBps: 200,
  ordinaryTargetBps: 7800,
  chargeCostOdds: 500,
  maxGrantCostOdds: 5000,
  durationMs: 3000,
} as const;

export type MarlLaser5004Rules = typeof TERMS & { readonly ruleVersion: string };

export function compileMarlLaser5004Rules(value: unknown): MarlLaser5004Rules {
  const code = 'MARL_LASER_RULES';
  requireValue(isRecord(value) && Object.entries(TERMS).every(([term, agreed]) => value[term] === agreed), code);
  return { ...TERMS, ruleVersion: readLabel(value.ruleVersion, code) };
}

/** The laser's rules, where the catalogue has it. */
export function laserRules(sourceId: number, { marlLaser5004Rules: rules }: CatalogGame) {
  const isOff = sourceId !== 5004 || rules === undefined || (isRecord(rules) && rules.enabled === false);
  return isOff ? undefined : compileMarlLaser5004Rules(rules);
}
