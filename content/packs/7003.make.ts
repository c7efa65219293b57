/*
 * Passes pack 7003 to `packModule` and exports the four results.
 */
import { PACK_7003 } from './7003';
import { packModule } from './make-pack';

export const { games, jobs, make, finish } = packModule(PACK_7003);
