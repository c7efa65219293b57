import type { PackPart } from './part';
import { SHAKE_TABLE, shaking } from './shakes';

/** The sea of 7003. */
export const SCENE_7003: PackPart = {
  tables: {
    ...SHAKE_TABLE,
    Effect: [
      // Explosions and multipliers, lightning, bubbles.
      shaking(100, { quake: 0 }),
      shaking(2106, { nudge: 0 }),
      shaking(2107, { pulse: 0 }),
    ],
  },
};
