/*
 * Turns the rows of a set into looks by key, reading all fish at the same time. Each clip is
 * loaded from its prefab, freed of foreign nodes, and then adapted: a scaled light, a body for the
 * toad, a short hit for a bottle. Afterwards some fish have their light split off, and grown
 * puffers get the shared growth clip and font. The circle of coins joins the same map under its
 * own key, which the caller has to take out.
 */
import type { VoskSourceArt } from '../package/VoskSourceArt';
import { readPictureFont } from '../../../kit/picture/picture-font';
import { withPose } from '../../../kit/picture/changed-pose';
import type { ClipArt, ClipTrack } from '../../../kit/picture/clip-art';
import { stretchedArt } from '../../../kit/picture/frame-art';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';
import { separateVoskFishAura } from './aura';
import type { VoskFishClips } from './fish-clips';
import type { SpecialFish, SpecialFishSet } from './special-fish';
import { addToadBody } from './toad-body';

/** Under this key lies the circle of coins that goes beneath a fish with a bonus. */
export const MONEY = 'money';

const FOLDER = 'prefab/fish/';
const TOAD = '25';
const HAS_AURA = /^(?:24|31_\d)$/;
/**
 * Level 1 is where a puffer begins, so only 31_2 and 31_3 get a growth clip, font and sound. The
 * captured digit also ends the sound's name.
 */
const GROWN = /^31_([23])$/;
/**
 * In real time: at speed 2 the clip's duration becomes 0.4, which is over after 0.2 s.
 */
const BOTTLE_HIT_SECONDS = 0.2;

/** Reads the fish of a set by their keys. Whatever fails is left out and told in the gaps. */
export async function readSpecialFish(source: VoskSourceArt, set: SpecialFishSet): Promise<Map<string, VoskFishClips>> {
  // All pufferfish share these.
  const growth = source.optional('FishPuffer/bigger', readPufferGrowth(source));
  // Started once and awaited by each grown puffer. A set that names no font gives undefined here.
  const growthFont = source.optional('FishPuffer/pufferRateNum', readGrowthFont(source, set));
  const fish = set.fish.map(async (each): Promise<[string, VoskFishClips][]> => {
    const { key, prefab, hurt } = each;
    // A fish needs its swim and is dropped without it, whereas a hit that fails costs only the
    // hit.
    const swim = await source.optional(FOLDER + prefab, readClip(source, set, each, false));
    if (!swim) return [];
    const hit = await source.optional(`${FOLDER + prefab}/${hurt}`, readClip(source, set, each, true));
    const clips = HAS_AURA.test(key) ? separateVoskFishAura(swim, hit) : { swim, hit };
    const level = GROWN.exec(key)?.[1];
    if (!level) return [[key, clips]];
    const growthSound = source.audio(set.growthSound + level);
    return [[key, { ...clips, growth: await growth, growthFont: await growthFont, growthSound }]];
  });
  const money = await source.optional(`${FOLDER}FishNormal/BonusCircle`, readMoneyCircle(source));
  return new Map([...(await Promise.all(fish)).flat(), ...(money ? [[MONEY, money] as const] : [])]);
}

async function readGrowthFont(source: VoskSourceArt, { growthFont }: SpecialFishSet) {
  return growthFont && readPictureFont(source, source.namedAsset(growthFont, 'cc.BitmapFont'));
}

const readPufferGrowth = (source: VoskSourceArt): Promise<ClipArt> =>
  loadPrefabVisual(source, `${FOLDER}FishPuffer`, {
    root: 'bigger',
    motion: 'bigger',
    centerRoot: true,
    loop: false,
  });

async function readClip(
  source: VoskSourceArt,
  { toad, strangers }: SpecialFishSet,
  { key, prefab, root, swim, hurt, isBottle, auraScale = 1 }: SpecialFish,
  isHit: boolean,
): Promise<ClipArt> {
  const motion = isHit ? hurt : swim;
  const bursts = isHit && isBottle;
  const visual = await loadPrefabVisual(source, FOLDER + prefab, {
    // The burst lies outside of the bottle's own node.
    root: bursts ? undefined : root,
    motion,
    loop: !isHit,
    centerRoot: true,
    loopingClips: bursts ? [swim] : undefined,
  });
  // Where a set has no strangers the test gives undefined, and every track stays.
  const own = visual.tracks.filter(({ layer }) => !strangers?.test(layer));
  const clip = { ...visual, tracks: own.map((track) => withAuraScale(track, auraScale)) };
  if (key === TOAD) return addToadBody(source, clip, motion, isHit, toad);
  return bursts ? bottleHit(clip) : clip;
}

function withAuraScale(track: ClipTrack, scale: number): ClipTrack {
  // Only the light itself is stretched. A puffer of level 2 in QUILL_FISH has 730 / 488, so about
  // 1.5 times the size; level 1 has exactly 1 and keeps its track.
  if (scale === 1 || track.layer !== 'MagicLight') return track;
  const frames = track.frames.map(({ at, art }) => ({ at, art: art && stretchedArt(art, scale) }));
  return { ...track, frames };
}

/** The flash shows in full from the first moment on: the hit is over before it could fade in. */
function bottleHit(clip: ClipArt): ClipArt {
  // The pattern looks at the last node of the path: FishBonusNode/hit and magic_hit match, a node
  // beneath them doesn't.
  const tracks = clip.tracks.map((track) =>
    /(?:^|\/)(?:magic_)?hit$/.test(track.layer) ? withPose(track, (pose) => void (pose.alpha = 1)) : track,
  );
  return { ...clip, duration: BOTTLE_HIT_SECONDS * clip.speed, tracks };
}

async function readMoneyCircle(source: VoskSourceArt): Promise<VoskFishClips> {
  // The swim starts at the circle, the hurt at the prefab's root. So the hurt also brings the rest
  // of the prefab, and its layers bear the circle's name in front, by which they are filtered
  // below.
  const read = (part: 'swim' | 'hurt') =>
    loadPrefabVisual(source, `${FOLDER}FishNormal`, {
      root: part === 'swim' ? 'BonusCircle' : undefined,
      motion: `BonusCircle_${part}`,
      loop: part === 'swim',
      centerRoot: true,
      // Some prefabs have the circle switched off.
      activate: ['BonusCircle'],
    });
  // If either part fails there is no circle at all, and then no fish gets a bonus look.
  const [swim, hurt] = await Promise.all([read('swim'), read('hurt')]);
  return { swim, hit: { ...hurt, tracks: hurt.tracks.filter(({ layer }) => layer.startsWith('BonusCircle/')) } };
}
