import { idRange } from '../../numeric/id-range';

/** Clips that every game has: the ordinary fish. */
export const FISH_CLIPS: readonly string[] = idRange(1, 25).map((type) => `fish${type}`);

/** What further clips may draw a kind of fish, the first that a game has. */
export const VARIANT_CLIPS: Readonly<Record<number, readonly string[]>> = {
  49: ['fishTanabata'],
  51: ['fish51', 'fishWeapon51'],
  52: ['fish52', 'fishWeapon52'],
  53: ['fish53', 'fishWeapon53'],
};

/** The growing fish, by its level from 1 on. */
export const GROWTH_CLIPS = ['fish_wildone', 'fish_wildtwo', 'fish_wildthree', 'fish_wildfour'] as const;

/** Kinds that die in game 5009 with pictures of their own, by the clip "fishDie" and their number. */
export const DEATH_CLIP_TYPES = [14, 15, 16, 17, 19, 20, 21, 22, 23, 25, 104] as const;

/** A room goes without those that its game lacks. */
export const ROOM_CLIPS = [
  'bullet1',
  'bulletNet1',
  'bulletFire1',
  'coinAnimationJb',
  'coinAnimationYb',
  'coinAni',
  'wave',
  'fishTanabataDead',
  'laserEffectAni',
  'fishLoveRed',
  'fishLoveBlue',
  'fishLoveBottom',
  ...GROWTH_CLIPS,
  'wildUpgradeAni',
] as const;
