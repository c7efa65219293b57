import type { TolmoGame } from '../../games';

/** The games' own numbers of their bonus games. 14003 and 38001 share those up to the lightning. */
export const SECRET = 1;
export const ROULETTE = 2;
export const LASER = 4;
export const LIGHTNING = 6;

/** Game 38002. */
export const RED_ENVELOPE_GAME = 18;

/** Game 14003 has no free bullets. */
export const FREE_BULLETS: Readonly<Partial<Record<TolmoGame, number>>> = { 38001: 7, 38002: 2 };
