/*
 * Builds the row that describes a fish to clients, from the common fields and those that depend on
 * its kind, its symbol and the game's source. Hearts and multiples are worked out here from the
 * fish, so features that ask for them agree with the row.
 */
import { MARL_OWNED_TANABATA } from '../../../v2/src/mirror-marl/contracts';
import { marlFishReach } from '../../../v2/src/mirror-marl/fish';
import { OWNED_TANABATA_KIND } from '../../../v2/src/mirror-marl/owned-tanabata';
import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import { GROWING_FISH, GROWTH_MULTIPLES } from '../../../v2/src/mirror-marl/specials';
import { MARL_TRAITS } from '../../../v2/src/mirror-marl/traits';
import type { AuthorityFish } from '../../../v2/src/records/authority';
import { fishFields } from '../../rooms/fish-fields';
import type { Fish } from '../../rooms/room';
import { STAMP } from './rule-records';

/** What the family's features know of a fish beside its kind. */
export interface MarlFish extends Fish {
  /** Of the growing fish. */
  level?: number;
  /** The session that a festival fish swims for. */
  readonly ownerSessionId?: string;
}

/** Where there are festivals, one fish in four carries a heart, red or blue. */
const HEARTS = [0, 0, 0, 1, 0, 0, 0, 2];

/**
 * Nothing is stored for a heart, it follows from the generation: 11 leaves 3 and gives 1, 15
 * leaves 7 and gives 2.
 */
export const heartOf = ({ species, generation }: Fish): number =>
  species.kind === 'fish' ? HEARTS[generation % HEARTS.length]! : 0;

/**
 * Levels count from 1 and the table from 0. A growing fish without a level counts as level 1.
 */
export const multipleOf = (fish: MarlFish): number =>
  fish.species.symbolId === GROWING_FISH ? GROWTH_MULTIPLES[(fish.level ?? 1) - 1]! : fish.multiple;

export function fishRow(sourceId: MarlSourceId, fish: MarlFish): AuthorityFish {
  const { species, freezeSpans, ownerSessionId } = fish;
  const valentineCode = MARL_TRAITS[sourceId].festival ? heartOf(fish) : 0;
  const isOwned = species.kind === OWNED_TANABATA_KIND;
  // For other fish this is false, and the row gets no `marl` field.
  const traits = isOwned
    ? { tanabataOwnerSessionId: ownerSessionId, tanabataFundedContract: MARL_OWNED_TANABATA }
    : species.symbolId === GROWING_FISH && { level: fish.level ?? 1 };
  // The multiple and radius come after the common fields and so replace any set there. Empty
  // freeze spans and a missing heart are left out, and the spans are copied so that the row
  // doesn't share the fish's array.
  return {
    ...fishFields(fish),
    multiple: isOwned ? 0 : multipleOf(fish),
    radius: marlFishReach(species.symbolId),
    ...(freezeSpans.length > 0 && { freezeSpans: [...freezeSpans] }),
    ...(valentineCode > 0 && { valentineCode }),
    ...(traits && { marl: { ...STAMP, ...traits } }),
  };
}
