/*
 * Passes pack 7001 to `packModule` and exports the four results.
 */
import { PACK_7001 } from './7001';
import { packModule } from './make-pack';

export const { games, jobs, make, finish } = packModule(PACK_7001);
