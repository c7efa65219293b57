import { integer, requireValue } from '../../primitives';
import { allocate } from '../../projection/allocate';
import type { PymSourceSpecialResult, PymStageFish } from '../../records/pym-capture';
import { liveKind } from './special-split';

/** A real fish that a special capture of 7003 took with it. */
export interface ChainTarget {
  fishId: string;
  generation: number;
  symbolId: number;
  multiple: number;
  x: number;
  y: number;
}

export const MAX_CHAIN_TARGETS = 64;

/** Fish above this multiple are out of a chain's reach: lightning (106), bubble (107). */
export const CHAIN_CEILINGS = { 106: 40, 107: 20 } as const;

export const chainCeiling = (symbolId: number): number | undefined =>
  (CHAIN_CEILINGS as Readonly<Record<number, number>>)[symbolId];

/** Shows the total of a 7003 chain over the fish that it really took, in proportion to their multiples. */
export function sourceSpecialLiveChain(
  result: PymSourceSpecialResult,
  targets: readonly ChainTarget[],
): PymSourceSpecialResult {
  const ceiling = chainCeiling(result.symbolId);
  requireValue(
    liveKind(result.sourceId, result.symbolId) === 'chain' && ceiling && targets.length <= MAX_CHAIN_TARGETS,
    'OMBREL_CHAIN_RESULT',
  );
  const taken = new Set<string>();
  for (const { fishId, generation, symbolId, multiple, x, y } of targets) {
    requireValue(fishId && !taken.has(fishId) && Number.isFinite(x) && Number.isFinite(y), 'OMBREL_CHAIN_TARGET');
    taken.add(fishId);
    integer(generation);
    integer(symbolId, 0, 99);
    integer(multiple, 1, ceiling);
  }
  return {
    ...result,
    provenance: 'authoritative-live-chain-total-preserving',
    stages: [{ index: 0, reward: result.totalReward, fish: liveFish(result.eventId, result.totalReward, targets) }],
  };
}

/** The fish of a live result, each with its share of the total. */
export function liveFish(eventId: string, total: number, targets: readonly ChainTarget[]): PymStageFish[] {
  if (targets.length === 0) return [];
  const shares = allocate(
    total,
    targets.map(({ multiple }) => multiple),
  );
  return targets.map(({ fishId, generation, symbolId, x, y }, index) => ({
    displayId: `${eventId}:live:${index}`,
    symbolId,
    displayOnly: true,
    reward: shares[index]!,
    worldFishId: fishId,
    generation,
    x,
    y,
  }));
}
