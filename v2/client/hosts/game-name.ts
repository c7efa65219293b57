import { HALL_PRODUCTS } from '../hall/hall-catalogue';

/** A game's name as the hall shows it. */
export const gameName = (sourceId: number): string =>
  HALL_PRODUCTS.find((product) => product.sourceId === sourceId)?.name ?? '';
