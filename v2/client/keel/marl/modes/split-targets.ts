/*
 * Decides whether the fish struck by a split shot were allowed, given the list of eligible ones.
 * Ids become fish numbers first; then the main fish is looked up, and its class helps to set how
 * many others may follow. Success returns nothing, and a failure reports the first rule broken in
 * this order.
 */
import type { SplitType } from '../../../../src/mirror-marl/specials';
import { WEAPON_CLASS } from '../../../../src/mirror-marl/weapons';
import { isInteger, isRecord, requireValue } from '../../../../src/primitives';
import { readFishNumber, readUint, requireAllDiffer } from './checks';
import { splitRow, type Marl5009SpecialRules } from './rules';

/** A fish that a split shot could have struck. */
interface SplitTarget {
  readonly number: string;
  readonly symbolId: number;
  readonly fishClass: number;
}

const MAX_TARGETS = 512;
/** This class takes no part in a split. */
const SINGLE_CLASS = 8;

/**
 * Keeps 0 away from splitRow, which would take anything but the charged type for the free split.
 */
export function requireSplitType(type: SplitType): Exclude<SplitType, 0> {
  requireValue(type !== 0, 'MARL5009_SPLIT_TYPE');
  return type;
}

/** Checks which fish a split shot struck beside its main one. Whether they still live is not asked. */
export function validateMarl5009SplitTargets(
  rules: Marl5009SpecialRules,
  roomType: unknown,
  type: Exclude<SplitType, 0>,
  mainFishId: unknown,
  relatedFishIds: unknown,
  eligibleTargets: unknown,
): void {
  const { fishCount, excludedSymbols } = splitRow(rules, type, readUint(roomType, 1, 3));
  // The length is tested before any target is read, so an oversized list is refused without going
  // through it.
  const isBounded = Array.isArray(eligibleTargets) && eligibleTargets.length <= MAX_TARGETS;
  requireValue(isBounded && Array.isArray(relatedFishIds), 'MARL5009_TARGET_LIMIT');
  const main = readFishNumber(mainFishId);
  const targets = eligibleTargets.map(readTarget);
  const targetOf = (number: string) => targets.find((target) => target.number === number);
  // Fish are compared by number after reading; a second entry for one fish would otherwise be
  // hidden by find.
  requireValue(new Set(targets.map(({ number }) => number)).size === targets.length, 'MARL5009_TARGET');
  const struck = targetOf(main);
  requireValue(struck, 'MARL5009_MAIN_TARGET');

  const related = relatedFishIds.map(readFishNumber);
  // With the main fish in the list, it can't be struck again as a related one.
  requireAllDiffer([main, ...related]);
  // A fishCount of 0 gives 2 and one of 5 gives 5. A main fish of the single class gives 0, so it
  // must be struck alone.
  const most = struck.fishClass === SINGLE_CLASS ? 0 : Math.max(2, fishCount);
  requireValue(related.length <= most, 'MARL5009_TARGET_CAP');
  const others = related.map((number) => {
    const target = targetOf(number);
    const isOpen = target && target.fishClass !== SINGLE_CLASS && !excludedSymbols.includes(target.symbolId);
    requireValue(isOpen, 'MARL5009_RELATED_TARGET');
    return target;
  });
  // Counts the related fish alone: a main fish of this class doesn't use up the one place.
  const weapons = others.filter(({ fishClass }) => fishClass === WEAPON_CLASS).length;
  requireValue(weapons <= 1, 'MARL5009_WEAPON_TARGET_CAP');
}

function readTarget(target: unknown): SplitTarget {
  // A target that isn't an object is read as {} and fails on its missing symbolId. Both flags must
  // be present as booleans, although their values are dropped.
  const { fishId, symbolId, fishClass, alive, inScene } = isRecord(target) ? target : {};
  const isKnown = isInteger(symbolId, 1) && isInteger(fishClass, 1);
  requireValue(isKnown && typeof alive === 'boolean' && typeof inScene === 'boolean', 'MARL5009_TARGET');
  return { number: readFishNumber(fishId), symbolId, fishClass };
}
