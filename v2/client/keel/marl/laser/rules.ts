/*
 * Decides whether a game has the laser and, if it does, holds the catalogue's rules to the agreed
 * terms. Rules that deviate throw; they don't count as switched off.
 */
import { MARL_LASER_TERMS } from '../../../../src/mirror-marl/laser-terms';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { readLabel } from '../../../../src/mirror-marl/values';
import { isRecord, requireValue } from '../../../../src/primitives';
import type { CatalogGame } from '../../../../src/records/hall';

export type MarlLaser5004Rules = typeof MARL_LASER_TERMS & { readonly ruleVersion: string };

export function compileMarlLaser5004Rules(value: unknown): MarlLaser5004Rules {
  const code = 'MARL_LASER_RULES';
  requireValue(
    isRecord(value) && Object.entries(MARL_LASER_TERMS).every(([term, agreed]) => value[term] === agreed),
    code,
  );
  // Built from the agreed terms, so unknown fields of the catalogue fall away and only the version
  // is taken from it.
  return { ...MARL_LASER_TERMS, ruleVersion: readLabel(value.ruleVersion, code) };
}

/** The laser's rules, where the catalogue has it. */
export function laserRules(sourceId: MarlSourceId, { marlLaser5004Rules: rules }: CatalogGame) {
  // Only missing rules or `enabled` being exactly false switch it off. A null goes on to be
  // compiled and throws.
  const isOff = !MARL_TRAITS[sourceId].laser || rules === undefined || (isRecord(rules) && rules.enabled === false);
  return isOff ? undefined : compileMarlLaser5004Rules(rules);
}
