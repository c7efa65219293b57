/* What a hit is, and what it may bring. All amounts are thousandths of a credit. */
import type { Fields } from '../../../../v2/src/primitives';

export interface Hit {
  readonly bet: number;
  readonly targetId: number;
  readonly targetSN: number;
  /** The ids of the targets that the bullet has also touched. */
  readonly others: readonly number[];
}

export interface Result {
  readonly isDead: boolean;
  readonly win: number;
  readonly features?: readonly Fields[];
  /** Bullets for nothing. */
  readonly magazine?: { readonly bulletType: number; readonly count: number };
  readonly bowls?: { readonly grows?: Bowls; readonly opens?: Bowls };
}

export type Bowls = readonly [blue: boolean, green: boolean];

/** What a developer may want of a result besides: "SF_48.grand". */
export type Wanted = (extra: string) => boolean;
export type Make = (hit: Hit, odds: number, wants: Wanted) => Result;

export function inShares(total: number, count: number): number[] {
  const share = Math.floor(total / count);
  return Array.from({ length: count }, (_, i) => (i ? share : total - share * (count - 1)));
}
