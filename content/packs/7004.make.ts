/*
 * Passes pack 7004 to `packModule` and exports the four results.
 */
import { PACK_7004 } from './7004';
import { packModule } from './make-pack';

export const { games, jobs, make, finish } = packModule(PACK_7004);
