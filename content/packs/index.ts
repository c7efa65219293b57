import { PACK_7001 } from './7001';
import type { Pack } from './pack';

export const PACKS: readonly Pack[] = [PACK_7001];
