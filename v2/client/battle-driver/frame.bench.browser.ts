import { frameCost } from '../../../engine/testing/frame-cost';
import { FullTable } from './testing/full-table';

/**
 * The whole frame at a full 7001 table: battle loop, skeletons, labels and the renderer's own work. What the server's
 * packets cost on their arrival isn't part of it; the shots, nets and coins that they bring are. `site` holds the sample art
 * and game packages.
 */
export async function measureFrame(site = '/dist/assets/'): Promise<Record<string, { ratio: number; limit: number }>> {
  const table = await FullTable.open({ site, fish: 80, flightMs: 1000, catchEvery: 8 });
  const ratio = await frameCost(table.stage, () => table.news());
  return { 'whole frame of 80 fish, 4 seats and all effects': { ratio, limit: 1.7 } };
}
