import path from 'node:path';
import { root } from '../tools/stamp';

/** The client that the flows play. */
export const TEST_SITE = path.join(root, 'dist/test-web');

/** Runs once before all flows, so that none of them builds or waits for another that does. */
export default async function makeTestSite(): Promise<void> {
  const { makeSite } = await import('../tools/build');
  await makeSite(TEST_SITE);
}
