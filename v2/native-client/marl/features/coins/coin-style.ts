import type { SceneNode } from '../../../../../engine/index';

/** How a game shows what a catch pays. */
export interface CoinStyle {
  /** How the amount jumps out of the caught fish, and how long that is shown. */
  readonly pop: (label: SceneNode, age: number) => void;
  readonly popMs: number;
  /** A burst that lies among the coins and flies with them. It ends after so many ms. */
  readonly flyingBurstMs?: number;
  /** Of the large kinds, which pay with the most coins; the others with none. */
  readonly pays: (symbol: number) => boolean;
  /** Catches that pay several times over are shouted out, and those of good times bear a sign. */
  readonly hasCriticals: boolean;
  /** Arriving coins spray from every purse in the same way. */
  readonly sprays: boolean;
  /** How far from the corner of the safe area the stacks lie. */
  readonly stack: { readonly x: number; readonly y: number; readonly scale: number };
}
