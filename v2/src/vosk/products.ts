import { SOURCES } from '../primitives';

const GAMES = [14003, 38001, 38002, 38003] as const;

export type VoskSourceId = (typeof GAMES)[number];

const productOf = (game: VoskSourceId) => Object.keys(SOURCES).find((id) => SOURCES[id] === game)!;

/** The first family's games and the products that players know them by. */
export const VOSK_PRODUCTS = Object.freeze(
  Object.fromEntries(GAMES.map((game) => [game, productOf(game)])) as Record<VoskSourceId, string>,
);

export const isVoskSource = (value: unknown): value is VoskSourceId =>
  typeof value === 'number' && Object.hasOwn(VOSK_PRODUCTS, value);
