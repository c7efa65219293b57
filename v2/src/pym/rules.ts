import type { SourcePackId } from '../records/source-pack';

/**
 * What one game of the second family decides otherwise than the others, beside what has a table by game of its own: its
 * weapons (`weapons.ts`), seas (`world-source.ts`), bonus games (`bonus/bonus-fish.ts`) and special captures
 * (`capture/special-split.ts`).
 */
export interface PymRules {
  /** The player's paid shots fill a pot, which he collects. */
  readonly hasPot: boolean;
  /** Frozen fish may keep a share of their speed. */
  readonly frozenFishDrift: boolean;
  readonly captures: {
    /** A table tells what a capture brings by each weapon, criticals too. Else that follows from the weapon's kind. */
    readonly haveTable: boolean;
    /** A critical that the table doesn't name isn't shown. */
    readonly hideOtherCriticals: boolean;
    /** Weapon fish scatter coins for their shots, though they pay nothing. */
    readonly coinsForShots: boolean;
  };
}

export const PYM_RULES: Readonly<Record<SourcePackId, PymRules>> = {
  7001: {
    hasPot: false,
    frozenFishDrift: false,
    captures: { haveTable: true, hideOtherCriticals: true, coinsForShots: true },
  },
  7003: {
    hasPot: true,
    frozenFishDrift: false,
    captures: { haveTable: false, hideOtherCriticals: false, coinsForShots: false },
  },
  7004: {
    hasPot: false,
    frozenFishDrift: true,
    captures: { haveTable: true, hideOtherCriticals: false, coinsForShots: true },
  },
};

/** Nothing outside of the family. */
export const pymRules = (pack: number): PymRules | undefined => PYM_RULES[pack as SourcePackId];
