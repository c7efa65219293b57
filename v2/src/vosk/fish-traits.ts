/*
 * Reads what the presentation needs to know of a fish from the fish itself and its optional vosk
 * record, and refuses records that contradict the fish or the game. Symbol, level and multiple can
 * come from a fish without a record; the set, formation and bonus flag are read from the record
 * alone. Optional traits are set only when a value is present, so an absent one stays a missing
 * key.
 */
import { isInteger, isRecord, requireValue, type Fields } from '../primitives';
import type { AuthorityFish } from '../records/authority';
import { GROWTH_SYMBOL, hasGrowth } from './fish-settings';
import { isFiniteNumber } from './numbers';
import type { VoskSourceId } from './products';

/** What a fish's symbol and the family's own record of it say. */
export interface VoskFishTraits {
  sourceSymbolId: number;
  /** 1 to 3 for the growing fish, 1 for all others. */
  level: number;
  ruleVersion?: string;
  displayMultiple?: number;
  /** Which set of fish a composite one of 38002 is made of. */
  setFishId?: number;
  formationId?: number;
  isBonus?: boolean;
}

const COMPOSITE_SYMBOLS = [19, 20, 21];
const HIGHEST_FORMATION = 999;

export const isCompositeFish = (sourceId: VoskSourceId, symbolId: number) =>
  sourceId === 38002 && COMPOSITE_SYMBOLS.includes(symbolId);

export function keelVoskFishTraits(sourceId: VoskSourceId, fish: AuthorityFish): VoskFishTraits {
  const { symbolId, vosk } = fish;
  requireValue(isInteger(symbolId), 'KEEL_VOSK_SOURCE_SYMBOL');
  // A fish may lack the record, but one that is there must repeat the fish's own symbol and name
  // its rule version.
  const isOwn =
    vosk === undefined ||
    (isRecord(vosk) && vosk.schema === 1 && vosk.sourceSymbolId === symbolId && isNonEmpty(vosk.ruleVersion));
  requireValue(isOwn, 'KEEL_VOSK_SOURCE_METADATA');
  const traits: VoskFishTraits = { sourceSymbolId: symbolId, level: levelOf(sourceId, fish) };
  if (vosk) traits.ruleVersion = vosk.ruleVersion as string;
  // The record's multiple takes precedence over the fish's, and having neither is allowed.
  const multiple = vosk?.displayMultiple ?? fish.multiple;
  if (multiple !== undefined) {
    requireValue(isFiniteNumber(multiple, Number.MIN_VALUE), 'KEEL_VOSK_DISPLAY_MULTIPLE');
    traits.displayMultiple = multiple;
  }
  return vosk ? Object.assign(traits, setTraits(sourceId, fish, vosk)) : traits;
}

const isNonEmpty = (value: unknown) => typeof value === 'string' && value !== '';

function levelOf(sourceId: VoskSourceId, { symbolId, level, vosk }: AuthorityFish): number {
  const grows = hasGrowth(sourceId) && symbolId === GROWTH_SYMBOL;
  // A growth level in the record of a fish that can't grow is refused, whereas a plain level on
  // such a fish is ignored.
  requireValue(grows || vosk?.growthLevel === undefined, 'KEEL_VOSK_GROWTH_SYMBOL');
  if (!grows) return 1;
  // With 2 in the record and 1 on the fish the level is 2; with neither it is 1.
  const grown = vosk?.growthLevel ?? level ?? 1;
  requireValue(isInteger(grown, 1, 3), 'KEEL_VOSK_GROWTH_LEVEL');
  return grown;
}

/** The set, formation and bonus flag that a fish belongs to. */
function setTraits(sourceId: VoskSourceId, { symbolId, bornAt }: AuthorityFish, vosk: Fields): Partial<VoskFishTraits> {
  const { setFishId, visibleAt, formationId, sourceFormationId, isBonus } = vosk;
  const traits: Partial<VoskFishTraits> = {};
  if (setFishId !== undefined) {
    requireValue(isCompositeFish(sourceId, symbolId) && isInteger(setFishId, 1, 13), 'KEEL_VOSK_COMPOSITION_SYMBOL');
    traits.setFishId = setFishId;
  }
  // The time is checked against the fish's birth but not passed on as a trait.
  requireValue(visibleAt === undefined || isFiniteNumber(visibleAt, bornAt), 'KEEL_VOSK_FISH_VISIBLE_TIME');
  // In 38003 a formationId is refused outright, though a sourceFormationId is still accepted
  // below.
  const isFormation = formationId === undefined || (sourceId !== 38003 && isInteger(formationId, 0, HIGHEST_FORMATION));
  requireValue(isFormation, 'KEEL_VOSK_FORMATION_ID');
  // The source's number wins when both are given. Formation 0 is valid and is kept, as ?? skips
  // just null and undefined.
  const formation = sourceFormationId ?? formationId;
  if (formation !== undefined) {
    requireValue(isInteger(formation, 0, HIGHEST_FORMATION), 'KEEL_VOSK_SOURCE_FORMATION_ID');
    traits.formationId = formation;
  }
  if (isBonus !== undefined) {
    requireValue(typeof isBonus === 'boolean', 'KEEL_VOSK_BONUS_FLAG');
    traits.isBonus = isBonus;
  }
  return traits;
}
