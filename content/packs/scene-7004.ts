import type { PackPart } from './part';
import { SHAKE_TABLE } from './shakes';

/** The sea of 7004. */
export const SCENE_7004: PackPart = { tables: SHAKE_TABLE };
