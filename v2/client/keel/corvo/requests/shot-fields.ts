/**
 * Checks the form of a shot's ids and angle; a NaN angle fails, since its comparison is false.
 */
const BULLET_ID = /^[A-Za-z0-9_-]{1,64}$/;
const LOCK_ID = /^[A-Za-z0-9_-]{0,128}$/;
const FULL_TURN = 360;

export const isBulletId = (text: string): boolean => BULLET_ID.test(text);
/** Empty while no fish is locked. */
export const isLockId = (text: string): boolean => LOCK_ID.test(text);
/** Degrees. */
export const isAngle = (value: number): boolean => Math.abs(value) <= FULL_TURN;
