import type { VoskSourceId } from '../../../../src/vosk/products';
import { PUFFER } from './brann-fish';

/** Which fish swim above which, by type from 0 on. In the other games the latest swims above all. */
// prettier-ignore
const ORDERS: Readonly<Partial<Record<VoskSourceId, readonly number[]>>> = {
  14003: [0, 1, 7, 8, 9, 10, 11, 1, 12, 13, 14, 15, 16, 17, 18, 19, 22, 2, 3, 4, 5, 6, 20, 21, 23, 24, 25, 26, 27, 28, 29, 31],
  38001: [0, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 1, 2, 3, 3, 3, 17, 17, 24, 27, 26, 27, 27, 27, 27, 28],
};
/** Grown up, the puffer of game 38001 makes room for others. */
const GROWN_PUFFER = 27;

export function fishOrder(sourceId: VoskSourceId, type: number, level: number): number {
  if (sourceId === 38001 && type === PUFFER && level > 1) return GROWN_PUFFER;
  return ORDERS[sourceId]?.[type] ?? 0;
}
