/*
 * Fills a map of fish with the kinds that the two twin games share. Each name that is still free
 * is read either from a prefab with two clips or as a plain row of pictures, all at the same time,
 * and what was found is added at the end. A fish that can't be read leaves its key out and doesn't
 * stop the others.
 */
import type { VoskSourceArt } from '../package/VoskSourceArt';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';
import type { VoskFishClips } from './fish-clips';
import { readPlainFish, type PlainFishLook } from './plain-fish';
import { brannNormalFishClip } from './shadow';

type FishArt = Map<string, VoskFishClips>;

const upTo = (count: number) => Array.from({ length: count }, (_, i) => String(i + 1));

/** Fish whose prefab plays two clips. */
export interface PrefabFish {
  readonly prefab: string;
  readonly swim?: string;
  readonly hurt: string;
}

const BONUS = { prefab: 'FishBonus30', swim: 'Fish_29_swim', hurt: 'Fish_29_hurt' };

interface TwinGame extends PlainFishLook {
  readonly prefabs: Readonly<Record<string, PrefabFish>>;
}

/** Fish up to this one have a shadow in game 38001. */
const LAST_NORMAL = 23;

/** The two games that have the same kinds of fish. */
const TWINS: Readonly<Record<number, TwinGame>> = {
  14003: {
    clips: 'animation/fish/Fish_',
    prefabs: { 29: { prefab: 'FishBonus29', swim: 'Fish_swim', hurt: 'Fish_hurt' }, 30: BONUS },
  },
  38001: {
    clips: 'animation/fish/Fish_',
    prefabs: { 29: { prefab: 'FishBonus29', swim: 'bonus_29_swim', hurt: 'FishBonus_hurt' }, 30: BONUS },
    // A puffer's name such as 31_1 gives NaN, which is never <= 23, so puffers stay as they are,
    // like fish 24 to 30.
    change: (clip, name) => (Number(name) <= LAST_NORMAL ? brannNormalFishClip(clip) : clip),
  },
};

const TWIN_NAMES = [...upTo(30), '31_1', '31_2', '31_3'];

/** Adds all fish that aren't there yet. Those that the package lacks are told in the gaps. */
export async function loadTwinFish(source: VoskSourceArt, art: FishArt): Promise<void> {
  // The source has to be one of the two games in the table; for another one there is no row to
  // read from.
  const game = TWINS[source.sourceId]!;
  // Keys that are already taken stay untouched, so fish 29 and 30 are read from the prefabs above
  // only if nothing came before.
  const missing = TWIN_NAMES.filter((name) => !art.has(name));
  const found = await Promise.all(
    missing.map(async (name) => {
      const fish = game.prefabs[name];
      return fish ? readPrefabFish(source, fish) : readOrTell(source, name, game);
    }),
  );
  // Promise.all keeps the order, so i still points to the name that was read.
  for (const [i, clips] of found.entries()) if (clips) art.set(missing[i]!, clips);
}

export async function readPrefabFish(
  source: VoskSourceArt,
  { prefab, swim, hurt }: PrefabFish,
): Promise<VoskFishClips | undefined> {
  const path = `prefab/fish/${prefab}`;
  // Both clips have to load: if the hurt one fails, the swim is lost with it.
  const read = async () => ({
    swim: await loadPrefabVisual(source, path, { motion: swim }),
    hit: await loadPrefabVisual(source, path, { motion: hurt, loop: false }),
  });
  return source.optional(path, read());
}

export async function readOrTell(
  source: VoskSourceArt,
  name: string,
  look: PlainFishLook,
): Promise<VoskFishClips | undefined> {
  const path = `${look.clips}${name}_swim`;
  const read = async () => {
    const clips = await readPlainFish(source, name, look);
    // Finding neither clip nor pictures throws nothing, so the gap has to be noted here.
    if (!clips) source.lacks(path);
    return clips;
  };
  return source.optional(path, read());
}
