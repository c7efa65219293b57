/*
 * Translates one second-stage hit into the message that shows it, or into nothing. The event must
 * carry the contract and version of the rules; after that the symbol decides. Pearl and circle
 * fish become a plain capture without winnings, since their feature is paid later, and everything
 * else goes to the award message with its parts. Nothing is stored, so the same hit gives the same
 * choice again.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { CHARGED_SPLIT, CIRCLE_FISH, FREE_SPLIT, PEARL_FISH } from '../../../../src/mirror-marl/specials';
import { fishNumber, readUnits } from '../../../../src/mirror-marl/values';
import { requireValue } from '../../../../src/primitives';
import type { UnitText } from '../../../../src/records/authority';
import { message } from '../../../../src/mirror-marl/messages';
import { marl5009SpecialAwardMessage } from '../modes/award';
import type { Marl5009SpecialRules } from '../modes/rules';
import type { MarlRoomEvent } from '../room-state';
import { killedFish } from '../weapons/events';

export interface Stage2Hit {
  readonly sourceId: MarlSourceId;
  readonly event: MarlRoomEvent;
  readonly uid: string;
  readonly bullet: string;
  readonly balance: UnitText;
  readonly roomType: number | undefined;
}

/** What a hit of the second stage shows: a feature that opens, or the award of an enchanted or split shot. */
export function stage2Impact(rules: Marl5009SpecialRules, hit: Stage2Hit): MirrorMarlMessage | undefined {
  const { sourceId, event, uid, bullet, balance, roomType } = hit;
  const { contract, ruleVersion, symbolId, captured, parts = [], splitType } = event;
  requireValue(contract === rules.contract && ruleVersion === rules.ruleVersion, 'MARL_STAGE2_IMPACT');
  const reward = readUnits(event.reward ?? '0');
  // Nothing is shown only when both are missing: a capture worth 0 and a reward without a capture
  // each go on.
  if (!captured && Number(reward) === 0) return undefined;
  if (symbolId === PEARL_FISH || symbolId === CIRCLE_FISH) {
    // Winnings or parts on such a catch would contradict the payment that follows through the
    // grant, so they fail.
    requireValue(captured && reward === '0' && parts.length === 0, 'MARL_STAGE2_VARIANT_CAPTURE');
    const fish = killedFish(sourceId, fishNumber(event.fishId, 'MARL_STAGE2_VARIANT_CAPTURE'), symbolId, '0');
    return message('capture', { uid, bulletid: bullet, jettonshow: balance, delay_chips: '0', fish_killed: [fish] });
  }
  // Room type and fish ids are added for these two split types alone; for other shots the keys are
  // absent, not undefined.
  const split = splitType === CHARGED_SPLIT || splitType === FREE_SPLIT;
  const { mainFishId, relatedFishIds = [] } = event;
  return marl5009SpecialAwardMessage(rules, {
    contract,
    ruleVersion,
    uid,
    bulletid: bullet,
    balanceUnits: balance,
    rewardUnits: reward,
    extraRewardUnits: event.extraRewardUnits ?? '0',
    unmatchedRewardUnits: event.unmatchedRewardUnits ?? '0',
    parts: parts.map((part) => ({
      fishId: part.fishId,
      symbolId: part.symbolId,
      rewardUnits: part.reward,
      extraRewardUnits: part.extraRewardUnits ?? '0',
      forceMultiple: 1,
    })),
    eligibleTargets: event.eligibleTargets ?? [],
    ...(split && { splitType, roomType, mainFishId, relatedFishIds }),
  });
}
