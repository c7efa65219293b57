import products from '../../config/products.json';
import type { TierId } from '../records/hall';

/** The authority's tiers in slot order. */
export const KEEL_TIERS: readonly TierId[] = Object.freeze(['beginner', 'intermediate', 'advanced']);

export type Family = 'vosk' | 'pym' | 'corvo' | 'marl' | 'm7011';

/** What the code goes by; a product that lacks any of it doesn't compile. */
const PRODUCTS: readonly { readonly id: string; readonly sourceId: number; readonly family: string }[] = products;

/** The source game behind each product. */
export const SOURCES: Readonly<Record<string, number>> = Object.freeze(
  Object.fromEntries(PRODUCTS.map(({ id, sourceId }) => [id, sourceId])),
);

const FAMILIES: ReadonlyMap<number, string> = new Map(PRODUCTS.map(({ sourceId, family }) => [sourceId, family]));

/** The family that presents a source game; none for an unknown source. */
export const familyOf = (sourceId: number): Family | undefined => FAMILIES.get(sourceId) as Family | undefined;
