import type { PackPart } from './part';
import { SHAKE_TABLE, shaking } from './shakes';

/** The sea of 7001: what moves, glows and sounds around the fish. */
export const SCENE_7001: PackPart = {
  tables: {
    ...SHAKE_TABLE,
    Effect: [
      // A caught boss's roll, and the living one's steps and roars.
      shaking(2, { quake: 0 }),
      shaking(4, { bossStep: 0 }),
      shaking(5, { bossRoar: 0 }),
    ],
  },
};
