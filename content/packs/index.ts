import { PACK_7001 } from './7001';
import { PACK_7003 } from './7003';
import { PACK_7004 } from './7004';
import type { Pack } from './pack';

/** The second family's games. */
export const PACKS: readonly Pack[] = [PACK_7001, PACK_7003, PACK_7004];
