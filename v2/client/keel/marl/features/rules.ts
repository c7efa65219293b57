import { readUnits } from '../../../../src/mirror-marl/values';
import { isMarlSource, type MarlSourceId } from '../../../../src/mirror-marl/sources';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { UnitText } from '../../../../src/records/authority';
import type { CatalogFish, CatalogGame } from '../../../../src/records/hall';
import { readStamp } from './checks';

const MAX_UINT = 2 ** 32 - 1;

/** The family rules that the catalogue publishes for a game, when it does. */
export function originalMarlRules(sourceId: number, { marlRules }: CatalogGame): Fields | undefined {
  if (marlRules === undefined) return undefined;
  requireValue(isMarlSource(sourceId) && isRecord(marlRules), 'MARL_RULES');
  readStamp(marlRules);
  return marlRules;
}

/** Some games count certain awards from a base that each tier has. */
export function marlFixedAwardBase(sourceId: MarlSourceId, game: CatalogGame, tierId: string): UnitText | undefined {
  const rules = originalMarlRules(sourceId, game);
  if (!rules || !MARL_TRAITS[sourceId].tierBases) return undefined;
  const { fixedAwardBaseUnitsByTier: bases } = rules;
  requireValue(isRecord(bases) && Object.hasOwn(bases, tierId), 'MARL_FIXED_AWARD_TIER');
  const base = readUnits(bases[tierId]);
  requireValue(isInteger(Number(base), 2, MAX_UINT), 'MARL_FIXED_AWARD_BASE');
  return base;
}

/** The class that the games sort a fish by, where the catalogue names one. */
export function marlCatalogClass(sourceId: number, game: CatalogGame, { marlFishClass }: CatalogFish) {
  if (!originalMarlRules(sourceId, game) || marlFishClass === undefined) return undefined;
  requireValue(isInteger(marlFishClass, 1, 1002), 'MARL_FISH_CLASS');
  return marlFishClass;
}
