import type { Mirror7011ClaimRoute } from '../source-state';
import type { Mirror7011SpecialKind } from './kinds';

/** The boss, and the crate that brings free shots. */
export const BOSS = 100;
export const CRATE = 200;
/** The fish that open a bonus game. */
export const BONUS_FISH = [BOSS, 101, 102, 103, 104, CRATE] as const;

/** The bonus games that a capture may open with the authority's word; those of 300 and 301 are the bowls'. */
export const KINDS_OF_SYMBOL = {
  100: ['draw', 'roulette', 'critical'],
  101: ['gold-draw', 'gold-roulette', 'critical'],
  102: ['scratch'],
  103: ['firecracker'],
  104: ['hammer', 'critical'],
  200: ['free-grant', 'critical'],
  300: ['gold-draw'],
  301: ['gold-roulette'],
} as const satisfies Readonly<Record<number, readonly Mirror7011SpecialKind[]>>;

/** What a treasure bowl opens. */
export interface BowlGame {
  readonly route: Exclude<Mirror7011ClaimRoute, 'dual'>;
  readonly symbolId: number;
  readonly kind: Mirror7011SpecialKind;
  /** Opened when both bowls are emptied at once. */
  readonly dualKind: Mirror7011SpecialKind;
}

/** By the player's choice: red envelopes, or a wheel. */
export const BOWL_GAMES: readonly [BowlGame, BowlGame] = [
  { route: 'fa', symbolId: 300, kind: 'draw', dualKind: 'gold-draw' },
  { route: 'cai', symbolId: 301, kind: 'roulette', dualKind: 'gold-roulette' },
];
