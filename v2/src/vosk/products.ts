import { PRODUCTS } from '../../config/products';
import type { SourceOf } from '../primitives/sources';

export type VoskSourceId = SourceOf<'vosk'>;

/** The first family's games and the products that players know them by. */
export const VOSK_PRODUCTS = Object.freeze(
  Object.fromEntries(
    PRODUCTS.flatMap(({ family, sourceId, id }) => (family === 'vosk' ? [[sourceId, id]] : [])),
  ) as Record<VoskSourceId, string>,
);

export const isVoskSource = (value: unknown): value is VoskSourceId =>
  typeof value === 'number' && Object.hasOwn(VOSK_PRODUCTS, value);
