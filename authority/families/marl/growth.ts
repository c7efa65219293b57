/*
 * Prices a growing fish by its present multiple, and after a hit that leaves it in the room may
 * raise its level by one.
 */
import { GROWING_FISH, GROWTH_MULTIPLES } from '../../../v2/src/mirror-marl/specials';
import type { Fields } from '../../../v2/src/primitives';
import type { Feature, Hit, Prize, Room, Shot } from '../../rooms/room';
import { multipleOf, type MarlFish } from './fish-row';

const CHANCE_TO_GROW = 0.1;

/** A fish that hits make larger, and its prize with it. */
export class Growth implements Feature {
  constructor(private readonly room: Room) {}

  prize({ fish, shot }: Hit): Prize | undefined {
    if (fish.species.symbolId !== GROWING_FISH) return undefined;
    const multiple = multipleOf(fish);
    const grows = multiple < GROWTH_MULTIPLES.at(-1)!;
    return { parts: [{ fish, units: multiple * shot.weapon.power }], multiple, grows };
  }

  after(_: Shot, hit: Hit | undefined): Fields | undefined {
    const fish: MarlFish | undefined = hit?.fish;
    // A fish that is no longer in the room can't grow, which leaves out one that this very hit
    // removed.
    if (fish?.species.symbolId !== GROWING_FISH || !this.room.fish.has(fish.id)) return undefined;
    const level = fish.level ?? 1;
    const chance = this.room.show === 'growth' ? 1 : CHANCE_TO_GROW;
    // The level is compared first, so it never passes the number of multiples, and no random
    // number is drawn at the top.
    if (level === GROWTH_MULTIPLES.length || this.room.random() >= chance) return undefined;
    fish.level = level + 1;
    return { marlGrowthLevel: fish.level };
  }
}
