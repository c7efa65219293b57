import { PRODUCTS } from '../../config/products';
import { TIERS } from '../../config/tiers';
import { isInteger } from '../../src/primitives';
import { tiersOf } from '../../src/primitives/tiers';
import { SOURCES } from '../../src/primitives/sources';
import type { HallRoom, TierId } from '../../src/records/hall';

export { fitImage, hallIconArtwork } from './icon-artwork';

/** How a product's room is chosen. The second family, which has none, has a tier lobby. */
export type EntryMode = 'single' | 'mirrorMarl' | 'mirrorCorvo' | 'mirror7011' | 'preview';

export interface HallProduct {
  readonly id: string;
  readonly name: string;
  /** Path of the icon under the client's asset root. */
  readonly icon: string;
  readonly order: number;
  readonly sourceId: number;
  readonly entryMode?: EntryMode;
  readonly previewPath?: string;
  readonly migrationStatus?: string;
}

export interface HallTier {
  readonly id: TierId;
  readonly name: string;
}

/** In the order of the hall's grid. */
export const HALL_PRODUCTS: readonly HallProduct[] = PRODUCTS;
export const HALL_TIERS: readonly HallTier[] = TIERS;
export const HALL_PAGE_SIZE = 12;

export interface CataloguePage {
  readonly index: number;
  readonly pages: number;
  readonly items: readonly HallProduct[];
}

/** The page nearest to the one that is asked for. */
export function cataloguePage(page: number): CataloguePage {
  const pages = Math.max(1, Math.ceil(HALL_PRODUCTS.length / HALL_PAGE_SIZE));
  const index = isInteger(page) ? Math.min(page, pages - 1) : 0;
  return { index, pages, items: HALL_PRODUCTS.slice(index * HALL_PAGE_SIZE, (index + 1) * HALL_PAGE_SIZE) };
}

export interface TierRoom extends HallTier {
  readonly room?: HallRoom;
}

/** The product's tiers, each with its room where one is open. */
export function roomsForProduct(rooms: readonly HallRoom[], productId: string): TierRoom[] {
  const own = tiersOf(SOURCES[productId] ?? 0);
  return HALL_TIERS.filter(({ id }) => own.includes(id)).map((tier) => ({
    ...tier,
    room: roomOfType(rooms, productId, tier.id),
  }));
}

/** Whether the server has opened any room of the product. */
export const hasRooms = (rooms: readonly HallRoom[], id: string): boolean =>
  rooms.some(({ productId }) => productId === id);

/** The only room of a product that needs no choice. */
export function singleRoomForProduct(rooms: readonly HallRoom[], productId: string): HallRoom | undefined {
  const isSingle = HALL_PRODUCTS.some(({ id, entryMode }) => id === productId && entryMode === 'single');
  return isSingle ? roomOfType(rooms, productId, 'normal') : undefined;
}

const roomOfType = (rooms: readonly HallRoom[], productId: string, type: string): HallRoom | undefined =>
  rooms.find((room) => room.productId === productId && room.roomTypeId === type);
