/*
 * Gathers the fish of three games behind one lookup by type number. For the twin games the special
 * fish are read first and the ordinary ones fill what is still free in the same map, from which
 * the bonus looks are then made. In 38002 a member of a set may have a look of its own.
 */
import type { VoskSourceArt } from '../package/VoskSourceArt';
import { clamp } from '../stage';
import type { VoskFishClips } from './fish-clips';
import { layerVoskBrannMoneyAura } from './money-circle';
import { loadTwinFish } from './ordinary-fish';
import { MONEY, readSpecialFish } from './read-special-fish';
import type { SpecialFishSet } from './special-fish';
import { loadWendFish } from './wend-fish';

type FishClips = ReadonlyMap<string, VoskFishClips>;

export interface FishArt {
  readonly fishClips: FishClips;
  /** The same fish carrying a bonus. */
  readonly bonusClips: FishClips;
  /** How a fish looks; nothing where its art is missing. */
  fish(type: number, growth?: number, setFishId?: number, isBonus?: boolean): VoskFishClips | undefined;
}

const PUFFER = 31;

/** The fish of games 14003 and 38001. */
export async function readTwinFish(source: VoskSourceArt, special: SpecialFishSet): Promise<FishArt> {
  const fishClips = await readSpecialFish(source, special);
  const money = fishClips.get(MONEY);
  fishClips.delete(MONEY);
  await loadTwinFish(source, fishClips);
  // Puffers, with keys such as 31_2, get no circle. Without the circle's art the list is empty,
  // and a fish with a bonus falls back to its usual look.
  const numbered = money ? [...fishClips].filter(([key]) => /^\d+$/.test(key)) : [];
  const bonusClips = new Map(
    numbered.map(([key, clips]) => [key, layerVoskBrannMoneyAura(clips, money!, Number(key))]),
  );
  return {
    fishClips,
    bonusClips,
    fish(type, growth = 1, _, isBonus) {
      // Growth 0 is shown as level 1 and growth 7 as level 3; a bonus changes nothing here.
      if (type === PUFFER) return fishClips.get(`${PUFFER}_${clamp(growth, 1, 3)}`);
      return (isBonus && bonusClips.get(String(type))) || fishClips.get(String(type));
    },
  };
}

/** The fish of game 38002, some of which swim in company. */
export async function readWendFish(source: VoskSourceArt): Promise<FishArt> {
  const fishClips = await loadWendFish(source);
  return {
    fishClips,
    bonusClips: new Map(),
    // Member 0 counts too, hence the test for undefined.
    fish: (type, _, member) =>
      (member !== undefined && fishClips.get(`${type}:${member}`)) || fishClips.get(String(type)),
  };
}
