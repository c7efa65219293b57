/** The games' own numbers of their bonus games. */
export const BONUS = {
  NONE: 0,
  SECRET: 1,
  ROULETTE: 2,
  FREE_SPIN: 3,
  LASER: 4,
  BOMB: 5,
  LIGHTNING: 6,
  FREE_BULLETS: 7,
  RED_ENVELOPE: 18,
} as const;

/** These show what they pay on a panel of their own. */
const PANELS: readonly number[] = [BONUS.SECRET, BONUS.ROULETTE, BONUS.RED_ENVELOPE];

/** What these pay is told when they end, and no purse may tell it before. */
export const PAID_LAST: readonly number[] = [...PANELS, BONUS.LASER, BONUS.BOMB, BONUS.LIGHTNING];

/** The player aims these once, and has so many seconds for it. */
export const AIMED: readonly number[] = [BONUS.LASER, BONUS.LIGHTNING];
export const AIM_SECONDS = 20;
/** Automatic fire leaves him so long. */
export const AUTOMATIC_AIM_SECONDS = 5;
