/*
 * Turns a 7003 source capture and its victims into a staged result that shows the source's reward.
 * Victims are checked first, then the reward is shared out by their multiples, and the fish with
 * their shares are dealt to the stages. A firecracker's critical is placed last, because it has to
 * avoid where the finished stages explode.
 */
import { isInteger, requireValue } from '../../primitives';
import type { PymCapture, PymSourceSpecialResult, PymStage } from '../../records/pym-capture';
import { sum } from '../../numeric/sum';
import { isCriticalMultiple } from '../bonus/plan';
import { EXPLOSIONS, projectFirecrackerCriticalPlacement } from './firecracker';
import { chainCeiling, liveFish, MAX_CHAIN_TARGETS, type ChainTarget } from './live-chain';
import { specialCode } from './special-split';
import { speciesSymbol } from './species';

const INVALID = 'KEEL_PYM_LIVE_SPECIAL_BINDING';
const FIRECRACKER = 105;
const SPECIES = /^dragon7003_(?:105|106|107)$/;
/**
 * One or two digits only, so another special such as 105 can't be a victim.
 */
const VICTIM = /^dragon7003_[0-9]{1,2}$/;

/** Shows the total of a 7003 firecracker or chain over the real fish that it took. */
export function projectKeelPymLiveSpecial(
  source: PymCapture,
  victims: readonly PymCapture[],
  eventId: string,
): PymSourceSpecialResult {
  const { species, fishId, reward } = source;
  requireValue(SPECIES.test(species) && eventId && isInteger(reward) && victims.length <= MAX_CHAIN_TARGETS, INVALID);
  const symbolId = speciesSymbol(species);
  // Starting with the source's own id refuses it as a victim, along with any fish listed twice.
  const taken = new Set([fishId]);
  const targets = victims.map((victim) => {
    requireValue(!taken.has(victim.fishId), INVALID);
    taken.add(victim.fishId);
    // Symbol 105 has no ceiling, so a firecracker's victims may have any multiple from 1 up.
    return targetOf(victim, chainCeiling(symbolId));
  });
  const firecracker = symbolId === FIRECRACKER;
  const stages = deal(reward, firecracker ? EXPLOSIONS : 1, liveFish(eventId, reward, targets));
  return {
    schema: 1,
    eventId,
    sourceId: 7003,
    symbolId,
    code: specialCode(7003, symbolId)!,
    totalReward: reward,
    rewardAlreadyIncluded: true,
    provenance: firecracker
      ? 'authoritative-live-firecracker-total-preserving'
      : 'authoritative-live-chain-total-preserving',
    stages,
    ...(firecracker &&
      isCriticalMultiple(source.payout.critical?.multiple) && {
        firecrackerCritical: projectFirecrackerCriticalPlacement(eventId, stages, source),
      }),
  };
}

function targetOf({ fishId, generation, species, payout, reward, x, y }: PymCapture, ceiling?: number): ChainTarget {
  const { multiple } = payout;
  // A victim's reward must be 0, since the source's reward already covers it and would otherwise
  // be shown twice.
  requireValue(
    fishId && isInteger(generation) && VICTIM.test(species) && isInteger(multiple, 1, ceiling) && reward === 0,
    INVALID,
  );
  requireValue(Number.isFinite(x) && Number.isFinite(y), INVALID);
  return { fishId, generation, symbolId: speciesSymbol(species), multiple, x, y };
}

/** The fish go to the stages in turn; without fish each stage shows an even share. */
function deal(total: number, count: number, fish: PymStage['fish']): PymStage[] {
  return Array.from({ length: count }, (_, index) => {
    // With three stages, five fish go 0 and 3, 1 and 4, then 2. Each fish lands in exactly one
    // stage, so no share is lost or doubled.
    const own = fish.filter((_, place) => place % count === index);
    // The first stages take the remainder: 8 over three gives 3, 3 and 2.
    const even = Math.floor(total / count) + (index < total % count ? 1 : 0);
    return { index, reward: fish.length > 0 ? sum(own.map(({ reward }) => reward)) : even, fish: own };
  });
}
