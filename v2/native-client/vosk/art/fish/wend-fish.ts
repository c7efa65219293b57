import type { VoskSourceArt } from '../package/VoskSourceArt';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';
import type { VoskFishClips } from './fish-clips';
import { readOrTell, readPrefabFish } from './ordinary-fish';

/*
 * Game 38002 has fish that swim in company: three or four of a kind in rings, or one on a wheel. A room asks for them by
 * their own number and that of the member.
 */

const LOOK = { clips: 'animation/anim/fish/Fish_' };
/** Kinds 1 to 17 are plain fish, and the first 13 of them go into the sets. */
const PLAIN = 17;
const MEMBERS = 13;
const ENVELOPE = 18;
const SETS = { 19: 'FishBigThree', 20: 'FishBigFour', 21: 'FishWheel' };
const BOSS = 22;

export async function loadWendFish(source: VoskSourceArt): Promise<Map<string, VoskFishClips>> {
  const art = new Map<string, VoskFishClips>();
  const keep = async (key: number, reading: Promise<VoskFishClips | undefined>) => {
    const clips = await reading;
    if (clips) art.set(String(key), clips);
  };
  const plain = Array.from({ length: PLAIN }, (_, i) => keep(i + 1, readOrTell(source, String(i + 1), LOOK)));
  const envelope = { prefab: 'FishRedEnvelope', hurt: 'Fish_RedEnvelope_hurt' };
  await Promise.all([...plain, keep(ENVELOPE, readPrefabFish(source, envelope)), keep(BOSS, readBoss(source))]);
  await Promise.all(
    Object.entries(SETS).map(([key, name]) => source.optional(`prefab/fish/${name}`, loadSet(source, art, key, name))),
  );
  return art;
}

async function readBoss(source: VoskSourceArt): Promise<VoskFishClips | undefined> {
  const boss = { prefab: 'FishBoss', swim: 'Fish_Boss_swim', hurt: 'Fish_Boss_hurt' };
  return (await readPrefabFish(source, boss)) ?? readOrTell(source, 'Boss', LOOK);
}

async function loadSet(
  source: VoskSourceArt,
  art: Map<string, VoskFishClips>,
  key: string,
  name: string,
): Promise<void> {
  const prefab = `prefab/fish/${name}`;
  for (let member = 1; member <= MEMBERS; member++) {
    const fish = art.get(String(member));
    if (!fish) continue;
    const swim = await loadPrefabVisual(source, prefab, { fish: fish.swim });
    const hit = fish.hit && (await loadPrefabVisual(source, prefab, { fish: fish.hit, loop: false }));
    art.set(`${key}:${member}`, { swim, hit });
    // The last one stands for a set whose member isn't known.
    if (member === MEMBERS) art.set(key, { swim, hit });
  }
}
