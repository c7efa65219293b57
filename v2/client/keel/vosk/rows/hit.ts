import { coins, sourceCredits } from '../../../../src/numeric/money';
import { fail } from '../../../../src/primitives';
import type { AuthorityFish, AuthorityRewardPart, UnitText } from '../../../../src/records/authority';
import { GROWTH_SYMBOL, hasGrowth } from '../../../../src/vosk/fish-settings';
import type { VoskHit } from '../../../../src/vosk/records';
import { costUnits, type VoskMemory } from '../memory';
import type { VoskEvent } from '../room-state';
import { sceneFish } from './fish';

export type HitPart = Pick<AuthorityRewardPart, 'fishId' | 'position'> & { reward?: UnitText };

/** One fish of an impact, a stage or a capture. It must have been seen before. */
export function hitOf(
  memory: VoskMemory,
  part: HitPart,
  event: Pick<VoskEvent, 'at' | 'captured' | 'fishId' | 'growthLevel'>,
  level: number,
): VoskHit {
  const { fishId, reward = '0', position } = part;
  const known = memory.fish.get(fishId) ?? fail('KEEL_VOSK_CAPTURE_UNKNOWN');
  const fish = sceneFish(memory, known, event.at, position ?? known.position);
  return {
    fishId,
    generation: fish.generation,
    fishType: fish.vosk.fishType,
    captured: event.captured === true,
    reward: coins(reward),
    rate: sourceCredits(reward) / costUnits(memory, level),
    ...(event.fishId === fishId && growthOf(memory, known, event.growthLevel)),
    fish,
  };
}

/** How large the growing fish had become, and what it pays. */
function growthOf(
  { sourceId, gateway }: VoskMemory,
  { symbolId, multiple }: AuthorityFish,
  level: number | undefined,
): Pick<VoskHit, 'level' | 'source'> {
  if (level === undefined || !hasGrowth(sourceId) || symbolId !== GROWTH_SYMBOL) return {};
  const rate = multiple ?? gateway.game.fish.find((row) => row.symbolId === symbolId)?.multiple;
  return { level, source: { l: level, ...(rate !== undefined && { lr: rate, rr: rate }) } };
}

/** The hits of fish that are known; a stage may name others, which nobody here has seen. */
export function knownHits(
  memory: VoskMemory,
  parts: readonly HitPart[],
  event: Parameters<typeof hitOf>[2],
  level: number,
): VoskHit[] {
  return parts.filter(({ fishId }) => memory.fish.get(fishId)).map((part) => hitOf(memory, part, event, level));
}
