/*
 * Checks an award against the shot's rules and targets, then writes it as one of two messages.
 * `readParts` matches each part with an eligible target, `requireConserved` compares the sums with
 * the event's totals, and only then does the split type choose the message. All amounts stay
 * decimal texts in the output; a broken rule throws and nothing is sent.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { message } from '../../../../src/mirror-marl/messages';
import { readDecimal, readFishNumber, readNumberId, readUint } from './checks';
import { readSplitType, type Marl5009SpecialRules } from './rules';
import { requireSplitType, validateMarl5009SplitTargets } from './split-targets';

/** The award of an enchanted or split shot. What is `unknown` is the authority's and read here. */
export interface Marl5009SpecialAward {
  readonly contract: unknown;
  readonly ruleVersion: unknown;
  readonly uid: unknown;
  readonly bulletid: unknown;
  readonly balanceUnits: unknown;
  readonly rewardUnits: unknown;
  /**
   * Contained in the reward, not added to it.
   */
  readonly extraRewardUnits: unknown;
  /**
   * The part of the reward that belongs to no killed fish.
   */
  readonly unmatchedRewardUnits: unknown;
  readonly parts: unknown;
  readonly eligibleTargets: unknown;
  readonly splitType?: unknown;
  readonly roomType?: unknown;
  readonly mainFishId?: unknown;
  readonly relatedFishIds?: unknown;
}

const MAX_TARGETS = 512;

/** 21/42 for a split shot, 21/14 for any other. */
export function marl5009SpecialAwardMessage(
  rules: Marl5009SpecialRules,
  event: Marl5009SpecialAward,
): MirrorMarlMessage {
  const isOwn = event.contract === rules.contract && event.ruleVersion === rules.ruleVersion;
  requireValue(isOwn, 'MARL5009_AWARD_RULE');
  const common = {
    uid: readNumberId(event.uid),
    bulletid: readNumberId(event.bulletid),
    jettonshow: readDecimal(event.balanceUnits),
    delay_chips: '0',
  };
  const unmatched = readDecimal(event.unmatchedRewardUnits);
  const killed = readParts(event);
  requireConserved(event, killed, unmatched);

  const { splitType, mainFishId, relatedFishIds, roomType } = event;
  if (splitType === undefined) {
    // Without a split type there is no place in the message for unmatched money or related fish,
    // so their presence is refused rather than lost.
    const isPlain = unmatched === '0' && mainFishId === undefined && relatedFishIds === undefined;
    requireValue(isPlain, 'MARL5009_NORMAL_AWARD');
    return message('capture', { ...common, fish_killed: killed });
  }
  const type = requireSplitType(readSplitType(splitType));
  const isRelated = roomType !== undefined && mainFishId !== undefined && Array.isArray(relatedFishIds);
  requireValue(isRelated, 'MARL5009_SPLIT_RELATION');
  // The relation between main fish, related fish and targets is checked before any of it is copied
  // into the message.
  validateMarl5009SplitTargets(rules, roomType, type, mainFishId, relatedFishIds, event.eligibleTargets);
  return message('weaponAward', {
    ...common,
    weapon_type: type,
    main_fish_id: readFishNumber(mainFishId),
    related_fish: (relatedFishIds as unknown[]).map(readFishNumber),
    dead_fish: killed,
    dead_no_fish: unmatched === '0' ? [] : [{ fish_id: '0', type: 0, bonus: unmatched, reward: '0' }],
  });
}

interface KilledRow extends Fields {
  readonly bonus: string;
  /** The part of the bonus that the shot's mode brought. */
  readonly reward: string;
}

/**
 * Indexes the targets by fish number, then takes one out for each part. The order of the parts is
 * kept, and targets that no part names are simply left over.
 */
function readParts({ parts, eligibleTargets: targets }: Marl5009SpecialAward): KilledRow[] {
  const isBounded = [parts, targets].every((list) => Array.isArray(list) && list.length <= MAX_TARGETS);
  requireValue(isBounded, 'MARL5009_TARGET_LIMIT');
  const eligible = new Map<string, Fields>();
  for (const target of targets as unknown[]) {
    // A null or other non-record becomes an empty one, so reading its fields can't raise a
    // TypeError and the field checks decide.
    const fields = isRecord(target) ? target : {};
    const number = readFishNumber(fields.fishId);
    requireValue(!eligible.has(number), 'MARL5009_DUPLICATE');
    eligible.set(number, fields);
  }
  return (parts as unknown[]).map((part) => {
    const { fishId, symbolId, rewardUnits, extraRewardUnits, forceMultiple } = isRecord(part) ? part : {};
    const number = readFishNumber(fishId);
    const target = eligible.get(number);
    // The symbol must be identical to the target's, so a part can't name an eligible fish under
    // another symbol.
    const isHit = target?.alive === true && target.inScene === true && target.symbolId === symbolId;
    // Taken out, so that no fish is awarded twice.
    requireValue(isHit && eligible.delete(number), 'MARL5009_AWARD_TARGET');
    const bonus = readDecimal(rewardUnits);
    const reward = readDecimal(extraRewardUnits);
    // The mode's share lies within the bonus: 20 of 70 passes, 80 of 70 doesn't.
    requireValue(Number(reward) <= Number(bonus), 'MARL5009_EXTRA_SUBSET');
    return {
      fish_id: number,
      type: readUint(symbolId, 1),
      bonus,
      reward,
      ...(forceMultiple !== undefined && { force_mul: readUint(forceMultiple, 1) }),
    };
  });
}

function requireConserved(event: Marl5009SpecialAward, killed: readonly KilledRow[], unmatched: string): void {
  // BigInt keeps the sums exact beyond 2^53, where plain numbers would round and could hide a
  // difference.
  const reward = BigInt(readDecimal(event.rewardUnits));
  const extra = BigInt(readDecimal(event.extraRewardUnits));
  const sum = (column: 'bonus' | 'reward') => killed.reduce((total, row) => total + BigInt(row[column]), 0n);
  // Parts of 50 and 20 with 10 unmatched need a reward of 80. If the mode brought 5 and 0 of them,
  // the extra reward must be 5.
  const isConserved = sum('bonus') + BigInt(unmatched) === reward && sum('reward') === extra && extra <= reward;
  requireValue(isConserved, 'MARL5009_AWARD_CONSERVATION');
}
