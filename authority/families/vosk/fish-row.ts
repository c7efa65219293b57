/*
 * Builds the row that tells clients about a fish at one moment, and works out what it pays then.
 * Position, heading, size and multiple are all taken at the same time, so they agree with each
 * other. Captures use the same multiple, which keeps the payment in line with the row.
 */
import { swumMs } from '../../../v2/src/projection/frozen-time';
import type { AuthorityFish, ServerMs } from '../../../v2/src/records/authority';
import { rotationFor } from '../../../v2/src/vosk/facing';
import { GROWTH_SYMBOL, hasGrowth } from '../../../v2/src/vosk/fish-settings';
import { isCompositeFish } from '../../../v2/src/vosk/fish-traits';
import type { VoskSourceId } from '../../../v2/src/vosk/products';
import { fishFields } from '../../rooms/fish-fields';
import type { Fish } from '../../rooms/room';
import { carriesMoney, isMoneyKind } from './bonuses';
import { pondPlace } from './course';
import { RULE_VERSION } from './table';

const FIRST_FORMATION_PATH = 700_000;
const SETS = 13;

/** The growing fish swells as it swims. It pays its multiple once more with each size. */
export const growthLevel = (fish: Fish, now: ServerMs) =>
  Math.min(3, 1 + Math.floor((3 * Math.max(0, swumMs(fish, now))) / fish.travelMs));

/**
 * Both the product and the symbol must match. Such a fish with a multiple of 10 and 9000 ms of
 * travel pays 10 at first, 20 from 3000 ms swum and 30 from 6000.
 */
export const grows = (sourceId: VoskSourceId, { species }: Fish) =>
  hasGrowth(sourceId) && species.symbolId === GROWTH_SYMBOL;

/** What a fish pays at a moment, as a multiple of the bet. */
export const multipleAt = (sourceId: VoskSourceId, fish: Fish, now: ServerMs) =>
  fish.multiple * (grows(sourceId, fish) ? growthLevel(fish, now) : 1);

export function fishRow(sourceId: VoskSourceId, fish: Fish, now: ServerMs): AuthorityFish {
  const { species, freezeSpans } = fish;
  const { x, y, heading } = pondPlace(fish, now);
  const traits = traitsOf(sourceId, fish, now);
  // Freeze spans are copied, so later changes to the fish's own list don't reach a row already
  // built.
  return {
    ...fishFields(fish),
    position: { x, y },
    rotation: rotationFor(sourceId, heading),
    multiple: multipleAt(sourceId, fish, now),
    ...(freezeSpans.length > 0 && { freezeSpans: [...freezeSpans] }),
    ...(traits && { vosk: { schema: 1, sourceSymbolId: species.symbolId, ruleVersion: RULE_VERSION, ...traits } }),
  };
}

/** What only some fish have to say. */
function traitsOf(sourceId: VoskSourceId, fish: Fish, now: ServerMs) {
  const { pathId, species, generation } = fish;
  // A path id of 703012 gives formation 3. The set number runs from 1 to 13: generation 27 gives
  // 2.
  const traits = {
    ...(grows(sourceId, fish) && { growthLevel: growthLevel(fish, now) }),
    ...(pathId >= FIRST_FORMATION_PATH && {
      sourceFormationId: Math.floor((pathId - FIRST_FORMATION_PATH) / 1000),
    }),
    ...(isMoneyKind(sourceId, species) && { isBonus: carriesMoney(fish) }),
    ...(isCompositeFish(sourceId, species.symbolId) && { setFishId: 1 + (generation % SETS) }),
  };
  // Without traits the row gets no vosk field at all, rather than one with only the shared values.
  return Object.keys(traits).length > 0 ? traits : undefined;
}
