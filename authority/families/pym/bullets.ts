/** World units per second: 17 source units in each of 60 frames. */
export const BULLET_SPEED = 1360;
