/** Up to this symbol fish are ordinary; of these, the wheel fish alone is special in games with a second stage. */
export const LAST_ORDINARY = 25;

export const WHEEL_FISH = 21;
export const FREEZE_FISH = 26;
export const ADDITION_FISH = 47;
export const GROWING_FISH = 50;
export const PEARL_FISH = 1001;
export const CIRCLE_FISH = 1002;
/** What only games with a second stage have: beside these, the rainbow fish that bring free shots. */
export const SECOND_STAGE_FISH: readonly number[] = [ADDITION_FISH, 106, 107, 108, 109, 110, PEARL_FISH, CIRCLE_FISH];

/** What the growing fish pays, by its level from 1 on. */
export const GROWTH_MULTIPLES = [40, 60, 80, 100] as const;

/** What a wheel multiplies its basis by. */
export const WHEEL_FACTORS = [2, 4, 6, 10, 20, 30] as const;

/** The percentages by which an addition raises prizes, and the longest that one lasts. */
export const ADDITION_PERCENTS = [10, 15] as const;
export type AdditionPercent = (typeof ADDITION_PERCENTS)[number];
export const ADDITION_MS = 30_000;

/** How shots of 5009 are split: not at all, at a higher price, or with free shots. */
export const CHARGED_SPLIT = 31;
export const FREE_SPLIT = 32;
export type SplitType = 0 | typeof CHARGED_SPLIT | typeof FREE_SPLIT;
