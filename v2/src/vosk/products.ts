import { PRODUCTS } from '../../config/products';
import type { SourceOf } from '../primitives/sources';

export type VoskSourceId = SourceOf<'vosk'>;

/** The first family's games and the products that players know them by. */
export const VOSK_PRODUCTS = Object.freeze(
  Object.fromEntries(
    PRODUCTS.flatMap(({ family, sourceId, id }) => (family === 'vosk' ? [[sourceId, id]] : [])),
  ) as Record<VoskSourceId, string>,
);

/** Cards of a game's own lobby that can hold a room. */
export const VOSK_SLOTS: Readonly<Record<VoskSourceId, number>> = { 14003: 4, 38001: 4, 38002: 3, 38003: 2 };

export const isVoskSource = (value: unknown): value is VoskSourceId =>
  typeof value === 'number' && Object.hasOwn(VOSK_PRODUCTS, value);
