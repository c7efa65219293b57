import { PRODUCTS, type Product } from '../../config/products';
import { TIERS, type TierId } from '../../config/tiers';

/** The authority's tiers in slot order. */
export const KEEL_TIERS: readonly TierId[] = Object.freeze(TIERS.map(({ id }) => id));

/** The tiers of a source game. */
export type TierOf<Source extends Product['sourceId']> = Source extends unknown
  ? keyof Extract<Product, { readonly sourceId: Source }>['bets']
  : never;

const TIERS_OF: ReadonlyMap<number, readonly TierId[]> = new Map(
  PRODUCTS.map(({ sourceId, bets }) => [sourceId, KEEL_TIERS.filter((id) => id in bets)]),
);

/** The tiers that a source game has, in slot order; none for an unknown source. */
export const tiersOf = (sourceId: number): readonly TierId[] => TIERS_OF.get(sourceId) ?? [];

/** What a game calls a tier. */
export function tierName(sourceId: number, tier: TierId): string {
  const product = PRODUCTS.find((each) => each.sourceId === sourceId);
  const own: { readonly [Tier in TierId]?: string } = product && 'tierNames' in product ? product.tierNames : {};
  return own[tier] ?? TIERS.find(({ id }) => id === tier)!.name;
}
