import type { ArtKey } from '../art';
import { named, type FishForm, type FishLook } from './fish-looks';

/** What the sets show when they aren't told. */
const ANY_MEMBER = 13;

const SETS: Readonly<Record<number, ArtKey>> = { 19: 'threeFish', 20: 'fourFish', 21: 'wheelFish' };
const PREFABS: Readonly<Record<number, FishLook>> = {
  18: named('Fish_RedEnvelope', { prefab: 'envelopeFish' }),
  22: named('Fish_Boss', { prefab: 'bossFish' }),
};

/** The fish of game 38002. Some are sets of several fish of one kind. */
export function courtLookOf(fishType: number, { setFishID: member = ANY_MEMBER }: FishForm): FishLook {
  const prefab = SETS[fishType];
  if (prefab) return named(`Fish_${member}`, { prefab, member });
  return PREFABS[fishType] ?? named(`Fish_${fishType}`, { number: fishType });
}
