import type { VoskFishActor } from '../../room/fish/FishActor';

/** What the player has chosen, by kinds of fish: 0 is the most wanted. */
export type Ranks = ReadonlyMap<number, number>;

export const ranksOf = (types: readonly number[]): Ranks => new Map(types.map((type, rank) => [type, rank]));

/** The first fish of the most wanted kind that can be hit. */
export function firstWanted(
  fish: Iterable<VoskFishActor>,
  ranks: Ranks,
  canHit: (fish: VoskFishActor) => boolean,
): VoskFishActor | undefined {
  let found: VoskFishActor | undefined;
  let best = Infinity;
  for (const each of fish) {
    const rank = ranks.get(each.source.vosk.fishType) ?? Infinity;
    if (rank >= best || !canHit(each)) continue;
    best = rank;
    found = each;
  }
  return found;
}

/** A fish of the most wanted kind that can be hit; of several one with a bonus, else any. */
export function mostWanted(
  fish: Iterable<VoskFishActor>,
  ranks: Ranks,
  canHit: (fish: VoskFishActor) => boolean,
  random: () => number = Math.random,
): VoskFishActor | undefined {
  let found: VoskFishActor | undefined;
  let best = Infinity;
  let equals = 0;
  for (const each of fish) {
    const { fishType, isBonus } = each.source.vosk;
    const order = 2 * (ranks.get(fishType) ?? Infinity) + (isBonus ? 0 : 1);
    if (order > best || order === Infinity || !canHit(each)) continue;
    equals = order === best ? equals + 1 : 1;
    best = order;
    // Each of so many equals has the same chance.
    if (random() * equals < 1) found = each;
  }
  return found;
}
